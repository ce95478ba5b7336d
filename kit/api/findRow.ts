import { toPage } from '../lists/usePaging'
import { createPageLoader, type ListEndpoint } from './responses'

const PAGE_SIZE = 20

/**
 * Searches a list on the server, page by page. Returns the first row for which `isMatch` is true, `null` if
 * there is none, or `undefined` if a request failed.
 */
export async function findRow<Row, Query extends object>(
  fetchPage: ListEndpoint<Row, Query>,
  query: Query,
  isMatch: (row: Row) => boolean,
): Promise<Row | null | undefined> {
  const loadPage = createPageLoader(fetchPage, { query: () => query })
  for (let pageNum = 1; ; pageNum++) {
    const page = await loadPage(pageNum, PAGE_SIZE)
    if (!page) return
    const { rows, hasMore } = toPage(page, PAGE_SIZE)
    const match = rows.find(isMatch)
    if (match || !hasMore) return match ?? null
  }
}
