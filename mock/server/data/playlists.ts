import type { Edition } from '../../editions.ts'
import { contentsOfChannel, findChannelContent } from './channelContents.ts'
import type { ListItem } from './channelLists.ts'
import { findMediaContent, mediaContentsOf, toListItem } from './mediaContents.ts'

/**
 * Returns all audios of the channel or media account to which an audio belongs, or an empty list if there is no
 * such audio.
 */
export function playlistOf(edition: Edition, audioId: string): ListItem[] {
  const channelContent = findChannelContent(edition, audioId)
  if (channelContent) {
    return contentsOfChannel(edition, channelContent.alias).map(({ record }) => record)
  }
  const mediaContent = findMediaContent(edition, audioId)
  if (!mediaContent) return []
  const { mediaId, contentType } = mediaContent
  return mediaContentsOf(edition)
    .filter((content) => content.mediaId === mediaId && content.contentType === contentType)
    .map((content) => toListItem(content))
}
