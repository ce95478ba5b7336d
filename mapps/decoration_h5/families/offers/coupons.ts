import type { ChosenEntry } from '#assembly'
import { chunksOf } from '#components/widgets/chunks'

const LABELS: Record<number, string> = {
  1: '消费券',
  2: '平台券',
  3: '全平台',
  4: '店铺券',
  5: '红包',
  6: '兑换券',
}

export const labelOf = ({ type = 0 }: ChosenEntry) => LABELS[Number(type)] ?? '优惠券'

/** What one has to spend. */
export const thresholdOf = ({ fullReduction }: ChosenEntry) =>
  Number(fullReduction) ? `满${fullReduction}可用` : '无门槛'

/** Coupons in rows of as many as the operator wants, else of three. */
export function rowsOf<Coupon>(coupons: Coupon[], onRow = 0) {
  const wanted = Math.floor(onRow)
  return chunksOf(coupons, wanted > 0 ? wanted : 3)
}
