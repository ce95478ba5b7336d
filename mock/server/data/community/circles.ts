import type { Edition } from '../../../editions.ts'
import { settings } from '../../../settings.ts'
import { createRandom } from '../../random.ts'
import { hashId, imageUrl } from '../common.ts'
import { oncePerEdition } from '../oncePerEdition.ts'
import { findPerson, people } from '../people.ts'
import { pickByAccount } from '../users.ts'

const CIRCLES: [
  code: string,
  name: string,
  cover: string,
  memberCount: number,
  description: string,
][] = [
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

/** Number of recommended circles. They are the first ones in `CIRCLES`. */
const RECOMMENDED_COUNT = 6
/** Number of circles with a "popular" badge. They are the first ones in `CIRCLES`, too. */
const BADGE_COUNT = 3

/**
 * Ids of the circles that have special pages in the mini-app. The mini-app gets these ids from its settings.
 */
const FIXED_IDS: Record<string, string | undefined> = {
  paipai: settings.VITE_CIRCLE_SNAPSHOTS,
  lvyou: settings.VITE_CIRCLE_TOURS,
}

const createCircles = (edition: Edition) =>
  CIRCLES.map(([code, name, cover, memberCount, content], index) => {
    const random = createRandom(`${edition.siteId}/${code}`)
    const [lin, chen, , ...otherIds] = people.map(({ id }) => id) as [string, string, ...string[]]
    const otherMemberIds = otherIds
      .filter(() => random.chance(0.4))
      .slice(0, Math.min(memberCount, 7))
    const accountIds = [lin, chen].filter((id) => index < pickByAccount(id, [4, 1, 0]))
    const memberIds = new Set(memberCount ? [...accountIds, ...otherMemberIds] : [])
    return {
      id: FIXED_IDS[code] || hashId(`${edition.siteId}/circle/${code}`),
      code,
      name,
      content,
      memberIds,
      /** Number of members who aren't in `memberIds`, because the mock server has no data about them. */
      otherMemberCount: Math.max(0, memberCount - memberIds.size),
      logo: imageUrl(cover, `circle-${code}`, 160, 160),
      background: index % 4 === 3 ? '' : imageUrl(cover, `head-${code}`, 1080, 640),
      isMainPush: index < BADGE_COUNT ? 1 : 0,
      isRecommended: index < RECOMMENDED_COUNT,
      visitCount: memberCount * 7,
    }
  })

export type Circle = ReturnType<typeof createCircles>[number]

export const circlesOf = oncePerEdition(createCircles)

export const findCircle = (edition: Edition, id: unknown) =>
  circlesOf(edition).find((circle) => circle.id === id)

export const joinedCirclesOf = (edition: Edition, userId: string) =>
  circlesOf(edition).filter(({ memberIds }) => memberIds.has(userId))

export const countMembers = ({ memberIds, otherMemberCount }: Circle) =>
  memberIds.size + otherMemberCount

const MAX_PORTRAITS = 8

/** Returns the portraits of the first few users, with `''` for each user who has none. */
export const portraitsOf = (edition: Edition, userIds: Iterable<string>) =>
  [...userIds].slice(0, MAX_PORTRAITS).map((id) => findPerson(edition, id)?.portrait ?? '')
