import type { PageLoader } from 'kit/widgets/paging'
import type { NewsRecord } from '#api/news'
import { isUpright } from '#content'

/** Heights in a column that is 144 wide, where both are whole numbers. */
const UPRIGHT = (144 / 9) * 16
const WIDE = (144 / 16) * 9

/** By what the layouts tell. */
export const heightOf = ({ data }: NewsRecord) => (isUpright(data) ? UPRIGHT : WIDE)

/** Turns pages of videos into pages of rows. What fills no row waits for the page that follows. */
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
