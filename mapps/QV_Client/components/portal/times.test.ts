/*
 * Pins the clock to 15 March 2024 and checks both ranges; 30 days back crosses the leap day and
 * gives 14 February.
 */
import { expect, test, vi } from 'vitest'
import { timesOf } from './times'

test('a month lasts to its last second, and without one the last 30 days count', () => {
  vi.useFakeTimers({ now: new Date(2024, 2, 15, 8, 30) })
  expect(timesOf()).toEqual({ startTime: '2024-02-14 00:00:00', endTime: '2024-03-15 23:59:59' })
  expect(timesOf(new Date(2024, 1, 1))).toEqual({
    startTime: '2024-02-01 00:00:00',
    endTime: '2024-02-29 23:59:59',
  })
})
