/*
 * Mounts the calendar on a pinned 15 March 2027 and checks ranges made by taps and ranges set from
 * outside. show() gathers the emitted ranges, finds days by their aria-label and reads the chosen
 * ones from aria-pressed.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import DateRangeCalendar from './DateRangeCalendar.vue'

beforeEach(() => {
  vi.useFakeTimers({ now: new Date('2027-03-15T08:00'), toFake: ['Date'] })
})
afterEach(() => {
  vi.useRealTimers()
})

function show() {
  const place = document.createElement('div')
  const ranges: string[] = []
  const app = createApp(DateRangeCalendar, {
    onRangeSelect: (range: { startDate: string; endDate: string }) =>
      ranges.push(`${range.startDate} ${range.endDate}`),
  })
  const calendar = app.mount(place) as unknown as {
    setDateRange: (first: string, last: string) => void
  }
  const day = (name: string) => place.querySelector<HTMLButtonElement>(`[aria-label="${name}"]`)!
  const chosen = () =>
    Array.from(place.querySelectorAll('[aria-pressed=true]'), (one) =>
      one.getAttribute('aria-label'),
    )
  return { ranges, calendar, day, chosen }
}

test('two taps make a range in the order of time, a third begins another', async () => {
  const { ranges, day, chosen } = show()
  const tap = async (name: string) => {
    day(name).click()
    await nextTick()
  }
  await tap('2027-03-10')
  await tap('2027-02-27')
  // The first two taps have completed a range, so this one starts anew and stays alone until
  // another tap ends it.
  await tap('2027-03-15')
  expect(ranges).toEqual(['2027-02-27 2027-03-10'])
  expect(chosen()).toEqual(['2027-03-15'])
  // Today is the 15th, so this tap does nothing, and the next one ends the range on the day on
  // which it began.
  await tap('2027-03-16') // has yet to come
  await tap('2027-03-15')
  expect(ranges.slice(1)).toEqual(['2027-03-15 2027-03-15'])
})

// An end after today is cut to the 15th. An end before its start leaves one pressed day, the end.
test.each([
  ['2027-03-01', '2027-04-01', ['2027-03-01', '2027-03-15']],
  ['2027-03-09', '2026-12-24', ['2026-12-24']],
])('a range from %s to %s is put right and shown', async (first, last, shown) => {
  const { ranges, calendar, chosen } = show()
  calendar.setDateRange(first, last)
  await nextTick()
  expect(chosen()).toEqual(shown)
  // Setting a range from outside must not be reported as if the reader had chosen it.
  expect(ranges).toEqual([])
})
