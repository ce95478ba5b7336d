import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { Comment, Post, Topic, VoteOption } from 'kit/community/types'
import { apiClient } from '#http'

/** Somebody as the community knows them. */
export interface CircleUser {
  userId: string
  userName: string
  headImg?: string
  /** Their words about themselves. */
  content?: string
  focusOnCount?: number
  fansCount?: number
  contentNum?: number
}

type PersonalQuery = PageQuery & { userId: string }

/** "" lists posts in any state of review, 2 those that everybody sees. */
type PostQuery = PersonalQuery & { state: '' | 2 }

/** Ids of the people that the reader follows, and of the posts that they praised. */
export const getUserFollowLikeList = () =>
  apiClient.post<ApiResponse & { attentionUserList?: string[]; praiseContentList?: string[] }>(
    '/cityapi/common/getCityPraisesAndAttention',
    {},
  )

export const attentionUser = (userIds: string) =>
  apiClient.post<ApiResponse>('/cityapi/attention/attentionUser', { targetUserIds: userIds })

export const cancelAttentionUser = (userId: string) =>
  apiClient.post<ApiResponse>('/cityapi/attention/cancelAttentionUser', { targetUserId: userId })

export const addPraise = (contentId: string) =>
  apiClient.post<ApiResponse>('/cityapi/home/addPraise', { contentId })

export const delPraise = (contentId: string) =>
  apiClient.post<ApiResponse>('/cityapi/home/delPraise', { contentId })

/** Gives the options with their new shares. */
export const addVote = (vote: { contentId: string; optionId: string }) =>
  apiClient.post<ApiResponse<{ optionInfo: VoteOption[] }>>('/cityapi/home/addVote', vote)

export const delPost = (contentId: string) =>
  apiClient.post<ApiResponse>('/cityapi/personal/deleteContent', { contentId })

export const getPersonalInfo = (userId: string) =>
  apiClient.post<ApiResponse<CircleUser>>('/cityapi/personal/theThirdDetails', { userId })

export const getUserCityContentList = (query: PostQuery & { plateId: string }) =>
  apiClient.post<ListResponse<Post>>('/cityapi/personal/getUserCityContentList', query)

/** Posts that are snapshots or short videos. */
export const getUserCityContentPaiList = (query: PostQuery) =>
  apiClient.post<ListResponse<Post>>('/cityapi/personal/getUserCityContentPaiList', query)

/** Topics that somebody took part in. */
export const getMyTopic = (query: PersonalQuery) =>
  apiClient.post<ListResponse<Topic>>('/cityapi/topic/myTopic', query)

/** Comments that somebody wrote. */
export const getMyCommentList = (query: PersonalQuery) =>
  apiClient.post<ListResponse<Comment>>('/cityapi/comment/getMyCommentList', query)

/** Comments that somebody got. */
export const getReplyCommentList = (query: PersonalQuery) =>
  apiClient.post<ListResponse<Comment>>('/cityapi/comment/getReplyCommentList', query)
