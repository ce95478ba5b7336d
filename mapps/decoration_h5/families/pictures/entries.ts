import type { NewsRecord } from '#api/channels'
import { resolveImageUrl } from '#images'
import { openNewsItem, openWindow } from '#links/tapped'

/** A picture that leads somewhere: an article from a channel, or what an operator put together. */
export interface ImageEntry {
  url?: string
  title?: string
  subTitle?: string
  shorttitle?: string
  coverImg?: string
  /** What lists of pictures call it. */
  cover_s?: string
  /** Has its words in the picture. */
  imageCropper?: unknown
  isLive?: boolean
  data?: Partial<NewsRecord['data']>
}

export const pictureOf = ({ coverImg, data }: ImageEntry) =>
  resolveImageUrl(coverImg || data?.mCarouselImg_s)

export const titleOf = ({ title, data }: ImageEntry) => title || data?.title || ''

export const descriptionOf = ({ subTitle, shorttitle }: ImageEntry) => subTitle || shorttitle

export const openEntry = (entry: ImageEntry) =>
  entry.url ? openWindow(entry.url) : openNewsItem(entry as NewsRecord)
