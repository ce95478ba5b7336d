import { toRaw } from 'vue'
import { onPageShow } from 'kit/pages'
import { pageOf, type PageLoader } from 'kit/widgets/paging'

interface Renewal<Row> {
  load: PageLoader<Row>
  /** Runs when the row has left its page of the list. */
  gone: () => unknown
}

/** What names a row: lists of volunteers have their own word for it. */
const idOf = ({ vtId, id }: { vtId?: string; id?: string }) => vtId || id

/**
 * Asks anew for the row that was tapped last when the reader comes back from what it opened: they may
 * have changed it there.
 */
export function useRenewal<Row extends object>({ load, gone }: Renewal<Row>) {
  /** Which page brought a row. */
  const places = new WeakMap<object, [page: number, size: number]>()
  let tapped: Row | undefined

  async function find(page: number, size: number) {
    const answer = await load(page, size)
    if (!answer) return
    const found = pageOf(answer, size)
    for (const row of found.rows) places.set(toRaw(row), [page, size])
    return found
  }

  onPageShow(async () => {
    const row = tapped
    const place = row && places.get(toRaw(row))
    tapped = undefined
    const page = place && (await find(...place))
    if (!page) return
    const fresh = page.rows.find((one) => idOf(one) === idOf(row))
    if (fresh) Object.assign(row, fresh)
    else gone()
  })

  return { find, tap: (row: Row) => (tapped = row) }
}
