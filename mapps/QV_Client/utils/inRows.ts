import { toPage, type PageLoader } from 'kit/lists/usePaging'

/** Turns a list's pages into pages of rows. What fills no row waits for the page that follows. */
export function inRows<Item>(load: PageLoader<Item>, across: number): PageLoader<Item[]> {
  const waiting: Item[][] = []
  return async (page, size) => {
    const answer = await load(page, size)
    if (!answer) return
    const { rows: items, hasMore } = toPage(answer, size)
    const all = [...(waiting[page - 1] ?? []), ...items]
    waiting[page] = hasMore ? all.splice(all.length - (all.length % across)) : []
    const rows = all.flatMap((_, at) => (at % across ? [] : [all.slice(at, at + across)]))
    return { rows, hasMore }
  }
}
