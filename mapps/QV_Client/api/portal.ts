import type { ListAnswer, PageQuery } from 'kit/api/responses'
import type { Id, Programme, ProgrammeVod, RftChannel, RftType } from '#api/radioAndTv'
import { apiClient } from '#http'

export const getLiveList = (query: { type: RftType }) =>
  apiClient.post<ListAnswer<RftChannel>>('/rftapi/api/rft/getLiveList', query)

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
  apiClient.post<ListAnswer<ProgrammeVod>>('/rftapi/api/rft/getProgramVodList', query)

export const getUncategoryChoiceProgramList = (
  query: PageQuery & { type: RftType; channelId: Id },
) => apiClient.post<ListAnswer<Programme>>('/rftapi/api/rft/getUncategoryChoiceProgramList', query)

export const getRecommendVideoList = (query: object) =>
  apiClient.post<ListAnswer<unknown>>('/recommendapi/recommend/contents', query)

export const test = (query: object) => apiClient.post<unknown>('/test', query)
