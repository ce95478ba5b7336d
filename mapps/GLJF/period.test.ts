/*
 * Checks that a day or month ends where the next one starts, over the end of a year and a leap
 * day.
 */
import { expect, test, vi } from 'vitest'
import { toTimeRange } from './period'

test.each([
  ['day', '2026-12-31', '2026-12-31 00:00:00', '2027-01-01 00:00:00'],
  ['day', '2028-02-28', '2028-02-28 00:00:00', '2028-02-29 00:00:00'],
  ['month', '2026-12-05', '2026-12-01 00:00:00', '2027-01-01 00:00:00'],
] as const)('the %s of %s ends when the next one starts', (unit, date, beginTime, endTime) => {
  for (const zone of ['Asia/Shanghai', 'America/New_York']) {
    // A bare date has to be read as local time: taken as UTC, it would fall on the day before in
    // New York.
    vi.stubEnv('TZ', zone)
    expect(toTimeRange(unit, date)).toEqual({ beginTime, endTime })
  }
  vi.unstubAllEnvs()
})
