import { ref } from 'vue'
import { listOf, createPageLoader, type PageQuery } from 'kit/api/responses'
import { toPage } from 'kit/lists/usePaging'
import { getContentListByPosition } from '#api/hot'
import type { NewsRecord } from '#api/news'
import { last7DaysRange } from '#utils/days'

const HOTTEST = 2
const NEWEST = 1

interface WeekQuery {
  sortType: typeof HOTTEST | typeof NEWEST
  county?: string
}

/** What media accounts published in the last week. */
const getWeek = (query: WeekQuery & PageQuery) =>
  getContentListByPosition({ ...last7DaysRange(true), ...query })

const loadWeek = (sortType: WeekQuery['sortType']) =>
  createPageLoader(getWeek, { query: () => ({ sortType }) })

export const loadHottest = loadWeek(HOTTEST)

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
    const hottest = await listOf(getWeek({ pageNum: 1, pageSize, county, sortType: HOTTEST }))
    return (hottest ?? []).slice(0, MOST_LOCAL).map((post) => ({ post, isLocal: true }))
  }

  const loadNewest = loadWeek(NEWEST)
  /** An area of which nothing is known leaves the newest. */
  async function load(pageNum: number, pageSize: number) {
    const isFirst = pageNum === 1
    const [local, newest] = await Promise.all([
      isFirst ? loadLocal(pageSize) : localRows(),
      loadNewest(pageNum, pageSize),
    ])
    if (!newest) return
    const page = toPage(newest, pageSize)
    const known = new Set(local.map(({ post }) => post.id))
    const others = page.rows
      .filter(({ id }) => !known.has(id))
      .map((post) => ({ post, isLocal: false }))
    return { rows: isFirst ? [...local, ...others] : others, hasMore: page.hasMore }
  }

  return { rows, load }
}

/** How many posts stand before the recommended accounts: those of the reader's area, else three. */
export const countBeforeAccounts = (rows: Recommended[]) =>
  rows.filter(({ isLocal }) => isLocal).length || Math.min(rows.length, 3)
