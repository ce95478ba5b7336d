import { accounts } from '../../accounts.ts'
import type { Edition } from '../../editions.ts'
import { hashId, imageUrl } from './common.ts'
import { findUser, portraitUrl } from './users.ts'

const NAMES =
  `江边散步的人 老城根儿 南风知我意 爱吃豆腐脑 七里街小陈 阿福的菜园 早班车司机 三点一刻 云上村的李婶 小满
  橘子汽水 退休教师老黄 桥头卖鱼的 一只白鹭 山里来信 晚风 木匠老周 跑步去上班 花市阿姨 煎饼加两个蛋 渡口 半山腰 海边的风
  二胡拉得不好 蒲公英 村口大槐树`.split(/\s+/)

export interface Person {
  id: string
  name: string
  /** URL of the portrait, or `''`. */
  portrait: string
}

/**
 * Authors of posts and comments: first the users of the mock phone, then people who can't log in. Users can
 * change their name and portrait. This list keeps the original ones, and `findPerson` returns the current
 * ones.
 */
export const people: Person[] = [
  ...accounts.map(({ id, name, portrait }) => ({ id, name, portrait: portraitUrl(portrait) })),
  ...NAMES.map((name, index) => ({
    id: hashId(`person/${name}`),
    name,
    portrait:
      index % 7 === 6
        ? ''
        : imageUrl(`portrait/${['woman', 'man', 'elder'][index % 3]}`, index, 120, 120),
  })),
]

/** Returns the user or other author with this id. Users have their current name and portrait. */
export function findPerson(edition: Edition, id: unknown): Person | undefined {
  const user = findUser(edition, id)
  return user
    ? { id: user.id, name: user.username, portrait: user.headimg }
    : people.find((person) => person.id === id)
}
