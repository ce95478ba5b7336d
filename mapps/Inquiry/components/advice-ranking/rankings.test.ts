/*
 * Checks how sortRows and topOf order rows, and shareOf with a zero maximum.
 */
import { expect, test } from 'vitest'
import { shareOf, sortRows, topOf } from './rankings'

const rowsOf = (counts: number[]) => counts.map((count, at) => ({ fieldName: `${at}`, count }))

test('the ten largest stand from small to large, equal ones in the reverse of the server’s order', () => {
  const rows = sortRows(rowsOf([1, 5, 5, 2, 9, 5, 3, 3, 7, 0, 5, 8, 1, 6, 4]))
  // Names are input positions, so the four fives must stay as 1 2 5 10.
  expect(rows.map(({ fieldName }) => fieldName).join(' ')).toBe(
    '4 11 8 13 1 2 5 10 14 6 7 3 0 12 9',
  )
  expect(topOf(rows).map(({ count }) => count)).toEqual([3, 4, 5, 5, 5, 5, 6, 7, 8, 9])
})

test('nothing is as large as nothing', () => {
  const [none] = rowsOf([0])
  // Without its zero check, shareOf would give NaN for 0 / 0.
  expect(shareOf(none!, none!)).toBe(0)
})
