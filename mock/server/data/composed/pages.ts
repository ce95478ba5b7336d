import type { Edition } from '../../../editions.ts'
import { settings } from '../../../settings.ts'
import { imagePath, type Block } from './blocks.ts'
import { communityBlocks } from './communityBlocks.ts'
import { customBlocks } from './customBlocks.ts'
import { imageBlocks } from './imageBlocks.ts'
import { localLifeBlocks } from './localLifeBlocks.ts'
import { navigationBlocks } from './navigationBlocks.ts'
import { newsBlocks } from './newsBlocks.ts'
import { offerBlocks } from './offerBlocks.ts'
import { tenantOf } from './offers.ts'
import { videoBlocks } from './videoBlocks.ts'

type BlockList = (Block | null)[]
type CreateBlocks = (edition: Edition) => BlockList

/** Creates a list of 23 blocks of all types. A few of them are invalid. */
const createMixedBlocks: CreateBlocks = (edition) => {
  const images = imageBlocks(edition)
  const navigation = navigationBlocks(edition)
  const offers = offerBlocks(edition)
  const community = communityBlocks(edition)
  const videos = videoBlocks(edition)
  const news = newsBlocks(edition)
  const localLife = localLifeBlocks(edition)
  return [
    images.carousel,
    navigation.services,
    news.headlines,
    images.halfLeft,
    images.halfRight,
    null,
    news.chosenNews,
    offers.goods,
    videos.videos,
    images.titledImages,
    { ...offers.coupons, span: 12, numOnRow: 2 },
    { ...offers.sale, span: 12 },
    { type: 8, code: 801, title: '新的一族' },
    community.circles,
    news.news,
    customBlocks(edition).unknown,
    images.bigAndSmall,
    community.topics,
    videos.liveStreams,
    { ...images.strip, span: 12 }, // half a row, with nothing beside it
    localLife.events,
    offers.tabs,
    localLife.localLife,
  ]
}

