import type { NewsContent, NewsRecord as NewsItem } from 'kit/widgets/news/records'
import type { ListAnswer, PageQuery } from '#api/answer'
import { segment, signedClient, staticClient } from '#http'

/** An article or the like, as channels list it. The phone opens it whole. */
export interface NewsRecord extends NewsItem {
  data: NewsContent & {
    /** Carousels have their picture in full size, too. */
    mCarouselImg?: string
    /** When that is to which it invites: a day and a time. */
    activityStartTime?: string
    activityEndTime?: string
  }
}

export type NewsList = ListAnswer<NewsRecord>

/** A channel's record, with its first entries. */
export const getChannelJson = (code: string) =>
  staticClient.get<NewsList & { id?: string; name?: string }>(
    `/json/channel/${segment(code)}.channeljson`,
  )

/** A channel's first page, as it is published. Some servers send it as text. */
export const getChannelList = (alias: string) =>
  staticClient.get<NewsList | string>(`/json/channel/${segment(alias)}/list.json`)

export const getChannelListPage = (query: PageQuery & { channelId: string }) =>
  signedClient.get<NewsList>('/contentapi/api/content/getContentList', query)

export const getCarouselJson = (alias: string) =>
  staticClient.get<NewsList>(`/json/carousel/${segment(alias)}.carouseljson`)

/** What has a label, newest first; `type` 1 stands for all channels. */
export type LabelQuery = PageQuery & {
  channelId: string
  siteId: string
  /** Such as 2026-03-12. */
  date?: string
  type?: 1
}

const byLabel = (path: string) => (query: LabelQuery) =>
  signedClient.post<NewsList>(`/contentapi/api/content/${path}`, query)

const labelSearches = {
  searchByLabel: byLabel('searchByLabel'),
  searchTyTimeByLabel: byLabel('h5/searchTyTimeByLabel'),
  searchWhTimeByLabel: byLabel('h5/searchWhTimeByLabel'),
}

/** The search that a setting or a link names; nothing else can be called that way. */
export const labelSearchOf = (name: string) =>
  Object.entries(labelSearches).find(([key]) => key === name)?.[1]

export const { searchByLabel } = labelSearches

/** The days between two that have something, each with 1. */
export const hotPoint = (query: {
  channelId: string
  startDate: string
  endDate: string
  type?: 1
}) => signedClient.post<Record<string, number>>('/contentapi/api/content/hotPoint', query)
