import { make } from '../dom'
import { icon } from '../icons'
import { edition } from '../state'
import { aboutOf, openArticle, titleOf, type NewsRecord } from './article'
import './news.css'

const empty = (text: string) =>
  make('div', { className: 'empty' }, icon('news'), make('p', {}, text))

/** The hot news whose title holds the words, as the host app lists them itself. */
export function newsList(words: string) {
  const place = make('div', { className: 'news' })

  async function load() {
    const answer = await fetch(`${edition().subDomain}/json/channel/ss_xw/list.json`)
    const { list } = (await answer.json()) as { list: NewsRecord[] }
    const found = list.filter((record) => titleOf(record).includes(words))
    const rows = found.map((record) =>
      make(
        'button',
        { onclick: () => openArticle(record) },
        make('span', {}, titleOf(record), make('small', {}, aboutOf(record))),
        ...(record.data.mCoverImg_s
          ? [make('img', { src: record.data.mCoverImg_s, alt: '', loading: 'lazy' })]
          : []),
      ),
    )
    place.replaceChildren(...(rows.length ? rows : [empty('没有找到相关新闻')]))
  }
  load().catch(() => place.replaceChildren(empty('新闻没有加载出来')))
  return place
}
