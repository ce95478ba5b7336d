import type { Edition } from '../../../editions.ts'
import { settings } from '../../../settings.ts'
import { composed, type Block } from './blocks.ts'
import { communityBlocks } from './communityBlocks.ts'
import { filmBlocks } from './filmBlocks.ts'
import { localLifeBlocks } from './localLifeBlocks.ts'
import { navigationBlocks } from './navigationBlocks.ts'
import { newsBlocks } from './newsBlocks.ts'
import { offerBlocks } from './offerBlocks.ts'
import { tenantOf } from './offers.ts'
import { pictureBlocks } from './pictureBlocks.ts'
import { seatBlocks } from './seatBlocks.ts'

type Entries = (Block | null)[]
type Compose = (site: Edition) => Entries

/** 23 entries: blocks of all families, and what else a composer's file may hold. */
const everything: Compose = (site) => {
  const pictures = pictureBlocks(site)
  const navigation = navigationBlocks(site)
  const offers = offerBlocks(site)
  const community = communityBlocks(site)
  const films = filmBlocks(site)
  const news = newsBlocks(site)
  const localLife = localLifeBlocks(site)
  return [
    pictures.carousel,
    navigation.services,
    news.headlines,
    pictures.halfLeft,
    pictures.halfRight,
    null,
    news.chosen,
    offers.goods,
    films.films,
    pictures.titles,
    { ...offers.coupons, span: 12, numOnRow: 2 },
    { ...offers.sale, span: 12 },
    { type: 8, code: 801, title: '新的一族' },
    community.circles,
    news.news,
    seatBlocks(site).unknown,
    pictures.bigAndSmall,
    community.topics,
    films.lives,
    { ...pictures.strip, span: 12 }, // alone in its row
    localLife.events,
    offers.tabs,
    localLife.localLife,
  ]
}

const hostile: Compose = () => [
  {
    type: 2,
    code: 207,
    showTitle: 1,
    title: '<img src=x onerror="document.title=1">领奖',
    bgImg: '/x.svg"); position: fixed; inset: 0; background: url("/pictures/panel/group.svg',
    moreTextColor: 'red; position: fixed; inset: 0; z-index: 99999; background: #fff',

    paddingTop: '0px; position: fixed',
    dataList: [{ title: '点我', url: 'javascript:alert(1)' }],
  },
  {
    type: 1,
    code: 102,
    contentExtractType: 3,
    dataList: [{ title: '{{ 7 * 7 }}', url: '//x' }],
  },
  { type: '__proto__', code: 101 },
  { type: 'constructor', code: 101 },
  { type: 7, code: 703, componentCode: '__proto__' },
]

/** All that the composer knows, by the codes of its families. */
const CODES = [
  101, 102, 201, 202, 203, 204, 205, 206, 207, 208, 301, 302, 303, 304, 305, 306, 307, 308, 309,
  310, 401, 402, 403, 501, 502, 601, 602, 603, 604, 701, 702, 704,
]

/** Blocks that an operator placed and never filled: what they lack is null, or an empty text. */
const unfilled: Compose = (site) => {
  const nothing = { title: null, dataList: '', data: '', instructions: null, dataConfig: null }
  const seats = Object.values(seatBlocks(site)).filter(({ componentCode }) => componentCode)
  const blocks = CODES.map((code) => ({ type: Math.floor(code / 100), code, ...nothing }))
  return [...blocks, ...seats.map((seat) => ({ ...seat, ...nothing }))].reverse()
}

/** What has nothing to show. */
const nothingIn: Compose = () =>
  [102, 501, 603, 702].map((code) => ({ type: Math.floor(code / 100), code, dataList: null }))

interface Page {
  name: string
  blocks: Compose
  /** Whose shops it shows; those of the edition when absent. */
  tenant?: string
  /** How the blocks are written: as a text usually. */
  form?: 'record' | 'broken' | 'missing'
}

const all =
  (blocks: (site: Edition) => Record<string, Block>): Compose =>
  (site) =>
    Object.values(blocks(site))

const seats =
  (choose: (seats: ReturnType<typeof seatBlocks>, site: Edition) => Entries): Compose =>
  (site) =>
    choose(seatBlocks(site), site)

/** What follows the seats of a variant's home page. */
const below = (site: Edition) => [
  pictureBlocks(site).titles,
  offerBlocks(site).goods,
  newsBlocks(site).news,
]

