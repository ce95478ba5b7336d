import { createElement } from '../dom'
import { createIcon } from '../icons'
import { sendEvent, type Page } from '../pages'
import { createEmptyState, goBack, openScreen } from '../screens'
import { createNewsList } from './news'
import './search.css'

interface Tab {
  name: string
  /**
   * Type of the `zorSearch` page in this tab, such as 3 for found services. Missing for found news, which the
   * host shows itself.
   */
  pageType?: number
}

const START_TABS: Tab[] = [
  { name: '热点新闻', pageType: 0 },
  { name: '热门服务', pageType: 1 },
]

/**
 * Tabs of the search results. The mini-app `zorSearch` selects one by its index, with the method `changeTab`.
 */
const RESULT_TABS: Tab[] = [
  { name: '综合', pageType: 2 },
  { name: '应用服务', pageType: 3 },
  { name: '新闻' },
  { name: '电商商品', pageType: 4 },
  { name: '到店商品', pageType: 5 },
]

/**
 * `pageType` of the tab with an overview of the results. Its page sets the height of its own frame, and users
 * scroll the tab instead of the page.
 */
const OVERVIEW_PAGE_TYPE = 2

/** The channel in which the host searches for news. */
const NEWS_CHANNEL = 'ss_xw'

/** Milliseconds between the last keystroke and the search. */
const INPUT_DELAY = 400

function createSearchFrame(pageType: number, keywords: string) {
  const query = `pageType=${pageType}&keywords=${encodeURIComponent(keywords)}`
  return createElement('iframe', { src: `/mapps/zorSearch/index.html#/?${query}` })
}

/** Creates tabs and their content. The pages in hidden tabs keep running. */
function createTabs(tabs: Tab[], keywords: string) {
  const panes = tabs.map(({ pageType }) => {
    const isOverview = pageType === OVERVIEW_PAGE_TYPE
    return createElement(
      'div',
      { className: isOverview ? 'pane grows' : 'pane' },
      pageType === undefined
        ? createNewsList(NEWS_CHANNEL, keywords)
        : createSearchFrame(pageType, keywords),
      ...(isOverview ? [createEmptyState('search', '没有找到相关内容')] : []),
    )
  })
  const buttons = tabs.map(({ name }, index) =>
    createElement('button', { className: 'tab', onclick: () => selectTab(index) }, name),
  )
  function selectTab(selectedIndex: number) {
    buttons.forEach((button, index) => button.classList.toggle('chosen', index === selectedIndex))
    panes.forEach((pane, index) => pane.classList.toggle('chosen', index === selectedIndex))
    buttons[selectedIndex]!.scrollIntoView({ block: 'nearest', inline: 'center' })
  }
  const element = createElement(
    'div',
    { className: 'tabbed' },
    createElement('nav', {}, ...buttons),
    createElement('div', { className: 'panes' }, ...panes),
  )
  selectTab(0)
  return element
}

const getFrames = (container: Element) => [...container.querySelectorAll('iframe')]

/**
 * Prepares a frame for new results: scrolls to the top, and makes the frame at least as high as its tab. A
 * frame that is low because there were few results could hide some of the new ones.
 */
function resetFrame(frame: HTMLIFrameElement) {
  const pane = frame.parentElement!
  pane.scrollTop = 0
  if (frame.clientHeight < pane.clientHeight) frame.style.height = ''
}

/** Opens the host app's search. Most of its results are pages of `zorSearch`. */
export function openSearch() {
  let keywords = ''
  let timer = 0
  const input = createElement('input', {
    type: 'search',
    placeholder: '搜索新闻、服务和商品',
    enterKeyHint: 'search',
  })
  const backButton = createElement(
    'button',
    { type: 'button', className: 'bar-button', title: '返回' }, // a submit button would react to Enter
    createIcon('back'),
  )
  const startTabs = createTabs(START_TABS, '')
  let resultTabs: HTMLElement | undefined
  const screen = createElement(
    'section',
    { className: 'screen search' },
    createElement(
      'form',
      { className: 'bar', onsubmit: submit },
      backButton,
      createElement('label', { className: 'search-pill' }, createIcon('search'), input),
      createElement('button', { className: 'submit' }, '搜索'),
    ),
    startTabs,
  )

  /**
   * Searches for the text in the input field and shows the results. Does nothing if the text is the same as
   * before.
   */
  function search() {
    clearTimeout(timer)
    if (input.value.trim() === keywords) return
    keywords = input.value.trim()
    startTabs.hidden = !!keywords
    if (resultTabs) resultTabs.hidden = !keywords
    if (!keywords) return
    if (!resultTabs) {
      resultTabs = createTabs(RESULT_TABS, keywords)
      resultTabs.classList.add('results')
      screen.append(resultTabs)
      return
    }

    resultTabs.querySelector('.news')!.replaceWith(createNewsList(NEWS_CHANNEL, keywords))
    for (const frame of getFrames(resultTabs)) {
      resetFrame(frame)
      const page = frame.contentWindow as Page
      const src = frame.src.replace(/(?<=keywords=).*/, encodeURIComponent(keywords))
      if (sendEvent('changeSearchKeywords', { keywords }, [page])) {
        page.history.replaceState(page.history.state, '', src) // so that a reload shows the new results
      } else {
        // The page isn't ready for events, so load it again.
        frame.replaceWith(createElement('iframe', { src }))
      }
    }
  }
  function submit(event: Event) {
    event.preventDefault()
    input.blur()
    if (!keywords || input.value.trim() !== keywords) {
      search()
      return
    }
    // If the user searches for the same keywords again, refresh the results.
    for (const frame of getFrames(resultTabs!)) {
      resetFrame(frame)
      sendEvent('reloadData', {}, [frame.contentWindow as Page])
    }
  }

  function searchLater(event: Event) {
    clearTimeout(timer)
    if (!(event as InputEvent).isComposing) timer = window.setTimeout(search, INPUT_DELAY)
  }
  input.addEventListener('input', searchLater)
  input.addEventListener('compositionend', searchLater)
  backButton.onclick = goBack
  screen.addEventListener('close', () => clearTimeout(timer))
  openScreen(screen)
  input.focus({ preventScroll: true }) // scrolling would disturb the transition of the screen
}
