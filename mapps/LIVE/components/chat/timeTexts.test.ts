/*
 * Holds `checkShowRule` to its texts under a faked clock, mostly at the borders of days, months
 * and years, and to its rule of five minutes between shown times.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { checkShowRule } from './timeTexts'

afterEach(() => vi.useRealTimers())
/**
 * Dashes become slashes because engines needn't parse a dashed date with a space before the time.
 */
const at = (now: string) => vi.useFakeTimers({ now: new Date(now.replace(/-/g, '/')) })

test.each([
  ['2024-05-06 10:03:00', '2024-05-06 10:00:00', ''],
  ['2024-05-06 10:06:00', '2024-05-06 10:00:00', '10:00'],
  ['2024-05-06 10:01:00', '2024-05-06 09:58:00', '9:58'],
  ['2024-05-06 10:00:00', '2024-05-05 23:30:00', '昨天 23:30'],
  ['2024-01-01 10:00:00', '2023-12-31 23:00:00', '昨天 23:00'],
  ['2024-01-01 10:00:00', '2023-12-30 12:00:00', '2023年12月30日 下午12:00'],
  ['2024-01-01 10:00:00', '2023-12-30 23:59:00', '昨天 23:59'],
  ['2024-05-31 10:00:00', '2024-05-06 14:30:00', '5月6日 下午14:30'],
  ['2024-06-02 10:00:00', '2024-05-31 09:05:00', '5月31日 上午9:05'],
])('at %s a comment of %s reads "%s"', (now, time, text) => {
  at(now)
  expect(checkShowRule([{ time }], 'time')[0]!.show_time).toBe(text)
})

// The gap is counted from the record just before: 10:09 is five minutes after 10:04, which is
// enough, though 10:04 itself wasn't shown.
test('a time is shown above the first comment and after five minutes of silence', () => {
  const times = ['10:00:00', '10:04:00', '10:09:00'].map((time) => ({ at: `2024-05-06 ${time}` }))
  expect(checkShowRule(times, 'at').map((row) => row.is_show_time)).toEqual([true, false, true])
})
