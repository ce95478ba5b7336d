/*
 * Checks with the real `toColumns` that the heights of videos decide which of two columns each one
 * joins.
 */
import { expect, test } from 'vitest'
import { toColumns } from 'kit/lists/toColumns'
import type { NewsRecord } from '#api/news'
import { heightOf } from './placing'

const UPRIGHT = 8
const WIDE = 10
const videos = (...patterns: number[]) =>
  patterns.map((mListpattern, id) => ({ id: `${id}`, data: { mListpattern } })) as NewsRecord[]

// An upright video is 256 high and a wide one 81. In the second case four wide ones go right, as
// 243 is still less than 256; at 324 the fifth goes left.
test.each([
  { patterns: [WIDE, WIDE, WIDE, WIDE], left: ['0', '2'], title: 'by turns when all are alike' },
  {
    patterns: [UPRIGHT, WIDE, WIDE, WIDE, WIDE, WIDE],
    left: ['0', '5'],
    title: 'in the shorter one',
  },
])('videos stand $title', ({ patterns, left }) => {
  const columns = toColumns(videos(...patterns), { heightOf })
  expect(columns[0].map(({ id }) => id)).toEqual(left)
  expect(columns.flat()).toHaveLength(patterns.length)
})
