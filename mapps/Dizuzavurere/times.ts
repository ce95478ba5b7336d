import { parseDate, formatTime } from 'kit/utils/format'

const EPOCH = /^\d{10,13}$/
const MINUTE = 60_000

/** A time as the platform writes it: seconds or milliseconds, or a date with dashes, slashes or dots. */
export type WrittenTime = string | number | undefined

/** Reads such a time; what is none gives an invalid date. */
export function readTime(time: WrittenTime) {
  const text = String(time ?? '').trim()
  if (EPOCH.test(text)) return new Date(Number(text) * (text.length === 10 ? 1000 : 1))
  if (!isNaN(Number(text))) return new Date(NaN)
  return parseDate(text.replace(/^(\d{4})\.(\d\d?)\.(?=\d)/, '$1-$2-'))
}

/** A time to the minute. A text that is no time stays as it is, and nothing is "--". */
export const formatMoment = (time: WrittenTime) =>
  formatTime(readTime(time), 'YYYY-MM-DD HH:mm') || time || '--'

const hasClock = (time: WrittenTime) => /^\d+$|\d:\d\d/.test(String(time).trim())

/** How long ago it was, and from a day on its date. A text that is no time stays as it is. */
export function formatRelativeTime(time: WrittenTime) {
  const date = readTime(time)
  const minutes = Math.floor((Date.now() - date.getTime()) / MINUTE)
  if (isNaN(minutes)) return typeof time === 'string' ? time : ''
  if (hasClock(time)) {
    if (minutes < 1) return '刚刚'
    if (minutes < 60) return `${minutes}分钟前`
    if (minutes < 24 * 60) return `${Math.floor(minutes / 60)}小时前`
  }
  const isThisYear = date.getFullYear() === new Date().getFullYear()
  return formatTime(date, isThisYear ? 'MM-DD' : 'YYYY-MM-DD')
}

/** How long somebody has served: 125 minutes are "2小时5分钟", none "0分钟". */
export function formatServed(minutes: unknown) {
  const whole = Math.max(Math.floor(Number(minutes) || 0), 0)
  const [hours, rest] = [Math.floor(whole / 60), whole % 60]
  return `${hours ? `${hours}小时` : ''}${rest || !hours ? `${rest}分钟` : ''}`
}
