import type { Edition } from '../../editions.ts'
import { createRandom } from '../random.ts'
import { hashId } from './common.ts'
import { recentContents } from './contents.ts'
import { mediaContentsOf } from './mediaContents.ts'
import { oncePerUser } from './oncePerEdition.ts'
import { pickByAccount } from './users.ts'

/** Number of the latest contents that aren't in any user's collection at the start. */
const UNCOLLECTED_COUNT = 8

/** Returns the ids of the contents in a user's collection, latest first. */
export const collectedIds = oncePerUser((edition, userId) => {
  const end = UNCOLLECTED_COUNT + pickByAccount(userId, [27, 4, 0])
  return [recentContents(edition), mediaContentsOf(edition)].flatMap((contents) =>
    contents.slice(UNCOLLECTED_COUNT, end).map(({ id }) => id),
  )
})

/**
 * Returns the contents that a user read on an earlier phone, latest first. `readTime` is the time in ms,
 * as a string.
 */
export function earlierHistoryOf(edition: Edition, userId: string) {
  const contents = recentContents(edition).slice(2, 2 + pickByAccount(userId, [46, 5, 0]))
  return contents.map(({ data, ...record }) => {
    const age = Date.now() - Date.parse(data.publishTime.replace(' ', 'T'))
    return { ...record, data: { ...data, readTime: String(Math.round(Date.now() - age * 0.9)) } }
  })
}

/** Returns the ids of everything that a user has liked: contents, comments, posts and so on. */
export const likedIds = oncePerUser(() => new Set<string>())

/**
 * Number of likes that were added since the mock server started, minus the removed ones, by the id of the liked
 * item.
 */
const likeChanges = new Map<string, number>()

/** Ids from `createNewId`. The posts and comments with these ids start without likes. */
const newIds = new Set<string>()

/** Returns a unique id for something that a user has just written. It starts without likes. */
export function createNewId(name: string) {
  const id = hashId(`${name}/${Date.now()}/${newIds.size}`)
  newIds.add(id)
  return id
}

/**
 * Returns the number of likes of a content, comment or post.
 *
 * @param maxInitialCount upper limit of the random number of likes that sample contents have at the start
 */
export function countLikes(id: string, maxInitialCount = 600) {
  const initialCount = newIds.has(id)
    ? 0
    : Math.floor(createRandom(id).between(0, 1) ** 4 * maxInitialCount)
  return initialCount + (likeChanges.get(id) ?? 0)
}

/** Adds or removes the like of a user. */
export function setLiked(edition: Edition, userId: string, id: string, isLiked: boolean) {
  const userLikedIds = likedIds(edition, userId)
  if (userLikedIds.has(id) === isLiked) return
  if (isLiked) userLikedIds.add(id)
  else userLikedIds.delete(id)
  likeChanges.set(id, (likeChanges.get(id) ?? 0) + (isLiked ? 1 : -1))
}
