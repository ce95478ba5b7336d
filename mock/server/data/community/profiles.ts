import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createDice } from '../../images/pen.ts'
import { perReader } from '../memory.ts'
import { findPerson, people } from '../people.ts'

interface Profile {
  userName: string
  headImg: string
  /** 1 is a man, 2 a woman, 0 nobody knows. */
  sex: number
  birthtime: string
  /** Somebody's words about themselves. */
  content: string
}

const WORDS = [
  '喜欢拍照，爱管闲事。',
  '住在老街，养两只猫。',
  '',
  '每天走一万步，其中八千步在菜市场。',
  '退休第三年，比上班还忙。',
]

const [lin, chen] = accounts

/** What phone owners told the community and not the host app. */
const TOLD: Record<string, Partial<Profile>> = {
  [lin!.id]: { content: '记录街坊邻里的日常。\n约拍请留言。', birthtime: '1992-05-18 00:00:00' },
  [chen!.id]: { userName: '志远在路上', content: '跑步、修车、做饭。', birthtime: '1988-11-02' },
}

const chosenBy = perReader((_, userId): Partial<Profile> => ({ ...TOLD[userId] }))

/** How the community knows somebody; who has only just registered has no name there yet. */
export function profileOf(site: Edition, userId: string): Profile {
  const at = people.findIndex(({ id }) => id === userId)
  const person = at < 0 ? undefined : findPerson(site, userId)
  return {
    userName: person?.name ?? '',
    headImg: person?.portrait ?? '',
    sex: accounts[at]?.sex ?? (person ? 1 + (at % 2) : 0),
    birthtime: '',
    content: at < accounts.length ? '' : createDice(userId).pick(WORDS),
    ...chosenBy(site, userId),
  }
}

export const changeProfile = (site: Edition, userId: string, changes: Partial<Profile>) =>
  Object.assign(chosenBy(site, userId), changes)

/** 1 speaks for an office, 2 is an expert. */
export function typeOf(userId: string) {
  const at = people.findIndex(({ id }) => id === userId)
  return at < accounts.length ? 0 : [0, 1, 2][at % 3]!
}
