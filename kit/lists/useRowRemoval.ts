import type { Ref } from 'vue'
import { toPage, type PageLoader } from './usePaging'

/**
 * Removes rows from a paged list after they were deleted on the server. After a deletion, the first row of
 * page 3, for example, becomes the last row of page 2, which the list has loaded already. So that this row
 * isn't missed, page 2 is loaded again together with page 3.
 *
 * @param loadPage loads a page from the server
 */
export function useRowRemoval<Row extends { id: string }>(
  rows: Ref<Row[]>,
  loadPage: PageLoader<Row>,
) {
  const removedIds = new Set<string>()
  /** Whether rows were removed since the last page was loaded. */
  let hasGap = false

  function removeRow(id: string) {
    removedIds.add(id)
    hasGap = true
    rows.value = rows.value.filter((row) => row.id !== id)
  }

  const load: PageLoader<Row> = async (pageNumber, pageSize) => {
    const mustFillGap = hasGap && pageNumber > 1
    hasGap = false
    const previousPage = mustFillGap ? await loadPage(pageNumber - 1, pageSize) : []
    const page = await loadPage(pageNumber, pageSize)
    if (!previousPage || !page) {
      hasGap ||= mustFillGap
      return
    }
    const { rows: newRows, hasMore } = toPage(page, pageSize)
    const shownIds = pageNumber > 1 ? rows.value.map(({ id }) => id) : []
    const excludedIds = new Set([...removedIds, ...shownIds])
    const candidates = [...toPage(previousPage, pageSize).rows, ...newRows]
    return { rows: candidates.filter(({ id }) => !excludedIds.has(id)), hasMore }
  }

  return {
    /** Page loader for the list, to use instead of `loadPage`. */
    load,
    /** Removes a row from the list. Call it when the server has deleted it. */
    removeRow,
  }
}
