/*
 * Drives useRecommended page by page against a mocked service that tells local requests from
 * general ones by their county. The cases cover the order of the rows, the removal of duplicates,
 * and how many posts stand before the accounts when local posts are there, absent or failing to
 * load.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { getContentListByPosition } from '#api/hot'
import type { NewsRecord } from '#api/news'
import { countBeforeAccounts, useRecommended, type Recommended } from './contents'

vi.mock('#api/hot')

const posts = (...ids: number[]) => ids.map((id) => ({ id: String(id) }) as NewsRecord)

/** What the server has: posts of the reader's area, and pages from everywhere. */
function serve(local: NewsRecord[] | undefined, pages: NewsRecord[][], total: number) {
  // A missing list is answered as an error, so undefined for the area stands for a failed request
  // and [] for an area without posts.
  vi.mocked(getContentListByPosition).mockImplementation(async ({ county, pageNum }) => {
    const list = county ? local : pages[pageNum - 1]
    return list ? [{ status: '200', list, total }, undefined] : [undefined, new Error()]
  })
}

/** Loads all pages as a list does. */
async function loadAll(area: string, size = 2) {
  const { rows, load } = useRecommended(() => area)
  // rows must be filled between the calls: from page 2 on, load takes the local posts from there
  // to leave them out.
  for (let page = 1, more = true; more; page++) {
    const answer = await load(page, size)
    if (!answer) break
    rows.value = [...rows.value, ...answer.rows]
    more = answer.hasMore
  }
  return rows.value
}
const idsOf = (rows: Recommended[]) => rows.map(({ post }) => Number(post.id))

beforeEach(() => {
  vi.clearAllMocks()
})

test('three posts of the area stand first and nowhere else, and the list goes on to its end', async () => {
  // Page 1 takes 1, 2, 3 as local and drops 2 and 3 from the newest; page 2 drops 1 and keeps 4;
  // page 3 adds 5.
  serve(posts(1, 2, 3, 4), [posts(2, 3), posts(4, 1), posts(5)], 5)
  const rows = await loadAll('云上县')
  expect(idsOf(rows)).toEqual([1, 2, 3, 4, 5])
  expect(countBeforeAccounts(rows)).toBe(3)
  const asked = vi.mocked(getContentListByPosition).mock.calls.map(([query]) => query)
  // Only the first page may ask for the area.
  expect(asked.filter(({ county }) => county)).toHaveLength(1)
})

test.each([
  ['', posts(9), [1, 2, 3, 4, 5], 3],
  ['云上县', [], [1, 2, 3, 4, 5], 3],
  ['云上县', undefined, [1, 2, 3, 4, 5], 3],
  ['云上县', posts(9), [9, 1, 2, 3, 4, 5], 1],
])('in "%s" with %j of it', async (area, local, ids, before) => {
  // Post 9 alone is local, so one row stands before the accounts; without local posts it is min(5,
  // 3) = 3.
  serve(local, [posts(1, 2, 3, 4, 5)], 5)
  const rows = await loadAll(area, 10)
  expect(idsOf(rows)).toEqual(ids)
  expect(countBeforeAccounts(rows)).toBe(before)
  expect(countBeforeAccounts([])).toBe(0)
})
