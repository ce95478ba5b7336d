import { apiClient } from '#http'
import type { Answer, ListAnswer, PageQuery } from '#api/answer'

/** 1 waits for review, 2 is approved, 3 rejected. */
type ReviewState = 1 | 2 | 3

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

export interface Post {
  id: string
  userId: string
  userName: string
  userImg?: string
  publishTime: string
  state: ReviewState
  /** Why it was rejected. */
  reason?: string
  title: string
  content?: string
  topicInfo?: { topicId: string; topicName: string }[]
  files?: PostFile[]
  /** What a vote asks. */
  voteContent?: string
  optionInfo?: VoteOption[]
  address?: string
  plateName?: string
  commentCount?: number
  praiseCount?: number
}

interface PostFile {
  /** 1 is a picture, 2 a video. */
  fileType: number
  path: string
  path_s?: string
  coverImg?: string
}

export interface VoteOption {
  optionId: string
  optionName: string
  /** Share of all votes, in percent. */
  scale?: number
}

export interface CircleTopic {
  topicId: string
  topicName: string
  topicContent?: string
  coverImg?: string
  /** How many posts it has. */
  contentNum?: number
}

export interface CircleComment {
  id: string
  userId: string
  userName: string
  userImg?: string
  createtime: string
  state?: ReviewState
  content: string
  /** 1 comments on a post, anything else on a comment. */
  type: number
  /** The post. */
  contentId: string
  title?: string
  /** The comment that this one answers. */
  superContent?: string
  replyUserName?: string
}

type Done = Answer<number>
type PersonalQuery = PageQuery & { userId: string }

/** "" lists posts in any state of review, 2 those that everybody sees. */
type PostQuery = PersonalQuery & { state: '' | 2 }

/** Ids of the people that the reader follows, and of the posts that they praised. */
export const getUserFollowLikeList = () =>
  apiClient.post<Done & { attentionUserList?: string[]; praiseContentList?: string[] }>(
    '/cityapi/common/getCityPraisesAndAttention',
    {},
  )

export const attentionUser = (userIds: string) =>
  apiClient.post<Done>('/cityapi/attention/attentionUser', { targetUserIds: userIds })

export const cancelAttentionUser = (userId: string) =>
  apiClient.post<Done>('/cityapi/attention/cancelAttentionUser', { targetUserId: userId })

export const addPraise = (contentId: string) =>
  apiClient.post<Done>('/cityapi/home/addPraise', { contentId })

export const delPraise = (contentId: string) =>
  apiClient.post<Done>('/cityapi/home/delPraise', { contentId })

/** Gives the options with their new shares. */
export const addVote = (vote: { contentId: string; optionId: string }) =>
  apiClient.post<Done & { obj?: { optionInfo: VoteOption[] } }>('/cityapi/home/addVote', vote)

export const delPost = (contentId: string) =>
  apiClient.post<Done>('/cityapi/personal/deleteContent', { contentId })

export const getPersonalInfo = (userId: string) =>
  apiClient.post<Done & { obj?: CircleUser }>('/cityapi/personal/theThirdDetails', { userId })

export const getUserCityContentList = (query: PostQuery & { plateId: string }) =>
  apiClient.post<ListAnswer<Post, number>>('/cityapi/personal/getUserCityContentList', query)

/** Posts that are snapshots or short videos. */
export const getUserCityContentPaiList = (query: PostQuery) =>
  apiClient.post<ListAnswer<Post, number>>('/cityapi/personal/getUserCityContentPaiList', query)

/** Topics that somebody took part in. */
export const getMyTopic = (query: PersonalQuery) =>
  apiClient.post<ListAnswer<CircleTopic, number>>('/cityapi/topic/myTopic', query)

/** Comments that somebody wrote. */
export const getMyCommentList = (query: PersonalQuery) =>
  apiClient.post<ListAnswer<CircleComment, number>>('/cityapi/comment/getMyCommentList', query)

/** Comments that somebody got. */
export const getReplyCommentList = (query: PersonalQuery) =>
  apiClient.post<ListAnswer<CircleComment, number>>('/cityapi/comment/getReplyCommentList', query)
