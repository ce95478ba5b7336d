import { formatRelativeTime } from 'kit/utils/format'

const DAY = 24 * 60 * 60 * 1000

/** How long ago a post such as one of `2027-01-31 08:05:00` was published; after 30 days nothing. */
export function postAge(publishTime: string) {
  const days = (Date.now() - new Date(publishTime.replace(/-/g, '/')).getTime()) / DAY
  if (!(days <= 30)) return ''
  return days < 1 ? formatRelativeTime(publishTime) : `${Math.floor(days)}天前`
}
