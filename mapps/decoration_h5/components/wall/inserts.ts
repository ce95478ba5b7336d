import { listOf, type ListResponse } from 'kit/api/responses'
import { toPage, type PageLoader } from 'kit/lists/usePaging'
import { getJsonData } from '#api/page'
import type { InsertSettings } from '#assembly'
import { useBottomList } from '#bottomList'
import { useRepeatedLoad } from '#components/page/blockLoad'

/** Something that stands among a list's records: pictures or lives, by the number in `type`. */
export interface Insert {
  type: 'carousel' | 'live'
  data: object[]
  isEnhanced: true
}

/** The list that is published under an address; nothing when it is empty or can't be had. */
async function fetchEnhancerData(url: string) {
  const list = await listOf(getJsonData<ListResponse<object>>(url))
  return Array.isArray(list) && list.length ? list : undefined
}

/** What an operator wants to stand in a list, and where. */
export function buildDataEnhancers(settings: InsertSettings = {}) {
  const { showCarousel, carouselAddress, carouselSort } = settings
  const { showLive, liveAddress, liveSort } = settings
  return [
    { type: 'carousel' as const, url: showCarousel ? carouselAddress : '', sort: carouselSort },
    { type: 'live' as const, url: showLive ? liveAddress : '', sort: liveSort },
  ].flatMap(({ type, url, sort }) =>
    url ? { type, url, position: Math.max((sort || 1) - 1, 0) } : [],
  )
}

/** Milliseconds for which a first page that has come waits for what is to stand among its records. */
const PATIENCE = 800

/**
 * Has a list's first page bring what an operator wants to stand among its records, by which walls know it.
 *
 * @param join puts what comes later below all that is shown: no card moves under a finger
 */
export function withInserts<Row extends object>(
  load: PageLoader<Row>,
  settings: InsertSettings | undefined,
  join: (late: Row) => void,
): PageLoader<Row> {
  const wanted = buildDataEnhancers(settings)
  if (!wanted.length) return load
  const repeatLoad = useRepeatedLoad()
  let question = 0

  return async (number, size) => {
    if (number > 1) return load(number, size)
    const mine = ++question
    let isShown = false
    const found: { insert: Row; position: number }[] = []
    const asked = wanted.map(async ({ type, url, position }) => {
      const data = await repeatLoad(async () =>
        mine === question ? fetchEnhancerData(url) : undefined,
      )
      if (!data) return
      const insert = { type, data, isEnhanced: true } satisfies Insert as object as Row
      if (!isShown) found.push({ insert, position })
      else if (mine === question) join(insert)
    })

    const page = await load(1, size)
    if (!page) return
    await Promise.race([Promise.all(asked), new Promise((go) => setTimeout(go, PATIENCE))])
    isShown = true
    const { rows, hasMore } = toPage(page, size)
    const entries = [...rows]
    found.sort((a, b) => a.position - b.position)
    for (const { insert, position } of found) entries.splice(position, 0, insert)
    return { rows: entries, hasMore }
  }
}

/** A block's list with what stands among its records. */
export function useInsertList<Row extends object>(
  load: PageLoader<Row>,
  settings?: InsertSettings,
  pageSize?: number,
) {
  const list = useBottomList<Row>(withInserts(load, settings, join), pageSize)
  function join(late: Row): void {
    list.rows.value = [...list.rows.value, late]
  }
  return list
}
