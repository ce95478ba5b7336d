/*
 * Words the time of each record and flags those that follow a long enough silence. `checkShowRule`
 * takes the current time once for the whole list, lets `distanceOf` sort each time into a class
 * and `textOf` put it into words.
 */
import { parseDate, formatTime, type Time } from 'kit/utils/format'

const MINUTE = 60_000
const HOUR = 60 * MINUTE

const TODAY = 2
const YESTERDAY = 3
const THIS_YEAR = 4
const EARLIER = 5

/** How far back a time lies; nothing for the last few minutes. */
function distanceOf(time: Date, now: Date) {
  const years = now.getFullYear() - time.getFullYear()
  const months = now.getMonth() - time.getMonth()
  const days = now.getDate() - time.getDate()
  const midnight = new Date(now).setHours(0, 0, 0, 0)
  const hoursBefore = Math.trunc((midnight - time.getTime()) / HOUR)
  const isLastNight = hoursBefore >= 0 && hoursBefore <= 24
  // Day numbers are no help across the end of a month: on 1 January, 23:00 of 31 December gives
  // `years` 1 and `days` -30. It lies one hour before midnight, hence yesterday. This must come
  // before the returns below, which would call it an earlier year.
  if ((years === 1 || months === 1) && isLastNight) return YESTERDAY
  if (years >= 1) return EARLIER
  if (months >= 1 || days >= 2) return THIS_YEAR
  if (days >= 1) return YESTERDAY
  const hours = now.getHours() - time.getHours()
  const minutes = now.getMinutes() - time.getMinutes()
  // Clock hours are compared, so 9:58 seen at 10:01 already counts as today.
  return hours >= 1 || minutes >= 5 ? TODAY : undefined
}

function textOf(time: Date, distance?: number) {
  if (!distance) return ''
  const clock = `${time.getHours()}:${formatTime(time, 'mm')}`
  if (distance === TODAY) return clock
  if (distance === YESTERDAY) return `昨天 ${clock}`
  const year = distance === EARLIER ? `${time.getFullYear()}年` : ''
  const half = time.getHours() < 12 ? '上午' : '下午'
  return `${year}${time.getMonth() + 1}月${time.getDate()}日 ${half}${clock}`
}

interface Marks {
  show_time_type?: number
  show_time?: string
  /** At least five minutes lie between it and the record before. */
  is_show_time?: boolean
}

/** Marks each record with how its time reads, the oldest first. Gives back the list. */
export function checkShowRule<Field extends string, Row extends Record<Field, Time>>(
  list: Row[],
  field: Field,
) {
  const now = new Date()
  // Makes the first record's gap infinite, so its time is shown.
  let before = -Infinity
  return list.map((row) => {
    const time = parseDate(row[field])
    const distance = distanceOf(time, now)
    const marks: Marks = {
      show_time_type: distance,
      show_time: textOf(time, distance),
      is_show_time: time.getTime() - before >= 5 * MINUTE,
    }
    before = time.getTime()
    // The marks are written onto the record itself, so callers may ignore the returned list.
    return Object.assign(row, marks)
  })
}
