import type { Edition } from '../../editions.ts'
import { contentsOf, findArticle } from './archive.ts'
import { findMediaContent, mediaContentsOf } from './mediaContents.ts'

/** What readers have lately talked about: articles, and what media accounts published. */
export const recentArticles = (site: Edition) =>
  ['ss_xw', 'minsheng'].flatMap((alias) =>
    contentsOf(site, alias, 15).map(({ record }) => record.data),
  )
export const recentMediaContents = (site: Edition) => mediaContentsOf(site).slice(0, 30)

/** Whatever has this id. */
export const findContent = (site: Edition, id: string) =>
  findMediaContent(site, id) ?? findArticle(site, id)?.record.data
