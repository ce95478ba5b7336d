/*
 * Checks the texts on coupons: scope, condition, validity and value, first in an ordinary edition
 * and then in one with vouchers.
 */
import { afterEach, expect, test } from 'vitest'
import { globalData } from '#globalData'
import { conditionOf, kindOf, scopeOf, validityOf, valueOf } from './couponTexts'

// `ways` is shared by all tests here, so vouchers must not stay switched on.
afterEach(() => {
  globalData.ways = {}
})

// Who chose the goods outranks the shop's own wording: type 4 with 2 and 4 reads the platform's
// table, with 1 and 2 it covers the whole shop. Goods types outside a table, such as 9, give an
// empty text.
test.each([
  [1, 2, 3, '限指定商品品类可用'],
  [4, 2, 4, '限指定商家可用'],
  [4, 1, 2, '全店铺通用'],
  [4, 1, 3, '限指定商品可用'],
  [5, 1, undefined, '限指定商品可用'],
  [2, 1, 4, '限指定商家分组可用'],
  [1, undefined, 0, '全平台通用'],
  [6, 2, 2, '限指定商家分组可用'],
  [6, 1, 1, ''],
  [1, 1, 9, ''],
])('coupon %s, chosen by %s, for goods %s: "%s"', (type, goodsOperateType, goodsType, text) => {
  expect(scopeOf({ type, goodsOperateType, goodsType })).toBe(text)
})

test('a coupon without a threshold or with days needs neither number nor dates', () => {
  expect(conditionOf({ type: 2, fullReduction: 0 })).toBe('无门槛平台券')
  expect(conditionOf({ type: 3 })).toBe('无门槛消费券')
  expect(validityOf({ validityDays: 7, validityStart: '2027-01-01' })).toBe('领取后7天有效')
  expect(valueOf({ amount: 0, couponDiscount: 8.5 })).toEqual([8.5, '折'])
  expect(valueOf({ amount: 0, couponDiscount: 0 })).toEqual([])
})

test('an edition has vouchers', () => {
  globalData.ways = { hasVouchers: true }
  expect(kindOf({ type: 2, couponType: 1 })).toBe('代金券')
  expect(kindOf({ type: 2 })).toBe('折扣券')
  expect(conditionOf({ fullReduction: 0 })).toBe('满0可用')
})
