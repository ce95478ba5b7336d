/*
 * Checks where the wording of a received time changes, and where the date takes its place.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { formatReceivedTime } from './receivedTime'

const MINUTE = 60
const HOUR = 60 * MINUTE

// Units are rounded: 89 seconds are still one minute, 90 are two.
test.each([
  [44, '几秒前'],
  [45, '1 分钟前'],
  [89, '1 分钟前'],
  [90, '2 分钟前'],
  [44 * MINUTE, '44 分钟前'],
  [45 * MINUTE, '1 小时前'],
  [90 * MINUTE, '2 小时前'],
  [21 * HOUR, '21 小时前'],
  [23 * HOUR, '1 天前'],
  [-10 * MINUTE, '10 分钟内'],
])('what came %i seconds ago is from "%s"', (seconds, text) => {
  // Milliseconds stay in, since cutting them off could turn 44 seconds into nearly 45.
  const time = dayjs().subtract(seconds, 'second').format('YYYY-MM-DD HH:mm:ss.SSS')
  expect(formatReceivedTime(time)).toBe(text)
})

test('from a day on the date stands, without the year', () => {
  const time = dayjs().subtract(400, 'day')
  expect(formatReceivedTime(time.format('YYYY-MM-DD HH:mm:ss'))).toBe(time.format('MM月DD日'))
})
