/*
 * Checks both date formats with Date, dayjs and text input, and with values that hold no time.
 */
import dayjs from 'dayjs'
import { expect, test } from 'vitest'
import { formatDate, formatDateTime } from './times'

test('dates for servers; nothing and what is no time give none', () => {
  expect(formatDateTime(new Date(2025, 4, 6, 7, 8, 9))).toBe('2025-05-06 07:08:09')
  expect(formatDateTime(dayjs('2025-05-06'))).toBe('2025-05-06 00:00:00')
  // The hour is left open because it depends on the machine's time zone.
  expect(formatDateTime('2025-05-06T07:08:09Z')).toMatch(/^2025-05-06 \d\d:08:09$/)
  expect(formatDate('2025-5-6 07:08')).toBe('2025-05-06')
  for (const time of [undefined, null, '', '待定']) expect(formatDate(time)).toBe('')
})
