import type { Edition } from '../../editions.ts'
import { createDice, times } from '../images/pen.ts'
import { byTime, idOf, minutesAgo, picture } from './common.ts'
import {
  ACCOUNT_ARTICLE,
  ACCOUNT_AUDIO,
  ACCOUNT_VIDEO,
  FILM,
  LARGE_PICTURE,
  LIVE,
  NO_PICTURE,
  ONE_PICTURE,
  SNAPSHOT,
  THREE_PICTURES,
} from './contentTypes.ts'
import { beats, CONTENTS, mediaAccountsOf, type MediaAccount } from './mediaAccounts.ts'
import { perEdition } from './memory.ts'
import { filmOf, tuneOf } from './recordings.ts'
import { titleMarkup } from './writing.ts'

interface Voice {
  /** Headlines, in which `*` stands for what it is about. */
  titles: string[]
  /** The paragraphs that follow the first. */
  body: string[]
}

const OFFICIAL: Voice = {
  titles: [
    '关于*，大家问得最多的六个问题',
    '“*”怎么办、找谁办？一图读懂',
    '今天起，*有这些变化',
    '*有新进展，这份时间表请收好',
    '直击*：工作人员的一天',
    '*，您提的意见我们都看了',
  ],
  body: [
    '“以前要跑三趟，现在手机上点几下就行。”家住东门社区的张阿姨说，她是第一批办理的居民。',
    '如需咨询，可在工作日上午九点到下午五点拨打服务热线，也可以在本客户端的服务页留言，工作人员会在三个工作日内答复。',
  ],
}

const VOICES: Record<string, Voice> = {
  city: OFFICIAL,
  health: OFFICIAL,
  life: {
    titles: [
      '*：写给第一次尝试的你',
      'Q&A｜关于*，我踩过的五个坑',
      '一个人的周末，从*开始',
      '有人问我，*到底值不值得？',
      '*的讲究，老师傅只说了三句话',
      '把*拍下来，越看越有味道',
    ],
    body: [
      '天还没亮，巷子里只有一盏灯。来的多是熟客，不用开口，坐下就有。',
      '问他打算干到什么时候，他想了想，说：“干到大家不来为止。”',
      '评论区说说你的故事，点赞最多的三位，下周我去找你。',
    ],
  },
  village: {
    titles: [
      '今年的*卖到了一千公里外',
      '种了一辈子*，他第一次做直播',
      '返乡第三年，我和*较上了劲',
      '*下山记：从地头到餐桌要几个小时',
      '县里来了“财神”，教大家把*卖出好价钱',
      '一早上卖光三百斤*',
    ],
    body: [
      '山里的雾要到九点才散。这时候最忙，全村老少都在地里，连放假的孩子也来帮忙。',
      '“从前愁卖，现在愁不够卖。”村支书说，明年打算再开出八十亩，先让年轻人来挑。',
    ],
  },
  culture: {
    titles: [
      '听讲解｜*背后的故事，有三个版本',
      '这个周末，来看*',
      '十四岁的他，迷上了*',
      '*开放日报名开始，名额一百个',
      '十分钟，听懂*',
      '为什么今天还需要*？',
    ],
    body: [
      '灯光暗下来的时候，孩子们都不说话了。故事要从一个下雨的下午讲起。',
      '活动免费，每场限一百人，十二岁以下的孩子须由家长陪同。',
    ],
  },
  reporter: {
    titles: [
      '回访*：三年过去了',
      '在现场蹲守一夜，我看见的*',
      '*，数字背后的人',
      '手记｜写在*报道之后',
      '关于*，他们有话要说',
      '记者调查｜*难在哪里',
    ],
    body: [
      '记者先后走访了十一个点位，与三十多人交谈。多数人愿意说，也有人摆摆手走开了。',
      '截至发稿，相关部门表示正在研究，本报将持续关注。线索请发至后台，我们会为您保密。',
    ],
  },
}

