import { loadScript } from 'kit/host/loadScript'
import { once } from 'kit/utils/once'
import { globalData } from '#globalData'

interface Card {
  title: string
  desc: string
  link: string
  imgUrl: string
}

/** What the room needs to set up WeChat's interface, and to tell its menu what to share. */
interface WeChat {
  config(settings: object): void
  ready(run: () => void): void
  error(run: (fault: object) => void): void
  updateAppMessageShareData(card: Card): void
  updateTimelineShareData(card: Card): void
}

/** All that any part of the room asks of WeChat. */
const jsApiList = [
  'checkJsApi',
  'chooseImage',
  'getLocalImgData',
  'startRecord',
  'stopRecord',
  'onVoiceRecordEnd',
  'uploadVoice',
  'updateTimelineShareData',
  'updateAppMessageShareData',
]

/** Signs the page. WeChat counts no part behind "#", and a moderator's key may stand there. */
async function askSignature() {
  const url = encodeURI(location.href.split('#')[0]!)
  const query = new URLSearchParams({ url, siteId: globalData.siteId })
  const headers = { 'X-Requested-With': 'XMLHttpRequest' }
  const answer = await fetch(`/auxiliaryapi/api/content/wxShare/wechatParam?${query}`, { headers })
  if (!answer.ok) throw new Error(`No signature for WeChat: ${answer.status}`)
  const { appid: appId, timestamp, nonceStr, signature } = await answer.json()
  return { appId, timestamp, nonceStr, signature }
}

const weChat = () => (window as { wx?: WeChat }).wx

/** WeChat's interface, as soon as it lets the page use it. Rejects when it doesn't. */
export const weChatReady = once(async () => {
  const [signature] = await Promise.all([
    askSignature(),
    weChat() || loadScript(import.meta.env.VITE_WECHAT_SCRIPT),
  ])
  const wx = weChat()!
  const isReady = new Promise<void>((ready, failed) => {
    wx.ready(ready)
    wx.error(failed)
  })
  wx.config({ debug: false, ...signature, jsApiList, openTagList: ['wx-open-launch-app'] })
  await isReady
  return wx
})
