import { formatTime, type Time } from 'kit/utils/format'
import { globalData } from '#globalData'
import { t } from '#texts'

/** What a coupon gives, and where. */
export interface CouponTerms {
  /** 1 consumption, 2 platform, 4 shop, 5 merchant's packet, 6 exchange. */
  type?: number
  /** In an edition that has vouchers: 1 for one, else a discount. */
  couponType?: number
  /** From how many yuan on it counts. */
  fullReduction?: number
  /** Yuan; without them it is a discount. */
  amount?: number
  couponDiscount?: number
  /** Days from the claim on; without them it has dates. */
  validityDays?: number
  validityStart?: Time
  validityEnd?: Time
  /** What it is good for; 2 in `goodsOperateType` if the platform has chosen that. */
  goodsType?: number
  goodsOperateType?: number
}

const SHOP = 4
const MERCHANT = 5
const EXCHANGE = 6
const KINDS: Record<number, string> = {
  2: '平台券',
  [SHOP]: '店铺券',
  [MERCHANT]: '商家红包',
  [EXCHANGE]: '兑换券',
}

export function kindOf({ type = 1, couponType }: CouponTerms) {
  if (globalData.ways.hasVouchers) return couponType === 1 ? '代金券' : '折扣券'
  return KINDS[type] ?? '消费券'
}

const EVERYWHERE = '全平台通用'
const SOME_GOODS = '限指定商品品类可用'
const SOME_SHOPS = '限指定商家可用'
const SOME_GROUPS = '限指定商家分组可用'
const BY_PLATFORM = [EVERYWHERE, SOME_GOODS, SOME_SHOPS, SOME_GOODS, SOME_SHOPS]
const BY_GROUP = [EVERYWHERE, SOME_GOODS, SOME_GROUPS, SOME_GOODS, SOME_GROUPS]
const EXCHANGED = [EVERYWHERE, '', SOME_GROUPS, '', SOME_GROUPS]

/** What it can be spent on. */
export function scopeOf({ type = 1, goodsType = -1, goodsOperateType }: CouponTerms) {
  if (type === EXCHANGE) return EXCHANGED[goodsType] ?? ''
  if (goodsOperateType === 2) return BY_PLATFORM[goodsType] ?? ''
  if (type === SHOP || type === MERCHANT) return goodsType === 2 ? '全店铺通用' : '限指定商品可用'
  return BY_GROUP[goodsType] ?? ''
}

export function conditionOf(coupon: CouponTerms) {
  const least = Number(coupon.fullReduction) || 0
  if (globalData.ways.hasVouchers) return `满${least}可用`
  if (!least) return `无门槛${kindOf(coupon)}`
  return [t('coupon.paidOver'), least, t('coupon.yuan'), t('coupon.minus')].join('')
}

const dayOf = (time: Time) => formatTime(time, 'YYYY-MM-DD')

export const validityOf = ({ validityDays, validityStart, validityEnd }: CouponTerms) =>
  validityDays
    ? `领取后${validityDays}天有效`
    : `${t('coupon.validityPeriod')} ${dayOf(validityStart)}~${dayOf(validityEnd)}`

/** Its number and unit. Nothing for what is exchanged for goods. */
export function valueOf({
  amount,
  couponDiscount,
}: CouponTerms): [value: number, unit: string] | [] {
  if (Number(amount)) return [Number(amount), t('coupon.yuan')]
  return Number(couponDiscount) ? [Number(couponDiscount), '折'] : []
}
