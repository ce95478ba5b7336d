import type { ListAnswer } from 'kit/answer'
import type { SiteInfo } from 'kit/host'
import { timeMark } from 'kit/http'
import { files } from '#http'

/** What editors put on the home page. The host opens an entry as it is. */
export interface NewsRecord {
  id: string
  siteId?: string
  contentId?: string
  contentType?: number
  data: {
    title?: string
    channelName?: string
    coverImg?: string
    mCarouselImg?: string
    mCoverImg?: string
  }
}

const now = () => ({ timeStamp: Date.now() })

export const getCarousel = (alias: string) =>
  files.get<ListAnswer<NewsRecord>>(`/json/carousel/${alias}.carouseljson`, now())

export const getChannelList = (alias: string) =>
  files.get<ListAnswer<NewsRecord>>(`/json/channel/${alias}/list.json`, now())

/** What a site says of itself, on the server that knows all of them. */
export const getSiteFile = (siteId: string) =>
  files.get<SiteInfo>(`${import.meta.env.VITE_PUBLIC_WEB}/json/config/${siteId}/site.sitejson`, {
    t: timeMark(1),
  })
