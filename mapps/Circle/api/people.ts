import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { circleHttp } from '#http'
import { variant } from '#variant'

/** Somebody's profile in the community. */
export interface CircleUser {
  userId?: string
  userName?: string
  headImg?: string
  /** 1 is a man, 2 a woman. */
  sex?: number
  birthtime?: string
  /** Their words about themselves. */
  content?: string
  focusOnCount?: number
  fansCount?: number
  /** 1 speaks for an office, 2 is an expert. */
  userType?: number
}

/** Somebody whom the reader follows, or who follows the reader. */
export interface FollowListUser {
  userId: string
  username: string
  headimg?: string
  comment?: string
}

/** Somebody whom a search found. */
export interface UserSearchEntry {
  userId: string
  userName: string
  headImg?: string
  comment?: string
}

/** What changes in the reader's profile. */
export interface ProfileForm {
  userName?: string
  headimg?: string
  personalitySignature?: string
  sex?: number
  birthtime?: string
}

/** Ids of what the reader follows and praised. */
interface UserFollowLikeLists {
  attentionUserList?: string[]
  attentionTopicList?: string[]
  praiseContentList?: string[]
  praiseCommentList?: string[]
}

export const getUserFollowLikeList = () =>
  circleHttp.request<ApiResponse & UserFollowLikeLists>({
    method: variant.getsMarks ? 'GET' : 'POST',
    url: '/cityapi/common/getCityPraisesAndAttention',
  })

export const attentionUser = (targetUserIds: string) =>
  circleHttp.post<ApiResponse>('/cityapi/attention/attentionUser', { targetUserIds })

export const cancelAttentionUser = (targetUserId: string) =>
  circleHttp.post<ApiResponse>('/cityapi/attention/cancelAttentionUser', { targetUserId })

export const getMyAttentionUser = (page: PageQuery) =>
  circleHttp.post<ListResponse<FollowListUser>>('/cityapi/personal/getMyAttentionUser', page)

export const getMyFansList = (page: PageQuery) =>
  circleHttp.post<ListResponse<FollowListUser>>('/cityapi/personal/getMyFansList', page)

export const getIndexUserList = (query: PageQuery & { keywords: string }) =>
  circleHttp.post<ListResponse<UserSearchEntry>>('/cityapi/home/getIndexUserList', query)

/** Somebody's profile; without an id the reader's own. */
export const getTheThirdDetails = (userId?: string) =>
  circleHttp.post<ApiResponse<CircleUser>>(
    '/cityapi/personal/theThirdDetails',
    userId ? { userId } : {},
  )

/**
 * Changes a user's profile.
 *
 * @param userId the user who made the changes. Another one may log in while the request waits in the background.
 */
export const updateSignature = (userId: string, profile: ProfileForm) =>
  circleHttp.post<ApiResponse>('/cityapi/personal/updateSignature', { ...profile, userId })

/** Why an account is closed: 1 for a time, anything else for good. */
export const getCloseDetail = () =>
  circleHttp.post<ApiResponse<{ type: number }>>('/cityapi/common/getCloseDetail', {})
