import type { ApiResponse } from 'kit/api/responses'
import { FORM_HEADERS } from 'kit/http'
import { liveRequest } from '#http'

/** `token` is the MD5 digest of the password that a viewer typed. */
export const validToken = (query: { liveId: string; token: string }) =>
  liveRequest.post<ApiResponse<boolean>>('/liveapi/live/validToken', query)

/** Whether somebody wants to be reminded of a live. */
export const getUserBookingStatus = (query: { liveId: string; userId: string }) =>
  liveRequest.post<ApiResponse<boolean>>('/liveapi/live/getBookingStatus', query)

/** `type` 1 books, 2 cancels. */
export const bookingLive = (query: {
  deviceId: string
  liveId: string
  type: 1 | 2
  userId: string
}) => liveRequest.post<ApiResponse>('/liveapi/live/setBooking', query)

/** Likes since the last call; the answer is their sum. */
export const setPraise = (query: { liveId: string; num: number; siteId: string }) =>
  liveRequest.post<ApiResponse<number>>('/liveapi/live/setPraise', query)

/** In milliseconds. */
export const getServerTime = () =>
  liveRequest.post<ApiResponse<number>>('/liveapi/time/getTime', {})

interface Visit {
  siteId: string
  liveId: string
  /** Who isn't logged in is known by the device. */
  userId: string
}

export const saveAudienceCount = (visit: Visit) =>
  liveRequest.post<ApiResponse>('/liveapi/live/saveAudienceCount', visit)

export const wxSaveAudienceCount = (visit: Visit, wxToken: string) =>
  liveRequest.post<ApiResponse>('/liveapi/wx/live/saveAudienceCount', visit, {
    headers: { wxToken },
  })

/** How many people have come, as far as it is shown. */
export const getLiveVisitCount = (liveId: string) =>
  liveRequest.get<{ showVisits?: number }>(
    '/auxiliaryapi/api/read/getNewLiveVisitsCount',
    { liveId },
    { custom: { customToast: true } },
  )

const LIVE = 53

export const addVisitCount = (id: string) =>
  liveRequest.get<ApiResponse>(
    '/contentapi/api/content/addReadCountByLog',
    { id, type: LIVE },
    { custom: { customToast: true } },
  )

/** Where WeChat asks a viewer; it comes back to `callbackUrl`. */
export const wxLogin = (query: { siteId: string; callbackUrl: string }) =>
  liveRequest.post<{ wxUrl?: string }>('/auxiliaryapi/api/wx/isWxLogin', query, {
    headers: FORM_HEADERS,
  })
