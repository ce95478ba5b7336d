import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { Region } from '#api/areas'
import { byPages } from '#api/lists'
import { AS_READER, practiceHttp } from '#http'
import type { RecordPicture } from '#pictures'

/** What a station says under one of its headings, plain or as markup. */
interface Section {
  text?: string
}

/** An organisation with a place where people meet: a centre, an office, a station or a point. */
export interface PracticeStation extends Region {
  id: string
  name?: string
  lesseeId?: string
  /** 1 centre, 2 office, 3 station, 4 point. */
  level?: number
  vtGroupTotal?: number
  vtTotal?: number
  leader?: string
  leaderPhone?: string
  address?: string
  longitude?: number | string
  latitude?: number | string
  /** Codes and names of what there is, each in one text. */
  areaCode?: string
  areaName?: string
  coverImg?: string
  vrCover?: string
  coverList?: (RecordPicture & { picPath?: string })[]
  groupPicList?: { classiftCount?: number; picList?: (RecordPicture & { picPath?: string })[] }[]
  orgHonor?: string
  briefIntr?: string
  rules?: string
  locationName?: string
  layoutJson?: Section
  frameworkJson?: Section
  jobPathJson?: Section
  jobOrgJson?: Section
  featureBrandJson?: Section
  notic?: unknown
  shareUrl?: string
}

type Stations = ListResponse<PracticeStation>

export const getOrgListByLevel = (
  query: PageQuery & { cLesseeId: string; level: number; keyword?: string },
) => byPages(practiceHttp.get<Stations>('/cpcapi/org/getOrgListByLevel', query))

export const getStationList = (
  query: PageQuery & { cLesseeId: string; starLevel: number; keyword?: string },
) => byPages(practiceHttp.get<Stations>('/cpcapi/org/getStationList', query))

export const getOrgDetail = (id: string) =>
  practiceHttp.get<ApiResponse & PracticeStation>('/cpcapi/org/getOrgDetail', { id }, AS_READER)

/** An organisation below another one. */
interface ChildOrganisation {
  id: string
  name: string
}

type Children = ChildOrganisation[]

/** The organisations below one, or the highest ones. The platform names their list as it likes. */
export async function getOrgListByPid(pid?: string): Promise<Children | undefined> {
  const [answer] = await practiceHttp.get<Children | Record<string, unknown>>(
    '/cpcapi/org/getOrgListByPid',
    { pid },
    AS_READER,
  )
  if (!answer || Array.isArray(answer)) return answer
  const lists = [answer.list, answer.rows, answer.data, answer.orgList]
  return (lists.find(Array.isArray) as Children | undefined) ?? []
}

export const getChildOrgList = (
  query: PageQuery & { centerId?: string; placeId?: string; stationId?: string; level: number },
) => byPages(practiceHttp.get<Stations>('/cpcapi/org/getChildOrgList', query, AS_READER))

/** How much there is in an area. */
export interface LesseeOrgStatistic {
  volunteerNum?: number
  volGroupNum?: number
  activityNum?: number
  /** Stations of all kinds. */
  orgNum?: number
  placeNum?: number
  stationNum?: number
  pointNum?: number
  wishNum?: number
}

export const getLesseeOrgStatistic = (cLesseeId: string) =>
  practiceHttp.get<ApiResponse & LesseeOrgStatistic>('/cpcapi/org/getLesseeOrgStatistic', {
    cLesseeId,
  })
