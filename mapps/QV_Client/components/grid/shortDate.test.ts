/*
 * Checks which dates lose their year; `now` is passed in, so the real clock doesn't matter.
 */
import { expect, test } from 'vitest'
import { shortDate } from './shortDate'

test.each([
  ['2027-3-05 08:05:00', '3-05'],
  ['2026-12-31 23:59:59', '2026-12-31'],
  ['', ''],
  [undefined, ''],
])('%s is shown as "%s" in 2027', (time, shown) => {
  expect(shortDate(time, new Date(2027, 5, 1))).toBe(shown)
})
