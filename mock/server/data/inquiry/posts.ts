import { accounts } from '../../../accounts.ts'
import type { Edition } from '../../../editions.ts'
import { createRandom } from '../../random.ts'
import { hashId, imageUrl, minutesAgo } from '../common.ts'
import { oncePerEdition } from '../oncePerEdition.ts'
import { findPerson, people } from '../people.ts'
import { countLikes, likedIds } from '../reactions.ts'
import { createSampleImages, createSampleVideo, type StoredFile } from './files.ts'

/** Review states of a post: values of `state`. */
export const PENDING = 1
export const APPROVED = 2
export const REJECTED = 3
export const OFFLINE = 4

/**
 * The two sections of the forum, which the API calls plates. In the first section, the mini-app only accepts
 * posts with an image or video.
 */
export const PLATE_CODES = ['share', 'talk']

/** Sample topics. `plate` is an index of `PLATE_CODES`. */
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

/**
 * Returns the topics of both sections of the forum. The second section has 25 topics, which fill three pages.
 */
export const topicsOf = oncePerEdition(({ siteId }: Edition): Topic[] =>
  Array.from({ length: 29 }, (_, index) => {
    const [title, plate, content, scene] = TOPICS[index < 7 ? index : 4 + (index % 3)]!
    const id = hashId(`${siteId}/inquiryTopic/${index}`)
    return {
      id,
      content,
      plateCode: PLATE_CODES[plate]!,
      title: index < 7 ? title : `${title}（${index - 5}）`,
      coverImg: scene && imageUrl(scene, id.slice(0, 8), 400, 224),
    }
  }),
)

export const findTopic = (edition: Edition, id: unknown) =>
  topicsOf(edition).find((topic) => topic.id === id)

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

const SAMPLES: [
  title: string,
  content: string,
  scene: string,
  files: number | 'video' | 'video without cover',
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
  ['清晨六点的江边', '雾散开的那一刻，刚好有一只白鹭飞过去。', 'city/river', 'video'],
  ['楼下的阿婆给我留了一把青菜', '她说自己种的，吃不完。其实我知道她特意多种了一垄。', '', 0],
  ['这碗米粉吃了二十年', '老板涨了三次价，每次都先跟我们道歉。', 'food/noodles', 2],
  [
    'x<y 的停车位 & 一位热心邻居',
    '<b>不是标记</b>，是我打的字。\n<img src=x onerror="document.title=\'hacked\'">',
    'city/hall',
    1,
  ],
  ['梯田放水了', '再过两周就能插秧，周末来看正好。', 'landscape/terraces', 'video without cover'],
]

/** States of the posts of the mock phone's first user. They are the newest posts. */
const OWN_STATES = [PENDING, REJECTED, APPROVED, OFFLINE, REJECTED]

/** Returns all posts of an edition, newest first, including those that aren't approved. */
export const postsOf = oncePerEdition((edition): Post[] =>
  Array.from({ length: 110 }, (_, index) => {
    const id = hashId(`${edition.siteId}/inquiryPost/${index}`)
    const random = createRandom(id)
    const [title, content, scene, files] = SAMPLES[index % SAMPLES.length]!
    const topics = topicsOf(edition)
    const topic = topics[index < 5 ? 0 : Math.floor(random.between(0, 1) ** 2 * 7)]!
    const secondTopic = topics.find(
      (candidate) => candidate.plateCode === topic.plateCode && candidate !== topic,
    )!
    const state = OWN_STATES[index] ?? APPROVED
    return {
      id,
      title,
      content,
      state,
      plateCode: topic.plateCode,
      // The author of the oldest posts is unknown.
      userId: index < 5 ? accounts[0]!.id : index > 105 ? '' : random.pick(people.slice(3)).id,
      createtime: minutesAgo((index + random.between(0.1, 0.9)) ** 1.5 * 60),
      address: index % 3 === 1 ? '梧城区 · 滨江路' : '',
      topicIds: index % 4 === 1 ? [topic.id, secondTopic.id] : [topic.id],
      files:
        typeof files === 'string'
          ? createSampleVideo(scene, id, files === 'video')
          : createSampleImages(scene, files, id),
      isSift: index % 11 === 6 ? 1 : 0,
      reason: state === REJECTED && index === 1 ? '图片不清晰，请重新上传' : '',
      isOpenComment: index % 10 === 8 ? 0 : 1,
    }
  }),
)

export const findPost = (edition: Edition, id: unknown) =>
  postsOf(edition).find((post) => post.id === id)

/** Converts the files of a post for display: either as images, or as one video with its cover. */
function toFileRecords(files: StoredFile[]) {
  const video = files.find(({ isVideo }) => isVideo)
  if (!video) return files.map(({ path }) => ({ path, fileType: 1 }))
  const coverImg = files.find(({ isVideo }) => !isVideo)?.path ?? ''
  return [{ path: video.path, fileType: 2, coverImg }]
}

/**
 * Converts a post for a response to a user. `files` is for display. `fileList` is for the form in which the
 * author edits the post: there, the cover of a video is a separate file.
 */
export function toPostRecord(edition: Edition, post: Post, currentUserId: string) {
  const { topicIds, files, userId, ...record } = post
  const author = findPerson(edition, userId)
  return {
    ...record,
    ...(userId && { userId }),
    userName: author?.name ?? '热心市民',
    userImg: author?.portrait ?? '',
    topicIdAndName: topicIds.map((topicId) => ({
      topicId,
      topicName: findTopic(edition, topicId)!.title,
    })),
    files: toFileRecords(files),
    fileList: files.map(({ id, path, isVideo }) => ({ id, path, fileType: isVideo ? 2 : 1 })),
    isPraise: likedIds(edition, currentUserId).has(post.id) ? 1 : 0,
    praiseCount: countLikes(post.id, 3000),
  }
}
