import dayjs from 'dayjs'
import { formatDate } from '#utils/times'

const NAMES = [
  '一月',
  '二月',
  '三月',
  '四月',
  '五月',
  '六月',
  '七月',
  '八月',
  '九月',
  '十月',
  '十一月',
  '十二月',
]

/** The months of a year: days as `2027-01-31`, and the column of the first where Monday's is 1. */
export const monthsOf = (year: number) =>
  NAMES.map((name, month) => {
    const first = dayjs(new Date(year, month))
    const days = Array.from({ length: first.daysInMonth() }, (_, at) =>
      formatDate(first.add(at, 'day')),
    )
    return { name, days, column: first.day() || 7 }
  })

export const yearOf = (day: string) => Number(day.slice(0, 4))

/** Whether a text is a day of the calendar, written as `2027-01-31`. */
export const isDay = (text: string) => formatDate(text) === text && text !== ''
