/*
 * Plays a reconnection of the channel against a paged list of stored rows. `tell` starts the
 * loading, messages or new rows may come in before the response, and advancing the fake timers
 * lets requests, retries and the merge run. Stopping the scope at the end removes the listeners,
 * which would otherwise react in the next test.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { passOn } from '#channel/messages'
import { tell } from '#events'
import { useMissedRows } from './useMissedRows'

interface Row {
  msgId: string
  status?: number
}

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

/** Opens a list with the rows `ids`, the newest first. `stored` are the rows on the server. */
function open(ids: string[], stored: Row[]) {
  const rows = ref<Row[]>(ids.map((msgId) => ({ msgId, status: 1 })))
  const loadPage = vi.fn(async (page: number, size: number) =>
    structuredClone(stored.slice(page * size - size, page * size)),
  )
  const scope = effectScope()
  scope.run(() =>
    useMissedRows<Row>({
      createLoader: () => loadPage,
      idOf: ({ msgId }) => msgId,
      getRows: () => rows.value,
      setRows(newRows) {
        rows.value = newRows
      },
    }),
  )
  return { rows, loadPage, getIds: () => rows.value.map(({ msgId }) => msgId), scope }
}

/**
 * Status 2 marks the server's version of a row and 1 the list's own, so the status shows which one
 * won.
 */
const toRows = (...ids: string[]) => ids.map((msgId) => ({ msgId, status: 2 }))

test('after a gap all missed rows appear at their places, even if a request fails at first', async () => {
  const missedIds = Array.from({ length: 45 }, (_, index) => `missed${index}`)
  const { rows, loadPage, getIds, scope } = open(['b', 'a'], toRows(...missedIds, 'b', 'a'))
  loadPage.mockResolvedValueOnce(undefined as never)
  tell('connected', { isAgain: true })
  // The known ids were taken at `tell`, so this row, which is on page 2, doesn't end the loading
  // early.
  rows.value = [{ msgId: 'missed20' }, ...rows.value] // the channel repeats what is public
  await vi.advanceTimersByTimeAsync(4000)
  expect(getIds()).toEqual([...missedIds, 'b', 'a'])
  expect(rows.value.at(-1)!.status).toBe(2)
  // One failed request, then pages of 20, 20 and 7 rows; `b` is on the third.
  expect(loadPage).toHaveBeenCalledTimes(4)
  scope.stop()
})

test('a response is ignored for rows that a message has changed or deleted meanwhile', async () => {
  const { rows, getIds, scope } = open(['b', 'a'], toRows('deleted', 'b', 'a'))
  tell('connected', { isAgain: true })
  for (const msgId of ['deleted', 'b']) {
    passOn({ msgType: 'comment', operate: 1, data: { msgId }, ts: 1 })
  }
  await vi.advanceTimersByTimeAsync(0)
  expect(getIds()).toEqual(['b', 'a'])
  // `b` keeps its 1, as a message touched it after the request began; `a` takes the server's 2.
  expect(rows.value.map(({ status }) => status)).toEqual([1, 2])
  scope.stop()
})
