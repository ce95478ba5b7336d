import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { Post, VoteOption } from 'kit/community/types'
import { JSON_OPTIONS } from 'kit/http'
import { circleHttp } from '#http'

export type { Post }

type Posts = ListResponse<Post>
type OfCircle = PageQuery & { plateId: string }

/** How many praise it by now. */
export type Praise = ApiResponse<{ praiseCount: number }>

/** What an author sends. */
export interface PostForm {
  /** Of a post that is changed. */
  id?: string
  title: string
  content: string
  /** Ids of its files, joined by commas; of a film first its cover's. */
  fileIds: string
  address: string
  /** Ids of its topics, joined by commas. */
  topicList: string
  isVote: boolean
  voteContent: string
  /** The names of the vote's options, joined by commas. */
  optionList: string | null
  plateId: string
  activityId?: string
  type: number
  isOpenComment: number
  latitude: number | ''
  longitude: number | ''
}

export const getAllContentList = (page: PageQuery) =>
  circleHttp.post<Posts>('/cityapi/home/getAllContentList', page)

/** Posts of the people whom the reader follows. */
export const getAttentionPostList = (page: PageQuery) =>
  circleHttp.post<Posts>('/cityapi/attention/getAttentionUserContentList', page)

/** Posts from around a place, in the coordinates of Chinese maps. */
export const getAroundPostList = (query: PageQuery & { latitude: number; longitude: number }) =>
  circleHttp.get<Posts>('/cityapi/home/getRangeList', query)

/** Posts in which the keywords stand. */
export const getIndexContentList = (query: PageQuery & { keywords: string }) =>
  circleHttp.post<Posts>('/cityapi/home/getIndexContentList', query)

/** Posts of a circle, the latest first. */
export const getPlateContentList = (query: OfCircle) =>
  circleHttp.post<Posts>('/cityapi/home/getPlateContentList', query)

/** Posts of a circle, the most popular first. */
export const getPlateContentListHot = (query: OfCircle) =>
  circleHttp.post<Posts>('/cityapi/home/getPlateContentListHot', query)

/** Chosen posts of a circle. */
export const getBoutiqueList = (query: OfCircle) =>
  circleHttp.post<Posts>('/cityapi/home/getBoutiqueList', query)

export const getContentByTopic = (query: PageQuery & { topicId: string }) =>
  circleHttp.post<Posts>('/cityapi/topic/getContentByTopic', query)

/** Posts with films; topics are named by their ids, joined by commas. */
export const getVideoListByColumnCode = (
  query: PageQuery & { plateId?: string; topicIds?: string },
) => circleHttp.post<Posts>('/cityapi/home/getVideoContentList', query)

/** Posts of one person: all of them in the state "", those that everybody sees in 2. */
export const getUserCityContentList = (query: PageQuery & { userId: string; state: '' | 2 }) =>
  circleHttp.post<Posts>('/cityapi/personal/getUserCityContentList', query)

/** Posts of a circle by one kind of author, or by all. */
export const getTourPostList = (query: OfCircle & { userType?: number }) =>
  circleHttp.post<Posts>('/cityapi/home/getContentListV1', query, JSON_OPTIONS)

export const getContentDetail = (contentId: string) =>
  circleHttp.post<ApiResponse<Post>>('/cityapi/home/getContentDetail', { contentId })

export const saveOrdinaryContentJSON = (post: PostForm) =>
  circleHttp.post<ApiResponse>('/cityapi/home/saveOrdinaryContentJSON', post, JSON_OPTIONS)

export const updateOrdinaryContentJSON = (post: PostForm) =>
  circleHttp.post<ApiResponse>('/cityapi/home/updateOrdinaryContentJSON', post, JSON_OPTIONS)

export const saveOrdinaryContent = (post: PostForm) =>
  circleHttp.post<ApiResponse>('/cityapi/home/saveOrdinaryContent', post)

export const updateOrdinaryContent = (post: PostForm) =>
  circleHttp.post<ApiResponse>('/cityapi/home/updateOrdinaryContent', post)

export const deleteContent = (contentId: string) =>
  circleHttp.post<ApiResponse>('/cityapi/personal/deleteContent', { contentId })

export const addPraise = (contentId: string) =>
  circleHttp.post<Praise>('/cityapi/home/addPraise', { contentId })

export const delPraise = (contentId: string) =>
  circleHttp.post<Praise>('/cityapi/home/delPraise', { contentId })

/** Gives the options with their new shares. */
export const addPostsVote = (vote: { contentId: string; optionId: string }) =>
  circleHttp.post<ApiResponse<{ optionInfo: VoteOption[] }>>('/cityapi/home/addVote', vote)

/** Counts that a post was shared. */
export const addShareCount = (id: string) =>
  circleHttp.post<ApiResponse>('/cityapi/common/addShareCount', { id })

/** Counts that somebody opened a post, or with `isActive` 1 an activity. */
export const getAddReadCountByLog = (read: { id: string; appId: string; isActive: 0 | 1 }) =>
  circleHttp.get<ApiResponse>('/contentapi/api/content/addReadCountByLog', { ...read, type: 51 })
