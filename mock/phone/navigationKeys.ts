import { createElement } from './dom'
import { createIcon, type IconName } from './icons'
import './navigationKeys.css'
import type { Page } from './pages'
import { addBrowserHistory, goBack, goHome, isOnlyHomeOpen } from './screens'
import { closeControlPanel, isControlPanelOpen, openControlPanel } from './screens/controlPanel'
import { showTab } from './screens/tabs'

const createKey = (title: string, iconName: IconName, onclick: () => void, className = '') =>
  createElement('button', { className, title, onclick }, createIcon(iconName))

function goToFirstTab() {
  goHome()
  showTab()
}

function openSettings() {
  openControlPanel()
  addBrowserHistory(1)
}

/** Creates the keys below the phone's screen: back, home and settings. */
export const createNavigationKeys = () =>
  createElement(
    'nav',
    { className: 'keys' },
    createKey('返回', 'back', goBack),
    createKey('主屏幕', 'home', goToFirstTab),
    createKey('设置', 'settings', openSettings, 'settings-key'),
  )

function closeSettingsOrGoBack() {
  if (isControlPanelOpen()) closeControlPanel()
  else goBack()
}

/** Makes Escape work like the back key while a page has the focus, unless the page handles it. */
export const goBackOnEscape = (page: Window) =>
  page.addEventListener('keydown', ({ key, isComposing, defaultPrevented }) => {
    if (key === 'Escape' && !isComposing && !defaultPrevented) closeSettingsOrGoBack()
  })
goBackOnEscape(window)

// While something covers the home screen, make the browser's back and forward buttons work like the phone's
// back key, so that they don't leave the mock phone.
;(window as Page).navigation?.addEventListener('navigate', (event) => {
  if (event.navigationType !== 'traverse' || !event.userInitiated) return
  if (isOnlyHomeOpen() && !isControlPanelOpen()) return
  event.preventDefault()
  closeSettingsOrGoBack()
})
