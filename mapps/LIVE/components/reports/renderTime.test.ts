/*
 * Pins the clock to one morning, so that the same day and the day before can be told apart.
 */
import { expect, test, vi } from 'vitest'
import { renderTime } from './renderTime'

test('a report of today needs no date', () => {
  vi.useFakeTimers({ now: new Date(2024, 4, 6, 10) })
  expect(renderTime('2024-05-06 08:05:09')).toBe('08:05:09')
  expect(renderTime(new Date(2024, 4, 5, 8, 5, 9).getTime())).toBe('2024-05-05 08:05:09')
  vi.useRealTimers()
})
