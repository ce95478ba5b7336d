import { inject, provide, reactive } from 'vue'
import type { NewsRecord } from './types'

/** Look of all cells in a news list. */
interface NewsListContext {
  /** Padding of each cell, as a length with a unit. */
  padding?: string
  /** Corner radius of the cover images, as a length with a unit. */
  imageBorderRadius?: string
  /**
   * Crops small covers to fill their box. By default, the whole image is shown on a blurred copy of itself.
   */
  cropCovers?: boolean
  /** Shows small covers before the headline instead of after it. */
  coverFirst?: boolean
}

/** Sets the look of all news cells inside the component. Changes to the returned object update them. */
export function provideNewsListContext(options: NewsListContext) {
  const context = reactive({ ...options })
  provide('newsContext', context)
  return context
}

/** Returns the look that `provideNewsListContext` has set for the cells of this list. */
export const useNewsListContext = () => inject<NewsListContext>('newsContext', {})

/** Functions that a layout calls when the user taps something in it. */
interface NewsActions {
  openItem: (record: NewsRecord) => void
  /** Opens the full list. The card itself shows only the first items. */
  openMore: (card: NewsRecord) => void
}

/** Passes a news item from its cell to the layout. */
export function provideNewsItem(newsItem: NewsRecord, actions: NewsActions) {
  provide('newsItem', newsItem)
  provide('newsActions', actions)
}

/** Returns the news item that a layout shows. */
export const useNewsItem = () => inject<NewsRecord>('newsItem')!

/** Returns the functions with which a layout opens a news item or the full list of a card. */
export const useNewsActions = () => inject<NewsActions>('newsActions')!
