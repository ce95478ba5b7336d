/*
 * Checks the texts for lengths and dates and the percentage played.
 */
import { expect, test, vi } from 'vitest'
import { formatTime, percentPlayed, timeFormat } from './format'

test.each([
  [3_599_999, '59:59'],
  [3_600_000, '01:00:00'],
  [-1, '00:00'],
  [NaN, '00:00'],
  ['90000', '00:00'],
])('%s ms lasts %s', (length, shown) => {
  expect(formatTime(length)).toBe(shown)
})

test('only the day of another year names its year', () => {
  // Sets the current year to 2023, so that the expected texts don't depend on when the test runs.
  // Only `Date` is faked.
  vi.useFakeTimers({ now: new Date(2023, 0, 1), toFake: ['Date'] })
  expect(timeFormat('2023-05-06 10:20:30')).toBe('05-06')
  expect(timeFormat('2022-05-06 20:23:30')).toBe('2022-05-06')
  vi.useRealTimers()
})

test.each([
  [90_000, 3_600_000, 2],
  [90_000, 60_000, 150],
  [90_000, 0, 0],
  [undefined, 60_000, 0],
])('%s of %s ms played is %s %%', (progress, length, percent) => {
  expect(percentPlayed(progress, length)).toBe(percent)
})
