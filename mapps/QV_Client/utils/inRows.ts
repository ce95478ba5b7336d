import { toPage, withoutShownRows, type PageLoader } from 'kit/lists/usePaging'

/**
 * Converts the pages of a list into pages of rows with `across` items each. Items that don't fill a row are
 * kept for the next page. Items that were on an earlier page are left out.
 */
export function inRows<Item extends object>(
  load: PageLoader<Item>,
  across: number,
): PageLoader<Item[]> {
  /** Items of each loaded page. */
  const loadedItems: Item[][] = []
  /** For each page, the items of the pages before it that didn't fill a row. */
  const remainingItems: Item[][] = []
  return async (page, size) => {
    const response = await load(page, size)
    if (!response) return
    const { rows: items, hasMore } = toPage(response, size)
    const newItems = withoutShownRows(items, loadedItems.slice(0, page - 1).flat())
    loadedItems[page - 1] = newItems
    const all = [...(remainingItems[page - 1] ?? []), ...newItems]
    remainingItems[page] = hasMore ? all.splice(all.length - (all.length % across)) : []
    const rows = all.flatMap((_, index) =>
      index % across ? [] : [all.slice(index, index + across)],
    )
    return { rows, hasMore }
  }
}
