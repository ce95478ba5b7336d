import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { JSON_OPTIONS } from 'kit/http'
import { AS_READER, inquiryHttp } from '#http'

/** Somebody of the think tank. */
export interface ExpertTeamMember {
  id: string
  userName: string
  coverPic?: string
  /** Markup. */
  career?: string
  /** 1 to 8: the names stand in `components/expert/teams.ts`. */
  teamType: number
}

/** Those who are on duty (`status` 2), or those of a team whom the keyword finds. */
export const getExpertTeamList = (
  query: PageQuery & ({ status: 2 } | { teamType: number | ''; keyword: string }),
) =>
  inquiryHttp.post<ListResponse<ExpertTeamMember>>('/voxapi/api/obsServerTeam/list', query, {
    ...JSON_OPTIONS,
    ...AS_READER,
  })

/** Something that the reader asked the observation group. */
export interface ObserverClue {
  id: string
  title: string
  content: string
  createTime: string
  /** 0 waits for review, 1 was rejected, 2 has no reply yet, 3 has one. */
  status: number
}

/** They come in one piece. */
export const getClueList = () =>
  inquiryHttp.post<ApiResponse<ObserverClue[]>>(
    '/voxapi/api/obsServerTeam/getClueList',
    {},
    { ...JSON_OPTIONS, ...AS_READER },
  )
