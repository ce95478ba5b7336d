import { apiClient } from '#http'
import type { ListAnswer, PageQuery } from '#api/answer'

export const LiveState = { UPCOMING: 1, ON_AIR: 2, REPLAY: 3 } as const
export type LiveState = (typeof LiveState)[keyof typeof LiveState]

export interface LiveItem {
  id: number
  title: string
  liveState: LiveState
  /** As `2027-01-31 08:05:00`. */
  startTime: string
  cover_s?: string
  coverImg?: string
  /** The live's own page. */
  shareUrl: string
}

/** A live in a column, with what can be seen of it. */
export interface ColumnLive extends LiveItem {
  liveTitle?: string
  liveCoverImg?: string
  /** Of what invites to one that is still to come: 2 is a film, anything else a picture. */
  preResourceType?: number
  preCoverImg?: string
  preCoverVideo?: string
  preCoverVideoImg?: string
  hlsUrl?: string
  reviewUrl?: string
}

type Lives<Live = LiveItem> = ListAnswer<Live, number>

interface ColumnQuery extends PageQuery {
  columnId: string
  columnCode: string
}

export const getLiveList = (query: PageQuery & { liveState: LiveState }) =>
  apiClient.get<Lives>('/liveapi/live/getLiveList', query)

/** Lives that go on all day, as of a view or a nest. */
export const getSlowLiveList = (query: PageQuery) =>
  apiClient.get<Lives>('/liveapi/live/getSlowLiveList', query)

export const getRecommendLiveList = (query: object = {}) =>
  apiClient.get<Lives>('/liveapi/live/getRecommendLiveList', query)

export const getLiveListByCode = (query: PageQuery & { columnId: string }) =>
  apiClient.get<Lives>('/liveapi/live/getColumnLiveList', query)

export const getLiveListByColumnCode = (query: ColumnQuery) =>
  apiClient.get<Lives<ColumnLive>>('/liveapi/live/getColumnLiveWithStream', query)

export const getLiveListByColumnCode2 = (query: ColumnQuery) =>
  apiClient.get<Lives<ColumnLive>>('/liveapi/live/getColumnLiveWithInfoList', query)

/** The lives that a user wants to be reminded of. */
export const getUserBookingLive = (query: PageQuery & { liveState: LiveState; userId: string }) =>
  apiClient.post<ListAnswer<LiveItem, string | number>>('/liveapi/live/getUserBookingLive', query)

/** The recordings of a live, as published below the address `base`. */
export const getLiveReviewList = (base: string, liveId: number | string) =>
  apiClient.get<unknown>(`${base}/json/live/${encodeURIComponent(liveId)}/review_video.json`)
