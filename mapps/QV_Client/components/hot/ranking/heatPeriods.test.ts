/*
 * Fixes the clock to check which week or month counts as the latest complete one, and checks that
 * a chosen day widens to its whole period. The rows sit at the edges: Mondays and Sundays, first
 * days of a month, the turn of the year and a leap February.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { latestPeriod, periodAround } from './heatPeriods'

beforeEach(() => vi.useFakeTimers())
afterEach(() => vi.useRealTimers())

// On Monday 2026-12-14, a day back is the 13th and a week back from there the 6th, so the week
// ending on the 6th is the latest. For 2027-03-31 the steps give 03-30, then 02-28, hence
// February.
test.each([
  ['week', '2026-12-14', '2026-11-30', '2026-12-06'], // a Monday
  ['week', '2026-12-15', '2026-12-07', '2026-12-13'],
  ['week', '2026-12-20', '2026-12-07', '2026-12-13'],
  ['week', '2027-01-05', '2026-12-28', '2027-01-03'],
  ['month', '2026-12-01', '2026-10-01', '2026-10-31'],
  ['month', '2026-12-02', '2026-11-01', '2026-11-30'],
  ['month', '2027-01-01', '2026-11-01', '2026-11-30'],
  ['month', '2027-03-31', '2027-02-01', '2027-02-28'],
] as const)('the latest %s on %s is that of %s', (kind, today, startDate, endDate) => {
  vi.setSystemTime(new Date(`${today}T09:30:00`))
  expect(latestPeriod(kind)).toMatchObject({ startDate, endDate })
})

test.each([
  ['week', '2026-12-09', '2026-12-07', '2026-12-13'],
  ['week', '2026-12-13', '2026-12-07', '2026-12-13'],
  ['month', '2024-02-10', '2024-02-01', '2024-02-29'],
] as const)('any day chosen means its whole %s', (kind, day, startDate, endDate) => {
  // value is local midnight of the first day; the time in the string keeps Date from reading it as
  // UTC.
  expect(periodAround(kind, day)).toEqual({
    startDate,
    endDate,
    displayStartDate: startDate.slice(5),
    displayEndDate: endDate.slice(5),
    value: new Date(`${startDate}T00:00`).getTime(),
  })
})
