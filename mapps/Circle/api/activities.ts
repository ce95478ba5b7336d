import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { Post } from '#api/posts'
import { circleHttp } from '#http'

/** A campaign for which people post. */
export interface CircleActivity {
  id: string
  title: string
  content?: string
  coverImage?: string
  /** A day, or a day and a time. */
  deadline?: string
  workCount?: number
  /** Its rules, in lines. */
  requirements?: string
}

const posts = (path: string) => (query: PageQuery & { activityId: string }) =>
  circleHttp.post<ListResponse<Post>>(path, query)

export const getActiveList = (query: PageQuery & { keywords?: string; isOngoing?: 1 }) =>
  circleHttp.post<ListResponse<CircleActivity>>('/cityapi/home/getActivityList', query)

export const getActivityListByTopic = (query: PageQuery & { topicId: string }) =>
  circleHttp.post<ListResponse<CircleActivity>>('/cityapi/home/getActivityListByTopic', query)

export const getActiveDetail = (activityId: string) =>
  circleHttp.post<ApiResponse<CircleActivity>>('/cityapi/home/getActivityDetail', { activityId })

/** What was posted for it: the latest first, the most popular first, and what was chosen. */
export const getActivePostList = posts('/cityapi/home/getActivityContentList')
export const getActivePostHotList = posts('/cityapi/home/getActivityContentListHot')
export const getActivePostFineList = posts('/cityapi/home/getActivityBoutiqueList')
