import type { Edition } from '../../editions.ts'
import { contentsOfChannel, findChannelContent } from './channelContents.ts'
import { sortNewestFirst } from './common.ts'
import { findMediaContent, mediaContentsOf } from './mediaContents.ts'
import { oncePerEdition } from './oncePerEdition.ts'

/** Returns the articles that are searched for comments of a user and replies to them. */
export const commentedArticles = (edition: Edition) =>
  ['ss_xw', 'minsheng'].flatMap((alias) =>
    contentsOfChannel(edition, alias, 15).map(({ record }) => record.data),
  )

/**
 * Returns the contents of media accounts that are searched for comments of a user and replies to them.
 */
export const commentedMediaContents = (edition: Edition) => mediaContentsOf(edition).slice(0, 30)

/**
 * Returns the latest contents of some channels, newest first. The initial histories and collections of
 * users consist of them.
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
