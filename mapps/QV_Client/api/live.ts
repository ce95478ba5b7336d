import type { ListResponse, PageQuery } from 'kit/api/responses'
import { apiClient } from '#http'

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
  shareUrl?: string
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

interface ColumnQuery extends PageQuery {
  columnId: string
  columnCode: string
}

/** Here success is a number: the text "200" stands for a refusal. */
const askFor = <Live = LiveItem>(operation: string, query: object) =>
  apiClient.get<ListResponse<Live>>(`/liveapi/live/${operation}`, query, {
    custom: { saysNumber: true },
  })

export const getLiveList = (query: PageQuery & { liveState: LiveState }) =>
  askFor('getLiveList', query)

/** Lives that go on all day, as of a view or a nest. */
export const getSlowLiveList = (query: PageQuery) => askFor('getSlowLiveList', query)

export const getRecommendLiveList = (query: object = {}) => askFor('getRecommendLiveList', query)

export const getLiveListByCode = (query: PageQuery & { columnId: string }) =>
  askFor('getColumnLiveList', query)

export const getLiveListByColumnCode = (query: ColumnQuery) =>
  askFor<ColumnLive>('getColumnLiveWithStream', query)

export const getLiveListByColumnCode2 = (query: ColumnQuery) =>
  askFor<ColumnLive>('getColumnLiveWithInfoList', query)

/** The lives that a user wants to be reminded of. */
export const getUserBookingLive = (query: PageQuery & { liveState: LiveState; userId: string }) =>
  apiClient.post<ListResponse<LiveItem>>('/liveapi/live/getUserBookingLive', query)

/** The recordings of a live, as published below the address `base`. */
export const getLiveReviewList = (base: string, liveId: number | string) =>
  apiClient.get<unknown>(`${base}/json/live/${encodeURIComponent(liveId)}/review_video.json`)
