/*
 * Checks the date ranges and month groups of the signing history against a fixed clock, since
 * labels depend on the current year.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { inMonths, periodOf } from './history'

// Months count from 0, so this is 10 February 2027.
beforeEach(() => vi.useFakeTimers({ now: new Date(2027, 1, 10) }))
afterEach(() => vi.useRealTimers())

// For February 2028, day 0 of March gives the 29th; without a month, 1 and 12 are used.
test.each([
  { year: 2028, month: 2, startTime: '2028-02-01', endTime: '2028-02-29' },
  { year: 2027, month: 12, startTime: '2027-12-01', endTime: '2027-12-31' },
  { year: 2026, month: undefined, startTime: '2026-01-01', endTime: '2026-12-31' },
])('month $month of $year lasts from $startTime to $endTime', ({ year, month, ...period }) => {
  expect(periodOf(year, month)).toEqual(period)
})

test('records stand by month, whatever the platform wrote, and only other years are named', () => {
  const times = ['2027-02-09 08:00:00', '2026-12-31T08:00:00.000', '2027-02-01 08:00:00', '']
  const months = inMonths(times.map((firstSignTime) => ({ firstSignTime })))
  expect(months.map(([month, records]) => [month, records.length])).toEqual([
    ['02月', 2],
    ['2026-12', 1],
    ['', 1],
  ])
})
