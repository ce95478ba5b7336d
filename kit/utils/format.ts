/** A point in time as the servers, a date picker or the browser give it. */
export type Time = string | number | Date | { valueOf(): number } | null | undefined

const WRITTEN = /^(\d{4})[-/]?(\d\d?)[-/]?(\d\d?)(?:[T ]+(\d\d?):(\d\d)(?::(\d\d))?)?(?:\.\d+)?$/

/** Not every web view reads what our servers write, and a date alone would be one in London. */
export function parseDate(time: Time) {
  const [, ...fields] = (typeof time === 'string' && WRITTEN.exec(time)) || []
  if (!fields.length) return new Date((time ?? NaN) as number)
  const [year, month, day, hour, minute, second] = fields.map((field = '0') => Number(field))
  return new Date(year!, month! - 1, day, hour, minute, second)
}

const FIELDS: Record<string, (date: Date) => number> = {
  YYYY: (date) => date.getFullYear(),
  MM: (date) => date.getMonth() + 1,
  DD: (date) => date.getDate(),
  HH: (date) => date.getHours(),
  mm: (date) => date.getMinutes(),
  ss: (date) => date.getSeconds(),
}

/**
 * A time by a pattern such as `YYYY-MM-DD HH:mm:ss`. Nothing, and what is no time, is "". Every list
 * begins with times, so this does without a library.
 */
export function formatTime(time: Time, pattern: string) {
  const date = parseDate(time)
  if (isNaN(date.getTime())) return ''
  return pattern.replace(/YYYY|MM|DD|HH|mm|ss/g, (field) =>
    String(FIELDS[field]!(date)).padStart(2, '0'),
  )
}

/**
 * How long ago a time such as `2027-01-31 08:05:00` was, and from a day on its date. A text that is
 * no time stays as it is.
 */
export function formatRelativeTime(time: string | undefined, withClock = false): string {
  const date = parseDate(time)
  const minutes = Math.floor((Date.now() - date.getTime()) / 60_000)
  if (isNaN(minutes)) return time ?? ''
  if (minutes < 1) return '刚刚'
  if (minutes < 60) return `${minutes}分钟前`
  if (minutes < 24 * 60) return `${Math.floor(minutes / 60)}小时前`

  const year = date.getFullYear() === new Date().getFullYear() ? '' : 'YYYY年'
  return formatTime(date, `${year}MM月DD日${withClock ? ' HH:mm' : ''}`)
}

/** The day of a time such as `2027-01-31 08:05:00`; in the current year without that. */
export function formatShortDate(time?: string | null) {
  const [day = ''] = (time ?? '').split(' ')
  const year = `${new Date().getFullYear()}-`
  return day.startsWith(year) ? day.slice(year.length) : day
}

/** A number as it fits beside an icon: 12345 is "1.2万", none is "". */
export function formatCount(count: number) {
  if (count > 9999) return `${Math.floor(count / 1000) / 10}万`
  return count > 0 ? String(count) : ''
}

/** A length as minutes and seconds: 3725 is "62:05", what is no number "00:00". */
export function formatDuration(seconds: number): string {
  const whole = isFinite(seconds) ? Math.floor(seconds) : 0
  return [Math.floor(whole / 60), whole % 60].map((part) => `${part}`.padStart(2, '0')).join(':')
}

/** A number in units of so many, with one decimal; none is "". */
const inUnits = (size: number, unit: string) => (count?: number) => {
  if (!count || count <= 0) return ''
  return count < size
    ? String(count)
    : `${(Math.round((count * 10) / size) / 10).toFixed(1)}${unit}`
}

/** 1450 is "1.5k". */
export const formatNumber = inUnits(1000, 'k')

/** 12345 is "1.2w". */
export const formatNumber2 = inUnits(10_000, 'w')
