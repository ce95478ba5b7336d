// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { editions } from '../../editions.ts'
import { broadcastOf, clipsOf, monthsOf, searchEpisodes } from './broadcasts.ts'
import { findByCode } from './radio.ts'

const site = editions[0]!
const TODAY = '2027-01-01'

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(`${TODAY}T12:00:00`) })
})
afterEach(() => {
  vi.useRealTimers()
})

/** Whether the programme has begun and ended by now. */
function stateOf(code: string) {
  const { startTime, endTime } = broadcastOf(site, code, TODAY)!.programVodNewsVo
  return [startTime, endTime].map((time) => Date.parse(time.replace(' ', 'T')) <= Date.now())
}

test('today one programme is about to begin, one on air, one over, and one has none', () => {
  expect(stateOf('cctv_live')).toEqual([false, false])
  expect(stateOf('city_live')).toEqual([true, false])
  expect(stateOf('morning_news')).toEqual([true, true])
  expect(broadcastOf(site, 'weekly_talk', TODAY)).toBeUndefined()

  vi.advanceTimersByTime(60_000)
  expect(stateOf('cctv_live')).toEqual([true, false])
  vi.advanceTimersByTime(30 * 60_000)
  expect(stateOf('cctv_live')).toEqual([true, true])
})

test('the days of a year are those with a broadcast and its clips', () => {
  const daysOf = (code: string, year: number) =>
    monthsOf(site, code, year).flatMap(({ preiods }) => preiods)
  const days = daysOf('city_live', 2026)
  expect(days).toContain('2026-12-31')
  expect(days).not.toContain('2026-12-29')
  for (const day of ['2026-12-31', '2026-12-29']) {
    expect(!!broadcastOf(site, 'city_live', day)).toBe(days.includes(day))
    expect(clipsOf(site, findByCode('city_live')!, day).length > 0).toBe(days.includes(day))
  }
  expect(daysOf('weekly_talk', 2027)).toEqual([])
})

test.each([
  { startDate: '2026-12-01', endDate: '2026-12-31' },
  { startTime: '2026-12-01 00:00:00', endTime: '2026-12-31 23:59:59' },
])('a search marks its words and keeps to the days: %o', (days) => {
  const found = searchEpisodes(site, { keyword: '医生', code: 'cctv_live', ...days })
  expect(found).not.toHaveLength(0)
  for (const { title, period } of found) {
    expect(title).toContain('<em>医生</em>')
    expect(period).toMatch(/^2026-12-/)
  }
})
