import { expect, test } from 'vitest'
import { inRows } from './inRows'

test('what is without a neighbour waits for the next page, also when that is asked for twice', async () => {
  const pages = [[0, 1, 2], [3, 4], [5]]
  const load = inRows(async (page) => ({ rows: pages[page - 1]!, hasMore: page < 3 }), 2)
  const rowsOf = async (page: number) => ((await load(page, 10)) as { rows: number[][] }).rows
  expect(await rowsOf(1)).toEqual([[0, 1]])
  expect(await rowsOf(2)).toEqual([[2, 3]])
  expect(await rowsOf(2)).toEqual([[2, 3]])
  expect(await rowsOf(3)).toEqual([[4, 5]])
})
