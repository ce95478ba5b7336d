import { leavePage } from 'kit/frame/windows'
import { isInHost } from 'kit/host/env'
import { isWebUrl } from 'kit/host/links'
import { getPageDepth } from 'kit/pages'
import { globalData } from '#globalData'
import { qv } from '#host'
import { initKvSdk } from '#partner'

/** Opens an address that the live names: in an app in a window of its own, elsewhere in place of the room. */
export async function openNewWindow(url = '') {
  if (!url) return
  if (globalData.thirdApp) (await initKvSdk())?.openNewPage({ data: { url } })
  else if (isInHost()) qv.openWindow({ url })
  else if (isWebUrl(url)) location.assign(url)
}

/** A sister of the host app shows web pages, but has no bridge for them. */
export const canClose = () => isInHost() || globalData.thirdApp

/** Like `leavePage`. In a partner app, the first page closes its window with the partner's script. */
export async function closeWindow() {
  if (globalData.thirdApp && getPageDepth() === 1) (await initKvSdk())?.pageReturn()
  else leavePage()
}
