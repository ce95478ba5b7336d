import { hashId, matchesKeywords, today } from '../../data/common.ts'
import { APPROVED, PENDING, REJECTED } from '../../data/practice/activities.ts'
import { isInArea } from '../../data/practice/areas.ts'
import {
  bases,
  bookings,
  findBase,
  isBookedUp,
  type Base,
  type Booking,
} from '../../data/practice/bases.ts'
import {
  failure,
  handleList,
  requirePracticeFields,
  success,
  withSuccess,
} from '../../data/practice/responses.ts'
import { requireLogin, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

/** Converts a base to a row of a list. Rows have no introduction, no rules, and only the cover image. */
const toRow = ({ briefIntr: _intr, rules: _rules, picList: _images, ...base }: Base) => base

const nameOf = ({ name, baseName }: Base) => name ?? baseName

/**
 * Converts a booking to a row of the user's list. Old bookings have other names for some fields: `userPhone`
 * instead of `phone`, for example.
 */
function toBookingRow({ baseId, day, state, auditOpinion, isOld, ...booking }: Booking) {
  const { attendNum, phone, userId: _userId, ...rest } = booking
  const base = findBase(baseId)!
  return {
    ...rest,
    baseId,
    baseName: nameOf(base),
    auditStatus: state,
    remark: auditOpinion,
    ...(isOld ? { joinCount: attendNum, userPhone: phone } : { attendNum, phone }),
    bookTime: isOld ? `${day}T00:00:00` : day,
    maxNum: base.serviceNum || undefined,
  }
}

const findOwnBooking = (request: MockRequest, id: unknown) =>
  bookings.find((booking) => booking.id === id && booking.userId === userIdOf(request))

/**
 * Returns a booking for the form in which the user changes it. Unlike in lists, old bookings have the same
 * field names as new ones.
 */
function showBooking(request: MockRequest) {
  const booking = findOwnBooking(request, request.form.rdId)
  if (!booking) return new Rejection('预约不存在')
  const { id, baseId, attendNum, userName, phone, description } = booking
  const { bookTime, baseName } = toBookingRow(booking)
  const { serviceNum } = findBase(baseId)!
  return withSuccess({
    id,
    baseName,
    attendNum,
    userName,
    phone,
    description,
    serviceNum,
    bookTime,
  })
}

const RESULTS: Record<number, string> = { [PENDING]: '0', [APPROVED]: '1', [REJECTED]: '2' }

/**
 * Lists the days on which the user has booked a base. For approved old bookings, `reservationResult` is
 * missing.
 */
function listBookedDays(request: MockRequest) {
  const { baseIds, starDay, endDay } = request.form as Record<string, string>
  if (!findBase(baseIds)) return new Rejection('基地不存在')
  const list = bookings
    .filter(({ baseId, userId }) => baseId === baseIds && userId === userIdOf(request))
    .filter(({ day }) => day >= starDay! && day <= endDay!)
    .map(({ day: reservationDate, state, isOld }) => ({
      reservationDate,
      ...(!(isOld && state === APPROVED) && { reservationResult: RESULTS[state] }),
    }))
  return { ...success, list }
}

const DAY = /^\d{4}-\d\d-\d\d$/

/** Returns an error message if a booking form is invalid. The mini-app never sends such forms. */
function findFormError({ query }: MockRequest) {
  const { bookTimeStr, attendNum, userName, phone } = query
  if (!DAY.test(String(bookTimeStr))) return '预约日期格式错误'
  if (!/^[1-9]\d*$/.test(String(attendNum))) return '参加人数格式错误'
  if (!userName || !/^1\d{10}$/.test(String(phone))) return '联系人信息不完整'
}

/**
 * Returns an error message if the base can't receive the group on the chosen day.
 *
 * @param currentDay day of the booking before the user changes it. The group can always keep this day
 */
function findConflict({ query }: MockRequest, base: Base, currentDay?: string) {
  const day = String(query.bookTimeStr)
  if (base.enableOrder !== 1) return '当前基地暂不可预约'
  if (base.serviceNum && Number(query.attendNum) > base.serviceNum) {
    return `参加人数超过基地接待容量（${base.serviceNum}人）`
  }
  if (day === currentDay) return
  if (day < today()) return '预约日期已过，请重新选择'
  if (isBookedUp(base.id, day)) return '该日期已约满，请选择其他日期'
}

const readForm = ({ query }: MockRequest) => ({
  day: String(query.bookTimeStr),
  attendNum: String(query.attendNum),
  userName: String(query.userName),
  phone: String(query.phone),
  description: String(query.description),
})

function addBooking(request: MockRequest) {
  const base = findBase(request.query.id)
  if (!base) return new Rejection('基地不存在')
  const error = findFormError(request)
  if (error) return new Rejection(error)
  const conflict = findConflict(request, base)
  if (conflict) return failure(conflict)
  bookings.unshift({
    id: hashId(`practice/booking/${bookings.length}/new`),
    baseId: base.id,
    userId: userIdOf(request),
    state: PENDING,
    auditOpinion: '',
    ...readForm(request),
  })
  return { ...success, msg: '提交成功，请等待审核' }
}

function updateBooking(request: MockRequest) {
  const booking = findOwnBooking(request, request.query.bookId)
  if (!booking || booking.baseId !== request.query.id) return new Rejection('预约不存在')
  const error = findFormError(request)
  if (error) return new Rejection(error)
  if (booking.state !== PENDING) return failure('该预约已审核，不能修改')
  const conflict = findConflict(request, findBase(booking.baseId)!, booking.day)
  if (conflict) return failure(conflict)
  Object.assign(booking, readForm(request), { isOld: false })
  return { ...success, msg: '修改成功' }
}

const FORM_FIELDS = 'id bookTimeStr attendNum userName phone description userId'

/** Bases, which are places that groups can visit, and the user's bookings of them. */
export default {
  'GET practice/cpcapi/base/getCenterBaseList': handleList('cLesseeId userId', ({ query }) =>
    bases
      .filter(({ lesseeId }) => isInArea(query.cLesseeId, lesseeId))
      .filter((base) => matchesKeywords(nameOf(base), query.keyword))
      .map(toRow),
  ),
  'POST practice/cpcapi/base/getBaseDetail': requirePracticeFields('id', ({ form }) => {
    const base = findBase(form.id)
    return base ? withSuccess(base) : failure('该基地已下线')
  }),

  'GET practice/cpcapi/base/bookBase': requireLogin(requirePracticeFields(FORM_FIELDS, addBooking)),
  'GET practice/cpcapi/base/updateBookBase': requireLogin(
    requirePracticeFields(`${FORM_FIELDS} bookId`, updateBooking),
  ),
  'POST practice/cpcapi/base/getBaseBookDetail': requireLogin(
    requirePracticeFields('rdId userId', showBooking),
  ),
  'GET practice/cpcapi/base/getMyBookBaseList': requireLogin(
    handleList('baseId userId', (request) =>
      bookings
        .filter(({ userId }) => userId === userIdOf(request))
        .filter(({ baseId }) => !request.query.baseId || baseId === request.query.baseId)
        .map(toBookingRow),
    ),
  ),
  'POST practice/nacpcapi/api/base/getDateForIReservationList': requireLogin(
    requirePracticeFields('baseIds starDay endDay phone userId', listBookedDays),
  ),
} satisfies Routes
