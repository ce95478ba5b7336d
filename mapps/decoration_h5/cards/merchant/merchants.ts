import type { Coupon, Merchant } from '#api/commerce'
import { linkBuilders } from '#linkBuilders'
import { openWindow } from '#links'

/** A merchant as lists hand it on. */
export interface MerchantRecord extends Pick<
  Merchant,
  'star' | 'tagList' | 'costPerPerson' | 'servicePhone' | 'goodsList' | 'couponInfo'
> {
  merchantId?: string
  coverImg?: string
  title?: string
  address?: string
  /** How far away it is, as a text. */
  distance?: string
}

export function openMerchant({ merchantId }: MerchantRecord) {
  if (merchantId) openWindow(linkBuilders.o2o.merchantDetail({ merchantId }), 2)
}

const COUPONS: Record<number, string> = { 2: '平台券', 4: '店铺券', 5: '红包', 6: '兑换券' }

export const couponTypeLabel = ({ type = 1, secondaryType }: Coupon) =>
  type === 4 && secondaryType ? '联盟券' : (COUPONS[type] ?? '消费券')
