import type { Edition } from '../../editions.ts'
import { createDice } from '../drawing/pen.ts'
import { recentArticles, recentMediaContents } from './contents.ts'
import { perReader } from './memory.ts'

/** Ids of the contents that a reader keeps, the latest first. */
export const collectedBy = perReader((site, userId) => {
  const known = [recentArticles(site), recentMediaContents(site)]
  return userId ? known.flatMap((rows) => rows.slice(2, 9).map(({ id }) => id)) : []
})

/** Ids of the contents and comments that a reader praised. */
export const praisedBy = perReader(() => new Set<string>())

const added = new Map<string, number>()

/** How many people praise a content, or a comment, which has fewer readers. */
export const countPraises = (id: string, most = 600) =>
  Math.floor(createDice(id).between(0, 1) ** 4 * most) + (added.get(id) ?? 0)

/** A reader praises a content or a comment, or no longer does. */
export function praise(site: Edition, userId: string, id: string, does: boolean) {
  const praised = praisedBy(site, userId)
  if (praised.has(id) === does) return
  if (does) praised.add(id)
  else praised.delete(id)
  added.set(id, (added.get(id) ?? 0) + (does ? 1 : -1))
}
