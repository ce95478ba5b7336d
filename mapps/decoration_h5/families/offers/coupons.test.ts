/*
 * Checks how many coupons stand in each row, the last one taking what is left, and which words a
 * coupon shows for its kind and its minimum.
 */
import { expect, test } from 'vitest'
import { labelOf, rowsOf, thresholdOf } from './coupons'

test.each([
  [4, undefined, [3, 1]],
  [5, 0, [3, 2]],
  [7, undefined, [3, 3, 1]],
  [6, 4, [4, 2]],
  [2, 1, [1, 1]],
  [0, 2, []],
])('%i coupons where %j are wanted in a row', (count, onRow, lengths) =>
  expect(rowsOf(Array(count).fill({}), onRow).map((row) => row.length)).toEqual(lengths),
)

test('a coupon says of which kind it is and what one has to spend', () => {
  expect([labelOf({ type: 5 }), labelOf({ type: 9 }), labelOf({})]).toEqual([
    '红包',
    '优惠券',
    '优惠券',
  ])
  // Amounts are strings here; '0' becomes the number 0 and so means no minimum.
  expect(thresholdOf({ fullReduction: '50' })).toBe('满50可用')
  expect(thresholdOf({ fullReduction: '0' })).toBe('无门槛')
})
