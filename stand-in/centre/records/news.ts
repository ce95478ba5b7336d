/*
 * Turns short story entries into the records that make up a channel's list. `newsOf` finds the
 * alias in `channels`, lets that function give its stories for the edition's place, and wraps each
 * one in defaults that the story's `more` may replace. Nothing is kept between calls: the records
 * are built anew, and their times are worked out again from the age in hours. Ids come from site,
 * alias and position, so moving or inserting a story changes which id belongs to which story.
 */
import type { Edition } from '../../editions.ts'
import { idOf, minutesAgo, picture } from './common.ts'

/** Kinds of content, and ways in which a list shows them, by the content system's numbers. */
const ARTICLE = 1
const PICTURES = 2
const TOPIC = 6
const ACCOUNT_ARTICLE = 11
const ONE_PICTURE = 1
const THREE_PICTURES = 3
const NO_PICTURE = 4
const LARGE_PICTURE = 10

/** What an editor enters: the pictures show `cover`, `more` are fields of the content. */
interface Story {
  title: string
  cover?: string
  /**
   * Age at the moment the list is asked for; fractions are fine, as 0.3 gives 18 minutes.
   */
  hours: number
  /**
   * Laid over the computed fields last, so a key given here wins over the default of the same
   * name.
   */
  more?: Record<string, unknown>
}

/**
 * Spread into `more`, this makes a story an account's article. The id depends on the name alone,
 * so an account has the same `mediaId` in every edition.
 */
const account = (name: string, face: string) => ({
  contentType: ACCOUNT_ARTICLE,
  mediaId: idOf(name),
  mediaName: name,
  mediaHeadImg: picture(`portrait/${face}`, name.length, 120, 120),
})

const hotStories = (place: string): Story[] => [
  { title: `${place}至江城高铁今日开通，全程最快 48 分钟`, cover: 'city/metro', hours: 0.3 },
  { title: '今冬首轮冷空气周五抵达，最低气温将跌破 0℃', cover: 'landscape/forest', hours: 0.8 },
  {
    title: '梯田开镰！万亩稻谷迎来金色时刻',
    cover: 'landscape/terraces',
    hours: 1.5,
    more: { contentType: PICTURES, mListpattern: LARGE_PICTURE, pics: 12 },
  },
  {
    title: `${place}今年新增 3.2 万个停车位，老旧小区、医院和学校周边优先安排，这份分布图请收好`,
    cover: 'city/street',
    hours: 2,
    more: { tally: '民生' },
  },
  { title: '课后服务延至晚六点半，家长怎么报名？', cover: 'product/books', hours: 2.6 },
  { title: '跨江二桥主塔封顶，预计明年国庆通车', cover: 'city/river', hours: 3 },
  {
    title: '藏在老街里的二十家早餐店，你吃过几家？',
    cover: 'food/buns',
    hours: 4,
    more: account('街坊食记', 'woman'),
  },
  { title: '港口单日装卸一万两千箱，刷新纪录', cover: 'city/port', hours: 5 },
  { title: '12 条公交线路下周一起调整', hours: 6, more: { tally: '提醒,出行' } },
  {
    title: '专题丨我们的这一年',
    cover: 'landscape/village',
    hours: 7,
    more: { contentType: TOPIC, ischild: 0, tally: '年终特刊' },
  },
  { title: '公积金贷款额度上调，首套最高 100 万元', cover: 'city/site', hours: 8 },
  {
    title: '春茶提前上市，茶农：今年的芽头格外壮',
    cover: 'landscape/tea',
    hours: 9,
    more: { mListpattern: THREE_PICTURES },
  },
  { title: '市图书馆夜间开放首月，九成座位坐满', cover: 'product/books', hours: 11 },
  {
    title: '&ldquo;银发讲师团&rdquo;走进社区，手机课堂一座难求',
    cover: 'portrait/elder',
    hours: 12,
  },
  { title: '一碗面里的三十年：老师傅收了新徒弟', cover: 'food/noodles', hours: 14 },
  { title: '消费券明早十点开抢，这些商家可以用', cover: 'product/ticket', hours: 16 },
  {
    title: '护航渔船回家，海岛灯塔守了 130 年',
    cover: 'landscape/sea',
    hours: 18,
    more: { mListpattern: LARGE_PICTURE },
  },
  { title: '两会观察丨代表带来了哪些家门口的建议', cover: 'city/hall', hours: 20 },
  {
    title: '花市开张三天，年宵花价格比去年低一成',
    cover: 'product/bouquet',
    hours: 22,
    more: account('花花世界', 'woman'),
  },
  { title: '骑行绿道再添 46 公里，串起六座公园', cover: 'landscape/lake', hours: 26 },
  { title: '秋粮收购价公布，农户可就近预约售粮', cover: 'landscape/fields', hours: 30 },
  { title: '医保新规 1 月 1 日起执行，异地就医不用再备案', hours: 34 },
  { title: '社区食堂添了新菜，一荤两素 12 元', cover: 'food/rice', hours: 40 },
  {
    title: '夜市升级归来：摊位统一、烟火照旧',
    cover: 'food/skewers',
    hours: 47,
    more: account('夜行笔记', 'man'),
  },
  { title: '这个周末，去哪儿看第一场雪', cover: 'landscape/lake', hours: 52 },
]

