import type { VolunteerActivity } from '#api/activities'
import { activityStatusColor, activityStatusText } from '#statuses'

/** How an activity stands, as its picture says it. */
interface Tag {
  text: string
  color: string
  background: string
}

export const APPROVED = 2
export const REJECTED = 3
export const OFFLINE = 4

const GREY = { color: '#8b8b99', background: '#8b8b9922' }

/** How activities stand that aren't approved, or no longer. Only those see them who recruit for them. */
const OWN: Record<number, Tag> = {
  0: { text: '未提交', color: '#3bad82', background: '#67e1b121' },
  1: { text: '待审核', color: '#d2540e', background: '#fa8a0e1a' },
  [REJECTED]: { text: '未通过', ...GREY },
  [OFFLINE]: { text: '已下线', ...GREY },
}

const OVER = 4

export function tagOf({ state, stage, status }: VolunteerActivity, isOwn = false): Tag {
  const own = isOwn && OWN[Number(state)]
  if (own) return own
  const text = activityStatusText(stage)
  // The pale colour of what is over can't be read on a picture.
  const isPale = !text || Number(stage) === OVER
  return {
    text: text || String(status ?? ''),
    color: '#fff',
    background: isPale ? '#343436' : activityStatusColor(stage),
  }
}
