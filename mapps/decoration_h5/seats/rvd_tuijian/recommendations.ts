import { outSdkUtils } from 'kit/cloud/utils'
import { isInHost } from 'kit/env'
import { ask, fromHost } from 'kit/host'
import { recommendGoodsByTag } from '#api/commerce'
import { getTokenInfo, shopLogin, type TicketLogin } from '#api/login'
import { qv } from '#host'
import { readerNamed, ticketLogin, user } from '#reader'

const GOODS = 6

/** What the phone, or the mini program around the page, tells the shop of its reader. */
async function loginOfReader(): Promise<TicketLogin | undefined> {
  await readerNamed()
  if (!user.value.id) return
  if (ticketLogin.value || !isInHost()) return ticketLogin.value
  const asked = ask<{ msg?: TicketLogin }>((success) =>
    qv.execCustomMethod('cloudGetToken', { ...shopLogin, success }),
  )
  return (await fromHost(asked))?.msg
}

/** What the shop recommends to the reader: goods, and whether to look for work. */
export async function fetchRecommendations() {
  const login = await loginOfReader()
  if (!login) return
  const [sealed] = await getTokenInfo({ params: login.params, timeStamp: login.timeStamp })
  if (sealed?.status !== 200 || !sealed.obj) return
  const { utoken } = outSdkUtils.decrypt({ data: sealed.obj }) as { utoken: string }
  const [answer] = await recommendGoodsByTag(utoken)
  if (answer?.status !== 200) return
  const { recommendGoods, recommendJob } = answer.obj ?? {}
  return { goods: (recommendGoods ?? []).slice(0, GOODS), hasJobs: Number(recommendJob) === 1 }
}
