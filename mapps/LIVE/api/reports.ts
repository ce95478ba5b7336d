import type { ApiResponse } from 'kit/api/responses'
import { liveRequest } from '#http'

export interface Likes {
  likeStatus: boolean
  likeCount: number
}

/** By the ids of the reports, which `reportIds` joins by commas. */
export const getReportLikeData = (query: { deviceId: string; reportIds: string; userId: string }) =>
  liveRequest.post<ApiResponse<Record<string, Likes>>>('/liveapi/report/getLikeData', query)

/** `operateType` 1 likes, 2 takes it back; the answer is the new count. */
export const likeReport = (query: {
  deviceId: string
  reportId: string
  operateType: 1 | 2
  userId: string
}) => liveRequest.post<ApiResponse<number>>('/liveapi/report/setLike', query)

/** What a viewer has against a live. */
interface TipOff {
  title: string
  contentId: string
  /** 5 is a live. */
  type: 5
  /** Its kinds, joined by commas. */
  accusationType: string
  accusationReason: string
  userId: string
}

/** The service takes none without a file. */
export const addTipOff = (tipOff: TipOff, file: File) =>
  liveRequest.post<ApiResponse>('/supervisionapi/api/supervision/tipOff/addTipOff', tipOff, {
    files: { files: [file] },
  })
