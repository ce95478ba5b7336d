import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { Topic as TopicEntry } from 'kit/community/types'
import { circleHttp } from '#http'

export type { TopicEntry }

/** A topic as its own page and the rankings know it. */
export interface Topic {
  id: string
  title: string
  /** 1 marks one that is much talked about. */
  isHot?: number
  coverImg?: string
  /** Its description, which may hold markup. */
  content?: string
  visitCount?: number
  topicContentNum?: number
}

/** A ranked topic with a post about it. */
export interface RankedTopic extends Topic {
  /** The post's author; nobody where there is none. */
  userId?: string
  userName?: string
  userImg?: string
  contentTitle?: string
  contentVisitNum?: number
}

/** The most popular topics, of one circle or of all. */
export const getTopicRankIndex = (query: { count: number; plateId?: string }) =>
  circleHttp.post<ListResponse<RankedTopic>>('/cityapi/topic/getTopicRankIndex', query)

export const getTopicRank = () =>
  circleHttp.post<ListResponse<Topic>>('/cityapi/topic/getTopicRank', {})

/** The ranking of what concerns the reader. */
export const getPersonTopicRank = () =>
  circleHttp.post<ListResponse<Topic>>('/cityapi/topic/getPersonTopicRank', {})

export const getTopicInfo = (topicId: string) =>
  circleHttp.post<ApiResponse<Topic>>('/cityapi/topic/getTopicInfo', { topicId })

/** Counts a visit. */
export const syncTopicVisit = (topicId: string) =>
  circleHttp.post<ApiResponse>('/cityapi/topic/syncTopicVisit', { topicId })

export const getTopicList = (query: PageQuery & { keywords?: string; plateId?: string }) =>
  circleHttp.post<ListResponse<TopicEntry>>('/cityapi/home/getTopicList', query)

/** Topics that the reader took part in. */
export const getMyTopic = (page: PageQuery) =>
  circleHttp.post<ListResponse<TopicEntry>>('/cityapi/topic/myTopic', page)

/** Topics that the reader follows. */
export const getMyAttentionTopic = (page: PageQuery) =>
  circleHttp.post<ListResponse<TopicEntry>>('/cityapi/personal/getMyAttentionTopic', page)

export const attentionTopic = (topicIds: string) =>
  circleHttp.post<ApiResponse>('/cityapi/attention/attentionTopic', { topicIds })

export const cancelAttentionTopic = (topicId: string) =>
  circleHttp.post<ApiResponse>('/cityapi/attention/cancelAttentionTopic', { topicId })
