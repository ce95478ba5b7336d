/*
 * Checks the arithmetic that sizes picture blocks: heights from a shape, rows from a number of
 * pictures, and distances from several possible settings.
 */
import { expect, it } from 'vitest'
import { gridOf, heightAt, scrollRows, spacingOf, titleHeight } from './heights'

it('takes the shape that the operator chose, if it is one', () => {
  // 702 / 16 * 9 is 394.875; heights are not rounded.
  expect(heightAt(702, { aspectRatio: '16/9' }, 234)).toBe(394.875)
  // Zero, negative, missing and unreadable sides all fail the test for being above 0, so the
  // fallback of 234 is used.
  for (const aspectRatio of [undefined, '', '0/1', '4/0', '-4/3', '0/x', '4']) {
    expect(heightAt(702, { aspectRatio }, 234)).toBe(234)
  }
  expect(titleHeight({ numOnRow: 3, aspectRatio: '1/1' })).toBe(200)
  expect(titleHeight({ numOnRow: 3 })).toBe(178)
})

it('draws no more rows than pictures fill', () => {
  expect(gridOf({ numOnRow: 2, displayRowNum: 2 }, 5)).toEqual({ column: 2, row: 2 })
  expect(gridOf({ numOnRow: 4, displayRowNum: 3 }, 3)).toEqual({ column: 4, row: 1 })
  // 0 columns count as the default of 2, and a missing row number as 1, although 3 pictures would
  // fill 2 rows.
  expect(gridOf({ numOnRow: 0 }, 3)).toEqual({ column: 2, row: 1 })
  expect(scrollRows({ numOnRow: 3, displayRowNum: 2 }, 7)).toEqual({ column: 3, row: 2 })
  expect(scrollRows({ numOnRow: 0, displayRowNum: 2 }, 7)).toEqual({ column: 0, row: 1 })
})

it('takes the first distance that was given, and none below 0', () => {
  // The -4 was given, so it wins over the default of 12 and is then raised to 0.
  const record = { itemBorderRadius: -4, imgGap: 20, smallImgConfig: { gap: 12 } }
  expect(spacingOf(record)).toEqual({ radius: 0, columnGap: 20, rowGap: 12 })
})
