import type { Edition } from '../../editions.ts'
import { pendingReviews } from '../data/reviews.ts'

/** Time until something is approved or answered automatically, in ms. */
const REVIEW_DELAY = 60_000

/**
 * Approves what users write after a minute, and answers their questions after another one. Reviews
 * that are pending at the start stay pending, as samples of this state.
 *
 * @param usedEditions returns the editions to watch. Editions that it no longer returns are still watched
 * @returns the interval, for `clearInterval`
 */
export function startAutoReview(usedEditions: () => (Edition | undefined)[]) {
  /** Times at which the pending reviews were first seen, by edition. `undefined` before the first check. */
  const firstSeen = new Map<Edition, Map<string, number> | undefined>()

  function checkReviews() {
    for (const edition of usedEditions()) {
      if (edition && !firstSeen.has(edition)) firstSeen.set(edition, undefined)
    }
    for (const [edition, earlierTimes] of firstSeen) {
      const times = new Map<string, number>()
      for (const { id, kind, decide } of pendingReviews(edition)) {
        const key = `${kind}/${id}`
        const time = earlierTimes ? (earlierTimes.get(key) ?? Date.now()) : Infinity
        if (Date.now() - time < REVIEW_DELAY) times.set(key, time)
        else decide(true)
      }
      firstSeen.set(edition, times)
    }
  }
  return setInterval(checkReviews, 1000)
}
