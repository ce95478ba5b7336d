import type { ListResponse, PageQuery } from 'kit/api/responses'
import type { NewsContent, NewsRecord as NewsItem } from 'kit/news/types'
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

export type NewsList = ListResponse<NewsRecord>

/** A channel's record, with its first entries: some list other things than news. */
export const fetchChannelJson = <Entry = NewsRecord>(code: string) =>
  staticClient.get<ListResponse<Entry> & { id?: string; isshow?: number }>(
    `/json/channel/${segment(code)}.channeljson`,
  )

/** A channel's first page, as it is published. */
export const fetchChannelList = (alias: string) =>
  staticClient.get<NewsList>(`/json/channel/${segment(alias)}/list.json`)

export const fetchCarouselJson = (alias: string) =>
  staticClient.get<NewsList>(`/json/carousel/${segment(alias)}.carouseljson`)

/** All entries of a channel, page by page. */
export const getChannelListPage = (query: PageQuery & { channelId: string }) =>
  signedClient.get<NewsList>('/contentapi/api/content/getContentList', query)
