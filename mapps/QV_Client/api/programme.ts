import type { ListResponse, PageQuery } from 'kit/api/responses'
import type { Id, ProgrammeVod } from '#api/radioAndTv'
import { apiClient } from '#http'

/** A programme with a tab of its own on the page of the evening news. */
export interface SimulcastTab {
  /** The programme's code. */
  alias: string
  name: string
  id?: Id
  coverImg_s?: string
  shareUrl?: string
}

/** One broadcast of a programme. */
export interface Broadcast {
  id: Id
  title?: string
  /** The stream while it is on air. */
  liveUrl?: string
  /** The recording afterwards. */
  path?: string
  coverImg?: string
  coverImg_s?: string
  /** As `2027-01-31 19:00:00`. */
  startTime?: string
  endTime?: string
  shareUrl?: string
}

/** A programme on one day. */
export interface ProgrammeNews {
  id: Id
  programName?: string
  programVodNewsVo?: Broadcast
}

interface ProgrammePeriodMonth {
  /** As `2027-01`. */
  periodMonth: string
  /** The days with episodes, as `2027-01-31`. The server spells it so. */
  preiods?: string[]
}

/** What a search found: the title marks the words, and the day stands in one of several fields. */
export interface ProgrammeSearchHit extends Partial<Omit<ProgrammeVod, 'id'>> {
  id: Id
  date?: string | number
  startTime?: string | number
  publishTime?: string | number
}

/** Clips of a programme's day. */
export const getCameoList = (query: PageQuery & { period: string; programId: Id }) =>
  apiClient.post<ListResponse<ProgrammeVod>>('/rftapi/api/rft/getCameoList', query)

export const getSimulcastTabs = () =>
  apiClient.get<ListResponse<SimulcastTab>>('/json/channel/dunmere_xinwenlianbo.channeljson')

/** Holds nothing on a day without the programme. */
export const getProgramNewsList = (query: { period: string; code: string }) =>
  apiClient.post<ProgrammeNews>('/rftapi/api/news/getProgramNewsList', query, {
    custom: { isBare: true },
  })

export const getProgramPeriodsOfYearV2 = (query: { code: string; year: number }) =>
  apiClient.post<ListResponse<ProgrammePeriodMonth>>(
    '/rftapi/api/news/getProgramPeriodsOfYearV2',
    query,
  )

export const getCompleteProgramVodList = (query: PageQuery & { programCode: string }) =>
  apiClient.post<ListResponse<ProgrammeVod>>('/rftapi/api/rft/getCompleteProgramVodList', query)

/** Each page names the ends of the time in its own way. */
interface SearchQuery extends PageQuery {
  keyword: string
  code: string
  startDate?: string
  endDate?: string
  startTime?: string
  endTime?: string
  channelType?: number
}

export const search = (query: SearchQuery) =>
  apiClient.post<ListResponse<ProgrammeSearchHit>>('/rftapi/api/news/search', query)
