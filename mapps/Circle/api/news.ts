import { getJsonData } from '#api/files'

/** News at the head of a channel. The host takes the whole entry to open it. */
export interface CarouselItem {
  id?: string
  data: {
    id: string
    mCarouselImg_s?: string
    title?: string
    shorttitle?: string
    /** Whether the title is written over the picture. */
    showTitle?: unknown
  }
}

interface Channel {
  id: string
  name: string
  thumb?: string
  linkUrl?: string
}

/** The editors of a media centre know their channels by alias. */
export const getChannelSwiperNewsList = (alias: string) =>
  getJsonData<{ list?: CarouselItem[] }>(`/json/carousel/${encodeURIComponent(alias)}.carouseljson`)

/** A channel's own link, and the channels within it. */
export const getChannelInfo = (alias: string) =>
  getJsonData<{ linkUrl?: string; list?: Channel[] }>(
    `/json/channel/${encodeURIComponent(alias)}.channeljson`,
  )
