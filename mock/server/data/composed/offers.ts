import type { Edition } from '../../../editions.ts'
import { imageUrl, minutesAgo } from '../common.ts'
import { goods } from '../goods.ts'
import { places } from '../places.ts'

/** Value of `goodsOperateType` for goods that are sold online. */
const ONLINE = 1

/** Returns the place of a shop. The location of shop 503 is unknown. */
const placeOf = (merchantId: number) => (merchantId === 503 ? undefined : places[merchantId % 45])

/** Goods with the fields of the market's search API. The server misspells `orginPrice`. */
const allGoods = goods.map((item, index) => {
  const place = item.goodsOperateType === ONLINE ? undefined : placeOf(item.merchantId)
  return {
    ...item,
    ...(index % 3 === 0 && { orginPrice: Math.round((item.actualPrice ?? 9) * 12.5) / 10 }),
    ...(place && { location: `${place.latitude},${place.longitude}` }),
  }
})

export const onlineGoods = allGoods.filter(({ goodsOperateType }) => goodsOperateType === ONLINE)
export const inStoreGoods = allGoods.filter(({ goodsOperateType }) => goodsOperateType !== ONLINE)

const TAGS = ['支持外带', '免费停车', '可预约', '会员专享', '亲子友好']

/** Coupons of all types. Mini-apps don't know the last type. */
export const coupons = [1, 2, 4, 5, 6, 3, 9].map((type, index) => ({
  couponId: 8801 + index,
  id: 8801 + index,
  type,
  amount: [20, 5, 50, 8.8, 1, 100, 10][index]!,
  ...(type === 4 && { secondaryType: 1 }),
  ...(index % 3 !== 1 && { fullReduction: [50, 0, 199, 20, 0, 500, 0][index]! }),
}))

const shopIds = [...new Set(inStoreGoods.map(({ merchantId }) => merchantId))].sort()

/** Shops. One has no rating, one no coordinates and one no goods. */
export const merchants = shopIds.map((id, index) => {
  const shopGoods = inStoreGoods.filter(({ merchantId }) => merchantId === id)
  const place = placeOf(id)
  return {
    id,
    merchantName: shopGoods[0]!.merchantName,
    saleTotal: shopGoods[0]!.saleTotal,
    merchantPortrait: imageUrl(
      ['city/street', 'food/rice', 'town/market'][index % 3]!,
      id,
      240,
      240,
    ),
    merchantAddress: place?.address ?? '',
    tagList: TAGS.slice(index % 4, (index % 4) + (index % 3)).map((tagName) => ({ tagName })),
    ...(index !== 1 && { star: [4.5, 5, 3.8, 4][index % 4] }),
    ...(index % 3 !== 2 && { costPerPerson: 18 + index * 9 }),
    servicePhone: `0799-61${20_000 + id}`,
    goodsList:
      index === 2
        ? []
        : shopGoods.slice(0, 4).map(({ id: goodsId, ...item }) => ({ ...item, goodsId })),
    ...(index % 2 === 0 && { couponInfo: coupons[index % 5] }),
    ...(place && { latitude: place.latitude, longitude: place.longitude }),
  }
})

/** Ids of groups that operators have put together: two groups of goods and one of shops. */
export const ONLINE_GROUP = 7001
export const IN_STORE_GROUP = 7002
export const MERCHANT_GROUP = 7003

const groups: Record<number, object[]> = {
  [ONLINE_GROUP]: onlineGoods.slice(0, 21), // two full pages and a page with one item
  [IN_STORE_GROUP]: inStoreGoods.slice(0, 12),
  [MERCHANT_GROUP]: merchants,
}
export const groupItemsOf = (id: unknown) => groups[Number(id)]

/**
 * Hours until each sale ends, by the id of the sale. Sale 6102 is for goods in shops, the others are for
 * online goods.
 */
export const saleHours = { 6101: 26, 6102: 2, 6103: -1 }
type SaleId = keyof typeof saleHours

/** Creates the settings of a sale for a block. */
export const createSale = (id: SaleId, activityName: string) => ({
  id,
  activityName,
  goodsNum: 6,
  goodsOperateTypes: id === 6102 ? [0] : [1],
  activityEndTime: minutesAgo(-saleHours[id] * 60),
})

export const saleGoodsOf = (saleId: string, count: number) =>
  (Number(saleId) === 6102 ? inStoreGoods : onlineGoods)
    .slice(30, 30 + count)
    .map(({ id: goodsId, actualPrice = 9.9, ...item }) => ({
      ...item,
      goodsId,
      actualPrice,
      activityPrice: Math.round(actualPrice * 7) / 10,
    }))

/** Returns the code of the tenant whose shops an edition shows. The market has one tenant for each edition. */
export const tenantOf = ({ subdomain }: Edition) => subdomain
