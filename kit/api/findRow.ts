import { pageOf } from '../lists/usePaging'
import { pagesOf, type ListCall } from './responses'

const SIZE = 20

/**
 * An entry of a list, looked for page by page: null when it isn't there, nothing when that can't be had.
 */
export async function findRow<Row, Query extends object>(
  call: ListCall<Row, Query>,
  query: Query,
  isIt: (row: Row) => boolean,
): Promise<Row | null | undefined> {
  const load = pagesOf(call, { query: () => query })
  for (let number = 1; ; number++) {
    const answer = await load(number, SIZE)
    if (!answer) return
    const { rows, more } = pageOf(answer, SIZE)
    const found = rows.find(isIt)
    if (found || !more) return found ?? null
  }
}
