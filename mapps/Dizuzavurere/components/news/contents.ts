import { isInHost } from 'kit/host/env'
import { miniAppUrl, publishedUrl } from 'kit/host/links'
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
 * Opens a content of which only the id and the kind are known: in the phone's own page for it, in a
 * browser in place of this one. Tells whether there is such a page.
 */
export function openContent(id: string, contentType: number) {
  const page = PAGES[contentType]
  if (!id || !page) return false
  if (isInHost()) {
    const data = { id, contentType, title: '' }
    qv.openNewsDetail({ data: { id, contentId: id, contentType, data } })
  } else {
    const address = miniAppUrl('QV_Client', page, { id, contentType }, {})
    location.replace(publishedUrl(address))
  }
  return true
}
