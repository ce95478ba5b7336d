import type { Edition } from '../../../editions.ts'
import { settings } from '../../../settings.ts'
import { createDice } from '../../images/pen.ts'
import { idOf, picture } from '../common.ts'
import { beginningOf } from '../members.ts'
import { perEdition } from '../memory.ts'
import { findPerson, people } from '../people.ts'

/** A circle's code, name, look, number of members, and its words about itself. */
const CIRCLES: [code: string, name: string, cover: string, members: number, content: string][] = [
  [
    'paipai',
    '拍拍',
    'landscape/lake',
    12_840,
    '举起手机，拍下身边的好人、好景、好味道。<b>每月精选十条</b>，在城市大屏上播出。',
  ],
  [
    'chengshi',
    '城市生活',
    'city/street',
    9_436,
    `<p>这座城市的大事小情，都可以在这里说。</p><p><strong>圈子约定：</strong></p><ul><li>说事实，附照片；</li><li>不透露别人的电话和住址；</li><li>问题解决了，记得回来说一声。</li></ul><p>物业、公交、路灯、停水停电，热心的邻居比热线还快。管理员每天早上八点和晚上八点整理一次，广告会被请走，反复发广告的人也会。欢迎把这里的帖子转给需要的人，但请注明出处。</p>`,
  ],
  ['meishi', '美食圈', 'food/noodles', 7_215, '吃过的、会做的、正在找的，都在这里。'],
  ['qinzi', '亲子圈', 'town/school', 3_308, '养孩子，也被孩子养大。'],
  ['paobu', '跑步圈', 'town/stadium', 1_276, '约跑、晒路线、互相鼓励。跑得慢的人看到的风景多。'],
  ['huacao', '花草阳台', 'product/plant', 884, '一平方米也能种出四季。'],
  ['chongwu', '毛孩子', 'product/bear', 652, '寻宠、领养、云吸猫。'],
  ['lvyou', '周边游', 'landscape/tea', 2_190, '周末两天，走不远，也走不腻。'],
  ['sheying', '摄影圈', 'city/river', 431, ''],
  ['ershou', '闲置交换', 'product/chair', 318, '物尽其用，人尽其乐。'],
  ['dushu', '读书会', 'product/books', 8, '每月一本，读不完也没关系。'],
  ['yinfa', '银发课堂', 'portrait/elder', 57, '手机、二胡、太极拳，想学什么学什么。'],
  ['xinren', '新市民之家', 'city/hall', 0, '刚来这座城市？从这里开始认识大家。'],
]

/** Circles that are recommended, the first of them with a badge. */
const PUSHED = 6
const BADGES = 3

/** Circles whose ids the community's pages know. */
const KNOWN: Record<string, string | undefined> = {
  paipai: settings.VITE_CIRCLE_SNAPSHOTS,
  lvyou: settings.VITE_CIRCLE_TOURS,
}

const begin = (site: Edition) =>
  CIRCLES.map(([code, name, cover, count, content], at) => {
    const dice = createDice(`${site.siteId}/${code}`)
    const [lin, chen, , ...others] = people.map(({ id }) => id) as [string, string, ...string[]]
    const known = others.filter(() => dice.chance(0.4)).slice(0, Math.min(count, 7))
    const joined = [lin, chen].filter((id) => at < beginningOf(id, [4, 1, 0]))
    const members = new Set(count ? [...joined, ...known] : [])
    return {
      id: KNOWN[code] || idOf(`${site.siteId}/circle/${code}`),
      code,
      name,
      content,
      members,
      /** Members whom nobody here knows by name. */
      strangers: Math.max(0, count - members.size),
      logo: picture(cover, `circle-${code}`, 160, 160),
      background: at % 4 === 3 ? '' : picture(cover, `head-${code}`, 1080, 640),
      isMainPush: at < BADGES ? 1 : 0,
      isPushed: at < PUSHED,
      visitCount: count * 7,
    }
  })

export type Circle = ReturnType<typeof begin>[number]

export const circlesOf = perEdition(begin)

export const findCircle = (site: Edition, id: unknown) =>
  circlesOf(site).find((circle) => circle.id === id)

export const joinedBy = (site: Edition, userId: string) =>
  circlesOf(site).filter(({ members }) => members.has(userId))

export const countMembers = ({ members, strangers }: Circle) => members.size + strangers

/** How many faces a circle shows. */
const FACES = 8

export const facesOf = (site: Edition, members: Iterable<string>) =>
  [...members].slice(0, FACES).map((id) => findPerson(site, id)?.portrait ?? '')
