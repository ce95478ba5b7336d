import type { Edition } from '../../editions.ts'
import { contentsOf, findArticle } from './archive.ts'
import type { Row } from './lists.ts'
import { findMediaContent, mediaContentsOf, toRecord } from './mediaContents.ts'

/** The audios among which one stands: all of its channel, or of its media account. */
export function playlistOf(site: Edition, id: string): Row[] {
  const content = findArticle(site, id)
  if (content) return contentsOf(site, content.alias).map(({ record }) => record)
  const audio = findMediaContent(site, id)
  if (!audio) return []
  return mediaContentsOf(site)
    .filter(({ mediaId, contentType }) => {
      return mediaId === audio.mediaId && contentType === audio.contentType
    })
    .map((one) => toRecord(one))
}
