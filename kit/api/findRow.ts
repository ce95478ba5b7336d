import { toPage } from '../lists/usePaging'
import { createPageLoader, type ListEndpoint } from './responses'

const SIZE = 20

/**
 * An entry of a list, looked for page by page: null when it isn't there, nothing when that can't be had.
 */
export async function findRow<Row, Query extends object>(
  call: ListEndpoint<Row, Query>,
  query: Query,
  isIt: (row: Row) => boolean,
): Promise<Row | null | undefined> {
  const load = createPageLoader(call, { query: () => query })
  for (let number = 1; ; number++) {
    const answer = await load(number, SIZE)
    if (!answer) return
    const { rows, hasMore } = toPage(answer, SIZE)
    const found = rows.find(isIt)
    if (found || !hasMore) return found ?? null
  }
}
