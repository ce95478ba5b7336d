import { shallowRef, type ShallowRef } from 'vue'
import { listOf, pagesOf, type ListAnswer } from 'kit/answer'
import { pageOf, type PageLoader } from 'kit/widgets/paging'
import { CARDS, files, LIVES, lives, posts, SLIDES } from '#ahead'
import { getHotPlateList, type Plate } from '#api/circles'
import type { LiveItem } from '#api/lives'
import type { Post } from '#api/posts'
import { getTopicRankIndex, type Topic } from '#api/topics'
import { usePublished } from '#components/post/published'
import {
  cardsOf,
  INSERTIONS,
  insertCards,
  type InsertionCard,
  type InsertionName,
  type Recommended,
} from './insertion'

export type FeedRow = Post | InsertionCard

/** A picture that leads somewhere, for as long as the editors want it. */
export interface Slide {
  pic: string
  linkUrl: string
  /** 1 is shown. */
  status: number
  beginTime: number
  endTime: number
}

async function loadSlides(file: string) {
  const slides = await listOf(files.take<ListAnswer<Slide>>(file))
  const now = Date.now()
  return slides?.filter(
    ({ status, beginTime, endTime }) => status === 1 && beginTime <= now && now <= endTime,
  )
}

async function loadRecommended(file: string) {
  const [found] = await files.take<{ mediaList?: Recommended[]; list?: Recommended[] }>(file)
  return found && (found.mediaList ?? found.list ?? [])
}

/** Takes in a list when it comes. One that can't be had leaves what was there. */
async function fill<Row>(place: ShallowRef<Row[] | undefined>, list: Promise<Row[] | undefined>) {
  place.value = (await list) ?? place.value ?? []
}

const aSecond = () => new Promise<void>((over) => setTimeout(over, 1000))

/**
 * The posts of all circles, with what stands above and among them. All is asked for at once.
 *
 * @param refresh has the list begin again
 */
export function useFeed(refresh: () => unknown) {
  const loadPosts = usePublished(refresh)(pagesOf(posts.take))
  const circles = shallowRef<Plate[]>()
  const topics = shallowRef<Topic[]>()
  const slides = shallowRef<Slide[]>()

  /** Heads the two columns. */
  const heads = shallowRef({ slides: [] as Slide[], lives: [] as LiveItem[] })
  let cards: InsertionCard[] = []

  /** What has come so far for the columns, where it waits for the posts. */
  const arrived = { ...heads.value }
  const recommended: Record<InsertionName, Recommended[]> = {
    记者发现: [],
    节目推荐: [],
    圈友发现: [],
  }

  function loadAbove() {
    fill(circles, listOf(getHotPlateList()))
    fill(topics, listOf(getTopicRankIndex({ count: 8 })))
    fill(slides, loadSlides('/json/city/carousel_1.json'))
  }

  const loadWithin = () =>
    Promise.all([
      loadSlides(SLIDES).then((found = []) => (arrived.slides = found)),
      listOf(lives.take(LIVES)).then((found = []) => (arrived.lives = found)),
      ...INSERTIONS.map(async (name) => {
        const found = await loadRecommended(CARDS[name])
        // Editors who empty a file leave its cards as they were.
        if (found?.length !== 0) recommended[name] = found ?? []
      }),
    ])

  const load: PageLoader<FeedRow> = async (page, size) => {
    const asked = loadPosts(page, size)
    if (page === 1) {
      loadAbove()
      const within = loadWithin()
      await asked
      // Nothing that is placed moves: what comes later than this waits for the next first page.
      await Promise.race([within, aSecond()])
      heads.value = { ...arrived }
      cards = cardsOf(recommended)
    }
    const found = await asked
    if (!found) return
    const { rows, more } = pageOf(found, size)
    return { rows: insertCards(rows, cards, page), more }
  }

  return { circles, topics, slides, heads, load }
}
