import dayjs from 'dayjs'

/**
 * How long ago a time such as `2027-01-31 08:05:00` was, and from a day on its date. A text that is
 * no time stays as it is.
 */
export function formatRelativeTime(time: string | undefined, withClock = false): string {
  const date = dayjs(time ?? '')
  if (!date.isValid()) return time ?? ''

  const minutes = Math.floor(dayjs().diff(date) / 60_000)
  if (minutes < 1) return '刚刚'
  if (minutes < 60) return `${minutes}分钟前`
  if (minutes < 24 * 60) return `${Math.floor(minutes / 60)}小时前`

  const year = date.isSame(dayjs(), 'year') ? '' : 'YYYY年'
  return date.format(`${year}MM月DD日${withClock ? ' HH:mm' : ''}`)
}

/** A number as it fits beside an icon: 12345 is "1.2万", none is "". */
export function shortCount(count: number) {
  if (count > 9999) return `${Math.floor(count / 1000) / 10}万`
  return count > 0 ? String(count) : ''
}

/** A length as minutes and seconds: 3725 is "62:05", what is no number "00:00". */
export function formatClock(seconds: number): string {
  const whole = isFinite(seconds) ? Math.floor(seconds) : 0
  return [Math.floor(whole / 60), whole % 60].map((part) => `${part}`.padStart(2, '0')).join(':')
}
