import { recordOf } from 'kit/api/responses'
import { outSdkUtils } from 'kit/cloud/utils'
import { promisify, withHostTimeout } from 'kit/host'
import { isInHost } from 'kit/host/env'
import { getTokenInfo, shopLogin, type TicketLogin } from '#api/login'
import { recommendGoodsByTag } from '#api/offers'
import { qv } from '#host'
import { readerNamed, ticketLogin, user } from '#reader'

const GOODS = 6

/** What the phone, or the mini program around the page, tells the shop of its reader. */
async function loginOfReader(): Promise<TicketLogin | undefined> {
  await readerNamed()
  if (!user.value.id) return
  if (ticketLogin.value || !isInHost()) return ticketLogin.value
  const asked = promisify<{ msg?: TicketLogin }>((success) =>
    qv.execCustomMethod('cloudGetToken', { ...shopLogin, success }),
  )
  return (await withHostTimeout(asked))?.msg
}

/** What the shop recommends to the reader: goods, and whether to look for work. */
export async function fetchRecommendations() {
  const login = await loginOfReader()
  if (!login) return
  const { params, timeStamp } = login
  const sealed = await recordOf(getTokenInfo({ params, timeStamp }))
  if (!sealed) return
  const { utoken } = outSdkUtils.decrypt({ data: sealed }) as { utoken: string }
  const recommended = await recordOf(recommendGoodsByTag(utoken))
  if (!recommended) return
  const { recommendGoods, recommendJob } = recommended
  return { goods: (recommendGoods ?? []).slice(0, GOODS), hasJobs: Number(recommendJob) === 1 }
}
