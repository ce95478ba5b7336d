import { accounts } from '../../accounts.ts'
import type { Edition } from '../../editions.ts'
import { idOf, picture } from './common.ts'
import { findMember, portraitOf } from './members.ts'

const NAMES =
  `江边散步的人 老城根儿 南风知我意 爱吃豆腐脑 七里街小陈 阿福的菜园 早班车司机 三点一刻 云上村的李婶 小满
  橘子汽水 退休教师老黄 桥头卖鱼的 一只白鹭 山里来信 晚风 木匠老周 跑步去上班 花市阿姨 煎饼加两个蛋 渡口 半山腰 海边的风
  二胡拉得不好 蒲公英 村口大槐树`.split(/\s+/)

export interface Person {
  id: string
  name: string
  portrait: string
}

/** People who write comments and posts; those whose phones we know are among them. */
export const people: Person[] = [
  ...accounts.map(({ id, name, face }) => ({ id, name, portrait: portraitOf(face) })),
  ...NAMES.map((name, at) => ({
    id: idOf(`person/${name}`),
    name,
    // Some never chose a picture.
    portrait:
      at % 7 === 6 ? '' : picture(`portrait/${['woman', 'man', 'elder'][at % 3]}`, at, 120, 120),
  })),
]

/** Somebody who owns an account, or one of the people above. */
export function findPerson(site: Edition, id: unknown): Person | undefined {
  const member = findMember(site, id)
  return member
    ? { id: member.id, name: member.username, portrait: member.headimg }
    : people.find((one) => one.id === id)
}
