/*
 * Checks the texts for dates and counts at the edges where their form changes, with a fake clock
 * as the current time.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { formatNumber, formatNumber2, formatRelativeTime, formatShortDate } from './format'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

// The third column is the text with the time of day. It defaults to the second, as texts for less
// than 24 hours are the same either way.
test.each([
  ['2024-05-01 10:00:59', '刚刚'],
  ['2024-04-30 10:00:00', '刚刚'], // in the future, if the phone's clock is slow
  ['2024-05-01 10:01:00', '1分钟前'],
  ['2024-05-01 10:59:59', '59分钟前'],
  ['2024-05-01 11:00:00', '1小时前'],
  ['2024-05-02 09:59:59', '23小时前'],
  ['2024-05-02 10:00:00', '05月01日', '05月01日 10:00'],
  ['2025-01-01 00:00:00', '2024年05月01日', '2024年05月01日 10:00'],
])('at %s, 10:00 on 1 May 2024 is shown as %s', (now, text, withTimeOfDay = text) => {
  vi.setSystemTime(now)
  expect(formatRelativeTime('2024-05-01 10:00:00')).toBe(text)
  // The same moment in another notation, with slashes and without seconds.
  expect(formatRelativeTime('2024/05/01 10:00', true)).toBe(withTimeOfDay)
})

test('a text that is not a date is returned unchanged', () => {
  expect(formatRelativeTime('即将开始')).toBe('即将开始')
  expect(formatRelativeTime(undefined)).toBe('')
})

test.each([
  ['2027-3-05 08:05:00', '3-05'],
  ['2026-12-31 23:59:59', '2026-12-31'],
  ['', ''],
  [undefined, ''],
])('%s is shown as "%s" in 2027', (time, expected) => {
  vi.setSystemTime('2027-06-01')
  expect(formatShortDate(time)).toBe(expected)
})

// For 1450, 14.5 tenths of a thousand round to 15, hence "1.5k"; as it is below 10,000, the other
// format leaves it whole.
test.each([
  [undefined, '', ''],
  [999, '999', '999'],
  [1000, '1.0k', '1000'],
  [1450, '1.5k', '1450'], // rounds up
  [12_345, '12.3k', '1.2w'],
])(
  '%s is shown as "%s" in thousands and "%s" in ten thousands',
  (count, inThousands, inTenThousands) => {
    expect([formatNumber(count), formatNumber2(count)]).toEqual([inThousands, inTenThousands])
  },
)