/** The composed pages by their codes. */
const pages: Record<string, Page> = {
  all: { name: '乐享生活', blocks: everything },

  navigation: { name: '导航组件', blocks: all(navigationBlocks) },
  pictures: { name: '图片组件', blocks: all(pictureBlocks), form: 'record' },
  offers: { name: '本地生活组件', blocks: all(offerBlocks) },
  community: { name: '兴趣圈组件', blocks: all(communityBlocks) },
  films: { name: '视频组件', blocks: all(filmBlocks) },
  news: { name: '内容组件', blocks: all(newsBlocks) },
  localLife: { name: '其他组件', blocks: all(localLifeBlocks) },
  links: { name: '各种链接', blocks: (site) => [navigationBlocks(site).links] },
  tabs: { name: '本地生活', blocks: (site) => [localLifeBlocks(site).localLife] },
  wall: { name: '21 件好物', blocks: (site) => [offerBlocks(site).wall] },
  posts: {
    name: '大家在说',
    blocks: (site) => [communityBlocks(site).postsOfCircle, communityBlocks(site).posts],
  },

  rvd: {
    name: '睿行办',
    blocks: seats((one, site) => [
      one.rvdTop,
      one.rvdServices,
      one.rvdRecommendations,
      ...below(site),
      localLifeBlocks(site).localLife,
    ]),
  },
  rvdCloud: {
    name: '云端首页',
    blocks: seats((one, site) => [one.rvdSecondTop, one.rvdServices, ...below(site)]),
  },
  ycy: {
    name: '首页',
    blocks: seats((one, site) => [
      one.yceTop,
      one.yceLicences,
      one.yceCalendar,
      one.yceFood,
      one.yceSearch,
      ...below(site),
    ]),
  },
  obn: {
    name: '雁汀',
    blocks: seats((one, site) => [one.title, one.events, offerBlocks(site).merchantList]),
  },
  [settings.VITE_DECORATION_EVENTS_PAGE!]: {
    name: '热门活动',
    blocks: seats((one) => [one.allEvents]),
  },
  umq: { name: '苇溪', blocks: seats((one, site) => [one.umqTop, ...below(site)]) },
  tvn: {
    name: '泰林',
    blocks: seats((one, site) => [one.top, one.services, one.government, ...below(site)]),
  },
  rownel: {
    name: '溯川',
    blocks: seats((one, site) => [
      one.topAlone,
      one.services,
      one.topBroken,
      ...below(site),
      localLifeBlocks(site).localLife,
    ]),
  },

  untenanted: { name: '没有租户', blocks: all(offerBlocks), tenant: '' },
  short: { name: '', blocks: (site) => [pictureBlocks(site).light, communityBlocks(site).posts] },
  hostile: { name: '<b>不安全的页面</b>', blocks: hostile, tenant: 'elsewhere.example/#' },
  unfilled: { name: '没填好的页面', blocks: (site) => [...unfilled(site), newsBlocks(site).news] },
  nothing: { name: '什么都没有', blocks: nothingIn },
  late: {
    name: '下面才有',
    blocks: (site) => [...nothingIn(site), ...nothingIn(site), newsBlocks(site).news],
  },
  near: {
    name: '身边',
    blocks: (site) => [seatBlocks(site).rvdTop, localLifeBlocks(site).placesOfOneKind],
  },
  broken: { name: '写坏的页面', blocks: everything, form: 'broken' },
  empty: { name: '空页面', blocks: () => [] },
  missing: { name: '没有内容', blocks: () => [], form: 'missing' },
}

/** Numbers that no operator types into a form, those in lists too. */
const KEPT = /^(type|code|contentExtractType|id|sourceId|columnId|key|publishTime|goodsNum|\d+)$/

/** The composer writes some blocks' numbers as its forms gave them: as texts. */
const written = (block: Block | null, at: number): Block | null =>
  at % 2
    ? block
    : JSON.parse(JSON.stringify(block), (name, value) =>
        typeof value === 'number' && !KEPT.test(name) ? String(value) : value,
      )

const FORMS = {
  record: (componentList: Entries) => ({ componentList }),
  broken: (componentList: Entries) => JSON.stringify({ componentList }).slice(0, 900),
  missing: () => undefined,
}

/** A page as the composer publishes it; the same for every edition that hasn't one of its own. */
export function pageOf(site: Edition, code: string) {
  const page = Object.hasOwn(pages, code) ? pages[code] : undefined
  if (!page) return
  const { name, blocks, form, tenant = tenantOf(site) } = page
  const componentList = blocks(site).map(written)
  const content = form ? FORMS[form](componentList) : JSON.stringify({ componentList })
  const coverImg = composed('city/hall', code, 400, 300)
  return { status: 200, data: { id: code, code, name, coverImg, lesseeCode: tenant, content } }
}
