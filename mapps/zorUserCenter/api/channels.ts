import type { SiteInfo } from 'kit/host'
import { AS_FILE, userCenterHttp } from '#http'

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
  userCenterHttp.get<Channel>(
    `/json/channel/${encodeURIComponent(alias)}.channeljson`,
    undefined,
    AS_FILE,
  )

export const getCarouseljson = (alias: string) =>
  userCenterHttp.get<{ list?: CarouselItem[] }>(
    `/json/carousel/${encodeURIComponent(alias)}.carouseljson`,
    undefined,
    AS_FILE,
  )

export const getSitejsonInfo = () =>
  userCenterHttp.get<SiteInfo & { description?: string }>('/json/config/site.sitejson')

export const requestHotWords = () =>
  userCenterHttp.get<{ name: string }[]>('/json/hot/hotWords.json')
