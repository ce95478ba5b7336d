import { idOf, minutesAgo, picture } from '../common.ts'
import { people } from '../people.ts'
import { APPROVED } from './activities.ts'
import { areaAt, publicPage } from './areas.ts'
import { teams } from './people.ts'

const REPORTS: [title: string, content: string, scene: string][] = [
  ['重阳节，我们给爷爷奶奶包了饺子', '<p>韭菜馅最受欢迎。</p><p>&nbsp;</p>', 'food/noodles'],
  ['把旧书送到山里去', '三百本书，走了两个小时山路。', 'landscape/village'],
  ['清理河道的第十个周末', '<b>水清了</b>，白鹭也回来了。', 'landscape/lake'],
  ['广场上的理论课', '板凳一摆，就是课堂。', 'city/street'],
]

/** How many pictures reports have, by turns: the usual ones, and all that occurs. */
const PICTURES = [1, 2, 12, 3, 0]

/** Shows and plans; the sizes of some pictures are unknown. */
const report = (kind: 'show' | 'plan') => (_: unknown, at: number) => {
  const id = idOf(`practice/${kind}/${at}`)
  const area = areaAt(at)
  const [title, content, scene] = REPORTS[at % REPORTS.length]!
  const team = teams[at % teams.length]!
  const size = at % 3 === 2 ? {} : { width: 800, height: at % 2 ? 1000 : 600 }
  return {
    id,
    title,
    content,
    lesseeId: area.lesseeId,
    objId: team.id,
    objName: team.name,
    userPortrait: '',
    fileList: Array.from({ length: PICTURES[at % PICTURES.length]! }, (__, nth) => ({
      id: `${id}-${nth}`,
      ...size,
      path_s: picture(scene, `${kind}${at}-${nth}`, 800, at % 2 ? 1000 : 600),
    })) as object[],
    createTime: minutesAgo(30 + at * 420),
    state: APPROVED,
    url: at % 2 ? publicPage('show-detail', `id=${id}${kind === 'plan' ? '&isPlan=1' : ''}`) : '',
    /** Ids of those who praise it. */
    praisers: new Set(people.slice(3, 3 + (at % 5)).map((person) => person.id)),
  }
}
export const shows = Array.from({ length: 100 }, report('show'))
export const plans = Array.from({ length: 24 }, report('plan'))
export type Show = (typeof shows)[number]

/** As a reader gets it: how its review goes is said in messages alone. */
export const showFor = (userId: string, { praisers, state: _state, ...show }: Show) => ({
  ...show,
  praiseNum: praisers.size,
  isPraise: praisers.has(userId) ? 1 : 0,
})

/** Praises something, or takes it back. Gives how many do so now. */
export function praise({ praisers }: { praisers: Set<string> }, userId: string, does: boolean) {
  if (does) praisers.add(userId)
  else praisers.delete(userId)
  return praisers.size
}
