import dayjs from 'dayjs'
import { formatDate, formatDateTime } from './times'

const NEXT_DAYS = ['今天', '明天', '后天']

/** When something begins: "明天 08:30". A text that is no time stays as it is. */
export function formatDayLabel(time: string): string {
  const date = dayjs(time)
  if (!date.isValid()) return time
  const day = NEXT_DAYS[date.startOf('day').diff(dayjs().startOf('day'), 'day')]
  return date.format(day ? `${day} HH:mm` : 'YYYY年MM月DD日 HH:mm')
}

/** The last week that was over yesterday, from Monday to Sunday: on a Monday the one before. */
export function previousWeekRange() {
  const yesterday = dayjs().subtract(1, 'day')
  const monday = yesterday.subtract(((yesterday.day() + 6) % 7) + 7, 'day')
  return { startTime: formatDate(monday), endTime: formatDate(monday.add(6, 'day')) }
}

/** From seven days ago to today: dates, or with `wholeDays` the first and the last second of them. */
export function last7DaysRange(wholeDays = false) {
  const today = dayjs()
  const start = today.subtract(7, 'day')
  return wholeDays
    ? {
        startTime: formatDateTime(start.startOf('day')),
        endTime: formatDateTime(today.endOf('day')),
      }
    : { startTime: formatDate(start), endTime: formatDate(today) }
}
