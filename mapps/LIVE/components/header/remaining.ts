const SECOND = 1000
const MINUTE = 60 * SECOND
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR

/** Milliseconds that are left as they are read, such as "2天03:04:05"; on the last day without days. */
export function formatRemaining(left: number) {
  const days = Math.floor(left / DAY)
  const clock = [(left % DAY) / HOUR, (left % HOUR) / MINUTE, (left % MINUTE) / SECOND]
    .map((part) => String(Math.floor(part)).padStart(2, '0'))
    .join(':')
  return days > 0 ? `${days}天${clock}` : clock
}
