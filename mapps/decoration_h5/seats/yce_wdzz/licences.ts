import { recordOf } from 'kit/api/responses'
import { keepErrorListener } from 'kit/http'
import { CANNOT_OPEN } from 'kit/http/errorMessages'
import { withLoading } from 'kit/overlays/loadingOverlay'
import { toast } from 'kit/ui/toast'
import { fetchChannelJson } from '#api/channels'
import { noted } from '#api/noted'
import { requestIcDetail, requestIcList, type Licence } from '#api/services'
import { qv } from '#host'
import { isInClientApp } from '#links/opening'
import { requireUser } from '#reader'

/** The phone's page on which people show who they are. */
const VERIFYING = 4

const FAILED = 'YceWdzz: 获取证照数据失败'

/** What readers can show on their phone; null where the operators have switched it off. */
export async function fetchLicences() {
  const continueLoad = keepErrorListener()
  const [channel] = await noted(FAILED, fetchChannelJson('ycy3_home_wdzz'))
  if (!channel) return
  if (Number(channel.isshow) !== 1) return null
  const [licences] = await continueLoad(() => noted(FAILED, requestIcList()))
  return licences
}

/** Has the phone see the owner's face, or whatever has to come before that. */
async function verify(code: string) {
  const reader = await requireUser()
  if (!reader) return
  const { verifyState } = (reader.info ?? {}) as { verifyState?: number }
  if (!Number(verifyState)) return qv.openClientPage({ type: VERIFYING, data: {} })

  const licence = await withLoading('加载中...', () => recordOf(requestIcDetail(code)))
  const url = licence?.authUrl
  // As it came: it is signed.
  if (url) qv.openWindow({ url })
  else toast(CANNOT_OPEN)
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
