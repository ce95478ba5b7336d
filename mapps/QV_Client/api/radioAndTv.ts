import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { apiClient } from '#http'

export const RftType = { TV: 1, RADIO: 2 } as const
export type RftType = (typeof RftType)[keyof typeof RftType]

/** As the server gives it, or as it came back from an address. */
export type Id = number | string

export interface RftChannel {
  id: number
  channelName?: string
  /** The live stream. */
  url?: string
  coverImg?: string
  coverImg_s?: string
  mCoverImg_s?: string
  /** A short label, as its frequency. */
  code?: string
  shareUrl?: string
}

export interface Programme {
  id: number
  programName: string
  cover?: string
  cover_s?: string
  code?: string
}

/** A recording of a programme. */
export interface ProgrammeVod {
  id: number
  title: string
  /** The recording itself; in some lists `videoUrl`. */
  path?: string
  videoUrl?: string
  coverImg?: string
  coverImg_s?: string
  mCoverImg_s?: string
  /** The day it was on air, as `2027-01-31`. */
  period: string
  programId: number
  shareUrl?: string
}

export const getRftLiveList = (type: RftType) =>
  apiClient.post<ListResponse<RftChannel>>('/rftapi/api/rft/getLiveList', { type })

export const getRftChannelLiveInfo = (channelId: Id) =>
  apiClient.post<ApiResponse & RftChannel>('/rftapi/api/rft/getLiveChannelInfo', { channelId })

export const getProgramList = (query: PageQuery & { type: RftType; channelId?: Id }) =>
  apiClient.post<ListResponse<Programme>>('/rftapi/api/rft/getUncategoryChoiceProgramList', query)

export const getChannelProgramList = (query: PageQuery & { channelId: Id }) =>
  apiClient.post<ListResponse<Programme>>('/rftapi/api/rft/getChannelProgramList', query)

export const getProgramVodList = (query: PageQuery & { programId: Id; period?: string }) =>
  apiClient.post<ListResponse<ProgrammeVod>>('/rftapi/api/rft/getProgramVodList', query)

export const getFeaturedPrograms = (query: PageQuery & { type: RftType; programId: Id }) =>
  apiClient.post<ListResponse<ProgrammeVod>>('/rftapi/api/rft/getFeaturedPrograms', query)