/** Creates blocks with markup, styles and names that would do harm if the mini-app trusted them. */
const createHostileBlocks: CreateBlocks = () => [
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

/**
 * Codes of the blocks that `createUnfilledBlocks` creates, apart from custom blocks. Code 103 isn't needed:
 * its layout is that of 102.
 */
const BLOCK_CODES = [
  101, 102, 201, 202, 203, 204, 205, 206, 207, 208, 301, 302, 303, 304, 305, 306, 307, 308, 309,
  310, 401, 402, 403, 501, 502, 601, 602, 603, 604, 701, 702, 704,
]

/** Creates blocks of all types whose settings are empty, because an operator hasn't filled in the form. */
const createUnfilledBlocks: CreateBlocks = (edition) => {
  const emptyFields = { title: null, dataList: '', data: '', instructions: null, dataConfig: null }
  const blocks = BLOCK_CODES.map((code) => ({
    type: Math.floor(code / 100),
    code,
    ...emptyFields,
  }))
  const emptyCustomBlocks = Object.values(customBlocks(edition)).map((block) => ({
    ...block,
    ...emptyFields,
  }))
  return [...blocks, ...emptyCustomBlocks].reverse()
}

/** Creates blocks that have nothing to show. */
const createEmptyBlocks: CreateBlocks = () =>
  [102, 501, 603, 702].map((code) => ({ type: Math.floor(code / 100), code, dataList: null }))

interface Page {
  name: string
  blocks: CreateBlocks
  /** Code of the market's tenant whose shops the page shows. By default, the tenant of the edition. */
  tenant?: string
  /** Format of the field `content` in the published file. JSON text by default. */
  format?: 'object' | 'invalid' | 'missing'
}

/** Returns a function that creates all sample blocks of one kind. */
const allOf =
  (createBlocks: (edition: Edition) => Record<string, Block>): CreateBlocks =>
  (edition) =>
    Object.values(createBlocks(edition))

/**
 * Returns a function that creates the blocks of a page with `createBlocks`, which gets the edition's custom
 * blocks.
 */
const withCustomBlocks =
  (
    createBlocks: (blocks: ReturnType<typeof customBlocks>, edition: Edition) => BlockList,
  ): CreateBlocks =>
  (edition) =>
    createBlocks(customBlocks(edition), edition)

/** Creates the blocks that follow the custom blocks on the home pages of editions. */
const createCommonBlocks = (edition: Edition) => [
  imageBlocks(edition).titledImages,
  offerBlocks(edition).goods,
  newsBlocks(edition).news,
]

/** The composed pages by code. */
const pages: Record<string, Page> = {
  all: { name: '乐享生活', blocks: createMixedBlocks },

  navigation: { name: '导航组件', blocks: allOf(navigationBlocks) },
  pictures: { name: '图片组件', blocks: allOf(imageBlocks), format: 'object' },
  offers: { name: '本地生活组件', blocks: allOf(offerBlocks) },
  community: { name: '兴趣圈组件', blocks: allOf(communityBlocks) },
  films: { name: '视频组件', blocks: allOf(videoBlocks) },
  news: { name: '内容组件', blocks: allOf(newsBlocks) },
  localLife: { name: '其他组件', blocks: allOf(localLifeBlocks) },
  links: { name: '各种链接', blocks: (edition) => [navigationBlocks(edition).links] },
  tabs: { name: '本地生活', blocks: (edition) => [localLifeBlocks(edition).localLife] },
  wall: { name: '21 件好物', blocks: (edition) => [offerBlocks(edition).wall] },
  posts: {
    name: '大家在说',
    blocks: (edition) => [communityBlocks(edition).postsOfCircle, communityBlocks(edition).posts],
  },

  rvd: {
    name: '睿行办',
    blocks: withCustomBlocks((custom, edition) => [
      custom.rvdTop,
      custom.rvdServices,
      custom.rvdRecommendations,
      ...createCommonBlocks(edition),
      localLifeBlocks(edition).localLife,
    ]),
  },
  rvdCloud: {
    name: '云端首页',
    blocks: withCustomBlocks((custom, edition) => [
      custom.rvdSecondTop,
      custom.rvdServices,
      ...createCommonBlocks(edition),
    ]),
  },
  ycy: {
    name: '首页',
    blocks: withCustomBlocks((custom, edition) => [
      custom.yceTop,
      custom.yceLicences,
      custom.yceCalendar,
      custom.yceFood,
      custom.yceSearch,
      ...createCommonBlocks(edition),
    ]),
  },
  obn: {
    name: '雁汀',
    blocks: withCustomBlocks((custom, edition) => [
      custom.title,
      custom.events,
      offerBlocks(edition).merchantList,
    ]),
  },
  [settings.VITE_DECORATION_EVENTS_PAGE!]: {
    name: '热门活动',
    blocks: withCustomBlocks((custom) => [custom.allEvents]),
  },
  umq: {
    name: '苇溪',
    blocks: withCustomBlocks((custom, edition) => [custom.umqTop, ...createCommonBlocks(edition)]),
  },
  tvn: {
    name: '泰林',
    blocks: withCustomBlocks((custom, edition) => [
      custom.top,
      custom.services,
      custom.government,
      ...createCommonBlocks(edition),
    ]),
  },
  rownel: {
    name: '溯川',
    blocks: withCustomBlocks((custom, edition) => [
      custom.topWithoutBackground,
      custom.services,
      custom.topWithInvalidJson,
      ...createCommonBlocks(edition),
      localLifeBlocks(edition).localLife,
    ]),
  },

  untenanted: {
    name: '没有租户',
    blocks: (edition) => [
      ...Object.values(offerBlocks(edition)),
      localLifeBlocks(edition).localLife,
    ],
    tenant: '',
  },
  short: {
    name: '',
    blocks: (edition) => [imageBlocks(edition).singleCard, communityBlocks(edition).posts],
  },
  hostile: {
    name: '<b>不安全的页面</b>',
    blocks: createHostileBlocks,
    tenant: 'elsewhere.example/#',
  },
  unfilled: {
    name: '没填好的页面',
    blocks: (edition) => [...createUnfilledBlocks(edition), newsBlocks(edition).news],
  },
  nothing: { name: '什么都没有', blocks: createEmptyBlocks },
  late: {
    name: '下面才有',
    blocks: (edition) => [
      ...createEmptyBlocks(edition),
      ...createEmptyBlocks(edition),
      newsBlocks(edition).news,
    ],
  },
  near: {
    name: '身边',
    blocks: (edition) => [customBlocks(edition).rvdTop, localLifeBlocks(edition).placesOfOneType],
  },
  broken: { name: '写坏的页面', blocks: createMixedBlocks, format: 'invalid' },
  empty: { name: '空页面', blocks: () => [] },
  missing: { name: '没有内容', blocks: () => [], format: 'missing' },
}

/** Names of fields that are always numbers, because operators don't type them in. */
const NUMBER_FIELDS =
  /^(type|code|contentExtractType|id|sourceId|columnId|key|publishTime|goodsNum|\d+)$/

/** Converts the numbers in every other block to strings. In real pages, some blocks have strings, too. */
const withTextNumbers = (block: Block | null, index: number): Block | null =>
  index % 2
    ? block
    : JSON.parse(JSON.stringify(block), (name, value) =>
        typeof value === 'number' && !NUMBER_FIELDS.test(name) ? String(value) : value,
      )

/** Creates the field `content` of a page in the given format. */
function formatContent(componentList: BlockList, format?: Page['format']) {
  const content = { componentList }
  if (format === 'missing') return undefined
  if (format === 'object') return content
  const json = JSON.stringify(content)
  return format === 'invalid' ? json.slice(0, 900) : json
}

/** Returns the published file of a page, or `undefined` if no page has this code. */
export function composedPageOf(edition: Edition, code: string) {
  const page = Object.hasOwn(pages, code) ? pages[code] : undefined
  if (!page) return
  const { name, blocks, format, tenant = tenantOf(edition) } = page
  const componentList = blocks(edition).map(withTextNumbers)
  const coverImg = imagePath('city/hall', code, 400, 300)
  const content = formatContent(componentList, format)
  return { status: 200, data: { id: code, code, name, coverImg, lesseeCode: tenant, content } }
}
