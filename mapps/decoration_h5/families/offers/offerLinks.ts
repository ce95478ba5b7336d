import { linkBuilders } from '#links/linkBuilders'
import { openWindow } from '#links/opening'
import type { ApiType, Offer } from './offers'

const { o2o } = linkBuilders

/** Opens goods or a merchant; what has no number has no page. */
export function openEntry(kind: ApiType, { id, goodsSn, merchantId }: Offer) {
  if (kind === 'merchant') return merchantId && openWindow(o2o.merchantDetail({ merchantId }), 2)
  if (!goodsSn) return
  if (kind === 'dianshang') return openWindow(o2o.eCommerceGoodsDetail({ goodsSn, merchantId }), 2)
  return id && openWindow(o2o.goodsDetail({ goodsId: id, goodsSn }), 2)
}

const GROUPS = {
  dianshang: o2o.eCommerceGoodsGroup,
  daodian: o2o.goodsGroup,
  merchant: o2o.merchantGroup,
}

/** Opens all that a group has. */
export const openGroup = (kind: ApiType, groupId: string) =>
  openWindow(GROUPS[kind]({ groupId }), 2)
