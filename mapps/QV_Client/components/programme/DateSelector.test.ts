/*
 * Checks which day the selector chooses on opening, from a link, after the network returns, by
 * taps and through its calendar. show() pins today, lets the mocked service answer year by year
 * from a list of days, and mounts the selector. It returns the emitted days along with ways to
 * read the cells and the requested years. The app is kept outside show() so that it can be
 * unmounted after each test.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { createApp, nextTick, type App } from 'vue'
import { createPages } from 'kit/pages'
import { getProgramPeriodsOfYearV2 } from '#api/programme'
import DateSelector from './DateSelector.vue'

vi.mock('#api/programme', () => ({ getProgramPeriodsOfYearV2: vi.fn() }))
let app: App
afterEach(() => {
  app.unmount()
  vi.useRealTimers()
})
createPages({ pages: {}, home: '/' }) // the calendar lies over a page

/**
 * A timeout fires after the promises that are already pending, so the mocked answers and the
 * rendering they cause are done by then. It needs real timers, which is why show() fakes nothing
 * but Date.
 */
const settle = () => new Promise((done) => setTimeout(done))

/** The selector on a day, for a programme with episodes on `days`; without any the service fails. */
async function show(today: string, days?: string[], props = {}) {
  vi.useFakeTimers({ now: new Date(`${today}T08:00`), toFake: ['Date'] })
  const ask = vi.mocked(getProgramPeriodsOfYearV2).mockReset()
  ask.mockImplementation(async ({ year }) => {
    // An empty list is a valid answer, that there are no episodes, while a missing one turns into
    // an error. The days all go under January, which is harmless because useEpisodeDays reads the
    // days and not periodMonth.
    const preiods = days?.filter((day) => day.startsWith(`${year}`))
    return preiods
      ? [{ status: '200', list: [{ periodMonth: `${year}-01`, preiods }] }, undefined]
      : [undefined, new Error('lost')]
  })
  const chosen: string[] = []
  const place = document.body.appendChild(document.createElement('div'))
  const onDateSelect = (day: string) => chosen.push(day)
  app = createApp(DateSelector, { code: 'news', ...props, onDateSelect })
  const selector = app.mount(place) as unknown as { openCalendar: () => void }
  await settle()
  const cells = () => Array.from(place.querySelectorAll('button'))
  return {
    chosen,
    selector,
    cells,
    asked: () => ask.mock.calls.map(([{ year }]) => year),
    lastDay: () => cells().at(-1)!.getAttribute('aria-label'),
  }
}

// findLatest looks back 60 days. From 5 January 2027 that is 6 November 2026, so 2026 is loaded
// too and 30 December wins, as 9 January has yet to come. From 20 June it is 21 April; nothing
// lies in between in the fourth row, so the latest known day, 1 February, is taken.
test.each<[what: string, today: string, days: string[] | undefined, chosen: string]>([
  ['today', '2027-06-20', ['2027-06-17', '2027-06-20', '2027-06-21'], '2027-06-20'],
  ['the latest day before', '2027-06-20', ['2027-06-10', '2027-06-17'], '2027-06-17'],
  ['a day of December in early January', '2027-01-05', ['2026-12-30', '2027-01-09'], '2026-12-30'],
  ['a day long ago', '2027-06-20', ['2027-01-03', '2027-02-01'], '2027-02-01'],
  ['today where there are no episodes', '2027-06-20', [], '2027-06-20'],
  ['today after a failure', '2027-06-20', undefined, '2027-06-20'],
])('begins with %s', async (_, today, days, first) => {
  const { chosen, lastDay } = await show(today, days)
  expect(chosen).toEqual([first])
  expect(lastDay()).toBe(first)
})

test('after a gap in the network, the latest day with an episode takes the place of today', async () => {
  const { chosen, cells } = await show('2027-06-20')
  expect(chosen).toEqual(['2027-06-20'])
  vi.mocked(getProgramPeriodsOfYearV2).mockResolvedValue([
    { list: [{ periodMonth: '2027-06', preiods: ['2027-06-17'] }] },
    undefined,
  ])
  // The failed year is loaded again when the browser reports a connection, without any act of the
  // reader.
  window.dispatchEvent(new Event('online'))
  await settle()
  expect(chosen).toEqual(['2027-06-20', '2027-06-17'])
  expect(cells().filter((cell) => !cell.disabled)).toHaveLength(1)
})

test.each<[what: string, days: string[] | undefined, again: number[]]>([
  ['is not asked for again', [], []],
  ['that failed is', undefined, [2027]],
])('a year %s when the calendar opens', async (_, days, again) => {
  const { asked, selector } = await show('2027-06-20', days)
  const before = asked().length
  selector.openCalendar()
  // Nothing is awaited before this, so the request has to go out while openCalendar runs. Earlier
  // requests, made on mounting, are cut off.
  expect(asked().slice(before)).toEqual(again)
})

// A day in a link is chosen even if it has no episode. There is no month 13, so the second text
// chooses nothing and the cells end with today.
test.each([
  ['2027-03-02', ['2027-03-02'], '2027-03-02'],
  ['2027-13-02', [], '2027-06-20'],
])('a link that names the day %s chooses %j', async (routeTime, days, last) => {
  vi.spyOn(console, 'warn').mockReturnValue()
  const { chosen, lastDay } = await show('2027-06-20', ['2027-06-18'], { routeTime })
  expect(chosen).toEqual(days)
  expect(lastDay()).toBe(last)
})

test('only days with an episode can be tapped; the calendar moves the days when it has to', async () => {
  const { chosen, cells, lastDay, selector } = await show('2027-06-20', [
    '2027-05-03',
    '2027-06-18',
    '2027-06-20',
  ])
  // Clicks on disabled buttons do nothing, so just the two days with episodes come through, in the
  // order of the cells. The slice skips the day chosen on mounting.
  cells().forEach((cell) => cell.click())
  expect(chosen.slice(1)).toEqual(['2027-06-18', '2027-06-20'])

  const pick = async (day: string) => {
    selector.openCalendar()
    await settle()
    // The calendar is looked up in the whole document because it lies over the page.
    document.querySelector<HTMLElement>(`.year-days [aria-label="${day}"]`)!.click()
    await nextTick()
  }
  await pick('2027-06-18')
  // The 18th is among the cells already, so they stay. 3 May is not, so they move to end with it.
  expect(lastDay()).toBe('2027-06-20')
  await pick('2027-05-03')
  expect(lastDay()).toBe('2027-05-03')
  expect(chosen.slice(3)).toEqual(['2027-06-18', '2027-05-03'])
})
