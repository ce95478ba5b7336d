import { make } from '../dom'
import { icon } from '../icons'
import { raise, type Page } from '../pages'
import { empty, goBack, show } from '../screens'
import { newsList } from './news'
import './search.css'

interface Tab {
  name: string
  /** What the search view shows there; the host app fills a tab without it. */
  pageType?: number
}

const HOT: Tab[] = [
  { name: '热点新闻', pageType: 0 },
  { name: '热门服务', pageType: 1 },
]

/** In the order of the indices by which the pages ask for a tab. */
const RESULTS: Tab[] = [
  { name: '综合', pageType: 2 },
  { name: '应用服务', pageType: 3 },
  { name: '新闻' },
  { name: '电商商品', pageType: 4 },
  { name: '到店商品', pageType: 5 },
]

/** The channel that the host app searches itself. */
const HOT_NEWS = 'ss_xw'

const PAUSE = 400 // between the last key and the search

function searchView(pageType: number, words: string) {
  const query = `pageType=${pageType}&keywords=${encodeURIComponent(words)}`
  return make('iframe', { src: `/mapps/zorSearch/index.html#/?${query}` })
}

/** Tabs, each with a view of its own that stays alive beside the others. */
function tabbed(tabs: Tab[], words: string) {
  const panes = tabs.map(({ pageType }) =>
    make(
      'div',
      { className: pageType === 2 ? 'pane grows' : 'pane' },
      pageType === undefined ? newsList(HOT_NEWS, words) : searchView(pageType, words),
      ...(pageType === 2 ? [empty('search', '没有找到相关内容')] : []),
    ),
  )
  const buttons = tabs.map(({ name }, at) =>
    make('button', { className: 'tab', onclick: () => choose(at) }, name),
  )
  function choose(chosen: number) {
    buttons.forEach((button, at) => button.classList.toggle('chosen', at === chosen))
    panes.forEach((pane, at) => pane.classList.toggle('chosen', at === chosen))
    buttons[chosen]!.scrollIntoView({ block: 'nearest', inline: 'center' })
  }
  const element = make(
    'div',
    { className: 'tabbed' },
    make('nav', {}, ...buttons),
    make('div', { className: 'panes' }, ...panes),
  )
  choose(0)
  return element
}

const views = (within: Element) => [...within.querySelectorAll('iframe')]

/** Shows the beginning; a frame as low as the last results would cut off those that come. */
function makeRoom(view: HTMLIFrameElement) {
  const pane = view.parentElement!
  pane.scrollTop = 0
  if (view.clientHeight < pane.clientHeight) view.style.height = ''
}

/** The host app's search: a bar of its own, the results in the search view. */
export function openSearch() {
  let words = ''
  let timer = 0
  const input = make('input', {
    type: 'search',
    placeholder: '搜索新闻、服务和商品',
    enterKeyHint: 'search',
  })
  const leave = make(
    'button',
    { type: 'button', className: 'bar-button', title: '返回' }, // not what Enter presses
    icon('back'),
  )
  const hot = tabbed(HOT, '')
  let results: HTMLElement | undefined
  const screen = make(
    'section',
    { className: 'screen search' },
    make(
      'form',
      { className: 'bar', onsubmit: submit },
      leave,
      make('label', { className: 'search-pill' }, icon('search'), input),
      make('button', { className: 'submit' }, '搜索'),
    ),
    hot,
  )

  function search() {
    clearTimeout(timer)
    if (input.value.trim() === words) return
    words = input.value.trim()
    hot.hidden = !!words
    if (results) results.hidden = !words
    if (!words) return
    if (!results) {
      results = tabbed(RESULTS, words)
      results.classList.add('results')
      return screen.append(results)
    }

    results.querySelector('.news')!.replaceWith(newsList(HOT_NEWS, words))
    for (const view of views(results)) {
      makeRoom(view)
      const page = view.contentWindow as Page
      const src = view.src.replace(/(?<=keywords=).*/, encodeURIComponent(words))
      if (raise('changeSearchKeywords', { keywords: words }, [page])) {
        page.history.replaceState(page.history.state, '', src) // for a reload
      } else {
        view.replaceWith(make('iframe', { src })) // not listening yet: it starts anew
      }
    }
  }
  function submit(event: Event) {
    event.preventDefault()
    input.blur()
    if (!words || input.value.trim() !== words) return search()
    // Words that the views have already would tell them nothing.
    for (const view of views(results!)) {
      makeRoom(view)
      raise('reloadData', {}, [view.contentWindow as Page])
    }
  }

  function type(event: Event) {
    clearTimeout(timer)
    if (!(event as InputEvent).isComposing) timer = window.setTimeout(search, PAUSE)
  }
  input.addEventListener('input', type)
  input.addEventListener('compositionend', type)
  leave.onclick = goBack
  screen.addEventListener('close', () => clearTimeout(timer))
  show(screen)
  input.focus({ preventScroll: true }) // the screen is still sliding in
}
