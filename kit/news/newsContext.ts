import { inject, provide, reactive } from 'vue'
import type { NewsRecord } from './types'

/** How a list wants its cells to look. */
interface NewsListContext {
  /** Room around what a cell shows: a length with its unit, as the next one. */
  padding?: string
  /** Corners of the covers. */
  imageBorderRadius?: string
  /** Whether a cover beside a headline fills its place; else it is whole, on a blurred copy. */
  cropsCovers?: boolean
  /** Whether such a cover stands before the headline. */
  startsWithCover?: boolean
}

/** Called by a list before it creates its cells; they follow what is changed in the result. */
export function provideNewsListContext(options: NewsListContext) {
  const context = reactive({ ...options })
  provide('newsContext', context)
  return context
}

/** How the list around a cell wants it to look. */
export const useNewsContext = () => inject<NewsListContext>('newsContext', {})

/** Where taps within a cell lead. */
interface NewsLinks {
  open: (record: NewsRecord) => void
  /** Lists what a card shows the first items of. */
  openMore: (card: NewsRecord) => void
}

/** Called by a cell for its layout. */
export function provideNewsItem(newsItem: NewsRecord, links: NewsLinks) {
  provide('newsItem', newsItem)
  provide('newsLinks', links)
}

/** What a layout and its parts show. */
export const useNewsItem = () => inject<NewsRecord>('newsItem')!

export const useNewsLinks = () => inject<NewsLinks>('newsLinks')!
