import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { getJsonData } from '#api/page'
import { lifeClient } from '#http'

/** Something that a shop sells. */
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
  /** Of goods that are bought in the shop itself: "latitude,longitude", where somebody filled it in. */
  location?: unknown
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

/** Accepts a list of offers, also one in a file, only if its `status` is the number 200. */
async function judged<Row>(call: Promise<ResultPair<ListResponse<Row>>>): typeof call {
  const [answer, error] = await call
  if (error) return [undefined, error]
  return answer.status === 200 ? [answer, undefined] : [undefined, { ...answer, isPermanent: true }]
}

/** Offers that stand in a file, whose address an operator gave. */
export const getOffersFile = <Offer>(url: string, page?: object) =>
  judged(getJsonData<ListResponse<Offer>>(url, page))

/** What a search is about: chosen things, chosen groups or all; in the order of `sortName`. */
type GoodsQuery = PageQuery & {
  goodsIds?: string[]
  groupIds?: string[]
  sortName?: number
  sortType?: number
}

/** Goods that are sent. */
export const customGoodsSearchDianShang = (query: GoodsQuery) =>
  judged(lifeClient.post<ListResponse<Goods>>('/shopapi/uvapi/mall/goods/customGoodsSearch', query))

/** Goods that people get in the shop. */
export const customGoodsSearchDaoDian = (query: GoodsQuery) =>
  judged(lifeClient.post<ListResponse<Goods>>('/shopapi/uvapi/goods/customGoodsSearch', query))

type MerchantQuery = PageQuery & {
  merchantIds?: string[]
  groupId?: string[]
  orderType?: number
  /** 0 when nobody knows where the reader is. */
  latitude?: number
  longitude?: number
  tagName?: string
}

export const customSearchMerchant = (query: MerchantQuery) =>
  judged(lifeClient.post<ListResponse<Merchant>>('/shopapi/uvapi/merchant/searchByCategory', query))

export const findCouponPage = (page: PageQuery) =>
  judged(lifeClient.post<ListResponse<Coupon>>('/shopapi/uvapi/coupon/findCouponPage', page))

/** Goods as a sale has them. */
interface SaleGoods extends Goods {
  goodsId?: string
  activityPrice?: number | string
}

/** The goods of sales, by the id of each; the question is how many. */
export const batchQueryActivity = (sales: Record<string, { goodsNum: number }>) =>
  lifeClient.post<ApiResponse<Record<string, { goods?: SaleGoods[] }>>>(
    '/activityapi/uvapi/activity/batchQueryActivity',
    sales,
  )

export interface RecommendedGoods {
  goodsSn: string
  merchantId: string
  mainPicSmall?: string
  goodsName?: string
}

/** What the shop recommends to the reader whose token this is. */
export const recommendGoodsByTag = (utoken: string) =>
  lifeClient.post<ApiResponse<{ recommendGoods?: RecommendedGoods[]; recommendJob?: unknown }>>(
    '/shopapi/ulapi/mall/goods/recommendGoodsByTag',
    undefined,
    { headers: { utoken } },
  )
