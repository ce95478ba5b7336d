// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { editions } from '../../editions.ts'
import { broadcastDaysByMonth, findBroadcast, newsClipsOf, searchEpisodes } from './broadcasts.ts'
import { findProgrammeByCode } from './radio.ts'

const edition = editions[0]!
const TODAY = '2027-01-01'

beforeEach(() => {
  // Broadcast times depend on the current date, so the clock is fixed. At noon, the times that the
  // first test checks, from 10:30 to 12:31, all fall on the same day.
  vi.useFakeTimers({ now: new Date(`${TODAY}T12:00:00`) })
})
afterEach(() => {
  vi.useRealTimers()
})

/** Returns whether today's broadcast has started, and whether it has ended. */
function getProgress(code: string) {
  // Replacing the space with `T` gives the ISO format, which `Date.parse` reads as local time if
  // no zone is given, like the fixed clock above.
  const { startTime, endTime } = findBroadcast(edition, code, TODAY)!.programVodNewsVo
  return [startTime, endTime].map((time) => Date.parse(time.replace(' ', 'T')) <= Date.now())
}

test('today one programme starts soon, one is on air, one has ended, and one has no episode', () => {
  // This first request sets the start to 12:01, and later calls keep it. After one minute `<=`
  // already counts it as started, and after 30 more, at 12:31, as ended.
  expect(getProgress('cctv_live')).toEqual([false, false])
  expect(getProgress('city_live')).toEqual([true, false])
  expect(getProgress('morning_news')).toEqual([true, true])
  expect(findBroadcast(edition, 'weekly_talk', TODAY)).toBeUndefined()

  vi.advanceTimersByTime(60_000)
  expect(getProgress('cctv_live')).toEqual([true, false])
  vi.advanceTimersByTime(30 * 60_000)
  expect(getProgress('cctv_live')).toEqual([true, true])
})

test('the calendar contains exactly the dates that have a broadcast and clips', () => {
  const datesOf = (code: string, year: number) =>
    broadcastDaysByMonth(edition, code, year).flatMap(({ preiods }) => preiods)
  const dates = datesOf('city_live', 2026)
  expect(dates).toContain('2026-12-31')
  expect(dates).not.toContain('2026-12-29')
  // One date with an episode and one without check both directions: calendar, broadcast and clips
  // must agree on each.
  for (const date of ['2026-12-31', '2026-12-29']) {
    const clips = newsClipsOf(edition, findProgrammeByCode('city_live')!, date)
    expect(!!findBroadcast(edition, 'city_live', date)).toBe(dates.includes(date))
    expect(clips.length > 0).toBe(dates.includes(date))
  }
  expect(datesOf('weekly_talk', 2027)).toEqual([])
})

// Both rows give the same period, because the search keeps only the first ten characters of each
// bound.
test.each([
  { startDate: '2026-12-01', endDate: '2026-12-31' },
  { startTime: '2026-12-01 00:00:00', endTime: '2026-12-31 23:59:59' },
])('a search highlights the keyword and returns only episodes from the period: %o', (period) => {
  const episodes = searchEpisodes(edition, { keyword: '医生', code: 'cctv_live', ...period })
  // Without this check, an empty result would skip the loop and pass.
  expect(episodes).not.toHaveLength(0)
  for (const { title, period: date } of episodes) {
    expect(title).toContain('<em>医生</em>')
    expect(date).toMatch(/^2026-12-/)
  }
})