/** Services that an editor recommends; an old entry has only the fields of the service itself. */
const hotServices: Story[] = [
  ['公交实时查询', '车到哪儿了，一看便知', 'bus'],
  ['预约挂号', '全市 36 家医院在线取号', 'cross'],
  ['水电燃气缴费', '三项一次缴清', 'drop'],
  ['', '', 'book', '图书馆座位预约'],
  ['景区门票预约', '本地居民每周二免费', 'hills'],
  ['社保参保证明', '三秒下载，单位可验真', 'shield'],
  ['家政服务预约', '持证上门，先服务后付款', 'broom'],
  ['消费券领取', '每周五上新', 'gift'],
].map(([title, shorttitle, sign, name], at) => ({
  title: title!,
  hours: 24 * (at + 1),
  more: {
    shorttitle,
    [name ? 'icon' : 'mCoverImg_s']: picture(`icon/${sign}`, at, 120, 120),
    ...(name && { name }),
  },
}))

/** The channels that have a published list, by alias. */
const channels: Record<string, (place: string) => Story[]> = {
  ss_xw: hotStories,
  // Services have no `cover`, so they get the pattern without a picture, and their small cover
  // comes from `more`. The entry with a `name` keeps an empty title and has its picture under
  // `icon`, which leaves its `mCoverImg_s` undefined.
  ss_fw: () => hotServices,
}

/** A channel's stories as the content system publishes them, or nothing for an unknown channel. */
export function newsOf({ siteId, name, place }: Edition, alias: string) {
  // A plain lookup would also find what objects inherit, such as `constructor`.
  if (!Object.hasOwn(channels, alias)) return
  return channels[alias]!(place).map(({ title, cover, hours, more }, at) => {
    const id = idOf(`${siteId}/${alias}/${at}`)
    const time = minutesAgo(hours * 60)
    // Without a cover every size is undefined. Sizes with the same `nth` share a key: the first
    // story of `ss_xw` uses `ss_xw0a` for 400×300 and 960×540, and `ss_xw0b` and `ss_xw0c` for its
    // second and third pictures.
    const cut = (width: number, height: number, nth = 0) =>
      cover && picture(cover, `${alias}${at}${'abc'[nth]}`, width, height)
    const data = {
      id,
      title,
      shorttitle: '',
      contentType: ARTICLE,
      mListpattern: cover ? ONE_PICTURE : NO_PICTURE,
      mCoverImg_s: cut(400, 300),
      mCoverImg: cut(960, 540),
      mCoverImg1_s: cut(400, 300),
      mCoverImg2_s: cut(400, 300, 1),
      mCoverImg3_s: cut(400, 300, 2),
      publishTime: time,
      createtime: time,
      sourceName: name,
      channelId: idOf(`${siteId}/${alias}`),
      ...more,
    }
    // The type is read from the merged data, so that one set in `more` reaches the wrapper too:
    // the third story of `ss_xw` gives 2 here, not 1.
    return { id, siteId, contentId: id, contentType: data.contentType, isTop: 0, data }
  })
}
