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

/** Called by a cell for the layout that it chooses. */
export function provideNewsItem(newsItem: NewsRecord, showSubscribeHeader: boolean) {
  provide('newsItem', newsItem)
  provide('showSubscribeHeader', showSubscribeHeader)
}

/** What a layout and its parts show, and how. */
export const useNewsItem = () => ({
  newsItem: inject<NewsRecord>('newsItem')!,
  newsContext: inject<NewsListContext>('newsContext', {}),
  showSubscribeHeader: inject('showSubscribeHeader', true),
})