/** Kinds and layouts; the more often one stands here, the commoner it is. */
const MIX: [contentType: number, mListpattern: number][] = [
  [ACCOUNT_ARTICLE, ONE_PICTURE],
  [ACCOUNT_ARTICLE, ONE_PICTURE],
  [ACCOUNT_ARTICLE, ONE_PICTURE],
  [ACCOUNT_ARTICLE, THREE_PICTURES],
  [ACCOUNT_ARTICLE, LARGE_PICTURE],
  [ACCOUNT_ARTICLE, NO_PICTURE],
  [ACCOUNT_VIDEO, FILM],
  [ACCOUNT_VIDEO, FILM],
  [SNAPSHOT, FILM],
  [SNAPSHOT, ONE_PICTURE],
  [ACCOUNT_AUDIO, ONE_PICTURE],
  [LIVE, ONE_PICTURE],
]

const DAY = 24 * 60

/** What an account published as its `at`th last; `nth` is the account's own place. */
function contentOf(site: Edition, account: MediaAccount, nth: number, at: number) {
  const { titles, body } = VOICES[account.groupCode]!
  const { scenes, subjects } = beats[nth]!
  const id = idOf(`${site.siteId}/${account.id}/${at}`)
  const dice = createDice(id)
  const [contentType, mListpattern] = dice.pick(MIX)
  // Neither count divides the other: no headline comes twice.
  const words = titles[(at + nth) % titles.length]!.replace('*', subjects[at % subjects.length]!)
  const title = titleMarkup(words, at % 3 === 0)
  const cover = dice.pick(scenes)
  const cut = (part: string, width = 480, height = 360) =>
    picture(cover, id.slice(0, 6) + part, width, height)
  const isUpright = contentType === SNAPSHOT && mListpattern === FILM
  const time = minutesAgo((at + dice.between(0.02, 0.98)) * 1.4 * DAY)
  return {
    id,
    title,
    contentType,
    mListpattern,
    publishTime: time,
    createtime: time,
    mCoverImg_s: mListpattern === NO_PICTURE ? '' : isUpright ? cut('a', 450, 800) : cut('a'),
    mCoverImg: cut('a', 960, 540),
    mCoverImg1: cut('a'),
    mCoverImg2: cut('b'),
    mCoverImg3: cut('c'),
    mCoverImg1_s: cut('a'),
    mCoverImg2_s: cut('b'),
    mCoverImg3_s: cut('c'),
    ...(contentType === ACCOUNT_VIDEO && filmOf(cover)),
    ...(contentType === SNAPSHOT && filmOf(cover, true)),
    ...(contentType === ACCOUNT_AUDIO && tuneOf(id)),
    sourceName: account.name,
    orgName: account.orgName,
    mediaId: account.id,
    mediaName: account.name,
    mediaHeadImg: account.logo,
    isVipAuthentication: account.isVipAuthentication,
    heatVal: Math.floor(dice.between(0.2, 1) ** 3 * 9000),
    txt: [
      `<p>${title}。${account.name}带你去看。</p>`,
      `<p><img src="${cut('a', 960, 540)}"></p>`,
      ...body.map((text) => `<p>${text}</p>`),
    ].join(''),
  }
}
export type MediaContent = ReturnType<typeof contentOf>

/** All that an edition's media accounts published, newest first. */
export const mediaContentsOf = perEdition((site) =>
  byTime(
    mediaAccountsOf(site).flatMap((account, nth) =>
      times(CONTENTS, (at) => contentOf(site, account, nth, at)),
    ),
    ({ publishTime }) => publishTime,
  ),
)

export const findMediaContent = (site: Edition, id: unknown) =>
  mediaContentsOf(site).find((content) => content.id === id)

/** A content as lists have it. */
export const toRecord = ({ txt, ...data }: MediaContent, follows = new Set<string>()) => ({
  id: data.id,
  contentType: data.contentType,
  isTop: 0,
  mediaContent: 1,
  data: { ...data, isSubScribe: follows.has(data.mediaId) ? 1 : 0 },
})
