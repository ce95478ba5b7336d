import type { Ref } from 'vue'
import { toPage, type PageLoader } from './usePaging'

/** A paged list from which rows are deleted, on the server too: the others move up into pages before. */
export function useRemoval<Row extends { id: string }>(rows: Ref<Row[]>, ask: PageLoader<Row>) {
  const removed = new Set<string>()
  let hasGap = false

  function remove(id: string) {
    removed.add(id)
    hasGap = true
    rows.value = rows.value.filter((row) => row.id !== id)
  }

  /** Brings those that moved up along with the page that follows. */
  const load: PageLoader<Row> = async (number, size) => {
    const fillsGap = hasGap && number > 1
    hasGap = false
    const before = fillsGap ? await ask(number - 1, size) : []
    const answer = await ask(number, size)
    if (!before || !answer) {
      hasGap ||= fillsGap
      return
    }
    const { rows: fresh, hasMore } = toPage(answer, size)
    const known = new Set([...removed, ...(number > 1 ? rows.value.map(({ id }) => id) : [])])
    const all = [...toPage(before, size).rows, ...fresh]
    return { rows: all.filter(({ id }) => !known.has(id)), hasMore }
  }

  return { load, remove }
}
