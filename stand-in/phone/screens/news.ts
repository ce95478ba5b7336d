/*
 * Fetches the current edition's news list and fills a container with the records whose titles
 * match. The container is returned at once, still empty, and receives rows, a notice or a retry
 * button later.
 */
import { make } from '../dom'
import { empty } from '../screens'
import { edition } from '../state'
import { aboutOf, openArticle, titleOf, type NewsRecord } from './article'
import './news.css'

/** The hot news whose title holds the words, as the host app lists them itself. */
export function newsList(words: string) {
  const place = make('div', { className: 'news' })

  async function load() {
    const address = `${edition().subDomain}/json/channel/ss_xw/list.json`
    const answer = await fetch(address, { signal: AbortSignal.timeout(30_000) })
    const { list } = (await answer.json()) as { list: NewsRecord[] }
    // Matches against the plain title that is displayed, not its markup; empty words match every
    // record.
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
    place.replaceChildren(...(rows.length ? rows : [empty('news', '没有找到相关新闻')]))
  }
  function start() {
    place.replaceChildren()
    // A network error, the 30-second timeout and unreadable JSON all end here. The retry button
    // calls `start` again, which clears the notice before loading.
    load().catch(() => {
      const retry = make('button', { className: 'retry', onclick: start }, '点击重试')
      place.replaceChildren(empty('news', '新闻没有加载出来', retry))
    })
  }
  start()
  return place
}
