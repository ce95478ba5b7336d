/*
 * Checks which entry covers a time of day, including shared hours and times that none covers.
 */
import { expect, test } from 'vitest'
import { pictureAt } from './background'

const at = (day: number, hour: number, minute = 0, second = 0) =>
  new Date(2027, 0, day, hour, minute, second).getTime()

// Chosen on other days: only the hours count.
const schedule = [
  { path: 'night', startTime: at(1, 23), endTime: at(2, 1) },
  { path: 'morning', startTime: at(3, 8), endTime: at(1, 9, 30) },
  { path: 'late morning', startTime: at(3, 9), endTime: at(3, 11) },
]

// Limits count to the second: 9:30:00 is still morning, 9:30:01 isn't. At 23:30 night fails, as
// 23:30 exceeds its end, 1:00.
test.each([
  [at(9, 7, 59, 59), undefined],
  [at(9, 8), 'morning'],
  [at(9, 9, 30), 'morning'],
  [at(9, 9, 30, 1), 'late morning'],
  [at(9, 23, 30), undefined],
])('the background at %s is %s', (time, path) => {
  expect(pictureAt(time, schedule)).toBe(path)
})
