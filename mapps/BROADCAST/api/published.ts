import type { ListResponse } from 'kit/api/responses'
import type { SiteInfo } from 'kit/host'
import { cacheTimestamp } from 'kit/http'
import { files } from '#http'

/** An item that editors put on the home page. The host app gets it to open it. */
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

/** Query that bypasses caches. */
const noCache = () => ({ timeStamp: Date.now() })

export const getCarousel = (alias: string) =>
  files.get<ListResponse<NewsRecord>>(`/json/carousel/${alias}.carouseljson`, noCache())

export const getChannelList = (alias: string) =>
  files.get<ListResponse<NewsRecord>>(`/json/channel/${alias}/list.json`, noCache())

/** Returns the public information about a site, from the server that has the files of all sites. */
export const getSiteFile = (siteId: string) =>
  files.get<SiteInfo>(`${import.meta.env.VITE_PUBLIC_WEB}/json/config/${siteId}/site.sitejson`, {
    t: cacheTimestamp(1),
  })
