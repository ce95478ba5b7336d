import { ensureContrast } from 'kit/utils/contrast'
import type { VolunteerActivity } from '#api/activities'
import { REJECTED } from '#components/review/reviews'

/** How activities stand, by their number. */
const STAGES: Record<number, { text: string; color: string }> = {
  1: { text: '未开始', color: '#FA8A0E' },
  2: { text: '招募中', color: '#F54D42' },
  3: { text: '进行中', color: '#3C85F9' },
  4: { text: '已结束', color: '#33333333' },
}

/** Servers send the number also as a text. */
export const activityStatusText = (stage: unknown) => STAGES[Number(stage)]?.text ?? ''
export const activityStatusColor = (stage: unknown) => STAGES[Number(stage)]?.color ?? 'transparent'

/** How an activity stands, as its picture says it. */
interface Tag {
  text: string
  color: string
  background: string
}

/** State of an activity that was approved, and is no longer shown. */
export const OFFLINE = 4

const GREY = { color: '#62626f', background: '#8b8b9922' }

/** How activities stand that aren't approved, or no longer. Only those see them who recruit for them. */
const OWN: Record<number, Tag> = {
  0: { text: '未提交', color: '#1d7a56', background: '#67e1b121' },
  1: { text: '待审核', color: '#a85400', background: '#fa8a0e1a' },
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
    background: isPale ? '#343436' : ensureContrast(activityStatusColor(stage)),
  }
}
