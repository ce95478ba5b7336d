import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import { byPages } from '#api/lists'
import { AS_READER, practiceHttp } from '#http'
import type { RecordPicture } from '#pictures'

/** A place that can be visited, and mostly booked. */
export interface PracticeBase {
  id: string
  name?: string
  baseName?: string
  leader?: string
  leaderPhone?: string
  coverImg?: string
  picList?: RecordPicture[]
  vrPath?: string
  /** 1 when it can be booked. */
  enableOrder?: number
  /** The most people who can come at once; 0 says nothing. */
  serviceNum?: number
  department?: string
  baseArea?: string
  address?: string
  openTime?: string
  /** Plain or markup. */
  briefIntr?: string
  rules?: string
  shareRuleUrl?: string
  areaCode?: string
  areaName?: string
}

export const getCenterBaseList = (query: PageQuery & { cLesseeId: string; keyword?: string }) =>
  byPages(
    practiceHttp.get<ListResponse<PracticeBase>>(
      '/cpcapi/base/getCenterBaseList',
      query,
      AS_READER,
    ),
  )

export const getBaseDetail = (id: string) =>
  practiceHttp.post<ApiResponse & PracticeBase>('/cpcapi/base/getBaseDetail', { id }, AS_READER)

/** A day on which somebody has booked a base. */
export interface ReservationMark {
  reservationDate?: string
  /** "0" waits for an answer, "2" was refused. */
  reservationResult?: string
}

/** What is booked between two days. */
export const getDateForIReservationList = (query: {
  baseIds: string
  starDay: string
  endDay: string
  phone: string
}) =>
  practiceHttp.post<ListResponse<ReservationMark>>(
    '/nacpcapi/api/base/getDateForIReservationList',
    query,
    AS_READER,
  )

/** A booking as its form sends it; `id` is the base's. */
export interface BaseBookingForm {
  id: string
  bookTimeStr: string
  attendNum: number
  userName: string
  phone: string
  description: string
}

export const bookBase = (booking: BaseBookingForm) =>
  practiceHttp.get<ApiResponse>('/cpcapi/base/bookBase', booking, AS_READER)

export const updateBookBase = (booking: BaseBookingForm & { bookId: string }) =>
  practiceHttp.get<ApiResponse>('/cpcapi/base/updateBookBase', booking, AS_READER)

export interface BaseBookDetail {
  /** The booking's. */
  id: string
  baseName?: string
  attendNum?: number
  userName?: string
  phone?: string
  description?: string
  serviceNum?: number
  bookTime?: string
}

export const getBaseBookDetail = (rdId: string) =>
  practiceHttp.post<ApiResponse & BaseBookDetail>(
    '/cpcapi/base/getBaseBookDetail',
    { rdId },
    AS_READER,
  )

/** A booking as lists have it. */
export interface BaseBooking extends BaseBookDetail {
  baseId?: string
  /** 1 waits for an answer, 2 is booked, 3 refused. */
  auditStatus?: number
  joinCount?: number
  userPhone?: string
  remark?: string
  maxNum?: number
}

/** The reader's bookings, of one base or of all. */
export const getMyBookBaseList = (query: PageQuery & { baseId?: string }) =>
  byPages(
    practiceHttp.get<ListResponse<BaseBooking>>('/cpcapi/base/getMyBookBaseList', query, AS_READER),
  )
