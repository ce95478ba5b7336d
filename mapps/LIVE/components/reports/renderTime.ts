import { parseDate, formatTime, type Time } from 'kit/utils/format'

/** A time to the second; of another day with its date. */
export function renderTime(time: Time) {
  const isToday = parseDate(time).toDateString() === new Date().toDateString()
  return formatTime(time, isToday ? 'HH:mm:ss' : 'YYYY-MM-DD HH:mm:ss')
}
