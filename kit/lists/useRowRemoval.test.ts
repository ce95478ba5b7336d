/*
 * Checks that a paged list stays complete and in order when rows are deleted between or during
 * page loads. The fake server cuts its pages from the rows it has left, so each deletion moves the
 * later rows forward. Comparing the joined ids reveals gaps, duplicates and wrong order alike.
 */
import { expect, test } from 'vitest'
import { ref } from 'vue'
import { useRowRemoval } from './useRowRemoval'

interface Row {
  id: string
}

/** A list with pages of three rows, and a server that has `length` rows. */
function openList(length: number) {
  let serverRows: Row[] = Array.from({ length }, (_, index) => ({ id: `${index + 1}` }))
  let isOffline = false
  const rows = ref<Row[]>([])
  // The slice is taken as soon as a load starts, so a later deletion doesn't change that response.
  const { load, removeRow } = useRowRemoval(rows, async (page, size) =>
    isOffline ? undefined : serverRows.slice((page - 1) * size, page * size),
  )
  function deleteOnServer(id: string) {
    serverRows = serverRows.filter((row) => row.id !== id)
  }
  return {
    ids: () => rows.value.map(({ id }) => id).join(' '),
    setOffline(value: boolean) {
      isOffline = value
    },
    /** Loads a page into the list. Returns `hasMore`. */
    async loadPage(pageNumber: number) {
      const page = await load(pageNumber, 3)
      if (!page || Array.isArray(page)) return
      rows.value = [...(pageNumber > 1 ? rows.value : []), ...page.rows]
      return page.hasMore
    },
    deleteRow(id: string) {
      deleteOnServer(id)
      removeRow(id)
    },
    deleteOnServer,
    removeRow,
  }
}

test('no row is skipped after others were deleted, even if the next page fails once', async () => {
  const list = openList(8)
  await list.loadPage(1)
  list.deleteRow('1')
  list.deleteRow('3')
  list.setOffline(true)
  await list.loadPage(2)
  list.setOffline(false)
  // The failed load must not forget the gap: page 2 is now 6 7 8, and 4 5 come from loading page 1
  // again.
  expect(await list.loadPage(2)).toBe(true)
  expect(list.ids()).toBe('2 4 5 6 7 8')
  expect(await list.loadPage(3)).toBe(false)
  expect(list.ids()).toBe('2 4 5 6 7 8')
})

test('no row is skipped after more rows were deleted than a page has', async () => {
  const list = openList(12)
  for (const pageNumber of [1, 2, 3]) await list.loadPage(pageNumber)
  for (const id of ['1', '2', '4', '5', '6']) list.deleteRow(id)
  // The server's pages are now 3 7 8, 9 10 11 and 12. Page 4 is empty, and loading back ends at
  // page 2, as the list has row 9.
  await list.loadPage(4)
  expect(list.ids()).toBe('3 7 8 9 10 11 12')
})

test('no row is skipped if the response to a deletion arrives while the next page loads', async () => {
  const list = openList(8)
  await list.loadPage(1)
  list.deleteOnServer('1')
  const nextPage = list.loadPage(2)
  // The response with 5 6 7 is already fixed, but `load` hasn't resumed yet. It then sees the new
  // gap and finds row 4 on page 1.
  list.removeRow('1')
  await nextPage
  expect(list.ids()).toBe('2 3 4 5 6 7')
})

test('a row that is deleted while the list reloads does not come back', async () => {
  const list = openList(4)
  await list.loadPage(1)
  const reload = list.loadPage(1)
  list.deleteRow('2')
  await reload
  expect(list.ids()).toBe('1 3')
  await list.loadPage(2)
  expect(list.ids()).toBe('1 3 4')
})
