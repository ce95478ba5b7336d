/*
 * Sets the clock to local noon and checks deadlines of several shapes against it, down to the
 * second.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { isOver } from './activity'

afterEach(() => {
  vi.useRealTimers()
})

test.each([
  ['2027-03-10 12:00:00', false],
  ['2027-03-10 11:59:59', true],
  ['2027-03-10 12:01', false],
  ['2027-3-9 20:00', true],
  ['2027-03-10', false],
  ['2027-03-09', true],
  ['长期有效', false],
  [undefined, false],
])('at noon of 10 March, %s is over: %s', (deadline, expected) => {
  // Months count from 0 here, so 2 is March.
  vi.useFakeTimers({ now: new Date(2027, 2, 10, 12) })
  expect(isOver(deadline)).toBe(expected)
})
