import { formatTime } from 'kit/utils/format'

/** Stands for an activity that has no picture. */
export const COVER = '/static/activity/header_default.svg'

const SECONDS = 'YYYY-MM-DD HH:mm:ss'

/** Whether an activity is over. A day without a time counts to its end; what is no time never ends. */
export function isOver(deadline?: string) {
  if (!deadline) return false
  const end = formatTime(deadline.includes(':') ? deadline : `${deadline} 23:59:59`, SECONDS)
  return end !== '' && end < formatTime(Date.now(), SECONDS)
}
