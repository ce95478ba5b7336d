import type { SiteInfo } from 'kit/host'
import { getPublishedFile } from '#http'

/** A section of the tab, or one of its items, which have the same form. The host opens them whole. */
export interface Channel {
  id: string
  name?: string
  alias?: string
  /** 1 is shown. */
  isshow?: number | string
  thumb?: string
  linkUrl?: string
  /** May say for whom it is. */
  description?: string
  sort?: number | string
  list?: Channel[]
}

export interface CarouselItem {
  id?: string
  data: { title?: string; mCarouselImg?: string; mCarouselImg_s?: string }
}

export const getChannelInfo = (alias: string) =>
  getPublishedFile<Channel>(`/json/channel/${encodeURIComponent(alias)}.channeljson`, { id: '' })

export const getCarouseljson = (alias: string) =>
  getPublishedFile<{ list?: CarouselItem[] }>(
    `/json/carousel/${encodeURIComponent(alias)}.carouseljson`,
    {},
  )

export const getSitejsonInfo = () =>
  getPublishedFile<Partial<SiteInfo> & { description?: string }>(
    '/json/config/site.sitejson',
    {},
    { query: {} },
  )

export const requestHotWords = () =>
  getPublishedFile<{ name: string }[]>('/json/hot/hotWords.json', [], { query: {} })
