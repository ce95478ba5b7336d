import { inject, provide, reactive } from 'vue'
import type { NewsRecord } from '#api/news'

/** How a list wants its cells to look. */
export interface NewsListContext {
  /** Room around what a cell shows: a length with its unit, as the next one. */
  padding?: string
  /** Corners of the covers. */
  imageBorderRadius?: string
}

/** Called by a list before it creates its cells; they follow what is changed in the result. */
export function provideNewsListContext(options: NewsListContext) {
  const context = reactive({ ...options })
  provide('newsContext', context)
  return context
}

/** How the list around a cell wants it to look. */
export const useNewsContext = () => inject<NewsListContext>('newsContext', {})

/** Called by a cell for the layout that it chooses. */
export function provideNewsItem(newsItem: NewsRecord, showSubscribeHeader: boolean) {
  provide('newsItem', newsItem)
  provide('showSubscribeHeader', showSubscribeHeader)
}

/** What a layout and its parts show. */
export const useNewsItem = () => inject<NewsRecord>('newsItem')!

/** Whether a layout may say which media account published the item. */
export const useSubscribeHeader = () => inject('showSubscribeHeader', true)
