import type { Edition } from '../../editions.ts'
import { createDice } from '../images/pen.ts'
import { idOf } from './common.ts'
import { knownArticles } from './contents.ts'
import { mediaContentsOf } from './mediaContents.ts'
import { beginningOf } from './members.ts'
import { perReader } from './memory.ts'

/** Nobody has kept yet what has only just come out. */
const FRESH = 8

/** Ids of the contents that a reader keeps, the latest first. */
export const collectedBy = perReader((site, userId) => {
  const end = FRESH + beginningOf(userId, [27, 4, 0])
  const known = [knownArticles(site), mediaContentsOf(site)]
  return known.flatMap((rows) => rows.slice(FRESH, end).map(({ id }) => id))
})

/** What a reader has opened on an older phone, the latest first, each some time after it came out. */
export function readBefore(site: Edition, userId: string) {
  const rows = knownArticles(site).slice(2, 2 + beginningOf(userId, [46, 5, 0]))
  return rows.map(({ data, ...record }) => {
    const age = Date.now() - Date.parse(data.publishTime.replace(' ', 'T'))
    return { ...record, data: { ...data, readTime: String(Math.round(Date.now() - age * 0.9)) } }
  })
}

/** Ids of the contents and comments that a reader praised. */
export const praisedBy = perReader(() => new Set<string>())

const added = new Map<string, number>()

/** Ids of what was only written after the stand-ins had started: nobody knew it before. */
const written = new Set<string>()

/** An id for something that a reader has just written. */
export function newId(name: string) {
  const id = idOf(`${name}/${Date.now()}/${written.size}`)
  written.add(id)
  return id
}

/** How many people praise a content, or a comment, which has fewer readers. */
export function countPraises(id: string, most = 600) {
  const before = written.has(id) ? 0 : Math.floor(createDice(id).between(0, 1) ** 4 * most)
  return before + (added.get(id) ?? 0)
}

/** A reader praises a content or a comment, or no longer does. */
export function praise(site: Edition, userId: string, id: string, does: boolean) {
  const praised = praisedBy(site, userId)
  if (praised.has(id) === does) return
  if (does) praised.add(id)
  else praised.delete(id)
  added.set(id, (added.get(id) ?? 0) + (does ? 1 : -1))
}
