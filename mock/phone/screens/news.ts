import { make } from '../dom'
import { empty, show, titled } from '../screens'
import { edition } from '../state'
import { aboutOf, openArticle, titleOf, type NewsRecord } from './article'
import './news.css'

/** The news of a channel whose title holds the words, as the host app lists them itself. */
export function newsList(channel: string, words = '') {
  const place = make('div', { className: 'news' })

  async function load() {
    const address = `${edition().subDomain}/json/channel/${channel}/list.json`
    const answer = await fetch(address, { signal: AbortSignal.timeout(30_000) })
    const { list } = (await answer.json()) as { list: (NewsRecord | null)[] }
    const found = list.flatMap((record) => record ?? []) // the server may be told to send nulls
    const rows = found
      .filter((record) => titleOf(record).includes(words))
      .map((record) =>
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
    load().catch(() => {
      const retry = make('button', { className: 'retry', onclick: start }, '点击重试')
      place.replaceChildren(empty('news', '新闻没有加载出来', retry))
    })
  }
  start()
  return place
}

/** The host app's own page of a channel, which pages name by its alias or its id. */
export async function openChannel(channel: string) {
  const answer = await fetch(`${edition().subDomain}/app/channel/${channel}`)
  if (!answer.ok) throw new Error(`没有这个频道：${channel}`)
  const { alias, name }: { alias: string; name: string } = await answer.json()
  show(titled({ title: `${name}频道` }, newsList(alias)))
}
