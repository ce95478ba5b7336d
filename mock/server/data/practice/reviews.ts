import type { Review } from '../reviews.ts'
import { activities, APPROVED, RECRUITING, REJECTED, WAITING } from './activities.ts'
import { admitAlly, allies, comments, loves } from './alliance.ts'
import { bookings } from './bases.ts'
import { shows } from './contents.ts'
import { services } from './services.ts'
import { CLAIMED, FREE, GRANTED, REPORTED, wishes } from './wishes.ts'

interface Reviewed {
  id: string
  state: number
  auditOpinion?: string
}

const reviewing = <Thing extends Reviewed>(
  kind: string,
  things: Thing[],
  titleOf: (thing: Thing) => string,
  follow?: (thing: Thing) => void,
) =>
  things
    .filter(({ state }) => state === WAITING)
    .map((thing): Review => ({
      id: thing.id,
      kind,
      title: titleOf(thing),
      decide(passes, opinion = '') {
        thing.state = passes ? APPROVED : REJECTED
        thing.auditOpinion = opinion
        follow?.(thing)
      },
    }))

/** What waits for the platform's own staff, the latest first within each kind. */
export const practiceReviews = (): Review[] => [
  ...reviewing(
    '活动',
    activities,
    ({ title }) => title,
    (activity) => {
      activity.stage = RECRUITING
    },
  ),
  ...reviewing(
    '微心愿',
    wishes,
    ({ title }) => title,
    (wish) => {
      wish.claimState ||= FREE
    },
  ),
  ...wishes
    .filter(({ claimState }) => claimState === REPORTED)
    .flatMap((wish) =>
      reviewing(
        '心愿反馈',
        wish.feedbackList,
        ({ content }) => content,
        ({ state }) => {
          wish.claimState = state === APPROVED ? GRANTED : CLAIMED
        },
      ),
    ),
  ...reviewing('活动show', shows, ({ title }) => title),
  ...reviewing('基地预约', bookings, ({ userName, day }) => `${userName} ${day}`),
  ...reviewing('点单服务', services, ({ name }) => name),
  ...reviewing(
    '联盟成员',
    allies,
    ({ contacts, objName }) => objName || String(contacts),
    admitAlly,
  ),
  ...reviewing('爱心', loves, ({ title }) => title),
  ...reviewing('爱心评论', comments, ({ content }) => content),
]
