import { share, useShareCard, type ShareCard } from 'kit/app/share'
import { toPlainText } from 'kit/html/markup'
import { stringifyQuery } from 'kit/pages/route'
import { VelmorClient } from 'kit/signing'
import { formatTime } from 'kit/utils/format'
import { hear } from '#events'
import { globalData, isInWeChat } from '#globalData'
import { liveStore } from '#liveStore'
import { initKvSdk } from '#partner'
import { track } from '#trackers/track'

const ROOM = '/statics/qvmm-live-h5/index.html'

/** Names the live and nothing else: the page's own address may hold a moderator's key. */
const route = (siteId: string, more = {}) =>
  `#/?${stringifyQuery({ liveId: globalData.liveId, siteId, ...more })}`

/** Address of the room as this browser found it, for whoever goes on elsewhere or comes back. */
export function roomAddress(more: Record<string, string> = {}) {
  const outside = globalData.outLink ? { out: '1' } : {}
  return location.origin + location.pathname + route(globalData.siteId, { ...outside, ...more })
}

/** Address of the room among the web pages of the app's site. */
async function publishedRoom() {
  const { outLink, thirdApp, ways, siteId } = globalData
  if (outLink) return roomAddress()
  if (thirdApp && ways.sharedAt) return ways.sharedAt + ROOM + route(siteId)
  const app = await VelmorClient.useState({ awaitUser: false })
  const base = app.clientSign.subDomain.replace(/\/+$/, '')
  return base && base + ROOM + route(thirdApp ? siteId : app.siteId)
}

function cardOf() {
  const live = liveStore.liveDetail!
  const { shareTitle, shareDescription = '', shareImg = '' } = liveStore.liveConfigData
  return {
    title: toPlainText(shareTitle || live.title),
    desc: toPlainText(shareDescription),
    imgUrl: shareImg,
    time: formatTime(live.startTime || live.publishTime, 'YYYY-MM-DD HH:mm:ss'),
    sharePoster: true,
    posterImageUrl: live.posterImg,
    coverImageUrl: live.coverImg,
  }
}

async function shareRoom() {
  const { title, desc, imgUrl, ...more } = cardOf()
  const link = await publishedRoom().catch(() => '')
  const card = { title, desc, imgUrl, link, ...more }
  if (globalData.thirdApp) {
    const bridge = await initKvSdk()
    bridge?.share({
      title,
      description: desc,
      imageUrl: imgUrl,
      url: link || roomAddress(),
      ...more,
    })
  } else {
    share(card)
  }
  track('shareTrack')
}

async function tellWeChat({ title, desc = '', link = '', imgUrl = '' }: ShareCard) {
  const { weChatReady } = await import('#weChat')
  const wx = await weChatReady()
  const card = { title, desc, link, imgUrl }
  wx.updateTimelineShareData(card)
  wx.updateAppMessageShareData(card)
}

/** Passes the live on when a viewer asks for it, and tells WeChat what its own menu shares. */
export function useSharing() {
  hear('share', shareRoom)
  if (!isInWeChat()) return

  useShareCard(() => {
    const { siteInfoData: site, liveDetail } = liveStore
    if (!site || !liveDetail) return
    const { title, desc, imgUrl } = cardOf()
    return {
      title,
      desc: desc || `更多精彩内容，尽在${site.name}客户端`,
      link: roomAddress(),
      imgUrl: imgUrl || site.logo,
    }
  }, tellWeChat)
}
