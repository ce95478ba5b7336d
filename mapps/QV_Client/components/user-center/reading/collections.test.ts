/*
 * Runs `useCollections` against a small server that is an array, so that removals, additions and
 * lost answers can fall between or into the loads of pages. `collect` fills the server, loads the
 * first page of five and hands out what the tests steer with. Its `load` does the part of the
 * paging list: page 1 replaces the rows, and later ones are appended. The tests then compare the
 * ids that are shown.
 */
import { expect, test, vi } from 'vitest'
import { ref } from 'vue'
import type { Page } from 'kit/lists/usePaging'
import type { CollectionItem } from '#api/user'
import { useCollections } from './collections'

const done = { status: '200' }

/** A server with so many collected contents, and a list of their first page. */
async function collect(count: number) {
  // Ids are the positions at the start, so a skipped or doubled row shows as a gap or a repeat in
  // `shown()`.
  let kept = Array.from({ length: count }, (_, id): CollectionItem => ({
    id: `${id}`,
    contentType: 1,
  }))
  const list = vi.fn(async (page: number, size: number) => {
    // Cut out before the wait below: a removal that happens meanwhile leaves this answer stale.
    const found = kept.slice((page - 1) * size, page * size)
    const answer = { ...done, ...(found.length && { list: found }) } // an empty one may be missing
    await Promise.resolve()
    return [answer, undefined] as const
  })
  const cancel = vi.fn(async ({ id }: CollectionItem) => {
    kept = kept.filter((item) => item.id !== id)
    return [done, undefined] as const
  })
  const rows = ref<CollectionItem[]>([])
  const source = { list, cancel } as never
  const collections = useCollections(rows, source)
  const load = async (page: number) => {
    const answer = (await collections.load(page, 5)) as Exclude<Page<CollectionItem>, unknown[]>
    rows.value = page === 1 ? answer.rows : [...rows.value, ...answer.rows]
    return answer.hasMore
  }
  await load(1)
  const shown = () => rows.value.map(({ id }) => Number(id))
  function add(ids: string[]) {
    kept = [...ids.map((id) => ({ id, contentType: 1 })), ...kept]
  }
  return { ...collections, rows, load, shown, add, cancel }
}

test('no row is skipped after some were removed, also while the next ones load', async () => {
  const { remove, rows, load, shown } = await collect(12)
  remove(rows.value[1]!)
  remove(rows.value[3]!)
  await load(2)
  expect(shown()).toEqual([0, 2, 4, 5, 6])

  // The removal comes while this load is under way, so the loader sees other `removals` than it
  // began with and starts over. Four known rows then lead to page 1 again, which brings 7.
  const next = load(3)
  remove(rows.value[0]!)
  await next
  while (await load(4));
  expect(shown()).toEqual([2, 4, 5, 6, 7, 8, 9, 10, 11])
})

test('a list that ends with a full page, or has nothing, is no failure', async () => {
  expect((await collect(0)).shown()).toEqual([])
  const { load, shown } = await collect(10)
  while (await load(2));
  expect(shown()).toHaveLength(10)
})

test('what was collected elsewhere meanwhile neither doubles rows nor stops the list', async () => {
  const { load, shown, add } = await collect(8)
  add(['100', '101', '102', '103', '104'])
  // The five new ones push 0 to 4 onto page 2, where nothing is fresh; the loader goes on to page
  // 3 by itself and finds 5, 6 and 7.
  expect(await load(2)).toBe(false)
  expect(shown()).toEqual([0, 1, 2, 3, 4, 5, 6, 7])
})

test('a removal whose answer was lost hides no row', async () => {
  const { remove, rows, load, shown, cancel } = await collect(12)
  // Taken before the mock is replaced, or the new one would call itself.
  const removeThere = cancel.getMockImplementation()!
  cancel.mockImplementation(async (item) => {
    await removeThere(item)
    return [undefined, {}] as never
  })
  for (const row of rows.value.slice(0, 3)) remove(row)
  // The server now starts at 3, so its page 2 holds 8 to 11, all unknown here. In doubt the loader
  // steps back to page 1, meets 3 and 4 again and adds 5, 6 and 7.
  await load(2)
  while (await load(3));
  expect(shown()).toEqual([0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11])
})

test('two taps send one request, and a row that the server keeps stays', async () => {
  const { remove, rows, shown, cancel } = await collect(3)
  cancel.mockResolvedValue([undefined, { status: '500', msg: '操作太频繁' }] as never)
  remove(rows.value[0]!)
  remove(rows.value[0]!)
  // The message tells that the refusal has arrived; before that, unchanged rows would prove
  // nothing.
  await vi.waitFor(() => expect(document.body.textContent).toContain('操作太频繁'))
  expect(cancel).toHaveBeenCalledTimes(1)
  expect(shown()).toEqual([0, 1, 2])
})
