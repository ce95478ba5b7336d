/*
 * Opens the merchant behind an offer, if it names one, and words a coupon's kind.
 */
import type { Coupon } from '#api/offers'
import type { Offer } from '#families/offers/offers'
import { linkBuilders } from '#links/linkBuilders'
import { openWindow } from '#links/opening'

export function openMerchant({ merchantId }: Offer) {
  if (merchantId) openWindow(linkBuilders.o2o.merchantDetail({ merchantId }), 2)
}

const COUPONS: Record<number, string> = { 2: '平台券', 4: '店铺券', 5: '红包', 6: '兑换券' }

/**
 * Type 4 gives '联盟券' with a secondary type, otherwise '店铺券'. A missing type counts as 1, which
 * isn't listed and gives '消费券'.
 */
export const couponTypeLabel = ({ type = 1, secondaryType }: Coupon) =>
  type === 4 && secondaryType ? '联盟券' : (COUPONS[type] ?? '消费券')
