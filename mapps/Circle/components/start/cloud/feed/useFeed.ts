import { shallowRef } from 'vue'
import { listOf, createPageLoader } from 'kit/api/responses'
import { toPage, type PageLoader } from 'kit/lists/usePaging'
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

  function take<Name extends keyof Shows>(name: Name, show: Shows[Name] = []) {
    arrived[name] = show
    if (!show.length || !placed || placed[name]) return
    placed[name] = true
    rows.value.push({ type: 'late', [name]: show })
  }

  const loadWithin = () =>
    Promise.all([
      loadSlides(SLIDES).then((found) => take('slides', found)),
      listOf(lives.fetch(LIVES)).then((found) => take('lives', found)),
      ...INSERTIONS.map(async (name) => {
        const found = await loadRecommended(CARDS[name])
        // Editors who empty a file leave its cards as they were.
        if (found?.length !== 0) recommended[name] = found ?? []
      }),
    ])

  const load: PageLoader<FeedRow> = async (page, size) => {
    const asked = loadPosts(page, size)
    const within = page === 1 && loadWithin()
    const found = await asked
    if (!found) return
    if (within) {
      // Nothing that is placed moves: what comes later than this goes below.
      await Promise.race([within, aSecond()])
      heads.value = { ...arrived }
      placed = { slides: !!arrived.slides.length, lives: !!arrived.lives.length }
    }
    const { rows: fresh, hasMore } = toPage(found, size)
    return { rows: insertCards(fresh, deal(page, cardsOf(recommended))), hasMore }
  }

  return { rows, heads, load }
}
