import type { Coupon } from '#api/commerce'
import type { CommerceEntry } from '#dataFetch'
import { linkBuilders } from '#linkBuilders'
import { openWindow } from '#links'

export function openMerchant({ merchantId }: CommerceEntry) {
  if (merchantId) openWindow(linkBuilders.o2o.merchantDetail({ merchantId }), 2)
}

const COUPONS: Record<number, string> = { 2: '平台券', 4: '店铺券', 5: '红包', 6: '兑换券' }

export const couponTypeLabel = ({ type = 1, secondaryType }: Coupon) =>
  type === 4 && secondaryType ? '联盟券' : (COUPONS[type] ?? '消费券')
