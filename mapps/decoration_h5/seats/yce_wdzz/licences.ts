import { busy } from 'kit/busy'
import { toast } from 'kit/toast'
import { requestIcDetail, requestIcList, type Licence } from '#api/services'
import { fetchChannelJson } from '#channels'
import { qv } from '#host'
import { isInClientApp } from '#links'
import { requireUser } from '#reader'

/** The phone's page on which people show who they are. */
const VERIFYING = 4

async function readLicences() {
  const { isshow } = (await fetchChannelJson('ycy3_home_wdzz')) as { isshow?: number }
  if (Number(isshow) !== 1) return null
  const [licences, error] = await requestIcList()
  if (error) throw error
  return licences ?? []
}

/** What readers can show on their phone; nothing where the operators have switched it off. */
export async function fetchLicences() {
  try {
    return await readLicences()
  } catch (error) {
    console.error('YceWdzz: 获取证照数据失败', error)
  }
}

/** Has the phone see the owner's face, or whatever has to come before that. */
async function verify(code: string) {
  const reader = await requireUser()
  if (!reader) return
  const { verifyState } = (reader.info ?? {}) as { verifyState?: number }
  if (!Number(verifyState)) return qv.openClientPage({ type: VERIFYING, data: {} })

  const [answer] = await busy('加载中...', () => requestIcDetail(code))
  const url = answer?.obj?.authUrl
  // As it came: it is signed.
  if (url) qv.openWindow({ url })
  else toast('暂时无法打开，请稍后再试')
}

let isOpening = false

/** Opens a licence; further taps don't count until then, or the login would open for each. */
export async function openLicence({ code }: Licence) {
  if (isOpening || !isInClientApp(true)) return
  isOpening = true
  try {
    await verify(code)
  } finally {
    isOpening = false
  }
}
