import { firstError } from 'kit/forms/useValidation'
import { formatTime } from 'kit/utils/format'
import type { BaseBooking, BaseBookingForm } from '#api/bases'
import { readTime } from '#times'

/** State of a booking that the base didn't accept. */
export const REFUSED = 3

export const dayOf = (time?: string) => {
  const date = readTime(time)
  return isNaN(date.getTime())
    ? undefined
    : new Date(date.getFullYear(), date.getMonth(), date.getDate())
}

export const dayTextOf = (day?: Date) => formatTime(day, 'YYYY-MM-DD')

/** What a booking's address says of its base; 0 people is not known. */
export interface Booked {
  baseId: string
  name: string
  most: number
}

/** The base of a booking that is changed, which may itself know what the address doesn't say. */
export function baseOf(booking: Partial<BaseBooking>, recordId: string, said: Booked): Booked {
  const { id = '', baseName = '', serviceNum } = booking
  return {
    baseId: said.baseId || (id === recordId ? '' : id),
    name: said.name || baseName,
    most: said.most || Number(serviceNum) || 0,
  }
}

interface Written {
  day?: Date
  attendNum: string
  userName: string
  phone: string
}

export const rulesOf = (form: Written, { baseId, most }: Booked) => ({
  day: '请选择预约日期',
  attendNum() {
    const number = Number(form.attendNum)
    return firstError(
      [!(number > 0 && Number.isInteger(number)), '请输入正确参加人数'],
      [most && number > most, '参加人数超过当前基地最大可预约人数'],
    )
  },
  userName: '请输入预约联系人',
  phone: () =>
    firstError(
      [!form.phone, '请输入联系电话'],
      [!/^1\d{10}$/.test(form.phone), '请输入正确联系电话'],
    ),
  base: () => firstError([!baseId, '基地信息缺失']),
})

/** Whether a booking is the one that was sent. */
export const isSame = (booking: Partial<BaseBooking>, sent: BaseBookingForm) =>
  dayTextOf(dayOf(booking.bookTime)) === sent.bookTimeStr &&
  Number(booking.attendNum ?? booking.joinCount) === sent.attendNum &&
  booking.userName === sent.userName &&
  (booking.phone || booking.userPhone) === sent.phone &&
  (booking.description ?? '') === sent.description
