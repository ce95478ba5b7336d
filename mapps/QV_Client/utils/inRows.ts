import type { PageLoader } from 'kit/widgets/paging'

/** Turns a list's pages into pages of rows. What fills no row waits for the page that follows. */
export function inRows<Video>(load: PageLoader<Video>, across: number): PageLoader<Video[]> {
  const waiting: Video[][] = []
  return async (page, size) => {
    const answer = await load(page, size)
    if (!answer) return
    const { rows: videos, more } = Array.isArray(answer)
      ? { rows: answer, more: answer.length >= size }
      : answer
    const all = [...(waiting[page - 1] ?? []), ...videos]
    waiting[page] = more ? all.splice(all.length - (all.length % across)) : []
    const rows = all.flatMap((_, at) => (at % across ? [] : [all.slice(at, at + across)]))
    return { rows, more }
  }
}
