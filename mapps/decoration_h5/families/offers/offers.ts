/*
 * Hides the differences between three searches, for merchants and two kinds of goods, behind one
 * interface. A caller picks an entry of APIS, passes the same query to its search, and turns each
 * result into an Offer with read and position. The query's ids and groups are renamed to what each
 * endpoint takes, so callers never deal with those names.
 */
import type { ListResponse, PageQuery } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import {
  customGoodsSearchDaoDian,
  customGoodsSearchDianShang,
  customSearchMerchant,
  type Coupon,
  type Goods,
  type Merchant,
} from '#api/offers'
import { positionOf, type Position } from '#place'

/** Something on offer in town, as cards read it. */
export interface Offer {
  id?: string
  coverImg?: string
  title?: string
  price?: number | string
  originPrice?: number | string
  saleTotal?: number
  goodsSn?: string
  merchantId?: string
  address?: string
  tagList?: { tagName?: string }[]
  star?: number
  costPerPerson?: number | string
  goodsList?: Merchant['goodsList']
  servicePhone?: string
  couponInfo?: Coupon
  position?: Position
  /** "860m"; missing where nobody knows it. */
  distance?: string
}

/** Which things: those of chosen groups, chosen ones, all, or those in a file. */
interface Asked extends PageQuery {
  /**
   * Either of these may be missing; a missing one is left out of the request altogether instead of
   * being sent as undefined.
   */
  ids?: string[]
  groups?: string[]
}

export interface Api<Thing> {
  search: (asked: Asked, from?: Position) => Promise<ResultPair<ListResponse<Thing>>>
  read: (thing: Thing) => Offer
  position: (thing: Thing) => Position | undefined
}

/** The servers' numbers for what sells best. */
export const BEST = { sortName: 7, sortType: 2 }

/**
 * Holds what both kinds of goods share; each adds the one further id that opening its page uses.
 */
const readGoods = ({ mainPicSmall, goodsName, actualPrice, orginPrice, ...goods }: Goods) => ({
  coverImg: mainPicSmall,
  title: goodsName,
  price: actualPrice,
  originPrice: orginPrice,
  saleTotal: goods.saleTotal,
  goodsSn: goods.goodsSn,
})

/**
 * BEST is spread last, so goods come in that order whatever sorting the query brings along.
 */
const ofGoods = ({ ids, groups, ...page }: Asked) => ({
  ...page,
  ...(ids && { goodsIds: ids }),
  ...(groups && { groupIds: groups }),
  ...BEST,
})

const merchant: Api<Merchant> = {
  // Without a position both coordinates are sent as 0.
  search: ({ ids, groups, ...page }, from) =>
    customSearchMerchant({
      orderType: 1,
      ...(groups && { groupId: groups }),
      ...(ids && { merchantIds: ids }),
      ...page,
      latitude: from?.latitude ?? 0,
      longitude: from?.longitude ?? 0,
      tagName: '',
    }),
  // The merchant's id goes into merchantId, which openEntry reads for this kind; the offer gets no
  // id from here.
  read: ({ id, merchantPortrait, merchantName, merchantAddress, ...shop }) => ({
    coverImg: merchantPortrait,
    title: merchantName,
    merchantId: id,
    address: merchantAddress,
    saleTotal: shop.saleTotal,
    tagList: shop.tagList,
    star: shop.star,
    costPerPerson: shop.costPerPerson,
    goodsList: shop.goodsList,
    servicePhone: shop.servicePhone,
    couponInfo: shop.couponInfo,
  }),
  position: positionOf,
}

/** Goods that are sent to people. */
const dianshang: Api<Goods> = {
  search: (asked) => customGoodsSearchDianShang(ofGoods(asked)),
  read: (goods) => ({ ...readGoods(goods), merchantId: goods.merchantId }),
  position: () => undefined,
}

/** Goods that people get in the shop. */
const daodian: Api<Goods> = {
  search: (asked) => customGoodsSearchDaoDian(ofGoods(asked)),
  read: (goods) => ({ ...readGoods(goods), id: goods.id }),
  // Expects text such as "30.5,104.1", latitude first. String() keeps null, numbers and objects
  // from throwing: 30.5 becomes "30.5", which leaves longitude undefined.
  position({ location }) {
    const [latitude, longitude] = String(location).split(',')
    return positionOf({ latitude, longitude })
  },
}

/** Where each kind is looked for. */
export const APIS = { merchant, dianshang, daodian }
export type ApiType = keyof typeof APIS
