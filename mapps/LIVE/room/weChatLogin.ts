import { getCookie } from 'kit/cloud/cookies'
import { getQueryParam } from 'kit/host/env'
import { isWebUrl } from 'kit/host/links'
import { wxLogin } from '#api/room'
import { serverTime, setClock } from '#clock'
import { globalData, isInWeChat } from '#globalData'
import { liveStore } from '#liveStore'
import { roomAddress } from '#sharing'

/** Whether viewers in WeChat take part there, under the name that it knows them by. */
export const commentsInWeChat = () => isInWeChat() && liveStore.liveConfigData.permitH5Comment === 1

/** Whether the server's login for WeChat has told who somebody is, and that still counts. */
export const hasWeChatToken = () =>
  !!getCookie('wxToken') && Number(getCookie('expireDate')) > serverTime()

const ASKED = 'wxLogin'

/** A login that leaves no cookie would lead there and back for ever, so each visit has one. */
function isFirstTry() {
  try {
    if (sessionStorage.getItem(ASKED)) return false
    sessionStorage.setItem(ASKED, '1')
    return true
  } catch {
    return false // without a memory nobody leaves
  }
}

/** Has WeChat tell who watches, which takes the viewer away and back. */
export async function logInToWeChat() {
  if (!commentsInWeChat() || globalData.admin) return
  await setClock().catch(() => {})
  if (hasWeChatToken() || !isFirstTry()) return
  const given = ['preview', 'status', 'batchNo'].map((name) => [name, getQueryParam(name)])
  const callbackUrl = roomAddress(Object.fromEntries(given.filter(([, value]) => value)))
  const [answer] = await wxLogin({ siteId: globalData.siteId, callbackUrl })
  if (isWebUrl(answer?.wxUrl ?? '')) location.replace(answer!.wxUrl!)
}
