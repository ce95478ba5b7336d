import type { Edition } from '../../editions.ts'
import { contentsOfChannel, findChannelContent } from './channelContents.ts'
import { sortNewestFirst } from './common.ts'
import { findMediaContent, mediaContentsOf } from './mediaContents.ts'
import { oncePerEdition } from './oncePerEdition.ts'

/**
 * Returns a few articles of channels. To list a user's own comments, or the replies to them, the mock server
 * searches the comments on these articles.
 */
export const commentedArticles = (edition: Edition) =>
  ['ss_xw', 'minsheng'].flatMap((alias) =>
    contentsOfChannel(edition, alias, 15).map(({ record }) => record.data),
  )

/** Returns a few contents of media accounts, for the same purpose as `commentedArticles`. */
export const commentedMediaContents = (edition: Edition) => mediaContentsOf(edition).slice(0, 30)

/**
 * Returns the latest contents of some channels, newest first. Some of them are in the users' history,
 * collection and push messages from the start.
 */
export const recentContents = oncePerEdition((edition) =>
  sortNewestFirst(
    ['ss_xw', 'minsheng', 'wenlv', 'jiankang', 'jiaoyu'].flatMap((alias) =>
      contentsOfChannel(edition, alias, 15).map(({ record }) => record),
    ),
    ({ data }) => data.publishTime,
  ),
)

/** Returns a content of a channel or of a media account. */
export const findContent = (edition: Edition, id: string) =>
  findMediaContent(edition, id) ?? findChannelContent(edition, id)?.record.data
