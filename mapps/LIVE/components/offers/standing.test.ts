/*
 * Checks how a viewer stands in a draw, where being drawn outranks the time left and an unknown
 * result gives nothing, and how the countdown is written.
 */
import { expect, test } from 'vitest'
import { countdownOf, standingOf } from './standing'

test.each([
  ['open', 5000, false, -1],
  ['joined', 5000, false, 0],
  ['joined', 0, false, 0],
  ['joined', 0, false, 1],
  ['missed', 0, false, -1],
  ['won', 0, true, 1],
  ['missed', 5000, true, 0],
  [undefined, 0, true, undefined],
] as const)('"%s" with %i ms left, drawn: %s, result: %s', (standing, left, isDrawn, result) => {
  expect(standingOf(left, isDrawn, result)).toBe(standing)
})

// 3,725 seconds are 1 hour, 2 minutes and 5 seconds.
test('hours show only when there are any', () => {
  expect(countdownOf(3_725_000)).toBe('01:02:05')
  expect(countdownOf(65_999)).toBe('01:05')
})
