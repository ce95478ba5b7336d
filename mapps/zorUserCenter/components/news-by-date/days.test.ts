/*
 * Checks the arithmetic of the timeline, whose place 0 is the Sunday that ends this week and whose
 * places grow towards the past.
 */
import { expect, test } from 'vitest'
import { FIRST, nameOf, timelineOf } from './days'

test.each([
  [new Date(2027, 0, 3), 0, '1.3'],
  [new Date(2027, 0, 4), 6, '1.10'],
  [new Date(2027, 0, 9, 23, 59), 1, '1.10'],
])('on %s the week goes on for %i days', (now, rest, last) => {
  const { today, dayAt } = timelineOf(now)
  expect(today).toBe(rest)
  expect(nameOf(dayAt(0))[0]).toBe(last)
  expect(dayAt(today).getDate()).toBe(now.getDate())
})

// The hour after midnight mustn't count: results are compared as local midnights, across a leap
// day and months with other clock times.
test('every day from the first on has a place, and the place that day', () => {
  const { length, dayAt, placeOf } = timelineOf(new Date(2027, 6, 1, 1))
  expect(dayAt(length - 1)).toEqual(FIRST)
  for (const day of [FIRST, new Date(2020, 1, 29), new Date(2027, 2, 28)]) {
    expect(dayAt(placeOf(day))).toEqual(day)
  }
})
