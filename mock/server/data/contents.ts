import type { Edition } from '../../editions.ts'
import { contentsOf, findArticle } from './archive.ts'
import { byTime } from './common.ts'
import { findMediaContent, mediaContentsOf } from './mediaContents.ts'
import { perEdition } from './memory.ts'

/** What readers have lately talked about: articles, and what media accounts published. */
export const recentArticles = (site: Edition) =>
  ['ss_xw', 'minsheng'].flatMap((alias) =>
    contentsOf(site, alias, 15).map(({ record }) => record.data),
  )

/** What people have met over the last weeks, the latest first. */
export const knownArticles = perEdition((site) =>
  byTime(
    ['ss_xw', 'minsheng', 'wenlv', 'jiankang', 'jiaoyu'].flatMap((alias) =>
      contentsOf(site, alias, 15).map(({ record }) => record),
    ),
    ({ data }) => data.publishTime,
  ),
)

export const recentMediaContents = (site: Edition) => mediaContentsOf(site).slice(0, 30)

/** Whatever has this id. */
export const findContent = (site: Edition, id: string) =>
  findMediaContent(site, id) ?? findArticle(site, id)?.record.data
