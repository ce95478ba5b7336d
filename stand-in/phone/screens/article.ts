/*
 * Shows a news record as an article screen made of its title, source, time, picture and short
 * title. The helpers for title and source line are exported so that lists can word a record the
 * same way. Markup is parsed into a separate document and only its text is kept.
 */
import { make } from '../dom'
import { show, titled } from '../screens'
import './article.css'

/** An entry of a published list. */
export interface NewsRecord {
  id: string
  data: Partial<
    Record<
      | 'title'
      | 'name'
      | 'shorttitle'
      | 'mediaName'
      | 'sourceName'
      | 'publishTime'
      | 'mCoverImg'
      | 'mCoverImg_s'
      | 'icon',
      string
    >
  >
}

/** Titles may carry markup. */
const plain = (markup = '') =>
  new DOMParser().parseFromString(markup, 'text/html').body.textContent!.trim()

export const titleOf = ({ data }: NewsRecord) => plain(data.title || data.name) || '无标题'
/**
 * A time such as "2024-05-01 08:30:00" is cut to "2024-05-01 08:30"; missing parts are filtered
 * out, so no stray separator remains.
 */
export const aboutOf = ({ data }: NewsRecord) =>
  [data.mediaName || data.sourceName, data.publishTime?.slice(0, 16)].filter(Boolean).join('　')

/** The host app's own article page. */
export function openArticle(record: NewsRecord) {
  const { mCoverImg, mCoverImg_s, icon, shorttitle } = record.data
  // `||` also skips empty strings, so a blank cover falls through to the next picture.
  const picture = mCoverImg || mCoverImg_s || icon
  show(
    titled(
      { title: '正文' },
      make(
        'article',
        {},
        make('h2', {}, titleOf(record)),
        make('p', { className: 'about' }, aboutOf(record)),
        ...(picture ? [make('img', { src: picture, alt: '' })] : []),
        make('p', {}, plain(shorttitle)),
        make('p', { className: 'note' }, '正文由客户端从媒体中心取来，不经过小程序。'),
      ),
    ),
  )
}
