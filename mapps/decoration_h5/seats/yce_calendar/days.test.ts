/*
 * Pins down runs of five days from fixed dates: 31 December 2028 is a Sunday, and adding 1 to its
 * day number makes 32, which Date turns into 1 January 2029.
 */
import { expect, test } from 'vitest'
import { daysFrom } from './days'

test('begins with the given day and goes on over the end of a month and a year', () => {
  const days = daysFrom(new Date(2028, 11, 31, 23, 30))
  expect(days.map(({ weekday }) => weekday).join('')).toBe('日一二三四')
  expect(days.map(({ day }) => day)).toEqual([31, 1, 2, 3, 4])
  expect(days.map(({ format }) => format)).toContain('2029-01-04')
})

test('names a lunar month on its first day, and the day on all others', () => {
  const days = daysFrom(new Date(2025, 6, 24))
  expect(days.map(({ lunar }) => lunar)).toEqual(['三十', '闰六月', '初二', '初三', '初四'])
})
