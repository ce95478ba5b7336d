import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { Region } from '#api/areas'
import { byPages } from '#api/lists'
import type { Decision, ReviewEntry } from '#api/volunteers'
import { AS_ANYBODY, AS_READER, practiceHttp } from '#http'

/** A team of volunteers. */
export interface VolunteerGroup extends Region {
  id: string
  name?: string
  coverImg?: string
  briefIntr?: string
  leaderName?: string
  /** A code of the dictionary. */
  groupType?: string
  address?: string
  fansNum?: number
  /** 1 when it is followed; missing when the platform doesn't say. */
  follow?: number
  /** 1 for who belongs to it, or has asked to. */
  inGroup?: number
  bookNum?: number
  appointNum?: number
  activityNum?: number
  /** Minutes. */
  serviceDuration?: number
  shareUrl?: string
  lesseeId?: string
  /** 1 when it runs a media account. */
  openMedia?: number
}

/** The teams of a kind in an area, or those of an organisation. */
export const getVolunteerGroupList = (
  query: PageQuery & { keyword?: string; cLesseeId?: string; groupType?: string; orgId?: string },
) =>
  byPages(
    practiceHttp.get<ListResponse<VolunteerGroup>>(
      '/cpcapi/vt/getVolunteerGroupList',
      query,
      AS_ANYBODY,
    ),
  )

export const getVtGroupDetail = (vtGroupId: string) =>
  practiceHttp.get<ApiResponse & VolunteerGroup>(
    '/cpcapi/vt/getVtGroupDetail',
    { vtGroupId },
    AS_READER,
  )

/** The teams that a volunteer belongs to. */
export const getMyJoinVtGroup = (vtId: string) =>
  practiceHttp.get<ListResponse<VolunteerGroup>>('/cpcapi/vt/getMyJoinVtGroup', { vtId }, AS_READER)

export const joinVtGroup = (query: { vtGroupId: string; vtId: string; vtName: string }) =>
  practiceHttp.get<ApiResponse>('/cpcapi/vt/joinVtGroup', query, AS_READER)

export interface VolunteerGroupMember {
  /** Id of the volunteer. */
  id: string
  headImg?: string
  userName?: string
}

export const getMyVtGroupMemberList = (query: PageQuery & { vtGroupId: string }) =>
  byPages(
    practiceHttp.get<ListResponse<VolunteerGroupMember>>(
      '/cpcapi/vt/getMyVtGroupMemberList',
      query,
      AS_READER,
    ),
  )

/** Ids of the volunteers joined by commas; the phone is that of who removes them. */
export const removeVtGroupMembers = (query: {
  userPhone: string
  vtIds: string
  groupId: string
}) => practiceHttp.get<ApiResponse>('/cpcapi/vt/vtGroup/remove', query)

/** Who wants to join a team; the status is 1 pending, 2 approved, 3 rejected. */
export const getVtGroupApplyList = (query: PageQuery & { status: number; vtGroupId: string }) =>
  byPages(
    practiceHttp.post<ListResponse<ReviewEntry>>(
      '/cpcapi/vt/getVtGroupApplyList',
      query,
      AS_READER,
    ),
  )

export const auditVtGroupApply = (decision: Decision) =>
  practiceHttp.post<ApiResponse>('/cpcapi/vt/vtGroupApply/audit', decision, AS_READER)

/** Follows a team, or no longer. */
export const followVtGroup = (vtGroupId: string, follow: 0 | 1) =>
  practiceHttp.post<ApiResponse>('/cpcapi/vt/followVtGroup', { vtGroupId, follow }, AS_READER)
