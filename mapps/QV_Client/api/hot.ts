import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { NewsRecord } from '#api/news'
import type { MediaAccount } from '#api/subscribe'
import { apiClient } from '#http'

/** A subject that many media accounts write about. */
export interface HotTheme {
  id: string
  title: string
  coverImg?: string
}

export interface HotThemeDetail extends HotTheme {
  description?: string
  /** How many posts there are. */
  num?: number
}

export interface Slide {
  coverImg: string
  linkUrl?: string
  url?: string
}

/** A media account in the ranking. */
export interface MediaHeatEntry {
  id: string
  name: string
  logo?: string
  heatVal: number | string
}

export interface AccountGroup {
  code: string
  name: string
  /** The group above it; empty at the top. */
  pid: string
}

type News = ListResponse<NewsRecord>
type Accounts = ListResponse<MediaAccount>

export const getTopic = () =>
  apiClient.post<ListResponse<HotTheme>>('/mpapi/api/mp/topic/getTopic', {})

export const getTopicDetail = (id: string) =>
  apiClient.post<ApiResponse & HotThemeDetail>('/mpapi/api/mp/topic/getTopicDetail', { id })

/** The two days are written as `2027-01-31`. */
export const getMediaHeatList = (query: { startDate: string; endDate: string }) =>
  apiClient.post<ListResponse<MediaHeatEntry>>('/mpapi/api/heatlist/getMediaHeatList', query)

interface PositionQuery extends PageQuery {
  /** As `2027-01-31 08:05:00`. */
  startTime: string
  endTime: string
  /** 1 for the newest first, 2 for the hottest. */
  sortType: 1 | 2
  county?: string
}

export const getContentListByPosition = (query: PositionQuery) =>
  apiClient.post<News>('/mpapi/api/mp/content/getContentListByPosition', query)

export const getHotContentList = (query: PageQuery & { topicId: string }) =>
  apiClient.post<News>('/mpapi/api/mp/content/getHotContentList', query)

export const getCarousel = () =>
  apiClient.post<ListResponse<Slide>>('/mpapi/api/mp/carousel/getCarousel', {})

/** The groups below a group; with an empty code those at the top. */
export const getGroupListByCode = (code: string) =>
  apiClient.post<ListResponse<AccountGroup>>('/mpapi/api/mp/media/getGroupListByCode', { code })

export const getGroupMediaListByCode = (query: PageQuery & { code: string }) =>
  apiClient.post<Accounts>('/mpapi/api/mp/media/getGroupMediaListByCode', query)

/** The accounts that the reader follows. */
export const getMediaListByUserId = (pageNum: number, pageSize: number) =>
  apiClient.post<Accounts>('/mpapi/api/mp/media/getMediaListByUserId', { pageNum, pageSize })

/** What they publish. */
export const getAttentionListV2 = (pageNum: number, pageSize: number) =>
  apiClient.post<News>('/mpapi/api/mp/content/getAttentionListV2', { pageNum, pageSize })

export { getSubscribeRecommendList as getRecommendMediaList } from '#api/subscribe'
