import type { ListResponse, PageQuery } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import type { NewsContent, NewsRecord as NewsItem } from 'kit/news/types'
import { filterAndRememberLength } from 'kit/utils/json'
import { getPublishedList, segment, signedClient } from '#http'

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

/** Removes items without `data` from a list of news, because they have neither a title nor an image. */
export async function withoutEmptyItems(
  request: Promise<ResultPair<NewsList>>,
): Promise<ResultPair<NewsList>> {
  const [response, error] = await request
  if (error) return [undefined, error]
  const { results, list = [], ...rest } = response
  const news = filterAndRememberLength(results ?? list, ({ data }) => !!data)
  return [{ ...rest, list: news }, undefined]
}

/** A channel's record, with its first entries: some list other things than news. */
export const fetchChannelJson = <Entry = NewsRecord>(code: string) =>
  getPublishedList<ListResponse<Entry> & { id?: string; isshow?: number }>(
    `/json/channel/${segment(code)}.channeljson`,
  )

/** A channel's first page, as it is published. */
export const fetchChannelList = (alias: string) =>
  withoutEmptyItems(getPublishedList(`/json/channel/${segment(alias)}/list.json`))

export const fetchCarouselJson = (alias: string) =>
  withoutEmptyItems(getPublishedList(`/json/carousel/${segment(alias)}.carouseljson`))

/** All entries of a channel, page by page. */
export const getChannelListPage = (query: PageQuery & { channelId: string }) =>
  withoutEmptyItems(signedClient.get('/contentapi/api/content/getContentList', query))
