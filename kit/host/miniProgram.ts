import { promisify, callNative } from './callNative'
import { loadScript } from './loadScript'
import { BridgeReceiver } from './messaging'
import { operations, type WithSuccess } from './operations'
import type { MiniProgramInfo } from './types'

/**
 * Returns the title, text, link and icon with which users share the mini program that contains the page.
 * Returns `undefined` if no mini program contains the page.
 *
 * @param customData is added to the link. `getDulvoShareCustomData` reads it from there.
 */
async function getShareData(customData?: object) {
  const miniProgram = await promisify<MiniProgramInfo | undefined>((success) =>
    callNative({ actionName: 'getMiniProgramInfo', success }),
  )
  if (!miniProgram) return
  const { appName, shareInfo, shareUrl, icon } = miniProgram
  const query = customData ? `&dulvo_data=${encodeURIComponent(JSON.stringify(customData))}` : ''
  return { title: appName, desc: shareInfo, link: shareUrl + query, imgUrl: icon }
}

/** Sets the data that is added to the link when the user shares the mini program. */
export async function updateDulvoShareCustomData(data: object) {
  const shareData = await getShareData(data)
  if (!shareData) return
  operations.updateAppMessageShareData(shareData)
  window.dulvoInfo = { ...window.dulvoInfo, shareCustomData: data }
}

/** Opens the share menu for the mini program that contains the page. */
export async function shareDulvo() {
  const shareData = await getShareData(window.dulvoInfo?.shareCustomData)
  if (shareData) operations.showShareMenu(shareData)
}

/**
 * Gets the data that `updateDulvoShareCustomData` has added to the link with which this page was opened.
 * `success` receives `{}` if the link has no such data.
 */
export function getDulvoShareCustomData({ success }: WithSuccess<object>) {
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

export interface MiniProgramCall extends WithSuccess<unknown> {
  uniActionName?: string
  nativeEventName?: string
  params?: object
}

/** Sends a request to the mini program that contains the page. Also works outside the host app. */
export async function execWgtUniMethod({ success, ...request }: MiniProgramCall) {
  await loadScript(import.meta.env.VITE_UNI_WEB_VIEW_SCRIPT)
  const callbackActionName = BridgeReceiver.getInstance().subscribeAction({ success })
  const { qvUni } = window as { qvUni?: { postMessage(message: object): void } }
  qvUni?.postMessage({ data: { ...request, callbackActionName } })
}
