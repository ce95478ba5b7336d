/*
 * Checks hours for people and teams at the limits: exactly 1000 keep their tenth, 9998.3 already
 * become 9999, and 10000 become "9999+".
 */
import { expect, test } from 'vitest'
import { hoursOf, teamHoursOf } from './hours'

test.each([
  [undefined, '0', '0'],
  ['x', '0', '0'],
  [-5, '0', '0'],
  [90, '1.5', '1.5'],
  [60_000, '1000.0', '1000.0'],
  [60_060, '1001.0', '1001'],
  [599_900, '9998.3', '9999'],
  [600_000, '10000.0', '9999+'],
])('%s minutes are %s hours, for a team %s', (minutes, hours, teamHours) => {
  expect([hoursOf(minutes), teamHoursOf(minutes)]).toEqual([hours, teamHours])
})
