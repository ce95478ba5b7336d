import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createRandom } from '../../random.ts'
import { oncePerUser } from '../oncePerEdition.ts'
import { people } from '../people.ts'
import { pickByAccount, usersOf } from '../users.ts'

/** Ids of the people who aren't users of the mock phone. */
const otherIds = people.slice(accounts.length).map(({ id }) => id)

/** For each of the mock phone's users, the probability with which another person follows that user. */
const FOLLOW_PROBABILITIES = [0.6, 0.3, 0]

/** Returns the ids of the users whom a user follows. Change the set to follow or unfollow somebody. */
export const followedUserIdsOf = oncePerUser((_, userId) => {
  if (!otherIds.includes(userId)) {
    return new Set(otherIds.slice(0, pickByAccount(userId, [13, 3, 0])))
  }
  const random = createRandom(userId)
  const followedAccounts = accounts.filter((_, index) =>
    random.chance(FOLLOW_PROBABILITIES[index]!),
  )
  return new Set([
    ...followedAccounts.map(({ id }) => id),
    ...otherIds.filter((id) => id !== userId && random.chance(0.2)),
  ])
})

/** Returns the ids of the users who follow a user. */
export function followerIdsOf(edition: Edition, userId: string) {
  const allIds = new Set([...usersOf(edition), ...people].map(({ id }) => id))
  return [...allIds].filter((id) => followedUserIdsOf(edition, id).has(userId))
}
