import { formatTime } from 'kit/utils/format'
import { globalData, isInApp } from '#globalData'
import type { LiveDetail, SiteInfo } from '#records'
import { loadAgent, type LiveTracker } from './tracker'

/** The service that most editions use, if any: the site's information tells. */
interface PushData {
  init(settings: { appId: string; collector: string; debug: boolean }): void
  startAutoTrack(): void
  track(event: string, properties: object): void
}

let agent: PushData | undefined

/** Empty where nothing is to be counted. Host apps have a switch of their own for it. */
function appIdOf({ expandInfo, appStyle }: SiteInfo) {
  if (isInApp() && appStyle?.a2 !== '1') return ''
  return expandInfo?.geTuiDataCode || appStyle?.a3
}

const propertiesOf = ({ title, publishTime }: LiveDetail) => ({
  NewsArticleID: globalData.liveId,
  SelfNewsArticleID: globalData.liveId,
  NewsArticleTitle: title,
  NewsEditionNumber: '',
  NewsArticlePubtime: formatTime(publishTime, 'YYYY-MM-DD'),
  NewsArticleSource: '',
})

const LIVE = '53'

export const tracker: LiveTracker = {
  async openTrack(site, live) {
    const appId = appIdOf(site)
    if (!appId) return
    agent = await loadAgent<PushData>(import.meta.env.VITE_PUSH_DATA_SCRIPT, 'pushData')
    agent.init({ appId, collector: import.meta.env.VITE_PUSH_DATA_COLLECTOR, debug: true })
    agent.startAutoTrack()
    agent.track('newsInfoPV', { ...propertiesOf(live), NewsArticleType: LIVE })
  },
  commentTrack: (live) => agent?.track('comment', propertiesOf(live)),
  praiseTrack: (live) => agent?.track('thumbUp', propertiesOf(live)),
}
