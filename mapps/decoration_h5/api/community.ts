import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { Question, VoteShares } from 'kit/community/types'
import type { QuestionVote } from 'kit/community/useQuestionVotes'
import { signedClient } from '#http'

/** What people praise. */
export interface Praised {
  id?: string | number
  /** Whether the count holds the reader's own praise; missing until that is known. */
  isPraised?: boolean
  praiseCount?: number
}

/** A post of the community. */
export interface CommunityPost extends Praised {
  id: string
  title?: string
  content?: string
  createtime?: string
  userName?: string
  userImg?: string
  files?: { coverImg?: string; path?: string }[]
  isVideo?: boolean | number
}

/** The posts of a circle. */
export const getPlateContentList = (query: PageQuery & { plateId: string }) =>
  signedClient.post<ListResponse<CommunityPost>>('/cityapi/home/getPlateContentList', query)

export const getAllContentList = (page: PageQuery) =>
  signedClient.post<ListResponse<CommunityPost>>('/cityapi/home/getAllContentList', page)

export const getContentByTopic = (query: PageQuery & { topicId: string }) =>
  signedClient.post<ListResponse<CommunityPost>>('/cityapi/topic/getContentByTopic', query)

export const addPraise = (contentId: string) =>
  signedClient.post<ApiResponse>('/cityapi/home/addPraise', { contentId })

export const delPraise = (contentId: string) =>
  signedClient.post<ApiResponse>('/cityapi/home/delPraise', { contentId })

/** The ids of the posts that the reader has praised. */
export const getUserFollowLikeList = () =>
  signedClient.get<ApiResponse & { praiseContentList?: (string | number)[] }>(
    '/cityapi/common/getCityPraisesAndAttention',
  )

/** A circle. */
export interface Plate {
  id: string
  name?: string
  coverImg?: string
  logo?: string
  headImgList?: string[]
  isMainPush?: boolean | number
  userNum?: number
}

/** @param ids joined by commas */
export const batchGetPlateInfo = (ids: string) =>
  signedClient.post<ListResponse<Plate>>('/cityapi/plate/batchGetPlateInfo', { ids })

/** The circles that the reader has joined. */
export const getPlateListByUser = () =>
  signedClient.post<ListResponse<Plate>>('/cityapi/plate/getPlateListByUser', {})

export const getHotPlateList = (page: PageQuery) =>
  signedClient.post<ListResponse<Plate>>('/cityapi/plate/getHotPlateList', page)

/** Joins circles. */
export const relatePlate = (plateIds: string) =>
  signedClient.post<ApiResponse>('/cityapi/plate/relatePlate', { plateIds })

/** Leaves them. */
export const cancelRelatePlate = (plateIds: string) =>
  signedClient.post<ApiResponse>('/cityapi/plate/cancelRelatePlate', { plateIds })

export interface Topic {
  id: string
  title?: string
  content?: string
  coverImg?: string
  createUserName?: string
  userImg?: string
  /** How much it is talked of, told only of topics that somebody visited. */
  contentVisitNum?: number
  visitCount?: number
}

/** @param topicIds joined by commas */
export const batchGetTopicInfo = (topicIds: string) =>
  signedClient.post<ListResponse<Topic>>('/cityapi/topic/batchGetTopicInfo', { topicIds })

/** The topics that are talked of most. */
export const getTopicRankIndex = (count: number) =>
  signedClient.post<ListResponse<Topic>>('/cityapi/topic/getTopicRankIndex', { count })

export const queryPage = (page: PageQuery) =>
  signedClient.post<ListResponse<Question>>('/cityapi/cityQuestionAndAnswerApi/queryPage', page)

export const getQuestionAndAnswerDetail = (query: { cityQuestionAndAnswerId: string }) =>
  signedClient.post<ApiResponse<Question>>('/cityapi/cityQuestionAndAnswerApi/detail', query)

export const saveQuestionAndAnswer = (vote: QuestionVote) =>
  signedClient.post<ApiResponse<VoteShares>>('/cityapi/cityQuestionAndAnswerApi/save', vote)
