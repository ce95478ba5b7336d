import solarLunar from 'solarlunar'
import { formatTime } from 'kit/utils/format'

export interface CalendarDay {
  /** One sign, such as "三". */
  weekday: string
  day: number
  /** Its name in the farmers' calendar, or the month's that begins with it. */
  lunar: string
  /** Such as 2026-03-12. */
  format: string
}

const COUNT = 5

function lunarOf(date: Date) {
  const lunar = solarLunar.solar2lunar(date.getFullYear(), date.getMonth() + 1, date.getDate())
  if (lunar === -1) {
    console.error('农历转换失败', date)
    return ''
  }
  return lunar.lDay === 1 ? lunar.monthCn : lunar.dayCn
}

/** A day and those that follow it. */
export const daysFrom = (first: Date): CalendarDay[] =>
  Array.from({ length: COUNT }, (_, at) => {
    const date = new Date(first.getFullYear(), first.getMonth(), first.getDate() + at)
    return {
      weekday: '日一二三四五六'.charAt(date.getDay()),
      day: date.getDate(),
      lunar: lunarOf(date),
      format: formatTime(date, 'YYYY-MM-DD'),
    }
  })
