import { loadScript } from './boot'
import { promisify, callNative } from './call'
import { BridgeReceiver } from './channel'
import { operations, type Answered } from './operations'
import type { MiniProgramInfo } from './types'

/** Share data of the mini program; what the page adds travels in the link. */
async function getShareData(custom?: object) {
  const program = await promisify<MiniProgramInfo | undefined>((success) =>
    callNative({ actionName: 'getMiniProgramInfo', success }),
  )
  if (!program) return
  const { appName, shareInfo, shareUrl, icon } = program
  const data = custom ? `&dulvo_data=${encodeURIComponent(JSON.stringify(custom))}` : ''
  return { title: appName, desc: shareInfo, link: shareUrl + data, imgUrl: icon }
}

export async function updateDulvoShareCustomData(data: object) {
  const shareData = await getShareData(data)
  if (!shareData) return
  operations.updateAppMessageShareData(shareData)
  window.dulvoInfo = { ...window.dulvoInfo, shareCustomData: data }
}

export async function shareDulvo() {
  const shareData = await getShareData(window.dulvoInfo?.shareCustomData)
  if (shareData) operations.showShareMenu(shareData)
}

/** What the page that was shared had added to its link. */
export function getDulvoShareCustomData({ success }: Answered<object>) {
  success?.(readShareCustomData())
}

function readShareCustomData(): object {
  const data = /[?&]dulvo_data=([^&]*)/.exec(location.search)?.[1]
  try {
    return JSON.parse(decodeURIComponent(data ?? '{}'))
  } catch {
    return {}
  }
}

export interface UniRequest extends Answered<unknown> {
  uniActionName?: string
  nativeEventName?: string
  params?: object
}

/** Asks the mini program that embeds the page, in the host and elsewhere. */
export async function execWgtUniMethod({ success, ...request }: UniRequest) {
  await loadScript(import.meta.env.VITE_UNI_WEB_VIEW_SCRIPT)
  const callbackActionName = BridgeReceiver.getInstance().subscribeAction({ success })
  const { qvUni } = window as { qvUni?: { postMessage(message: object): void } }
  qvUni?.postMessage({ data: { ...request, callbackActionName } })
}
