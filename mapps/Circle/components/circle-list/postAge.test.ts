/*
 * Holds the clock at noon and checks ages on both sides of the one-day and thirty-day limits.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { postAge } from './postAge'

beforeEach(() => {
  vi.useFakeTimers({ now: new Date(2027, 0, 31, 12, 0, 0) })
})
afterEach(() => {
  vi.useRealTimers()
})

// 11:58:30 lies 90 seconds back, which rounds down to one minute.
it.each([
  ['2027-01-31 12:05:00', '刚刚'],
  ['2027-01-31 11:58:30', '1分钟前'],
  ['2027-01-30 12:00:01', '23小时前'],
  ['2027-01-30 12:00:00', '1天前'],
  ['2027-01-01 12:00:00', '30天前'],
  ['2027-01-01 11:59:59', ''],
  ['', ''],
])('a post of %s is "%s" old', (publishTime, age) => {
  expect(postAge(publishTime)).toBe(age)
})
