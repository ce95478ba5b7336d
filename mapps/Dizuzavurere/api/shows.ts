import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { AS_READER, practiceHttp } from '#http'
import type { RecordPicture } from '#pictures'

/** A report on something that an organisation or a team has done. Its plans have the same form. */
export interface PracticeShow {
  id: string
  title?: string
  /** Plain or markup. */
  content?: string
  fileList?: RecordPicture[]
  /** Who published it. */
  objName?: string
  createTime?: string
  praiseNum?: number
  isPraise?: number
  lesseeId?: string
  url?: string
  nacpcPubUrl?: string
  userPortrait?: string
}

type Shows = ListResponse<PracticeShow>

/** Shows belong to the news. */
const asContent = <Query extends object>(query: Query) => ({
  appId: import.meta.env.VITE_PRACTICE_CONTENT_APP,
  ...query,
})

type ShowQuery = PageQuery & { lesseeId: string; cLesseeId: string; keyword?: string }

const listShows = (path: string) => (query: ShowQuery) =>
  practiceHttp.get<Shows>(path, asContent(query), AS_READER)

export const getShowList = listShows('/cpcapi/show/getShowList')
export const searchShow = listShows('/cpcapi/show/search')
export const getPlanList = listShows('/cpcapi/activity/plan/getPlanList')

/** The shows of the reader's organisation and team, by their ids joined by commas. */
export const getMyShowList = (query: ShowQuery & { objIds?: string }) =>
  practiceHttp.get<Shows>('/cpcapi/show/getMyShowList', query, AS_READER)

const PLACES = {
  show: { info: '/cpcapi/show/getShowInfo', praise: '/cpcapi/statistics/show' },
  plan: { info: '/cpcapi/activity/plan/getPlanInfo', praise: '/cpcapi/statistics/activityPlan' },
}
type Kind = keyof typeof PLACES

const idsOf = (id: string) => asContent({ showId: id, planId: id })

export const getShowInfo = (kind: Kind, id: string) =>
  practiceHttp.get<ApiResponse & PracticeShow>(PLACES[kind].info, idsOf(id), AS_READER)

/** Praises a show or a plan, or takes it back. */
export const praiseShow = (kind: Kind, { id, lesseeId = '' }: PracticeShow, does: boolean) =>
  practiceHttp.post<ApiResponse & { praiseCount?: number }>(
    `${PLACES[kind].praise}/${does ? 'add' : 'del'}Praise`,
    { ...idsOf(id), lesseeId },
    AS_READER,
  )

export const addShow = (show: {
  title: string
  content: string
  /** Ids of the uploaded pictures, joined by commas. */
  pics: string
  userName: string
  userPortrait: string
  operatorId: string
  objId: string
  objName: string
  /** 1 an organisation, 2 a team. */
  objType: 1 | 2
  /** Only organisations have one. */
  orgType?: number
  lesseeId: string
}) => practiceHttp.post<ApiResponse>('/cpcapi/show/addShow', asContent(show))
