import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createDice } from '../../images/pen.ts'
import { idOf, minutesAgo, picture } from '../common.ts'
import { perEdition } from '../memory.ts'
import { findPerson, people } from '../people.ts'
import { countPraises, praisedBy } from '../reactions.ts'
import { drawFilm, drawPictures, type StoredFile } from './files.ts'

export const PENDING = 1
export const APPROVED = 2
export const REJECTED = 3
export const OFFLINE = 4

/** The plate whose posts need a picture, and one that doesn't ask for any. */
export const PLATES = ['share', 'talk']

const TOPICS: [title: string, plate: number, content: string, scene: string][] = [
  ['晒晒我家门口的变化', 0, '拍一张今天的，再找一张从前的。', 'city/street'],
  ['身边的好人', 0, '', 'portrait/elder'],
  ['周末去哪儿走走', 0, '说说您的私藏路线，别忘了写上怎么去。', 'landscape/lake'],
  ['100% & #1 的早餐', 0, '一碗米粉见真章。', 'food/noodles'],
  ['小区里的小事', 1, '楼道、停车、遛狗，都可以聊。', ''],
  ['孩子教会我的事', 1, '', 'city/site'],
  ['为家乡写一句话', 1, '不超过五十个字，每天选一句登在首页。', 'landscape/terraces'],
]

export interface Topic {
  id: string
  title: string
  content: string
  coverImg: string
  plateCode: string
}

/** The topics of both plates: the second has 25, in three pages. */
export const topicsOf = perEdition(({ siteId }: Edition): Topic[] =>
  Array.from({ length: 29 }, (_, at) => {
    const [title, plate, content, scene] = TOPICS[at < 7 ? at : 4 + (at % 3)]!
    const id = idOf(`${siteId}/inquiryTopic/${at}`)
    return {
      id,
      content,
      plateCode: PLATES[plate]!,
      title: at < 7 ? title : `${title}（${at - 5}）`,
      coverImg: scene && picture(scene, id.slice(0, 8), 400, 224),
    }
  }),
)

export const findTopic = (site: Edition, id: unknown) =>
  topicsOf(site).find((topic) => topic.id === id)

export interface Post {
  id: string
  userId: string
  title: string
  content: string
  createtime: string
  address: string
  plateCode: string
  topicIds: string[]
  files: StoredFile[]
  isSift: number
  state: number
  reason: string
  isOpenComment: number
}

const TOLD: [
  title: string,
  content: string,
  scene: string,
  files: number | 'film' | 'bare film',
][] = [
  [
    '巷口的路灯换成暖光了',
    '下班回家，第一次觉得这条巷子好看。\n谢谢换灯的师傅。',
    'city/street',
    1,
  ],
  [
    '三十年前的全家福，原样拍了一张',
    '人还是那些人，门前的石阶换成了水泥路。',
    'landscape/village',
    3,
  ],
  ['清晨六点的江边', '雾散开的那一刻，刚好有一只白鹭飞过去。', 'city/river', 'film'],
  ['楼下的阿婆给我留了一把青菜', '她说自己种的，吃不完。其实我知道她特意多种了一垄。', '', 0],
  ['这碗米粉吃了二十年', '老板涨了三次价，每次都先跟我们道歉。', 'food/noodles', 2],
  [
    'x<y 的停车位 & 一位热心邻居',
    '<b>不是标记</b>，是我打的字。\n<img src=x onerror="document.title=\'hacked\'">',
    'city/hall',
    1,
  ],
  ['梯田放水了', '再过两周就能插秧，周末来看正好。', 'landscape/terraces', 'bare film'],
]

/** States of what the first phone owner posted, the latest first. */
const OWN_STATES = [PENDING, REJECTED, APPROVED, OFFLINE, REJECTED]

export const postsOf = perEdition((site): Post[] =>
  Array.from({ length: 110 }, (_, at) => {
    const id = idOf(`${site.siteId}/inquiryPost/${at}`)
    const dice = createDice(id)
    const [title, content, scene, files] = TOLD[at % TOLD.length]!
    const topics = topicsOf(site)
    const topic = topics[at < 5 ? 0 : Math.floor(dice.between(0, 1) ** 2 * 7)]!
    const other = topics.find((one) => one.plateCode === topic.plateCode && one !== topic)!
    const state = OWN_STATES[at] ?? APPROVED
    return {
      id,
      title,
      content,
      state,
      plateCode: topic.plateCode,
      // Nobody knows any more who wrote the last ones.
      userId: at < 5 ? accounts[0]!.id : at > 105 ? '' : dice.pick(people.slice(3)).id,
      createtime: minutesAgo((at + dice.between(0.1, 0.9)) ** 1.5 * 60),
      address: at % 3 === 1 ? '梧城区 · 滨江路' : '',
      topicIds: at % 4 === 1 ? [topic.id, other.id] : [topic.id],
      files:
        typeof files === 'string'
          ? drawFilm(scene, id, files === 'film')
          : drawPictures(scene, files, id),
      isSift: at % 11 === 6 ? 1 : 0,
      reason: state === REJECTED && at === 1 ? '图片不清晰，请重新上传' : '',
      isOpenComment: at % 10 === 8 ? 0 : 1,
    }
  }),
)

export const findPost = (site: Edition, id: unknown) => postsOf(site).find((post) => post.id === id)

/** The files in the words of the pages: a film names its cover. */
function filesOf(files: StoredFile[]) {
  const film = files.find(({ isFilm }) => isFilm)
  if (!film) return files.map(({ path }) => ({ path, fileType: 1 }))
  const coverImg = files.find(({ isFilm }) => !isFilm)?.path ?? ''
  return [{ path: film.path, fileType: 2, coverImg }]
}

/** A post as a reader sees it. */
export const seenBy = (site: Edition, reader: string) => (post: Post) => {
  const { topicIds, files, userId, ...record } = post
  const author = findPerson(site, userId)
  return {
    ...record,
    ...(userId && { userId }),
    userName: author?.name ?? '热心市民',
    userImg: author?.portrait ?? '',
    topicIdAndName: topicIds.map((topicId) => ({
      topicId,
      topicName: findTopic(site, topicId)!.title,
    })),
    files: filesOf(files),
    fileList: files.map(({ id, path, isFilm }) => ({ id, path, fileType: isFilm ? 2 : 1 })),
    isPraise: praisedBy(site, reader).has(post.id) ? 1 : 0,
    praiseCount: countPraises(post.id, 3000),
  }
}
