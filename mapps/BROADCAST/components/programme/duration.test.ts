import { expect, test } from 'vitest'
import { formatDuration, playedPercentOf } from './duration'

test.each([
  [3_599_999, '59:59'],
  [3_600_000, '01:00:00'],
  [-1, '00:00'],
  [NaN, '00:00'],
  ['90000', '00:00'],
])('%s ms lasts %s', (length, shown) => {
  expect(formatDuration(length)).toBe(shown)
})

test.each([
  [90_000, 3_600_000, 2],
  [90_000, 60_000, 150],
  [90_000, 0, 0],
  [undefined, 60_000, 0],
])('%s of %s ms played is %s %%', (progress, length, percent) => {
  expect(playedPercentOf(progress, length)).toBe(percent)
})
