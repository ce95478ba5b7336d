import type { ListResponse } from 'kit/api/responses'
import type { SiteInfo } from 'kit/host'
import { cacheTimestamp } from 'kit/http'
import { publicFiles } from '#http'

/** A news item or live stream that editors put on the home page. Only the host app can open it. */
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

/** Returns a query that differs each time, so that caches don't return an old file. */
const createUncachedQuery = () => ({ timeStamp: Date.now() })

export const getCarousel = (alias: string) =>
  publicFiles.get<ListResponse<NewsRecord>>(
    `/json/carousel/${alias}.carouseljson`,
    createUncachedQuery(),
  )

export const getChannelList = (alias: string) =>
  publicFiles.get<ListResponse<NewsRecord>>(
    `/json/channel/${alias}/list.json`,
    createUncachedQuery(),
  )

/** Returns the public information about a site, from the server that has the files of all sites. */
export const getSiteFile = (siteId: string) =>
  publicFiles.get<SiteInfo>(
    `${import.meta.env.VITE_PUBLIC_WEB}/json/config/${siteId}/site.sitejson`,
    { t: cacheTimestamp(1) },
  )
