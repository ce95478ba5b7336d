/*
 * Describes each picture block by its code: which component draws it, how its data is fetched, how
 * high it is and how its pictures are arranged. Heights are computed from the record alone, so
 * they are known before fetch has resolved. heightOf adds what frameOf finds above and below the
 * pictures to the part's own height. Where fetch passes a height to the component, it comes from
 * the same function or number that the block's height is based on, and the two have to stay equal.
 */
import type { ComponentRecord } from '#assembly'
import { spaceWithin } from '#components/widgets/frame'
import { atHand, type Part } from '#parts'
import Carousel from './Carousel.vue'
import { fetchBigAndSmall, fetchCarouselAndCards, fetchImages } from './fetching'
import { gridOf, heightAt, scrollRows, spacingOf, titleHeight } from './heights'

/** How pictures will stand, in design pixels. */
export interface HeldImages {
  /** Columns side by side: the width of each beside the others', and how many pictures it has. */
  columns: [width: number, pictures: number][]
  gap?: number
  rowGap?: number
  radius?: number
}

/** A block of pictures. All heights are design pixels. */
export interface ImageCode extends Part {
  /** What its component gets besides the record. */
  fetch: (record: ComponentRecord) => Promise<object>
  /** Of the pictures together. */
  height: (record: ComponentRecord) => number
  /** Between them and the header, if the block has one. */
  belowHeader?: number
  held?: (record: ComponentRecord) => HeldImages
}

/**
 * The grid's distance is counted once for every row, the last included; the scrolling one only
 * between rows.
 */
const BETWEEN = { grid: 18, scroll: 16 }
const DOTS = 20

/**
 * One function serves both the component and the block's height, so the two can't drift apart.
 */
const carouselOf = (height: ImageCode['height']): ImageCode => ({
  load: atHand(Carousel), // it heads most pages
  fetch: async (record) => ({ imgList: await fetchImages(record), height: height(record) }),
  height,
})

/**
 * Counts only what is saved in the record. For a channel's pictures that may be 0, and then gridOf
 * and scrollRows keep the rows that the operator asked for.
 */
const chosenIn = ({ dataList }: ComponentRecord) => dataList?.length ?? 0
const scrollHeight = (record: ComponentRecord) => heightAt(280, record, 98)

export const imageCodeTable: Partial<Record<number, ImageCode>> = {
  201: carouselOf((record) => heightAt(702, record, 234)),
  202: carouselOf(() => 340),
  203: {
    load: () => import('./ImgDouble.vue'),
    fetch: async (record) => ({ imgList: await fetchImages(record, 2), height: 340 }),
    height: () => 340,
    held: () => ({ columns: [[1, 2]] }),
  },
  204: {
    load: () => import('./TitleSwiper.vue'),
    fetch: async (record) => ({ imgList: await fetchImages(record), height: titleHeight(record) }),
    height(record) {
      const { column, row } = gridOf(record, chosenIn(record))
      // Dots take room only if the pictures need more than one page: 7 in 3 columns and 2 rows
      // exceed 6, so with the default shape the height is (178 + 18) * 2 + 20 = 412.
      const dots = chosenIn(record) > column * row ? DOTS : 0
      return (titleHeight(record) + BETWEEN.grid) * row + dots
    },
    belowHeader: 24,
    held(record) {
      const { column, row } = gridOf(record, chosenIn(record))
      // The columns are equally wide, and each is as many pictures high as the grid has rows.
      return { columns: Array.from({ length: column }, () => [1, row]), gap: BETWEEN.grid }
    },
  },
  205: {
    load: () => import('./ImgLBigRSmall.vue'),
    fetch: fetchBigAndSmall,
    height: ({ showBg }) => (showBg === 1 ? 244 : 268),
    belowHeader: 16,
    held(record) {
      const { columnGap: gap, rowGap, radius } = spacingOf(record)
      const columns: HeldImages['columns'] = [
        [2, 1],
        [1, 2],
      ]
      return { columns, gap, rowGap, radius }
    },
  },
  206: {
    load: () => import('./ImgLSwiperRFour.vue'),
    fetch: fetchCarouselAndCards,
    height: () => 360,
    belowHeader: 24,
    // Widths are shares, not pixels: the first column is twice as wide as each of the two others,
    // which hold two pictures apiece.
    held: () => ({
      columns: [
        [2, 1],
        [1, 2],
        [1, 2],
      ],
      gap: 10,
      radius: 8,
    }),
  },
  207: {
    load: () => import('./ImgScroll.vue'),
    fetch: async (record) => ({ imgList: await fetchImages(record), height: scrollHeight(record) }),
    height(record) {
      const { row } = scrollRows(record, chosenIn(record))
      // Takes off the distance after the last row: two rows of 98 need (98 + 16) * 2 - 16 = 212.
      return (scrollHeight(record) + BETWEEN.scroll) * row - BETWEEN.scroll
    },
    belowHeader: 12,
  },
  208: {
    load: () => import('./ImgLightSwiper.vue'),
    fetch: async (record) => ({ data: await fetchImages(record) }),
    height: () => 220,
    held: () => ({
      columns: [
        [356, 1],
        [163, 1],
        [163, 1],
      ],
      gap: 10,
      radius: 20,
    }),
  },
}

/** What stands above and below a block's pictures. */
export function frameOf(record: ComponentRecord, { belowHeader }: ImageCode) {
  // A part without belowHeader has no header or frame, so its height is that of the pictures
  // alone.
  if (belowHeader === undefined) return { above: 0, below: 0 }
  const { showTitle, showMore, moreLink } = record
  const { above, below } = spaceWithin(record)
  // The link takes room below only when the title is switched off by an explicit 0; a missing
  // showTitle doesn't count.
  const hasMore = showTitle === 0 && showMore === 1 && moreLink
  return {
    above: above + (showTitle ? 44 + belowHeader : 0),
    below: below + (hasMore ? 88 : 0),
  }
}

export function heightOf(record: ComponentRecord, part: ImageCode) {
  const { above, below } = frameOf(record, part)
  return above + part.height(record) + below
}
