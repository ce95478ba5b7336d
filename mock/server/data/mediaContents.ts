import type { Edition } from '../../editions.ts'
import { createRandom } from '../random.ts'
import { times } from '../times.ts'
import { sortNewestFirst, hashId, minutesAgo, imageUrl } from './common.ts'
import {
  ACCOUNT_ARTICLE,
  ACCOUNT_AUDIO,
  ACCOUNT_LIVE_STREAM,
  ACCOUNT_VIDEO,
  Layout,
  SNAPSHOT,
} from './contentTypes.ts'
import {
  accountSubjects,
  CONTENTS_PER_ACCOUNT,
  mediaAccountsOf,
  type MediaAccount,
} from './mediaAccounts.ts'
import { oncePerEdition } from './oncePerEdition.ts'
import { videoFieldsOf, audioFieldsOf } from './sampleMedia.ts'
import { titleMarkup } from './storyTemplates.ts'

/** Texts from which the contents of an account are created. */
interface WritingStyle {
  /** Titles, in which `*` is replaced with what the content is about. */
  titles: string[]
  /** Paragraphs after the first one. */
  body: string[]
}

const OFFICIAL_STYLE: WritingStyle = {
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

/** Writing styles by the code of the account's group. */
const WRITING_STYLES: Record<string, WritingStyle> = {
  city: OFFICIAL_STYLE,
  health: OFFICIAL_STYLE,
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

/**
 * Combinations of content type and layout. Each content gets a random one. Combinations that occur several
 * times are more frequent.
 */
const VARIANTS: [contentType: number, layout: number][] = [
  [ACCOUNT_ARTICLE, Layout.SMALL_IMAGE],
  [ACCOUNT_ARTICLE, Layout.SMALL_IMAGE],
  [ACCOUNT_ARTICLE, Layout.SMALL_IMAGE],
  [ACCOUNT_ARTICLE, Layout.THREE_IMAGES],
  [ACCOUNT_ARTICLE, Layout.LARGE_IMAGE],
  [ACCOUNT_ARTICLE, Layout.NO_IMAGE],
  [ACCOUNT_VIDEO, Layout.VIDEO],
  [ACCOUNT_VIDEO, Layout.VIDEO],
  [SNAPSHOT, Layout.VIDEO],
  [SNAPSHOT, Layout.SMALL_IMAGE],
  [ACCOUNT_AUDIO, Layout.SMALL_IMAGE],
  [ACCOUNT_LIVE_STREAM, Layout.SMALL_IMAGE],
]

/** A day in minutes. */
const DAY = 24 * 60

/** Creates a content of an account. The latest content has the index 0. */
function createContent(
  edition: Edition,
  account: MediaAccount,
  accountIndex: number,
  index: number,
) {
  const { titles, body } = WRITING_STYLES[account.groupCode]!
  const { scenes, subjects } = accountSubjects[accountIndex]!
  const id = hashId(`${edition.siteId}/${account.id}/${index}`)
  const random = createRandom(id)
  const [contentType, layout] = random.pick(VARIANTS)
  // The numbers of titles and subjects have no common divisor, so that no title of an account occurs
  // twice.
  const titleTemplate = titles[(index + accountIndex) % titles.length]!
  const title = titleMarkup(
    titleTemplate.replace('*', subjects[index % subjects.length]!),
    index % 3 === 0,
  )
  const cover = random.pick(scenes)
  const coverUrl = (version: string, width = 480, height = 360) =>
    imageUrl(cover, id.slice(0, 6) + version, width, height)
  const isPortrait = contentType === SNAPSHOT && layout === Layout.VIDEO
  const smallCoverUrl = isPortrait ? coverUrl('a', 450, 800) : coverUrl('a')
  const time = minutesAgo((index + random.between(0.02, 0.98)) * 1.4 * DAY)
  return {
    id,
    title,
    contentType,
    mListpattern: layout,
    publishTime: time,
    createtime: time,
    mCoverImg_s: layout === Layout.NO_IMAGE ? '' : smallCoverUrl,
    mCoverImg: coverUrl('a', 960, 540),
    mCoverImg1: coverUrl('a'),
    mCoverImg2: coverUrl('b'),
    mCoverImg3: coverUrl('c'),
    mCoverImg1_s: coverUrl('a'),
    mCoverImg2_s: coverUrl('b'),
    mCoverImg3_s: coverUrl('c'),
    ...(contentType === ACCOUNT_VIDEO && videoFieldsOf(cover)),
    ...(contentType === SNAPSHOT && videoFieldsOf(cover, true)),
    ...(contentType === ACCOUNT_AUDIO && audioFieldsOf(id)),
    sourceName: account.name,
    orgName: account.orgName,
    mediaId: account.id,
    mediaName: account.name,
    mediaHeadImg: account.logo,
    isVipAuthentication: account.isVipAuthentication,
    heatVal: Math.floor(random.between(0.2, 1) ** 3 * 9000),
    txt: [
      `<p>${title}。${account.name}带你去看。</p>`,
      `<p><img src="${coverUrl('a', 960, 540)}"></p>`,
      ...body.map((text) => `<p>${text}</p>`),
    ].join(''),
  }
}
export type MediaContent = ReturnType<typeof createContent>

/** Returns the contents of all media accounts of an edition, newest first. */
export const mediaContentsOf = oncePerEdition((edition) =>
  sortNewestFirst(
    mediaAccountsOf(edition).flatMap((account, accountIndex) =>
      times(CONTENTS_PER_ACCOUNT, (index) => createContent(edition, account, accountIndex, index)),
    ),
    ({ publishTime }) => publishTime,
  ),
)

export const findMediaContent = (edition: Edition, id: unknown) =>
  mediaContentsOf(edition).find((content) => content.id === id)

/**
 * Returns a content in the form used in lists.
 *
 * @param userAccountIds ids of the accounts that the user follows
 */
export const toListItem = ({ txt, ...data }: MediaContent, userAccountIds = new Set<string>()) => ({
  id: data.id,
  contentType: data.contentType,
  isTop: 0,
  mediaContent: 1,
  data: { ...data, isSubScribe: userAccountIds.has(data.mediaId) ? 1 : 0 },
})
