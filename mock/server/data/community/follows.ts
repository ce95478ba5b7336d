import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createDice } from '../../images/pen.ts'
import { beginningOf, membersOf } from '../members.ts'
import { perReader } from '../memory.ts'
import { people } from '../people.ts'

const strangers = people.slice(accounts.length).map(({ id }) => id)

/** Who follows the phone owners, by chance. */
const FAME = [0.6, 0.3, 0]

/** Ids of the people whom somebody follows. */
export const friendsOf = perReader((_, userId) => {
  const known = strangers.slice(0, beginningOf(userId, [13, 3, 0]))
  if (!strangers.includes(userId)) return new Set(known)
  const dice = createDice(userId)
  const owners = accounts.filter((_, at) => dice.chance(FAME[at]!)).map(({ id }) => id)
  return new Set([...owners, ...strangers.filter((id) => id !== userId && dice.chance(0.2))])
})

/** Ids of those who follow somebody. */
export function fansOf(site: Edition, userId: string) {
  const all = new Set([...membersOf(site), ...people].map(({ id }) => id))
  return [...all].filter((id) => friendsOf(site, id).has(userId))
}
