import type { Answer, ListAnswer, PageQuery } from '#api/answer'
import { lifeClient } from '#http'

/** Something that the shop sells. */
export interface Goods {
  id: string
  goodsSn?: string
  goodsName?: string
  mainPicSmall?: string
  actualPrice?: number | string
  /** The price before it; the servers spell it so. */
  orginPrice?: number | string
  saleTotal?: number
  merchantId?: string
  /** Of goods that are bought in the shop itself: "latitude,longitude". */
  location?: string
  goodsOperateType?: number
}

export interface Merchant {
  id: string
  merchantName?: string
  merchantPortrait?: string
  merchantAddress?: string
  latitude?: number | string
  longitude?: number | string
  saleTotal?: number
  star?: number
  costPerPerson?: number | string
  tagList?: { tagName?: string }[]
  goodsList?: (Goods & { goodsId?: string })[]
  servicePhone?: string
  couponInfo?: Coupon
}

export interface Coupon {
  id: string
  /** 1 is for all, 2 the platform's, 4 a shop's, 5 a red packet, 6 is exchanged. */
  type?: number
  secondaryType?: number
  amount?: number | string
  /** What one has to spend. */
  fullReduction?: number | string
}

/** What a search is about: chosen things, chosen groups or all; in the order of `sortName`. */
export type GoodsQuery = PageQuery & {
  goodsIds?: string[]
  groupIds?: string[]
  sortName?: number
  sortType?: number
}

/** Goods that are sent. */
export const customGoodsSearchDianShang = (query: GoodsQuery) =>
  lifeClient.post<ListAnswer<Goods>>('/shopapi/uvapi/mall/goods/customGoodsSearch', query)

/** Goods that people get in the shop. */
export const customGoodsSearchDaoDian = (query: GoodsQuery) =>
  lifeClient.post<ListAnswer<Goods>>('/shopapi/uvapi/goods/customGoodsSearch', query)

export type MerchantQuery = PageQuery & {
  merchantIds?: string[]
  groupId?: string[]
  orderType?: number
  /** 0 when nobody knows where the reader is. */
  latitude?: number
  longitude?: number
  tagName?: string
}

export const customSearchMerchant = (query: MerchantQuery) =>
  lifeClient.post<ListAnswer<Merchant>>('/shopapi/uvapi/merchant/searchByCategory', query)

export const findCouponPage = (page: PageQuery) =>
  lifeClient.post<ListAnswer<Coupon>>('/shopapi/uvapi/coupon/findCouponPage', page)

/** Goods as a sale has them. */
export interface SaleGoods extends Goods {
  goodsId?: string
  activityPrice?: number | string
}

/** The goods of sales, by the id of each; the question is how many. */
export const batchQueryActivity = (sales: Record<string, { goodsNum: number }>) =>
  lifeClient.post<Answer<Record<string, { goods?: SaleGoods[] }>>>(
    '/activityapi/uvapi/activity/batchQueryActivity',
    sales,
  )

export interface VenueActivity {
  id: string
  name?: string
  coverImg?: string
  /** 0 has ended, 1 hasn't begun, 2 is going on, 3 is full. */
  activityStatus?: number
  /** How many have signed up, and how many can. */
  entryCount?: number
  joinNumber?: number
  activityBeginTime?: string
  activityEndTime?: string
  location?: string
  url?: string
  /** Some have their page, title and picture only here. */
  data?: { url?: string; title?: string; mCoverImg_s?: string; mCoverImg1_s?: string }
}

/** What happens in the town's venues on a day. They belong to one tenant, whoever asks. */
export const findNewPage = (query: PageQuery & { typeIds: number[]; activityDate: string }) =>
  lifeClient.post<ListAnswer<VenueActivity>>(
    '/venueclientapi/uvapi/ycy/activity/findNewPage',
    query,
    { headers: { lesseecode: 'zeb' } },
  )

export interface RecommendedGoods {
  goodsSn: string
  merchantId: string
  mainPicSmall?: string
  goodsName?: string
}

/** What the shop recommends to the reader whose token this is. */
export const recommendGoodsByTag = (utoken: string) =>
  lifeClient.post<Answer<{ recommendGoods?: RecommendedGoods[]; recommendJob?: unknown }>>(
    '/shopapi/ulapi/mall/goods/recommendGoodsByTag',
    undefined,
    { headers: { utoken } },
  )
