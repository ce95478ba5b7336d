import type { Edition } from '../../../editions.ts'
import { minutesAgo, picture } from '../common.ts'
import { goods } from '../goods.ts'
import { places } from '../places.ts'

const ONLINE = 1

/** Shops without a place of their own, and one that never told it. */
const placeOf = (merchantId: number) => (merchantId === 503 ? undefined : places[merchantId % 45])

/** Goods as the shops' searches tell them; the server spells the old price so. */
const sold = goods.map((one, at) => {
  const place = one.goodsOperateType === ONLINE ? undefined : placeOf(one.merchantId)
  return {
    ...one,
    ...(at % 3 === 0 && { orginPrice: Math.round((one.actualPrice ?? 9) * 12.5) / 10 }),
    ...(place && { location: `${place.latitude},${place.longitude}` }),
  }
})

export const onlineGoods = sold.filter(({ goodsOperateType }) => goodsOperateType === ONLINE)
export const inStoreGoods = sold.filter(({ goodsOperateType }) => goodsOperateType !== ONLINE)

const TAGS = ['支持外带', '免费停车', '可预约', '会员专享', '亲子友好']

/** Coupons in the shops' kinds; nobody knows the last. */
export const coupons = [1, 2, 4, 5, 6, 3, 9].map((type, at) => ({
  couponId: 8801 + at,
  id: 8801 + at,
  type,
  amount: [20, 5, 50, 8.8, 1, 100, 10][at]!,
  ...(type === 4 && { secondaryType: 1 }),
  ...(at % 3 !== 1 && { fullReduction: [50, 0, 199, 20, 0, 500, 0][at]! }),
}))

const shopIds = [...new Set(inStoreGoods.map(({ merchantId }) => merchantId))].sort()

/** Shops in the town: one nobody has rated, one without coordinates, one that sells nothing here. */
export const merchants = shopIds.map((id, at) => {
  const own = inStoreGoods.filter(({ merchantId }) => merchantId === id)
  const place = placeOf(id)
  return {
    id,
    merchantName: own[0]!.merchantName,
    saleTotal: own[0]!.saleTotal,
    merchantPortrait: picture(['city/street', 'food/rice', 'town/market'][at % 3]!, id, 240, 240),
    merchantAddress: place?.address ?? '',
    tagList: TAGS.slice(at % 4, (at % 4) + (at % 3)).map((tagName) => ({ tagName })),
    ...(at !== 1 && { star: [4.5, 5, 3.8, 4][at % 4] }),
    ...(at % 3 !== 2 && { costPerPerson: 18 + at * 9 }),
    servicePhone: `0799-61${20_000 + id}`,
    goodsList:
      at === 2 ? [] : own.slice(0, 4).map(({ id: goodsId, ...one }) => ({ ...one, goodsId })),
    ...(at % 2 === 0 && { couponInfo: coupons[at % 5] }),
    ...(place && { latitude: place.latitude, longitude: place.longitude }),
  }
})

/** Groups that operators put together, by their ids. The first ends with a single row on its last page. */
export const ONLINE_GROUP = 7001
export const IN_STORE_GROUP = 7002
export const MERCHANT_GROUP = 7003
const groups: Record<number, object[]> = {
  [ONLINE_GROUP]: onlineGoods.slice(0, 21),
  [IN_STORE_GROUP]: inStoreGoods.slice(0, 12),
  [MERCHANT_GROUP]: merchants,
}
export const groupOf = (id: unknown) => groups[Number(id)]

/** Sales for a while, by their ids, with the hours until they end. */
export const activities = { 6101: 26, 6102: 2, 6103: -1 }
type ActivityId = keyof typeof activities

/** A sale as its block names it. The second sells in shops. */
export const activityOf = (id: ActivityId, activityName: string) => ({
  id,
  activityName,
  goodsNum: 6,
  goodsOperateTypes: id === 6102 ? [0] : [1],
  activityEndTime: minutesAgo(-activities[id] * 60),
})

export const goodsOfActivity = (id: string, count: number) =>
  (Number(id) === 6102 ? inStoreGoods : onlineGoods)
    .slice(30, 30 + count)
    .map(({ id: goodsId, actualPrice = 9.9, ...one }) => ({
      ...one,
      goodsId,
      actualPrice,
      activityPrice: Math.round(actualPrice * 7) / 10,
    }))

/** Whose shops a page shows. */
export const tenantOf = ({ host }: Edition) => host
