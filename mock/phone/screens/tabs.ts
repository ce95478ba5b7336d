import { createElement } from '../dom'
import { createIcon, type IconName } from '../icons'
import { updatePageVisibility } from '../pages'
import { apps } from '../state'
import './tabs.css'

/** The mini-app in the second tab of the home screen. Its folder name is also the key of the tab. */
export const PERSONAL_TAB = 'zorUserCenter'

/** Key of the first tab. */
const FIRST_TAB = ''

/** Content of the tabs, by key. */
let panes: Record<string, HTMLElement> = {}
let buttons: Record<string, HTMLElement> = {}

/**
 * Shows a tab of the home screen, by default the first. Loads the page of a mini-app when its tab is shown
 * for the first time.
 */
export function showTab(key = FIRST_TAB) {
  const pane = panes[key]
  if (!pane) throw new Error(`没有这个标签：${key}`)
  if (key && !pane.firstChild) {
    pane.append(createElement('iframe', { src: `/mapps/${key}/index.html` }))
  }
  for (const [otherKey, otherPane] of Object.entries(panes)) {
    otherPane.classList.toggle('covered', otherKey !== key)
    buttons[otherKey]!.ariaCurrent = String(otherKey === key)
  }
  pane.parentElement?.classList.toggle('personal', key === PERSONAL_TAB)
  updatePageVisibility()
}

const createTabButton = (text: string, iconName: IconName, key: string) =>
  createElement('button', { onclick: () => showTab(key) }, createIcon(iconName), text)

/** Creates the content of the home screen: the first tab, the personal tab and the tab bar. */
export function createTabs(firstPane: HTMLElement) {
  if (!apps.includes(PERSONAL_TAB)) return [firstPane]
  panes = {
    [FIRST_TAB]: firstPane,
    [PERSONAL_TAB]: createElement('div', { className: 'place covered' }),
  }
  buttons = {
    [FIRST_TAB]: createTabButton('首页', 'news', FIRST_TAB),
    [PERSONAL_TAB]: createTabButton('我的', 'person', PERSONAL_TAB),
  }
  buttons[FIRST_TAB]!.ariaCurrent = 'true'
  return [...Object.values(panes), createElement('footer', {}, ...Object.values(buttons))]
}
