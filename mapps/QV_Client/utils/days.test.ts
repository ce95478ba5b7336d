/*
 * Checks day labels and date ranges against a clock held at Wednesday 15 January 2025, set anew
 * before each test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { formatDayLabel, last7DaysRange, previousWeekRange } from './days'

// At 22:30 the next morning's 08:30 is ten hours off, yet counts as tomorrow: labels compare
// midnights, not spans of 24 hours.
beforeEach(() => vi.useFakeTimers({ now: new Date(2025, 0, 15, 22, 30) }))
afterEach(() => vi.useRealTimers())

test.each([
  ['2025-01-15 08:30:00', '今天 08:30'],
  ['2025/01/16 08:30:00', '明天 08:30'],
  ['2025-01-17 23:59:59', '后天 23:59'],
  ['2025-01-18 00:00:00', '2025年01月18日 00:00'],
  ['2025-01-14 08:30:00', '2025年01月14日 08:30'],
  ['待定', '待定'],
])('what begins at %s is announced as %s', (time, label) => {
  expect(formatDayLabel(time)).toBe(label)
})

// On Monday the 13th yesterday is a Sunday, so the start lies 6 + 7 days before the 12th.
test.each([
  ['a Wednesday', '2025-01-15', '2025-01-06', '2025-01-12'],
  ['a Sunday', '2025-01-19', '2025-01-06', '2025-01-12'],
  ['a Monday', '2025-01-13', '2024-12-30', '2025-01-05'],
])('the previous week on %s', (_day, today, startTime, endTime) => {
  vi.setSystemTime(`${today} 12:00`)
  expect(previousWeekRange()).toEqual({ startTime, endTime })
})

test('the last seven days, as dates and to the second', () => {
  expect(last7DaysRange()).toEqual({ startTime: '2025-01-08', endTime: '2025-01-15' })
  expect(last7DaysRange(true)).toEqual({
    startTime: '2025-01-08 00:00:00',
    endTime: '2025-01-15 23:59:59',
  })
})
