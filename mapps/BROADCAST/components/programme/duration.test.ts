/*
 * Checks durations on both sides of one hour, the fallback for invalid ones, and percentages.
 */
import { expect, test } from 'vitest'
import { formatDuration, playedPercentOf } from './duration'

test.each([
  [3_599_999, '59:59'],
  [3_600_000, '01:00:00'],
  [-1, '00:00'],
  [NaN, '00:00'],
  ['90000', '00:00'],
])('formats %s ms as %s', (milliseconds, text) => {
  expect(formatDuration(milliseconds)).toBe(text)
})

// 90 s of an hour are 2.5 per cent, rounded down to 2.
test.each([
  [90_000, 3_600_000, 2],
  [90_000, 60_000, 150],
  [90_000, 0, 0],
  [undefined, 60_000, 0],
])('%s of %s ms are %s per cent', (playedTime, length, percent) => {
  expect(playedPercentOf(playedTime, length)).toBe(percent)
})
