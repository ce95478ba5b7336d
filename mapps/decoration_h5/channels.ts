import type { ResultPair } from 'kit/http'
import { withoutGaps } from 'kit/http/gaps'
import {
  getCarouselJson,
  getChannelJson,
  getChannelList,
  getChannelListPage,
  type NewsList,
} from '#api/channels'

/** Lists load by promises that reject: `useLoad` and the paged lists take them so. */
async function given<Body>(call: Promise<ResultPair<Body>>) {
  const [body, error] = await call
  if (error) throw error
  return body
}

/** A channel's record, with its first entries. */
export const fetchChannelJson = (code: string) => given(getChannelJson(code))

export const fetchCarouselJson = (alias: string) => given(getCarouselJson(alias))

/** A channel's first page as it is published; some servers send it as text. */
export async function fetchFirstPage(alias: string): Promise<NewsList> {
  const list = await given(getChannelList(alias))
  return typeof list === 'string' ? JSON.parse(list, withoutGaps) : list
}

interface ChannelListQuery {
  /** The alias, for the first page. */
  channelCode?: string
  channelId?: string
  pageNum?: number
  pageSize?: number
}

/**
 * Entries of a channel: by its alias the published first page, which further ones follow by its id.
 *
 * @param isLive asks the content service for the first page, too
 */
export function fetchChannelList(
  query: string | ChannelListQuery,
  isLive = false,
): Promise<NewsList> {
  if (typeof query === 'string') return fetchFirstPage(query)
  const { channelCode = '', channelId = '', pageNum = 1, pageSize = 10 } = query
  if (!isLive && pageNum <= 1) return fetchFirstPage(channelCode)
  return given(getChannelListPage({ channelId, pageNum, pageSize }))
}
