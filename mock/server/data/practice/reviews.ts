/*
 * Collects the pending records of the practice platform into one list of reviews, grouped by kind.
 * Each call filters the shared arrays anew, and `decide` writes to the record itself, so a decided
 * record is absent from the next list. Some kinds pass a callback that carries the decision over
 * to related state, such as a wish's `claimState`.
 */
import type { Review } from '../reviews.ts'
import { activities, APPROVED, PENDING, RECRUITING, REJECTED } from './activities.ts'
import { allianceMembers, loveComments, loveOffers, updateIdentity } from './alliance.ts'
import { bookings } from './bases.ts'
import { shows } from './contents.ts'
import { services } from './services.ts'
import { CLAIMED, FREE, GRANTED, REPORTED, wishes } from './wishes.ts'

/**
 * The fields that every reviewable kind shares; titles differ between kinds, so `getTitle`
 * supplies them.
 */
interface ReviewedRecord {
  id: string
  state: number
  auditOpinion?: string
}

/**
 * Returns a review for each pending record.
 *
 * @param kind heading above these records on the review desk
 * @param onDecide runs after the state of a record has changed
 */
const createReviews = <Item extends ReviewedRecord>(
  kind: string,
  records: Item[],
  getTitle: (record: Item) => string,
  onDecide?: (record: Item) => void,
) =>
  records
    .filter(({ state }) => state === PENDING)
    .map((record): Review => ({
      id: record.id,
      kind,
      title: getTitle(record),
      decide(isApproved, reason = '') {
        record.state = isApproved ? APPROVED : REJECTED
        // Without a reason this stores `''`, which also clears an earlier opinion.
        record.auditOpinion = reason
        // Runs for approvals and rejections alike, and must follow the change of `state`, which
        // the callback for wish feedback reads.
        onDecide?.(record)
      },
    }))

/** Returns everything that the platform's staff has to review. */
export const practiceReviews = (): Review[] => [
  ...createReviews(
    '活动',
    activities,
    ({ title }) => title,
    (activity) => {
      activity.stage = RECRUITING
    },
  ),
  ...createReviews(
    '微心愿',
    wishes,
    ({ title }) => title,
    (wish) => {
      // Keeps a claim state that is already set.
      wish.claimState ||= FREE
    },
  ),
  ...wishes
    .filter(({ claimState }) => claimState === REPORTED)
    .flatMap((wish) =>
      createReviews(
        '心愿反馈',
        wish.feedbackList,
        ({ content }) => content,
        ({ state }) => {
          wish.claimState = state === APPROVED ? GRANTED : CLAIMED
        },
      ),
    ),
  ...createReviews('活动show', shows, ({ title }) => title),
  ...createReviews('基地预约', bookings, ({ userName, day }) => `${userName} ${day}`),
  ...createReviews('点单服务', services, ({ name }) => name),
  ...createReviews(
    '联盟成员',
    allianceMembers,
    ({ contacts, objName }) => objName || String(contacts),
    updateIdentity,
  ),
  ...createReviews('爱心', loveOffers, ({ title }) => title),
  ...createReviews('爱心评论', loveComments, ({ content }) => content),
]
