/*
 * Feeds three overlapping pages through inRows, two items across, and follows what each leaves for
 * the next.
 */
import { expect, test } from 'vitest'
import { inRows } from './inRows'

interface Item {
  id: number
}

test('an item without a neighbour waits for the next page, and one that was shown is left out', async () => {
  const pages = [
    [1, 2, 3],
    [3, 4, 5],
    [6, 7],
  ]
  const load = inRows<Item>(
    async (page) => ({ rows: pages[page - 1]!.map((id) => ({ id })), hasMore: page < 3 }),
    2,
  )
  const getIds = async (page: number) => {
    const { rows } = (await load(page, 10)) as { rows: Item[][] }
    return rows.map((row) => row.map(({ id }) => id))
  }
  expect(await getIds(1)).toEqual([[1, 2]])
  expect(await getIds(2)).toEqual([[3, 4]])
  // Leftovers are kept per page, so the repeat starts from page 1's 3 again, not from page 2's 5.
  expect(await getIds(2), 'the same page again').toEqual([[3, 4]])
  expect(await getIds(3)).toEqual([[5, 6], [7]])
})
