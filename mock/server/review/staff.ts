import type { Edition } from '../../editions.ts'
import { reviewsOf } from '../data/reviews.ts'

/** How long people wait when nobody sits at the desk. */
const PATIENCE = 60_000

/**
 * Plays the staff of the media centre: lets pass what people write, and answers what they ask, a minute
 * later. What has waited from the beginning stays, for the apps to show how that looks.
 *
 * @param visited the editions that somebody has used lately
 */
export function playStaff(visited: () => (Edition | undefined)[]) {
  /** Since when things wait, by edition. */
  const waiting = new Map<Edition, Map<string, number> | undefined>()

  function work() {
    for (const site of visited()) if (site && !waiting.has(site)) waiting.set(site, undefined)
    for (const [site, before] of waiting) {
      const now = new Map<string, number>()
      for (const { id, kind, decide } of reviewsOf(site)) {
        const key = `${kind}/${id}`
        const since = before ? (before.get(key) ?? Date.now()) : Infinity
        if (Date.now() - since < PATIENCE) now.set(key, since)
        else decide(true)
      }
      waiting.set(site, now)
    }
  }
  return setInterval(work, 1000)
}
