import { createElement } from '../dom'
import { createEmptyState, createScreen, openScreen } from '../screens'
import { getEdition } from '../state'
import { openArticle, sourceOf, titleOf, type NewsRecord } from './article'
import './news.css'

function createNewsRow(record: NewsRecord) {
  const cover = record.data.mCoverImg_s
  return createElement(
    'button',
    { onclick: () => openArticle(record) },
    createElement('span', {}, titleOf(record), createElement('small', {}, sourceOf(record))),
    ...(cover ? [createElement('img', { src: cover, alt: '', loading: 'lazy' })] : []),
  )
}

/**
 * Creates a list with the news of a channel. If there are `keywords`, the list only contains news with this
 * text in the title.
 */
export function createNewsList(channel: string, keywords = '') {
  const list = createElement('div', { className: 'news' })

  async function loadNews() {
    const url = `${getEdition().serverUrl}/json/channel/${channel}/list.json`
    const response = await fetch(url, { signal: AbortSignal.timeout(30_000) })
    const data = (await response.json()) as { list: (NewsRecord | null)[] }
    const records = data.list.flatMap((record) => record ?? []) // the mock server may simulate nulls
    const rows = records.filter((record) => titleOf(record).includes(keywords)).map(createNewsRow)
    list.replaceChildren(...(rows.length ? rows : [createEmptyState('news', '没有找到相关新闻')]))
  }
  function showNews() {
    list.replaceChildren()
    loadNews().catch(() => {
      const retryButton = createElement(
        'button',
        { className: 'retry', onclick: showNews },
        '点击重试',
      )
      list.replaceChildren(createEmptyState('news', '新闻没有加载出来', retryButton))
    })
  }
  showNews()
  return list
}

/** Opens the host app's own page for a channel. Throws if there is no channel with this alias or id. */
export async function openChannel(aliasOrId: string) {
  const response = await fetch(`${getEdition().serverUrl}/app/channel/${aliasOrId}`)
  if (!response.ok) throw new Error(`没有这个频道：${aliasOrId}`)
  const { alias, name }: { alias: string; name: string } = await response.json()
  openScreen(createScreen({ title: `${name}频道` }, createNewsList(alias)))
}
