/*
 * Builds the sample blocks of type 3 from the shared lists of goods, shops and coupons, so that
 * block settings and the records they point to have the same ids. A block gets its content in one
 * of several ways: a group id, a list of chosen ids, entries with their own texts, or the address
 * of a JSON file. Sales carry their settings in `source` instead, and their end time is worked out
 * whenever the blocks are created. The two walls also take inserts, once with the default
 * positions 3 and 6, and once with an empty text and 99, which lies beyond the 12 goods a group
 * can hold there.
 */
import type { Edition } from '../../../editions.ts'
import {
  createHeader,
  imagePath,
  listFileUrl,
  NO_HEADER,
  PADDING,
  SAMPLE_PAGE_URL,
  samplePageUrl,
  type Blocks,
} from './blocks.ts'
import {
  coupons,
  createSale,
  IN_STORE_GROUP,
  inStoreGoods,
  MERCHANT_GROUP,
  merchants,
  ONLINE_GROUP,
  onlineGoods,
} from './offers.ts'

/**
 * Keeps nothing but the id, under the name `sourceId`, so whoever reads the block has to look up
 * title, picture and price by that id. A list shorter than `count` simply gives fewer entries, and
 * the shared list itself isn't changed.
 */
const chooseFirst = (items: { id: number }[], count: number) =>
  items.slice(0, count).map(({ id }) => ({ sourceId: id }))

/**
 * Creates the settings that insert a carousel and live streams into a list. `carouselSort` and `liveSort` are
 * their positions, which start at 1.
 */
export const createInserts = (
  edition: Edition,
  carouselSort: number | string = 3,
  liveSort = 6,
) => ({
  showCarousel: 1,
  carouselAddress: listFileUrl(edition, 'carousel'),
  carouselSort,
  showLive: 1,
  liveAddress: listFileUrl(edition, 'lives'),
  liveSort,
})

/** Goods that an operator has chosen and described. All but the first have a link of their own. */
const describedGoods = onlineGoods
  .slice(5, 9)
  .map(({ id, goodsName, mainPic, actualPrice }, index) => ({
    sourceId: id,
    title: goodsName,
    coverImg: mainPic,
    price: actualPrice,
    ...(index && { detailUrl: samplePageUrl(goodsName, `goods=${id}`) }),
  }))

/**
 * `contentType` tells which kind of record the ids belong to: 1 for online goods, 2 for goods in
 * shops, 3 for shops. It must therefore match the list in `items`. Only `id` is read, which is why
 * all three lists fit. At most five items are kept, and their titles count from 1, so index 0
 * becomes 已选第 1 项 instead of the record's own name. An empty list gives a tab with a cover and
 * link but no data.
 */
const createTab = (contentType: number, items: { id: number }[], cover: string) => ({
  contentType,
  coverImg: imagePath(cover, contentType, 160, 90),
  detailUrl: SAMPLE_PAGE_URL,
  data: items.slice(0, 5).map(({ id }, index) => ({
    sourceId: id,
    title: `已选第 ${index + 1} 项`,
    coverImg: imagePath(cover, id, 240, 240),
  })),
})

/** Creates the sample blocks with goods, shops and coupons. */
export const offerBlocks = (edition: Edition) =>
  ({
    goods: {
      type: 3,
      code: 301,
      contentExtractType: 3,
      groupInfo: { id: ONLINE_GROUP },
      ...createHeader('好物到家'),
    },
    describedGoods: {
      type: 3,
      code: 301,
      contentExtractType: 2,
      dataList: describedGoods,
      height: 300.7,
      ...createHeader('编辑选的'),
    },
    goodsInStore: {
      type: 3,
      code: 302,
      contentExtractType: 1,
      dataList: chooseFirst(inStoreGoods, 7),
      ...createHeader('到店用'),
    },
    goodsFromFile: {
      type: 3,
      code: 302,
      contentExtractType: 4,
      jsonUrl: '/json/composer/inStore.json',
      ...NO_HEADER,
    },
    merchants: {
      type: 3,
      code: 303,
      contentExtractType: 3,
      groupInfo: { id: MERCHANT_GROUP },
      ...createHeader('街坊店'),
      height: '0',
    },
    coupons: { type: 3, code: 304, ...createHeader('领券') },
    chosenCoupons: {
      type: 3,
      code: 304,
      contentExtractType: 1,
      numOnRow: 2,
      ...createHeader('平台红包'),
      dataList: coupons
        .slice(0, 3)
        .map(({ couponId, ...coupon }) => ({ ...coupon, sourceId: couponId })),
    },
    couponsFromFile: {
      type: 3,
      code: 304,
      contentExtractType: 4,
      jsonUrl: listFileUrl(edition, 'coupons'),
      ...NO_HEADER,
    },
    sale: { type: 3, code: 305, source: createSale(6101, '限时秒杀') },
    endedSale: { type: 3, code: 305, source: createSale(6103, '昨天的秒杀') },
    inStoreSale: { type: 3, code: 306, source: createSale(6102, '到店热卖') },
    /** 21 goods with a carousel and live streams between them. */
    wall: {
      type: 3,
      code: 307,
      contentExtractType: 3,
      groupInfo: { id: ONLINE_GROUP },
      ...createHeader('21 件好物'),
      ...PADDING,
      carouselAndLive: createInserts(edition),
    },
    inStoreWall: {
      type: 3,
      code: 308,
      contentExtractType: 1,
      groupList: [{ key: IN_STORE_GROUP }],
      ...createHeader('附近团购'),
      carouselAndLive: createInserts(edition, '', 99),
    },
    merchantList: { type: 3, code: 309, contentExtractType: 3, ...createHeader('附近商家') },
    tabs: {
      type: 3,
      code: 310,
      ...createHeader('吃喝玩乐'),
      dataList: [
        createTab(1, onlineGoods, 'product/box'),
        createTab(2, inStoreGoods, 'food/rice'),
        createTab(3, merchants, 'city/street'),
        createTab(1, [], 'product/bag'),
      ],
    },
  }) satisfies Blocks
