import type { Ref } from 'vue'
import { toPage, type PageLoader } from './usePaging'

/**
 * For a paged list from which rows disappear on the server, e.g. because the user deletes them. The rows after
 * them then move to earlier pages, which the list has loaded already. So that these rows aren't missed, the
 * earlier pages are loaded again together with the next one, back to a page with a row that the list has.
 *
 * @param loadPage loads a page from the server
 * @param getId returns what identifies a row, if that isn't its `id`
 */
export function useRowRemoval<Row extends object>(
  rows: Ref<Row[]>,
  loadPage: PageLoader<Row>,
  getId: (row: Row) => unknown = (row) => (row as { id?: unknown }).id,
) {
  const removedIds = new Set<unknown>()
  /** Whether rows have moved to earlier pages since the last page was loaded. */
  let hasGap = false

  function removeRow(id: unknown) {
    removedIds.add(id)
    hasGap = true
    rows.value = rows.value.filter((row) => getId(row) !== id)
  }

  /** Returns the rows of the page and, unless it has a row of the list, those of the pages before it. */
  async function loadBack(pageNumber: number, pageSize: number): Promise<Row[] | undefined> {
    if (!pageNumber) return []
    const page = await loadPage(pageNumber, pageSize)
    if (!page) return
    const { rows: pageRows } = toPage(page, pageSize)
    const listIds = new Set(rows.value.map(getId))
    if (pageRows.some((row) => listIds.has(getId(row)))) return pageRows
    const earlierRows = await loadBack(pageNumber - 1, pageSize)
    return earlierRows && [...earlierRows, ...pageRows]
  }

  const load: PageLoader<Row> = async (pageNumber, pageSize) => {
    const hadGap = hasGap
    hasGap = false
    const page = await loadPage(pageNumber, pageSize)
    // `hasGap` may be true again: the server may have removed rows before it sent this page.
    const mustFillGap = (hadGap || hasGap) && pageNumber > 1
    const movedRows = page && mustFillGap ? await loadBack(pageNumber - 1, pageSize) : []
    if (!movedRows || !page) {
      hasGap ||= mustFillGap
      return
    }
    const { rows: newRows, hasMore } = toPage(page, pageSize)
    const newIds = new Set(newRows.map(getId))
    const shownIds = pageNumber > 1 ? rows.value.map(getId) : []
    const excludedIds = new Set([...removedIds, ...shownIds])
    return {
      rows: [...movedRows.filter((row) => !newIds.has(getId(row))), ...newRows].filter(
        (row) => !excludedIds.has(getId(row)),
      ),
      hasMore,
    }
  }

  return {
    /** Page loader for the list, to use instead of `loadPage`. */
    load,
    /** Removes a row from the list. Call it when the server has deleted it. */
    removeRow,
    /** Call it when the server may have removed rows that stay visible, e.g. users who are no longer followed. */
    expectMovedRows() {
      hasGap = true
    },
  }
}
