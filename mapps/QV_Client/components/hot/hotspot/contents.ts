import { ref } from 'vue'
import { listOf, createPageLoader, type PageQuery } from 'kit/api/responses'
import { toPage } from 'kit/lists/usePaging'
import { retryInBackground } from 'kit/loading/retryInBackground'
import type { LoadStatus } from 'kit/loading/useLoad'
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

/** Returns the rows whose posts aren't in `others`. */
function withoutPosts(rows: Recommended[], others: Recommended[]) {
  const ids = new Set(others.map(({ post }) => post.id))
  return rows.filter(({ post }) => !ids.has(post.id))
}

/** What is recommended to the reader: the hottest of their own area, then the newest from everywhere. */
export function useRecommended(areaOf: () => string) {
  const rows = ref<Recommended[]>([])
  const localRows = () => rows.value.filter(({ isLocal }) => isLocal)

  const localState = ref<LoadStatus>('ready')
  async function loadLocal(): Promise<Recommended[]> {
    const county = areaOf()
    const query = { pageNum: 1, pageSize: 10, county, sortType: HOTTEST } as const
    const hottest = county ? await listOf(getWeek(query)) : []
    localState.value = hottest ? 'ready' : 'failed'
    return (hottest ?? []).slice(0, MOST_LOCAL).map((post) => ({ post, isLocal: true }))
  }

  /** Adds the posts of the user's area to a list that was loaded without them. */
  async function addLocal() {
    const local = await loadLocal()
    rows.value = [...local, ...withoutPosts(rows.value, local)]
  }
  retryInBackground({ state: localState, refresh: addLocal })

  const loadNewest = loadWeek(NEWEST)
  /** An area of which nothing is known leaves the newest. */
  async function load(pageNum: number, pageSize: number) {
    const isFirst = pageNum === 1
    const [local, newest] = await Promise.all([
      isFirst ? loadLocal() : localRows(),
      loadNewest(pageNum, pageSize),
    ])
    if (!newest) return
    const page = toPage(newest, pageSize)
    const others = withoutPosts(
      page.rows.map((post) => ({ post, isLocal: false })),
      local,
    )
    return { rows: isFirst ? [...local, ...others] : others, hasMore: page.hasMore }
  }

  return { rows, load }
}

/** How many posts stand before the recommended accounts: those of the reader's area, else three. */
export const countBeforeAccounts = (rows: Recommended[]) =>
  rows.filter(({ isLocal }) => isLocal).length || Math.min(rows.length, 3)
