import type { Edition } from '../../../editions.ts'
import {
  bare,
  composed,
  headed,
  listAt,
  padded,
  special,
  specialOn,
  type Blocks,
} from './blocks.ts'
import {
  activityOf,
  coupons,
  IN_STORE_GROUP,
  inStoreGoods,
  MERCHANT_GROUP,
  merchants,
  ONLINE_GROUP,
  onlineGoods,
} from './offers.ts'

const chosen = (rows: { id: number }[], count: number) =>
  rows.slice(0, count).map(({ id }) => ({ sourceId: id }))

/** What operators insert into long lists, at the places that they count from 1. */
export const inserts = (site: Edition, carouselSort: number | string = 3, liveSort = 6) => ({
  showCarousel: 1,
  carouselAddress: listAt(site, 'carousel'),
  carouselSort,
  showLive: 1,
  liveAddress: listAt(site, 'lives'),
  liveSort,
})

/** A card that is complete as it stands, and one that only knows what it shows. */
const finished = onlineGoods.slice(5, 9).map(({ id, goodsName, mainPic, actualPrice }, at) => ({
  sourceId: id,
  title: goodsName,
  coverImg: mainPic,
  price: actualPrice,
  ...(at && { detailUrl: specialOn(goodsName, `goods=${id}`) }),
}))

const tab = (contentType: number, rows: { id: number }[], cover: string) => ({
  contentType,
  coverImg: composed(cover, contentType, 160, 90),
  detailUrl: special,
  data: rows.slice(0, 5).map(({ id }, at) => ({
    sourceId: id,
    title: `已选第 ${at + 1} 项`,
    coverImg: composed(cover, id, 240, 240),
  })),
})

/** Goods, shops and coupons. */
export const offerBlocks = (site: Edition) =>
  ({
    goods: {
      type: 3,
      code: 301,
      contentExtractType: 3,
      groupInfo: { id: ONLINE_GROUP },
      ...headed('好物到家'),
    },
    goodsFinished: {
      type: 3,
      code: 301,
      contentExtractType: 2,
      dataList: finished,
      height: 300.7,
      ...headed('编辑选的'),
    },
    goodsInStore: {
      type: 3,
      code: 302,
      contentExtractType: 1,
      dataList: chosen(inStoreGoods, 7),
      ...headed('到店用'),
    },
    goodsFromFile: {
      type: 3,
      code: 302,
      contentExtractType: 4,
      jsonUrl: '/json/composer/inStore.json',
      ...bare,
    },
    merchants: {
      type: 3,
      code: 303,
      contentExtractType: 3,
      groupInfo: { id: MERCHANT_GROUP },
      ...headed('街坊店'),
      height: '0',
    },
    coupons: { type: 3, code: 304, ...headed('领券') },
    couponsChosen: {
      type: 3,
      code: 304,
      contentExtractType: 1,
      numOnRow: 2,
      ...headed('平台红包'),
      dataList: coupons.slice(0, 3).map(({ couponId, ...one }) => ({ ...one, sourceId: couponId })),
    },
    coupon: {
      type: 3,
      code: 304,
      contentExtractType: 4,
      jsonUrl: listAt(site, 'coupons'),
      ...bare,
    },
    /** Ends in more than a day. */
    sale: { type: 3, code: 305, source: activityOf(6101, '限时秒杀') },
    saleOver: { type: 3, code: 305, source: activityOf(6103, '昨天的秒杀') },
    saleInStore: { type: 3, code: 306, source: activityOf(6102, '到店热卖') },
    /** 21 goods, with a carousel and lives among them. */
    wall: {
      type: 3,
      code: 307,
      contentExtractType: 3,
      groupInfo: { id: ONLINE_GROUP },
      ...headed('21 件好物'),
      ...padded,
      carouselAndLive: inserts(site),
    },
    wallInStore: {
      type: 3,
      code: 308,
      contentExtractType: 1,
      groupList: [{ key: IN_STORE_GROUP }],
      ...headed('附近团购'),
      carouselAndLive: inserts(site, '', 99),
    },
    merchantList: { type: 3, code: 309, contentExtractType: 3, ...headed('附近商家') },
    tabs: {
      type: 3,
      code: 310,
      ...headed('吃喝玩乐'),
      dataList: [
        tab(1, onlineGoods, 'product/box'),
        tab(2, inStoreGoods, 'food/rice'),
        tab(3, merchants, 'city/street'),
        { ...tab(1, [], 'product/bag') },
      ],
    },
  }) satisfies Blocks
