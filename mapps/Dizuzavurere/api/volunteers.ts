import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { Region } from '#api/areas'
import { byPages } from '#api/lists'
import { AS_ANYBODY, AS_READER, practiceHttp } from '#http'

/** A volunteer as lists have them; which field names them depends on the list. */
export interface VolunteerPerson {
  vtId?: string
  vId?: string
  id?: string
  userName?: string
  name?: string
  headImg?: string
  avatar?: string
  /** Minutes. */
  serviceDuration?: number
  skill?: string
  /** 1 for who is followed by whoever asked. */
  isSubcribe?: number
}

/** The volunteers of an area, by their kind, or those of an organisation. */
export const getVolunteerList = (
  query: PageQuery & {
    keyword?: string
    cLesseeId?: string
    volunteerType?: number | string
    orgId?: string
  },
) =>
  byPages(
    practiceHttp.get<ListResponse<VolunteerPerson>>(
      '/cpcapi/vt/getVolunteerList',
      query,
      AS_ANYBODY,
    ),
  )

/** What somebody says of themselves who wants to be a volunteer. Codes are those of the dictionary. */
export interface VolunteerApplication extends Region {
  userName: string
  idCard: string
  phone: string
  /** 1 male, 2 female. */
  gender?: number
  birth?: string
  politicalAffiliation?: string
  topDegree?: string
  volunteerType?: string
  skill: string
  department?: string
  address?: string
  briefIntr?: string
  orgId: string
  orgName: string
}

export interface VolunteerApplyRecord extends VolunteerApplication {
  id: string
  /** 3 is who has signed off again. */
  applyType?: number
  /** 1 pending, 2 approved, 3 rejected. */
  auditStatus?: number
  rejectReason?: string
}

export interface VolunteerProfile extends Partial<VolunteerApplication> {
  vtId?: string
  id?: string
  headImg?: string
  /** Picture behind the head of their page. */
  logo?: string
  volunteerTypeName?: string
  /** 1 for who is followed; missing when the platform doesn't say. */
  follow?: number
  fansNum?: number
  wishNum?: number
  acceptNum?: number
  joinNum?: number
  /** Minutes. */
  serviceDuration?: number
  score?: number
  shareUrl?: string
}

export const getVtDetail = (vtId: string) =>
  practiceHttp.get<ApiResponse & VolunteerProfile>('/cpcapi/vt/getVtDetail', { vtId }, AS_READER)

/** The reader's own application; an empty answer when they never sent one. */
export const getVtApplyDetail = () =>
  practiceHttp.get<ApiResponse & Partial<VolunteerApplyRecord>>(
    '/cpcapi/vt/getVtApplyDetail',
    undefined,
    {
      custom: { ...AS_READER.custom, mayBeEmpty: true },
    },
  )

export const getVtApplyInfoById = (applyId: string) =>
  practiceHttp.get<ApiResponse & VolunteerApplyRecord>('/cpcapi/vt/getVtApplyInfoById', { applyId })

export const vtApplyV2 = (application: VolunteerApplication) =>
  practiceHttp.post<ApiResponse>(
    '/cpcapi/vt/vtApplyV2',
    { applyType: 1, ...application },
    AS_READER,
  )

/** Somebody about whom is decided: an application, or an enrolment. */
export interface ReviewEntry {
  id: string
  vtId?: string
  userName?: string
  name?: string
  applyTime?: string
  createTime?: string
  examineTime?: string
  auditTime?: string
  reason?: string
  rejectReason?: string
  applyType?: number
}

/** Who applied to an organisation; the status is 1 pending, 2 approved, 3 rejected. */
export const getVtApplyList = (query: PageQuery & { status: number; orgId: string }) =>
  byPages(
    practiceHttp.post<ListResponse<ReviewEntry>>('/cpcapi/vt/getVtApplyList', query, AS_READER),
  )

/** How it is decided; the name is that of who decides. */
export interface Decision {
  applyId: string
  pass: 0 | 1
  reason?: string
  userName: string
}

export const auditVtApply = (decision: Decision) =>
  practiceHttp.post<ApiResponse>('/cpcapi/vt/vtApply/audit', decision, AS_READER)

/** Follows a volunteer, or no longer. */
export const followVt = (vtId: string, follow: 0 | 1) =>
  practiceHttp.post<ApiResponse>('/cpcapi/vt/followVt', { vtId, follow }, AS_READER)
