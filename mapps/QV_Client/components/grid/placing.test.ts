/*
 * Checks how videos are spread: over two columns by height, and into full rows across page
 * borders. `videos` numbers them from 0, so the expected ids are also their original order.
 */
import { expect, test } from 'vitest'
import { inColumns } from 'kit/widgets/columns'
import type { NewsRecord } from '#api/news'
import { heightOf, inRows } from './placing'

const UPRIGHT = 8
const WIDE = 10
const videos = (...patterns: number[]) =>
  patterns.map((mListpattern, id) => ({ id: `${id}`, data: { mListpattern } })) as NewsRecord[]

// In the second case 0 is 256 high. Three wide ones beside it make 243, still less, so the fourth
// follows them; at 324 the right side is higher and 5 goes left.
test.each([
  { patterns: [WIDE, WIDE, WIDE, WIDE], left: ['0', '2'], title: 'by turns when all are alike' },
  {
    patterns: [UPRIGHT, WIDE, WIDE, WIDE, WIDE, WIDE],
    left: ['0', '5'],
    title: 'in the shorter one',
  },
])('videos stand $title', ({ patterns, left }) => {
  const columns = inColumns(videos(...patterns), { heightOf })
  expect(columns[0].map(({ id }) => id)).toEqual(left)
  expect(columns.flat()).toHaveLength(patterns.length)
})

// Page 1 leaves 2 over, page 2 makes a row of 2 and 3 and leaves 4. Asking for page 2 again must
// find 2 still waiting.
test('a video without a neighbour waits for the next page, also when that is asked for twice', async () => {
  const all = videos(0, 0, 0, 0, 0, 0)
  const pages = [all.slice(0, 3), all.slice(3, 5), all.slice(5)]
  const load = inRows(async (page) => ({ rows: pages[page - 1]!, more: page < 3 }), 2)
  const idsOf = async (page: number) => {
    const answer = await load(page, 10)
    return Array.isArray(answer) ? answer : answer?.rows.map((row) => row.map(({ id }) => id))
  }
  expect(await idsOf(1)).toEqual([['0', '1']])
  expect(await idsOf(2)).toEqual([['2', '3']])
  expect(await idsOf(2)).toEqual([['2', '3']])
  expect(await idsOf(3)).toEqual([['4', '5']])
})
