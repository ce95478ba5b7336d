import { idOf, today } from '../../data/common.ts'
import { APPROVED, REJECTED, WAITING } from '../../data/practice/activities.ts'
import { done, paged, practised, recordOf, sorry } from '../../data/practice/answers.ts'
import { isIn } from '../../data/practice/areas.ts'
import {
  bases,
  bookings,
  findBase,
  isFull,
  type Base,
  type Booking,
} from '../../data/practice/bases.ts'
import { isNamed } from '../../data/practice/people.ts'
import { personal, readerOf } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

/** Lists leave out what only the base's own pages show. */
const asRow = ({ briefIntr: _intr, rules: _rules, picList: _pictures, ...base }: Base) => base

const nameOf = ({ name, baseName }: Base) => name ?? baseName

/** A booking as its author gets it. */
function shown({ baseId, day, state, auditOpinion, isOld, ...booking }: Booking) {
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

const findOwn = (call: Call, id: unknown) =>
  bookings.find((one) => one.id === id && one.userId === readerOf(call))

/** What the booking's own page gets, where the `id` alone names the booking. */
function showBooking(call: Call) {
  const booking = findOwn(call, call.form.rdId)
  if (!booking) return new Refusal('预约不存在')
  const { id, baseId, attendNum, userName, phone, description } = booking
  const { bookTime, baseName } = shown(booking)
  const { serviceNum } = findBase(baseId)!
  return recordOf({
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

/** Old bookings that were accepted have no result. */
const RESULTS: Record<number, string> = { [WAITING]: '0', [APPROVED]: '1', [REJECTED]: '2' }

function markDays(call: Call) {
  const { baseIds, starDay, endDay } = call.form as Record<string, string>
  if (!findBase(baseIds)) return new Refusal('基地不存在')
  const list = bookings
    .filter(({ baseId, userId }) => baseId === baseIds && userId === readerOf(call))
    .filter(({ day }) => day >= starDay! && day <= endDay!)
    .map(({ day: reservationDate, state, isOld }) => ({
      reservationDate,
      ...(!(isOld && state === APPROVED) && { reservationResult: RESULTS[state] }),
    }))
  return { ...done, list }
}

const DAY = /^\d{4}-\d\d-\d\d$/

/** What is wrong with a form that no page should send. */
function faultOf({ query }: Call) {
  const { bookTimeStr, attendNum, userName, phone } = query
  if (!DAY.test(String(bookTimeStr))) return '预约日期格式错误'
  if (!/^[1-9]\d*$/.test(String(attendNum))) return '参加人数格式错误'
  if (!userName || !/^1\d{10}$/.test(String(phone))) return '联系人信息不完整'
}

/** Why a base can't receive a group, which may keep the day that it has. */
function objectionOf({ query }: Call, base: Base, kept?: string) {
  const day = String(query.bookTimeStr)
  if (base.enableOrder !== 1) return '当前基地暂不可预约'
  if (base.serviceNum && Number(query.attendNum) > base.serviceNum) {
    return `参加人数超过基地接待容量（${base.serviceNum}人）`
  }
  if (day === kept) return
  if (day < today()) return '预约日期已过，请重新选择'
  if (isFull(base.id, day)) return '该日期已约满，请选择其他日期'
}

const written = ({ query }: Call) => ({
  day: String(query.bookTimeStr),
  attendNum: String(query.attendNum),
  userName: String(query.userName),
  phone: String(query.phone),
  description: String(query.description),
})

function book(call: Call) {
  const base = findBase(call.query.id)
  const fault = base ? faultOf(call) : '基地不存在'
  if (fault) return new Refusal(fault)
  const objection = objectionOf(call, base!)
  if (objection) return sorry(objection)
  bookings.unshift({
    id: idOf(`practice/booking/${bookings.length}/new`),
    baseId: base!.id,
    userId: readerOf(call),
    state: WAITING,
    auditOpinion: '',
    ...written(call),
  })
  return { ...done, msg: '提交成功，请等待审核' }
}

function change(call: Call) {
  const booking = findOwn(call, call.query.bookId)
  const fault = booking?.baseId === call.query.id ? faultOf(call) : '预约不存在'
  if (!booking || fault) return new Refusal(fault!)
  if (booking.state !== WAITING) return sorry('该预约已审核，不能修改')
  const objection = objectionOf(call, findBase(booking.baseId)!, booking.day)
  if (objection) return sorry(objection)
  Object.assign(booking, written(call), { isOld: false })
  return { ...done, msg: '修改成功' }
}

const FORM = 'id bookTimeStr attendNum userName phone description userId'

/** Places that groups visit, and what they have booked there. */
export default {
  'GET practice/cpcapi/base/getCenterBaseList': paged('cLesseeId userId', ({ query }) =>
    bases
      .filter(({ lesseeId }) => isIn(query.cLesseeId, lesseeId))
      .filter((base) => isNamed(nameOf(base), query.keyword))
      .map(asRow),
  ),
  'POST practice/cpcapi/base/getBaseDetail': practised('id', ({ form }) => {
    const base = findBase(form.id)
    return base ? recordOf(base) : sorry('该基地已下线')
  }),

  'GET practice/cpcapi/base/bookBase': personal(practised(FORM, book)),
  'GET practice/cpcapi/base/updateBookBase': personal(practised(`${FORM} bookId`, change)),
  'POST practice/cpcapi/base/getBaseBookDetail': personal(practised('rdId userId', showBooking)),
  'GET practice/cpcapi/base/getMyBookBaseList': personal(
    paged('baseId userId', (call) =>
      bookings
        .filter(({ userId }) => userId === readerOf(call))
        .filter(({ baseId }) => !call.query.baseId || baseId === call.query.baseId)
        .map(shown),
    ),
  ),
  'POST practice/nacpcapi/api/base/getDateForIReservationList': personal(
    practised('baseIds starDay endDay phone userId', markDays),
  ),
} satisfies Family
