import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createRandom } from '../../random.ts'
import { oncePerUser } from '../oncePerEdition.ts'
import { findPerson, people } from '../people.ts'

interface Profile {
  userName: string
  headImg: string
  /** 0 unknown, 1 male, 2 female. */
  sex: number
  birthtime: string
  /** Description that users write of themselves. */
  content: string
}

const DESCRIPTIONS = [
  '喜欢拍照，爱管闲事。',
  '住在老街，养两只猫。',
  '',
  '每天走一万步，其中八千步在菜市场。',
  '退休第三年，比上班还忙。',
]

const [lin, chen] = accounts

/**
 * Changes that the mock phone's users have made to their community profile. The community profile is separate
 * from the profile in the host app.
 */
const INITIAL_CHANGES: Record<string, Partial<Profile>> = {
  [lin!.id]: { content: '记录街坊邻里的日常。\n约拍请留言。', birthtime: '1992-05-18 00:00:00' },
  [chen!.id]: { userName: '志远在路上', content: '跑步、修车、做饭。', birthtime: '1988-11-02' },
}

const changesBy = oncePerUser((_, userId): Partial<Profile> => ({ ...INITIAL_CHANGES[userId] }))

/** Returns the community profile of a user. Newly registered users have an empty one. */
export function profileOf(edition: Edition, userId: string): Profile {
  const index = people.findIndex(({ id }) => id === userId)
  const person = index < 0 ? undefined : findPerson(edition, userId)
  return {
    userName: person?.name ?? '',
    headImg: person?.portrait ?? '',
    sex: accounts[index]?.sex ?? (person ? 1 + (index % 2) : 0),
    birthtime: '',
    content: index < accounts.length ? '' : createRandom(userId).pick(DESCRIPTIONS),
    ...changesBy(edition, userId),
  }
}

export const changeProfile = (edition: Edition, userId: string, changes: Partial<Profile>) =>
  Object.assign(changesBy(edition, userId), changes)

/** Returns the type of a user: 0 citizen, 1 government office, 2 expert. */
export function userTypeOf(userId: string) {
  const index = people.findIndex(({ id }) => id === userId)
  return index < accounts.length ? 0 : [0, 1, 2][index % 3]!
}
