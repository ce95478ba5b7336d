import type { Edition } from '../../editions.ts'
import { pendingReviews } from '../data/reviews.ts'

/** Time until something is approved or answered automatically, in ms. */
const REVIEW_DELAY = 60_000

/**
 * Approves texts by users after a minute, and answers questions a minute after their approval. Texts that are
 * pending when an edition is first checked are sample data, and stay pending.
 *
 * @param getUsedEditions returns the editions to watch. An edition that was returned once is always watched.
 * @returns the interval, for `clearInterval`
 */
export function startAutoReview(getUsedEditions: () => (Edition | undefined)[]) {
  /**
   * When the pending reviews were first seen, by edition. `undefined` before the first check of an edition.
   */
  const firstSeen = new Map<Edition, Map<string, number> | undefined>()

  function checkReviews() {
    for (const edition of getUsedEditions()) {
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
