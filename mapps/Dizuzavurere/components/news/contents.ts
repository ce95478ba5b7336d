import { flatRecordOf } from 'kit/api/responses'
import { isInHost } from 'kit/host/env'
import { miniAppUrl, publishedUrl } from 'kit/host/links'
import { loadContent } from '#api/news'
import { qv } from '#host'

/** The news client's pages, by the number of the kind of content that they show. */
const PAGES: Partial<Record<number, string>> = {
  1: '/pages/news-detail/index',
  2: '/pages/news-detail/picture',
  4: '/pages/news-detail/short-video',
  5: '/pages/news-detail/audio',
  6: '/pages/news-detail/topic',
  11: '/pages/media-account/news-detail',
  13: '/pages/news-detail/short-video',
  14: '/pages/media-account/video-detail',
  15: '/pages/news-detail/audio',
}

/** Whether contents of a kind have a page. */
export const hasPage = (contentType: number) => contentType in PAGES

/**
 * Returns the fields of a content for `openContent`, `null` if there is no such content, or `undefined` if they
 * failed to load.
 */
export async function findContent(id: string, contentType: number) {
  if (!id || !hasPage(contentType)) return null
  return isInHost() ? flatRecordOf(loadContent(id, contentType)) : { id } // the web page loads the rest
}

/** Opens a content in the host app's own page, or in a browser on its web page, which replaces this page. */
export function openContent(content: { id: string }, contentType: number) {
  const { id } = content
  if (isInHost()) {
    qv.openNewsDetail({ data: { id, contentId: id, contentType, data: content } })
  } else {
    const url = miniAppUrl('QV_Client', PAGES[contentType]!, { id, contentType }, {})
    location.replace(publishedUrl(url))
  }
}
