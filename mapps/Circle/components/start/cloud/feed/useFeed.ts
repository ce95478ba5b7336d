import { shallowRef } from 'vue'
import { listOf, createPageLoader } from 'kit/api/responses'
import { toPage, type PageLoader } from 'kit/lists/usePaging'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { files, lives, posts } from '#ahead'
import type { LiveItem } from '#api/lives'
import type { Post } from '#api/posts'
import { usePublished } from '#components/post/published'
import { CARDS, LIVES, SLIDES } from '#startPage'
import {
  cardsOf,
  dealCards,
  INSERTIONS,
  insertCards,
  type InsertionCard,
  type InsertionName,
  type Recommended,
} from './insertion'
import { loadSlides, type Slide } from './slides'

/** What turns above the posts, one show to a column. */
interface Shows {
  slides: Slide[]
  lives: LiveItem[]
}

/** A show that came when the posts stood already, and follows them. */
export type LateShow = { type: 'late' } & Partial<Shows>

export type FeedRow = Post | InsertionCard | LateShow

export const isLate = (row: object): row is LateShow => (row as Partial<LateShow>).type === 'late'

async function loadRecommended(file: string) {
  const [found] = await files.fetch<{ mediaList?: Recommended[]; list?: Recommended[] }>(file)
  return found && (found.mediaList ?? found.list ?? [])
}

const aSecond = () => new Promise<void>((over) => setTimeout(over, 1000))

/**
 * The posts of all circles, with what stands among them. All is asked for at once.
 *
 * @param refresh has the list begin again
 */
export function useFeed(refresh: () => unknown) {
  const loadPosts = usePublished(refresh)(createPageLoader(posts.fetch))
  const rows = shallowRef<FeedRow[]>([])

  /** Heads the two columns. */
  const heads = shallowRef<Shows>({ slides: [], lives: [] })
  /** What has come so far, where it waits for the posts. */
  const arrived = { ...heads.value }
  /** Which shows have their place; before the posts are here, nothing has. */
  let placed: Record<keyof Shows, boolean> | undefined

  const recommended: Record<InsertionName, Recommended[]> = {
    记者发现: [],
    节目推荐: [],
    圈友发现: [],
  }
  const deal = dealCards()

  function take<Name extends keyof Shows>(name: Name, show: Shows[Name]) {
    arrived[name] = show
    if (!show.length || !placed || placed[name]) return
    placed[name] = true
    rows.value.push({ type: 'late', [name]: show })
  }

  async function loadShow<Name extends keyof Shows>(
    name: Name,
    request: Promise<Shows[Name] | undefined>,
  ) {
    const show = await request
    if (show) take(name, show)
    return !!show
  }

  async function loadCards(name: InsertionName) {
    const entries = await loadRecommended(CARDS[name])
    // If editors empty a file, its cards stay as they were.
    if (entries?.length) recommended[name] = entries
    return !!entries
  }

  /** Loads the shows and cards. Returns `undefined` if some of them failed. */
  async function loadInsertions() {
    const results = await Promise.all([
      loadShow('slides', loadSlides(SLIDES)),
      loadShow('lives', listOf(lives.fetch(LIVES))),
      ...INSERTIONS.map(loadCards),
    ])
    return results.every(Boolean) || undefined
  }

  let insertions: Promise<true | undefined>
  const { refresh: refreshInsertions } = retryInBackground(
    useLoad(() => {
      insertions = loadInsertions()
      return insertions
    }),
  )
  let isFirstLoad = true

  const load: PageLoader<FeedRow> = async (page, size) => {
    const asked = loadPosts(page, size)
    if (page === 1 && !isFirstLoad) refreshInsertions()
    isFirstLoad = false
    const found = await asked
    if (!found) return
    if (page === 1) {
      // Nothing that is placed moves: what comes later than this goes below.
      await Promise.race([insertions, aSecond()])
      heads.value = { ...arrived }
      placed = { slides: !!arrived.slides.length, lives: !!arrived.lives.length }
    }
    const { rows: fresh, hasMore } = toPage(found, size)
    return { rows: insertCards(fresh, deal(page, cardsOf(recommended))), hasMore }
  }

  return { rows, heads, load }
}
