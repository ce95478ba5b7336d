import { ref } from 'vue'
import { rowsOf } from '#api/answer'
import { getContentListByPosition } from '#api/mp'
import type { NewsRecord } from '#api/news'
import { last7DaysRange } from '#utils/days'

const HOTTEST = 2
const NEWEST = 1

/** A page of what media accounts published in the last week. */
async function loadWeek(
  query: Omit<Parameters<typeof getContentListByPosition>[0], 'startTime' | 'endTime'>,
) {
  const [answer] = await getContentListByPosition({ ...last7DaysRange(true), ...query })
  const rows = rowsOf(answer)
  const { pageNum, pageSize } = query
  return rows && { rows, more: pageNum * pageSize < (answer?.total ?? 0) }
}

export const loadHottest = (pageNum: number, pageSize: number) =>
  loadWeek({ pageNum, pageSize, sortType: HOTTEST })

export interface Recommended {
  post: NewsRecord
  /** From where the reader is. */
  isLocal: boolean
}

const MOST_LOCAL = 3

/** What is recommended to the reader: the hottest of their own area, then the newest from everywhere. */
export function useRecommended(areaOf: () => string) {
  const rows = ref<Recommended[]>([])
  const localRows = () => rows.value.filter(({ isLocal }) => isLocal)

  async function loadLocal(pageSize: number): Promise<Recommended[]> {
    const county = areaOf()
    if (!county) return []
    const page = await loadWeek({ pageNum: 1, pageSize, county, sortType: HOTTEST })
    return (page?.rows ?? []).slice(0, MOST_LOCAL).map((post) => ({ post, isLocal: true }))
  }

  /** An area of which nothing is known leaves the newest. */
  async function load(pageNum: number, pageSize: number) {
    const isFirst = pageNum === 1
    const [local, page] = await Promise.all([
      isFirst ? loadLocal(pageSize) : localRows(),
      loadWeek({ pageNum, pageSize, sortType: NEWEST }),
    ])
    if (!page) return
    const known = new Set(local.map(({ post }) => post.id))
    const others = page.rows
      .filter(({ id }) => !known.has(id))
      .map((post) => ({ post, isLocal: false }))
    return { rows: isFirst ? [...local, ...others] : others, more: page.more }
  }

  return { rows, load }
}

/** How many posts stand before the recommended accounts: those of the reader's area, else three. */
export const countBeforeAccounts = (rows: Recommended[]) =>
  rows.filter(({ isLocal }) => isLocal).length || Math.min(rows.length, 3)
