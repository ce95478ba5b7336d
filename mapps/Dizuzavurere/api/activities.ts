import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { Region } from '#api/areas'
import { byLength } from '#api/lists'
import type { VolunteerPerson } from '#api/volunteers'
import { AS_ANYBODY, AS_READER, practiceHttp } from '#http'

/** Something to do for volunteers. */
export interface VolunteerActivity extends Region {
  id: string
  title?: string
  /** A code of the dictionary. */
  type?: number | string
  typeName?: string
  target?: string
  introduce?: string
  cover?: string
  cover_s?: string
  startTime?: string
  endTime?: string
  /** 1 when it looks for volunteers. */
  isRecruit?: number
  recruitStartTime?: string
  recruitEndTime?: string
  /** Places. */
  recruitNum?: number
  /** Volunteers who have one. */
  enrollments?: number
  /** Enrolments that wait for an answer. */
  waitNum?: number
  /** All enrolments. */
  applyNum?: number
  post?: string
  contacts?: string
  contactNumber?: string
  regionLevel?: number
  address?: string
  /** Where volunteers sign in. */
  placeName?: string
  latitude?: string
  longitude?: string
  /** 2 for a team, from 3 on an organisation. */
  createrType?: number
  managerId?: string
  managerName?: string
  orgId?: string
  orgName?: string
  volunteerName?: string
  userName?: string
  /** 0 not submitted, 1 under review, 2 approved, 3 rejected, 4 taken offline. */
  state?: number
  /** How an approved one stands: see `activityStatusText`. */
  stage?: number
  /** Said in lists where there is no stage. */
  status?: string
  auditOpinion?: string
  /** The volunteer's own enrolment: 1 pending, 2 approved, 3 rejected. */
  enterState?: number
  enters?: VolunteerPerson[]
  signUrl?: string
  shareUrl?: string
  lesseeId?: string
}

type Activities = ListResponse<VolunteerActivity>

export interface ActivityCategory {
  id: string
  name: string
  icon?: string
}

export const getActivityCategoryList = () =>
  practiceHttp.get<ListResponse<ActivityCategory>>('/cpcapi/activity/category/getList')

type AreaQuery = PageQuery & { lesseeId: string; keyword?: string; categoryId?: string }

export const queryActivityList = (query: AreaQuery) =>
  byLength(practiceHttp.get<Activities>('/cpcapi/activity/queryActivityList', query, AS_ANYBODY))

export const getTodayActivityList = (query: AreaQuery) =>
  byLength(
    practiceHttp.get<Activities>(
      '/cpcapi/activity/category/getTodayActivityList',
      query,
      AS_ANYBODY,
    ),
  )

/** What the reader recruits for. */
export const queryMyActivity = (query: PageQuery & { managerId: string }) =>
  byLength(practiceHttp.post<Activities>('/cpcapi/activity/queryMyActivity', query, AS_READER))

/** What the reader takes part in. */
export const queryMyJoinActivity = (query: PageQuery & { volunteerId: string }) =>
  byLength(practiceHttp.get<Activities>('/cpcapi/activity/queryMyJoinActivity', query, AS_READER))

/** The activities of a volunteer (type 1) or of a team (type 2). */
export const queryActivityByVolId = (query: PageQuery & { volunteerId: string; type: 1 | 2 }) =>
  byLength(practiceHttp.get<Activities>('/cpcapi/activity/queryActivityByVolId', query, AS_ANYBODY))

export const queryActivityByOrg = (query: PageQuery & { orgId: string }) =>
  byLength(practiceHttp.post<Activities>('/cpcapi/activity/queryActivityByOrg', query, AS_ANYBODY))

export const queryActivityDetail = (id: string) =>
  practiceHttp.get<ApiResponse & VolunteerActivity>(
    '/cpcapi/activity/queryActivityDetail',
    { id },
    AS_ANYBODY,
  )

/** An activity as its form sends it. */
export interface ActivityWriteParams extends Region {
  title: string
  type: string
  target: string
  contacts: string
  contactNumber: string
  introduce: string
  address: string
  placeName: string
  startTimeStr: string
  endTimeStr: string
  isRecruit: 0 | 1
  /** Address of the uploaded picture. */
  cover: string
  regionLevel: string
  createrType: string
  managerId: string
  managerName: string
  orgId: string
  orgName: string
  recruitStartTimeStr?: string
  recruitEndTimeStr?: string
  recruitNum?: number
  post?: string
  latitude?: string
  longitude?: string
}

export const createActivity = (activity: ActivityWriteParams) =>
  practiceHttp.post<ApiResponse & { id?: string }>('/cpcapi/activity/createActivity', activity)

export const updateActivity = (activity: ActivityWriteParams & { id: string }) =>
  practiceHttp.post<ApiResponse>('/cpcapi/activity/updateActivity', activity)

/** Hands a saved activity in for review. */
export const submitActivity = (id: string) =>
  practiceHttp.post<ApiResponse>('/cpcapi/activity/submitActivity', { id })
