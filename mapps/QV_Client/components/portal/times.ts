import dayjs from 'dayjs'
import { formatDateTime } from '#utils/times'

/** From when to when a month lasts; without one, the last 30 days. */
export function timesOf(month?: Date) {
  const first = month ? dayjs(month).startOf('month') : dayjs().subtract(30, 'day').startOf('day')
  const last = dayjs(month).endOf(month ? 'month' : 'day')
  return { startTime: formatDateTime(first.toDate()), endTime: formatDateTime(last.toDate()) }
}
