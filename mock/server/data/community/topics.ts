import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createRandom } from '../../random.ts'
import { hashId, imageUrl } from '../common.ts'
import { oncePerEdition, oncePerUser } from '../oncePerEdition.ts'
import { people } from '../people.ts'
import { pickByAccount } from '../users.ts'

/** Topics, the most popular first. */
const TOPICS: [name: string, cover: string, description?: string][] = [
  ['随手拍家乡', 'landscape/village', '街角、田埂、窗外，都是家乡的样子。'],
  ['一碗人间烟火', 'food/noodles', '晒晒你今天吃了什么。'],
  ['行走的课堂', 'town/school', '走出教室，用镜头记录身边的历史、劳动和好人。'],
  ['邻里互助', 'city/street', '谁家有事，大家搭把手。'],
  [
    '周末去哪儿',
    'landscape/tea',
    '<p>两天时间，一个背包。说说你的<strong>路线、花费和踩过的坑</strong>。</p><p>写攻略时请注明：怎么去、几点走、哪里吃饭、哪里能上厕所。带老人和孩子的，请把台阶多不多也写上。</p><p>每周五下午，编辑会从这里选出三条路线，做成一张可以保存的地图。</p><p>出门注意安全，把垃圾带回来。</p>',
  ],
  ['100% & #1', 'product/mug', '说说你百分之百会再去的地方，和你心里的第一名。'],
  ['阳台上的春天', 'product/plant', '种花种菜，欢迎交流。'],
  ['跑起来', 'town/stadium', '约跑、晒路线、互相鼓励。'],
  ['旧物新生', 'product/books', '闲置交换，物尽其用。'],
  ['身边的好人', 'portrait/elder', '他们没有上过新闻，但你记得。'],
  ['老手艺', 'product/lamp', '会的人越来越少，所以更要拍下来。'],
  ['陪娃日记', 'town/stage', '今天他又说了什么？'],
  ['夜归人', 'city/river', '晚上十点以后的城市。'],
  ['毛孩子', 'product/bear', '晒猫晒狗晒鹦鹉。'],
  ['银发正当时', 'portrait/elder', '年纪大了，胆子也大了。'],
  ['通勤路上', 'city/metro', '从家到单位，你都看见了什么？'],
  ['早市', 'town/market', '去晚了就没有了。'],
  ['我的村庄', 'landscape/terraces', ''],
  ['雨天', 'landscape/forest', '伞、水坑和屋檐。'],
  ['厨房小白', 'food/dumplings', '翻车也是作品。'],
  ['一起读书', 'product/books', '这个月读哪本？'],
  ['办事攻略', 'city/hall', '少跑一趟是一趟。'],
  // These topics have no posts.
  ['冬天的第一口热乎气', 'food/hotpot', '刚刚发起，等你来说第一句。'],
  ['新年的第一个愿望', 'city/river', '写下来，年底回来看。'],
  ['我和我的自行车', 'city/street'],
  ['最难忘的一位老师', 'town/school'],
  ['写给十年后的自己', 'product/phone'],
  ['今天穿什么', 'product/shirt'],
  ['一句话形容你的城市', 'city/port', '可以是方言。'],
  ['晚安，邻居', 'city/river'],
]

/** Number of topics about which there are posts. They are the first ones in `TOPICS`. */
const TOPICS_WITH_POSTS = 22

const createTopics = (edition: Edition) =>
  TOPICS.map(([name, cover, description = ''], index) => {
    const random = createRandom(`${edition.siteId}/topic/${name}`)
    const hasPosts = index < TOPICS_WITH_POSTS
    return {
      id: hashId(`${edition.siteId}/topic/${name}`),
      name,
      description,
      cover: imageUrl(cover, `topic-${index}`, 400, 400),
      isHot: [0, 1, 3, 5].includes(index) ? 1 : 0,
      visitCount: hasPosts ? Math.floor(26_000 / (index + 1) + random.between(0, 200)) : 0,
    }
  })

export type Topic = ReturnType<typeof createTopics>[number]

export const topicsOf = oncePerEdition(createTopics)

export const findTopic = (edition: Edition, id: unknown) =>
  topicsOf(edition).find((topic) => topic.id === id)

/**
 * Returns the ids of the topics that a user follows. Change the set to follow or unfollow a topic. Each of
 * the mock phone's users starts with a fixed number of topics, other people with random ones.
 */
export const followedTopicIdsOf = oncePerUser((edition, userId) => {
  const random = createRandom(`${userId}/topics`)
  const hasAccount = accounts.some(({ id }) => id === userId)
  const isKnown = people.some(({ id }) => id === userId)
  const followedTopics = hasAccount
    ? topicsOf(edition).slice(1, 1 + pickByAccount(userId, [12, 2, 0]))
    : topicsOf(edition).filter((_, index) => isKnown && random.chance(0.6 / (1 + index / 5)))
  return new Set(followedTopics.map(({ id }) => id))
})

/** Returns the ids of the people who follow a topic. */
export const topicFollowerIdsOf = (edition: Edition, topicId: string) =>
  people.map(({ id }) => id).filter((id) => followedTopicIdsOf(edition, id).has(topicId))
