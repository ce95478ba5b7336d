/*
 * Checks the conversion of sizes in rpx. `-.5` comes out as `-0.5` because the digits pass through
 * `Number`.
 */
import { expect, test } from 'vitest'
import { rpxToCss } from './units'

test.each([
  [32, 'calc(var(--rpx) * 32)'],
  ['32rpx', 'calc(var(--rpx) * 32)'],
  ['-.5rpx auto', 'calc(var(--rpx) * -0.5) auto'],
  [750, '100vw'],
  ['10px', '10px'],
  ['', ''],
])('the size %j becomes "%s"', (size, expected) => {
  expect(rpxToCss(size)).toBe(expected)
})
