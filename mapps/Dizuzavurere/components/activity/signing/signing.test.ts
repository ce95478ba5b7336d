/*
 * Checks how `hasSigned` tells from a day's record whether a sign with a lost answer arrived.
 */
import { expect, test } from 'vitest'
import { hasSigned } from './signing'

const [firstSignTime, lastSignTime] = ['2027-01-05 08:00:00', '2027-01-05 10:00:00']

// With only `firstSignTime`, 签退 comes next, so a wanted 签到 has arrived; an empty record proves
// nothing.
test.each([
  { wanted: '签到', today: { firstSignTime }, has: true },
  { wanted: '签到', today: { firstSignTime, lastSignTime }, has: false },
  { wanted: '签退', today: { firstSignTime, lastSignTime }, has: true },
  { wanted: '签退', today: { firstSignTime }, has: false },
  { wanted: '签退', today: {}, has: false }, // midnight came before its answer
])('a lost $wanted is looked for in $today: $has', ({ wanted, today, has }) => {
  expect(hasSigned(today, wanted)).toBe(has)
})
