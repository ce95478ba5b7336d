import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { byPages } from '#api/lists'
import type { ReviewEntry, VolunteerPerson } from '#api/volunteers'
import { AS_ANYBODY, practiceHttp } from '#http'

/** A volunteer in an activity. */
interface Enrolment {
  activityId: string
  volunteerId: string
}

export const isEnter = (enrolment: Enrolment) =>
  practiceHttp.get<ApiResponse & { enterState?: number; isEnter?: number }>(
    '/cpcapi/activity/isEnter',
    enrolment,
  )

export const signUp = (enrolment: Enrolment) =>
  practiceHttp.post<ApiResponse>('/cpcapi/activity/signUp', enrolment)

/** Who enrolled; the state is 1 pending, 2 approved, 3 rejected. */
export const queryEnterList = (query: PageQuery & { activityId: string; state: number }) =>
  byPages(
    practiceHttp.get<ListResponse<VolunteerPerson & ReviewEntry>>(
      '/cpcapi/activity/queryEnterList',
      query,
      AS_ANYBODY,
    ),
  )

/** Answers an enrolment: 2 approves, 3 rejects. */
export const examineEnter = (decision: { id: string; state: 2 | 3; opinion?: string }) =>
  practiceHttp.post<ApiResponse>('/cpcapi/activity/examineEnter', decision)

/** One day of a volunteer in an activity. */
export interface ActivitySignRecord {
  id?: string
  activityId?: string
  title?: string
  placeName?: string
  /** When they came. */
  firstSignTime?: string
  /** When they went. */
  lastSignTime?: string
  /** Minutes. */
  serviceTime?: number
}

export const queryTodaySign = (enrolment: Enrolment) =>
  practiceHttp.get<ApiResponse & ActivitySignRecord>('/cpcapi/activity/queryTodaySign', enrolment)

/** Signs a volunteer in, or out again. What the status says is for the page to read. */
export const doSign = (sign: Enrolment & { lat: number | string; lon: number | string }) =>
  practiceHttp.get<ApiResponse>('/cpcapi/activity/doSign', sign, { custom: { hasCodes: true } })

export const querySignByVolunteer = (enrolment: Enrolment) =>
  practiceHttp.get<ListResponse<ActivitySignRecord>>(
    '/cpcapi/activity/querySignByVolunteer',
    enrolment,
  )

export const queryVolunteerSign = (
  query: PageQuery & {
    volunteerId: string
    startTime: string
    endTime: string
    activityId?: string
    lesseeId?: string
  },
) =>
  practiceHttp.get<ListResponse<ActivitySignRecord>>('/cpcapi/activity/queryVolunteerSign', query)
