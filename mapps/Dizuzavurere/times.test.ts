/*
 * Pins, row by row, the words for written times and for minutes of service. The relative rows
 * depend on the clock, so it is frozen for each test and given back afterwards.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { formatRelativeTime, formatServed } from '#times'

const at = (...parts: [number, number, number, number?, number?, number?]) => new Date(...parts)
// Months count from 0, so it is 1 May 2024, 10:00:30. From there 9:55 lies 5.5 minutes back, which
// is floored to 5.
beforeEach(() => vi.useFakeTimers({ now: at(2024, 4, 1, 10, 0, 30) }))
afterEach(() => {
  vi.useRealTimers()
})

test.each([
  ['2024-05-01 10:00', '刚刚'],
  ['2024-05-02T08:00:00', '刚刚'],
  ['2024/5/1 9:55', '5分钟前'],
  ['2024.05.01 07:00:00.0', '3小时前'],
  [at(2024, 4, 1, 8).getTime() / 1000, '2小时前'],
  [String(at(2024, 4, 1, 8).getTime()), '2小时前'],
  ['2024.5.1', '05-01'],
  ['2023-12-31 23:59:59', '2023-12-31'],
  ['明天', '明天'],
  [12, ''],
  [undefined, ''],
])('%j is "%s"', (time, text) => expect(formatRelativeTime(time)).toBe(text))

test.each([
  [125, '2小时5分钟'],
  [60, '1小时'],
  [59, '59分钟'],
  [undefined, '0分钟'],
  ['x', '0分钟'],
])('%j minutes of service are "%s"', (minutes, text) => expect(formatServed(minutes)).toBe(text))
