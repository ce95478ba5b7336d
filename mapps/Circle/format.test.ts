/*
 * Checks both number formats on the same counts: 1000 already becomes "1.0k" but stays plain in
 * units of ten thousand.
 */
import { expect, test } from 'vitest'
import { formatNumber, formatNumber2 } from '#format'

test.each([
  [undefined, '', ''],
  [0, '', ''],
  [999, '999', '999'],
  [1000, '1.0k', '1000'],
  [12_345, '12.3k', '1.2w'],
])('%s is written "%s" and "%s"', (count, inThousands, inTenThousands) => {
  expect([formatNumber(count), formatNumber2(count)]).toEqual([inThousands, inTenThousands])
})
