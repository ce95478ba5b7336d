import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { Region } from '#api/areas'
import { AS_READER, practiceHttp } from '#http'
import type { RecordPicture } from '#pictures'
import type { PublishedText } from './alliance'

/** What a volunteer says who has granted a wish. */
export interface WishFeedback {
  /** 2 is approved. */
  state?: number
  volunteerName?: string
  volunteerPortrait?: string
  createTime?: string
  content?: string
  fileList?: RecordPicture[]
}

/** A small wish that volunteers can grant. */
export interface PracticeWish extends Region {
  id: string
  title?: string
  content?: string
  userId?: string
  userName?: string
  userPortrait?: string
  contacts?: string
  contactNumber?: string
  region?: string
  address?: string
  createTime?: string
  /** 1 pending, 2 approved, 3 rejected. */
  state?: number
  auditOpinion?: string
  /** 1 free, 2 claimed, 3 feedback under review, 4 granted. */
  claimState?: number
  /** Who has claimed it. */
  volunteerId?: string
  /** Stars; 0 as long as it isn't rated. */
  satisfaction?: number
  fileList?: RecordPicture[]
  feedbackList?: WishFeedback[]
}

type Wishes = ListResponse<PracticeWish>

export const getWishList = (query: PageQuery & { cLesseeId: string; keyword?: string }) =>
  practiceHttp.get<Wishes>('/cpcapi/wish/getWishList', query, AS_READER)

export const searchWish = (query: PageQuery & { cLesseeId: string; keyword: string }) =>
  practiceHttp.get<Wishes>('/cpcapi/wish/search', query, AS_READER)

/** The reader's own wishes. */
export const getMyWishList = (query: PageQuery) =>
  practiceHttp.get<Wishes>('/cpcapi/wish/getMyWishList', query, AS_READER)

/** Those that a volunteer has claimed. */
export const getMyClaimWishList = (query: PageQuery & { volunteerId: string }) =>
  practiceHttp.get<Wishes>('/cpcapi/wish/getMyClaimWishList', query, AS_READER)

export const getWishInfo = (wishId: string, isShowAll = 1) =>
  practiceHttp.get<ApiResponse & PracticeWish>(
    '/cpcapi/wish/getWishInfo',
    { wishId, isShowAll },
    AS_READER,
  )

export const addWish = (wish: PublishedText) =>
  practiceHttp.post<ApiResponse>('/cpcapi/wish/addWish', wish, AS_READER)

/** Claims a wish for a volunteer; `claimId` is their id as a user. */
export const claimWish = (claim: { wishId: string; claimId: string; volunteerId: string }) =>
  practiceHttp.post<ApiResponse>('/cpcapi/wish/claimWish', claim)

export const feedbackWish = (feedback: {
  wishId: string
  content: string
  volunteerId: string
  volunteerName: string
  volunteerPortrait: string
  volunteerContactNumber: string
  lesseeId: string
  pics: string
}) => practiceHttp.post<ApiResponse>('/cpcapi/wish/feedbackWish', feedback, AS_READER)

/** Rates how a wish was granted, with one to five stars. */
export const evaluateWish = (wishId: string, satisfaction: number) =>
  practiceHttp.post<ApiResponse>('/cpcapi/wish/evaluateWish', { wishId, satisfaction }, AS_READER)
