/** A date from a server, a date picker or the browser. */
export type Time = string | number | Date | { valueOf(): number } | null | undefined

const SERVER_FORMAT =
  /^(\d{4})[-/]?(\d\d?)[-/]?(\d\d?)(?:[T ]+(\d\d?):(\d\d)(?::(\d\d))?)?(?:\.\d+)?$/

/**
 * Parses a date in local time. Returns an invalid `Date` if `time` is empty or not a date. `Date` itself
 * doesn't understand the servers' format in every web view, and takes a date without a time as UTC.
 */
export function parseDate(time: Time) {
  const [, ...parts] = (typeof time === 'string' && SERVER_FORMAT.exec(time)) || []
  if (!parts.length) return new Date((time ?? NaN) as number)
  const [year, month, day, hour, minute, second] = parts.map((part = '0') => Number(part))
  return new Date(year!, month! - 1, day, hour, minute, second)
}

const TOKENS: Record<string, (date: Date) => number> = {
  YYYY: (date) => date.getFullYear(),
  MM: (date) => date.getMonth() + 1,
  DD: (date) => date.getDate(),
  HH: (date) => date.getHours(),
  mm: (date) => date.getMinutes(),
  ss: (date) => date.getSeconds(),
}

/**
 * Formats a date, e.g. with the pattern `YYYY-MM-DD HH:mm:ss`. Returns '' if `time` is empty or not a date.
 * Doesn't use a date library, which would delay the first screen.
 */
export function formatTime(time: Time, pattern: string) {
  const date = parseDate(time)
  if (isNaN(date.getTime())) return ''
  return pattern.replace(/YYYY|MM|DD|HH|mm|ss/g, (token) =>
    String(TOKENS[token]!(date)).padStart(2, '0'),
  )
}

/**
 * Formats how long ago something was, e.g. "5分钟前". After 24 hours, returns the date, e.g. "01月31日". If `time`
 * isn't a date, returns it unchanged, or '' if it is missing.
 *
 * @param withTimeOfDay adds hours and minutes to the date
 */
export function formatRelativeTime(time: string | undefined, withTimeOfDay = false): string {
  const date = parseDate(time)
  const minutes = Math.floor((Date.now() - date.getTime()) / 60_000)
  if (isNaN(minutes)) return time ?? ''
  if (minutes < 1) return '刚刚'
  if (minutes < 60) return `${minutes}分钟前`
  if (minutes < 24 * 60) return `${Math.floor(minutes / 60)}小时前`

  const year = date.getFullYear() === new Date().getFullYear() ? '' : 'YYYY年'
  return formatTime(date, `${year}MM月DD日${withTimeOfDay ? ' HH:mm' : ''}`)
}

/**
 * Removes the time and the current year: in 2027, `2027-01-31 08:05:00` becomes `01-31`. Dates in other years
 * keep the year.
 */
export function formatShortDate(time?: string | null) {
  const [day = ''] = (time ?? '').split(' ')
  const year = `${new Date().getFullYear()}-`
  return day.startsWith(year) ? day.slice(year.length) : day
}

/** Formats a number to fit beside an icon: 12345 becomes "1.2万", 0 becomes "". */
export function formatCount(count: number) {
  if (count > 9999) return `${Math.floor(count / 1000) / 10}万`
  return count > 0 ? String(count) : ''
}

/** Formats a duration as minutes and seconds: 3725 becomes "62:05". Infinity and `NaN` become "00:00". */
export function formatDuration(seconds: number): string {
  const wholeSeconds = isFinite(seconds) ? Math.floor(seconds) : 0
  return [Math.floor(wholeSeconds / 60), wholeSeconds % 60]
    .map((part) => `${part}`.padStart(2, '0'))
    .join(':')
}

/**
 * Creates a function that shortens numbers of at least `unitSize` and adds the unit. Smaller numbers stay as
 * they are; 0 becomes "".
 */
const createUnitFormatter = (unitSize: number, unit: string) => (count?: number) => {
  if (!count || count <= 0) return ''
  return count < unitSize
    ? String(count)
    : `${(Math.round((count * 10) / unitSize) / 10).toFixed(1)}${unit}`
}

/** Shortens thousands: 1450 becomes "1.5k". */
export const formatNumber = createUnitFormatter(1000, 'k')

/** Shortens ten thousands (万): 12345 becomes "1.2w". */
export const formatNumber2 = createUnitFormatter(10_000, 'w')
