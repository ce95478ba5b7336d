/*
 * Checks how a grid's record becomes columns and rows, how entries are cut to what two pages hold,
 * and which label sizes are taken.
 */
import { expect, it } from 'vitest'
import { labelSize, layoutOf, rowsOf, withinPages } from './layout'

// The code counts as 101 only as a number: the text takes the path of other codes, with 2 columns
// and two rows. Fractions are rounded down, and 0 columns become 2.
it.each([
  [{ code: 101 }, { column: 4, isDoubleRow: false }],
  [
    { code: 101, displayRowNum: 2 },
    { column: 4, isDoubleRow: true },
  ],
  [{ code: '101' }, { column: 2, isDoubleRow: true }],
  [
    { code: 102, numOnRow: 5.5 },
    { column: 5, isDoubleRow: true },
  ],
  [
    { code: 102, numOnRow: 0 },
    { column: 2, isDoubleRow: true },
  ],
])('lays out %j', (record, layout) => expect(layoutOf(record)).toEqual(layout))

it.each([
  [9, false, 8, 1],
  [9, true, 9, 2],
  [3, true, 3, 1],
  [17, true, 16, 2],
  [0, true, 0, 1],
])('shows %i entries, in two rows: %s', (length, isDoubleRow, shown, rows) => {
  // With 4 columns, one row holds 2 × 4 = 8 cells on two pages, so 9 entries become 7 and `more`.
  // Two rows hold 16, so 17 become 15 and `more`.
  const layout = { column: 4, isDoubleRow }
  const entries = Array.from({ length }, (_, index) => `${index}`)
  const cells = withinPages(entries, layout, 'more')
  expect(cells).toHaveLength(shown)
  expect(cells.includes('more')).toBe(shown < length)
  expect(rowsOf(layout, cells.length)).toBe(rows)
})

it('writes labels in the size that the operator chose, if it is one', () => {
  // 2 × 12 − 0.4 = 23.6, while 0 would give a negative size and so counts as none.
  expect(labelSize({ fontSize: 12 })).toBe(23.6)
  expect(labelSize({ fontSize: 0 })).toBeUndefined()
  expect(labelSize({})).toBeUndefined()
})
