import { shallowRef } from 'vue'
import { listOf, type ListAnswer } from 'kit/answer'
import { getJsonData } from '#api/page'
import type { InsertSettings } from '#assembly'

/** Something that stands among a list's records: pictures or lives, by the number in `type`. */
export interface Insert {
  type: 'carousel' | 'live'
  data: object[]
  isEnhanced: true
}

interface Placed extends Insert {
  /** Among the first page's entries, from 0. */
  position: number
}

/** The list that is published under an address; nothing when it is empty or can't be had. */
async function fetchEnhancerData(url: string) {
  const list = await listOf(getJsonData<ListAnswer<object>>(url))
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
    url ? { type, url, position: Math.max((Number(sort) || 1) - 1, 0) } : [],
  )
}

/** Puts inserts in their places, each counted after those before it, but not beyond the first page. */
export function withInserts<Row extends object>(rows: Row[], inserts: Placed[], pageSize: number) {
  const entries: (Row | Insert)[] = [...rows]
  inserts.forEach((insert, earlier) => {
    const end = Math.min(rows.length, pageSize) + earlier
    entries.splice(Math.min(insert.position, end), 0, insert)
  })
  return entries
}

/** What stands among a block's records, asked for anew with them. */
export function useInserts(settings: () => InsertSettings | undefined) {
  const inserts = shallowRef<Placed[]>([])
  let question = 0

  async function load() {
    const mine = ++question
    const found = await Promise.all(
      buildDataEnhancers(settings()).map(async ({ type, url, position }) => {
        const data = await fetchEnhancerData(url)
        return data ? [{ type, data, position, isEnhanced: true as const }] : []
      }),
    )
    if (mine === question) inserts.value = found.flat().sort((a, b) => a.position - b.position)
  }

  return { inserts, load }
}
