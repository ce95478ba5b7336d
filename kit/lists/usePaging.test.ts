/*
 * Runs `usePaging` without a server: every call of `load` is recorded in `requests` and stays
 * pending until the test responds to it, so responses can arrive late, out of order or not at all.
 * Indexes into `requests` follow the order of sending, while `page` tells what was asked for. The
 * page size is 2, so two rows make a full page, and a response of `undefined` stands for a failed
 * request.
 */
import { expect, test } from 'vitest'
import { effectScope, ref } from 'vue'
import { usePaging, type Page } from './usePaging'

interface Row {
  id: number
}

const createRows = (...ids: number[]) => ids.map((id) => ({ id }))

/** Creates a list whose requests wait until the test responds to them. */
function openList(options = {}) {
  const requests: { page: number; respond: (page?: Page<Row>) => Promise<void> }[] = []
  const rows = ref<Row[]>([])
  const load = (page: number) =>
    new Promise<Page<Row> | undefined>((resolve) => {
      requests.push({
        page,
        async respond(response) {
          resolve(response)
          // Resolving the promise isn't enough, because `usePaging` handles the response in later
          // microtasks. The timeout ends after them, so the test sees the new rows and state.
          await new Promise((done) => setTimeout(done))
        },
      })
    })
  // `usePaging` calls `onScopeDispose`, which needs an active effect scope when there is no
  // component.
  const paging = effectScope().run(() => usePaging({ rows, load, pageSize: () => 2, ...options }))!
  const ids = () => rows.value.map(({ id }) => id)
  return { ...paging, rows, requests, ids }
}

test.each<[string, Page<Row>, string]>([
  ['a full page', createRows(1, 2), 'hasMore'],
  ['a short page', createRows(1), 'finished'],
  ['a short page with hasMore', { rows: createRows(1), hasMore: true }, 'hasMore'],
  ['a full page without hasMore', { rows: createRows(1, 2), hasMore: false }, 'finished'],
])('the state after %s', async (_, page, state) => {
  const list = openList()
  list.reload()
  await list.requests[0]!.respond(page)
  expect(list.state.value).toBe(state)
})

test('reload ignores responses to earlier requests', async () => {
  const list = openList()
  list.reload()
  await list.requests[0]!.respond(createRows(1, 2))
  list.loadNextPage()
  list.reload()
  expect(list.ids()).toEqual([])
  await list.requests[2]!.respond(createRows(8, 9))
  // This is page 2 from before the reload. If it were still accepted, 3 and 4 would be appended to
  // the new rows.
  await list.requests[1]!.respond(createRows(3, 4))
  expect(list.ids()).toEqual([8, 9])

  list.loadNextPage()
  expect(list.requests.map(({ page }) => page)).toEqual([1, 2, 1, 2])
})

test('the state is failed after page 1 failed, even if a row was added in the meantime', async () => {
  const list = openList()
  list.reload()
  // A filled list could make this look like a failed refresh. But page 1 is above the last loaded
  // page, which is 0 after `reload`, so the state must be `failed`.
  list.rows.value = createRows(9)
  await list.requests[0]!.respond()
  expect(list.state.value).toBe('failed')
})

test('loadNextPage requests a failed page again, and one page at a time', async () => {
  const list = openList()
  list.reload()
  await list.requests[0]!.respond(createRows(1, 2))
  list.loadNextPage()
  list.loadNextPage()
  await list.requests[1]!.respond(undefined)
  expect(list.state.value).toBe('failed')

  list.loadNextPage()
  await list.requests[2]!.respond(createRows(3))
  expect(list.requests.map(({ page }) => page)).toEqual([1, 2, 2])
  expect(list.ids()).toEqual([1, 2, 3])
})

test('a failed refresh keeps the rows, and the next page can still be loaded', async () => {
  const list = openList()
  list.reload()
  await list.requests[0]!.respond(createRows(1, 2))
  list.loadNextPage()
  // Interrupts the request for page 2, which is never answered. The failure must turn `loading`
  // back into `hasMore`, or `loadNextPage` would do nothing below.
  list.refresh()
  await list.requests[2]!.respond(undefined)
  expect(list.ids()).toEqual([1, 2])
  expect(document.body.textContent).toContain('刷新失败')

  list.loadNextPage()
  expect(list.requests[3]!.page).toBe(2)
})

test('rows that new ones have pushed to the next page appear once, and contents of other types stay', async () => {
  const rowsOf = (...ids: string[]) =>
    ids.map((id) => ({ id: Number(id.slice(1)), contentType: id[0] }))
  const list = openList()
  list.reload()
  await list.requests[0]!.respond(rowsOf('a1', 'a2'))
  list.loadNextPage()
  // Both rows have the id 2, but only a2 is already shown: the content type is part of the
  // comparison.
  await list.requests[1]!.respond(rowsOf('a2', 'b2'))
  expect(list.rows.value).toEqual(rowsOf('a1', 'a2', 'b2'))

  list.refresh()
  await list.requests[2]!.respond(rowsOf('a2', 'b2'))
  expect(list.rows.value).toEqual(rowsOf('a2', 'b2'))
})

test.each([
  ['empty pages', []],
  ['the same page', createRows(1, 2)],
])('a server that sends %s again and again gets only a few requests', async (_, response) => {
  const list = openList()
  list.reload()
  await list.requests[0]!.respond(createRows(1, 2))
  // Pages 2 to 6 bring no new rows, and the fifth of them ends the list after six requests in all.
  // The limit in the loop keeps a regression from running forever.
  while (list.state.value === 'hasMore') {
    list.loadNextPage()
    await list.requests.at(-1)!.respond({ rows: response, hasMore: true })
    expect(list.requests.length).toBeLessThan(10)
  }
  expect(list.state.value).toBe('finished')
  expect(list.ids()).toEqual([1, 2])
})

test('retry during a refresh requests page 1 again', async () => {
  const list = openList()
  list.reload()
  await list.requests[0]!.respond(createRows(1, 2))
  list.refresh()
  // Repeats the pending request for page 1 instead of asking for page 2.
  list.retry()
  expect(list.requests.map(({ page }) => page)).toEqual([1, 1, 1])
})

test('keepAddedRows puts page 1 after added rows; allowNextPage loads removed rows again', async () => {
  const list = openList({ keepAddedRows: true })
  list.reload()
  list.rows.value = createRows(9)
  await list.requests[0]!.respond(createRows(1))
  expect(list.ids()).toEqual([9, 1])
  list.refresh()
  await list.requests[1]!.respond(createRows(2))
  expect(list.ids()).toEqual([9, 2])

  // The short page 1 has finished the list, and removing a row doesn't change that state, so
  // `loadNextPage` sends nothing until `allowNextPage` is called.
  list.rows.value = createRows(9)
  list.loadNextPage()
  expect(list.requests).toHaveLength(2)
  list.allowNextPage()
  list.loadNextPage()
  expect(list.requests).toHaveLength(3)
})
