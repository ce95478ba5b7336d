import { emptyIfMissing } from 'kit/api/missingFiles'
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

/** Loads a file with a list. The list is empty if the file doesn't exist. */
const getListFile = (path: string) =>
  emptyIfMissing(
    // The time makes each URL different, so that caches don't return an old file.
    publicFiles.get<ListResponse<NewsRecord>>(path, { timeStamp: Date.now() }),
    { list: [] },
  )

export const getCarousel = (alias: string) => getListFile(`/json/carousel/${alias}.carouseljson`)

export const getChannelList = (alias: string) => getListFile(`/json/channel/${alias}/list.json`)

/** Returns the public information about a site, from the server that has the files of all sites. */
export const getSiteFile = (siteId: string) =>
  publicFiles.get<SiteInfo>(
    `${import.meta.env.VITE_PUBLIC_WEB}/json/config/${siteId}/site.sitejson`,
    { t: cacheTimestamp(1) },
  )
