import type { ApiResponse } from 'kit/api/responses'
import { getUserAgentValue } from 'kit/host/env'
import { FORM_HEADERS } from 'kit/http'
import { SIGNED, SIGNED_IN_BOTH, SIGNED_IN_QUERY, userCenterHttp } from '#http'

/** Somebody's account of points; without `userId` they have none. */
interface UserIntegral {
  userId?: string
  availableIntegral?: number
  /** Their level; 0 is none. */
  grade?: number
}

export const getUserIntegral = ({ id: userId }: { id: string }) =>
  userCenterHttp.post<UserIntegral>(
    '/integralapi/api/integral/user/query',
    { userId },
    SIGNED_IN_QUERY,
  )

export const getMessageUnReadCount = ({ id: userId }: { id: string }) =>
  userCenterHttp.post<{ unreadCount?: number }>(
    '/operationapi/api/memberMsg/unreadCount',
    { userId },
    { ...SIGNED, headers: FORM_HEADERS },
  )

/** Pictures that a site offers to who has none. */
export function getUserDefaultPortrait() {
  const site = { siteId: getUserAgentValue('currentSiteId') }
  return userCenterHttp.post<{ list?: { imgUrl: string }[] }>(
    '/configapi/api/config/site/user/default-portrait',
    site,
    { query: site },
  )
}

/** What people tell of themselves. */
export interface Profile {
  username: string
  headimg: string
  occupation: string
  /** Joined by "、". */
  hobby: string
  /** Their signature; nothing leaves it as it is. */
  comment?: string
}

export const updateUserInfo = (profile: Profile) =>
  userCenterHttp.post<ApiResponse>('/memberapi/api/member/updateUserInfo', profile, SIGNED_IN_BOTH)

/** The reader's signature is its `content`. */
export const getCityThirdUserInfo = ({ id: userId }: { id: string }) =>
  userCenterHttp.post<ApiResponse<{ content?: string }>>(
    '/cityapi/personal/theThirdDetails',
    { userId },
    { ...SIGNED, headers: FORM_HEADERS },
  )

export const updateCitySignature = (userId: string, personalitySignature: string) =>
  userCenterHttp.post<ApiResponse>(
    '/cityapi/personal/updateSignature',
    { personalitySignature, userId },
    { ...SIGNED, headers: FORM_HEADERS },
  )
