import type { ListResponse, PageQuery } from 'kit/api/responses'
import type { Id, Programme, ProgrammeVod, RftChannel, RftType } from '#api/radioAndTv'
import { apiClient } from '#http'

export const getLiveList = (query: { type: RftType }) =>
  apiClient.post<ListResponse<RftChannel>>('/rftapi/api/rft/getLiveList', query)

export { getCameoList } from '#api/programme'

interface VodQuery extends PageQuery {
  programId: Id
  type: RftType
  /** A day, or the two ends of a time. */
  period?: string
  startTime?: string
  endTime?: string
}

export const getProgramVodList = (query: VodQuery) =>
  apiClient.post<ListResponse<ProgrammeVod>>('/rftapi/api/rft/getProgramVodList', query)

export const getUncategoryChoiceProgramList = (
  query: PageQuery & { type: RftType; channelId: Id },
) =>
  apiClient.post<ListResponse<Programme>>('/rftapi/api/rft/getUncategoryChoiceProgramList', query)

export const getRecommendVideoList = (query: object) =>
  apiClient.post<ListResponse<unknown>>('/recommendapi/recommend/contents', query)

export const test = (query: object) => apiClient.post<unknown>('/test', query)
