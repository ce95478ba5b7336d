import { make } from './dom'
import { icon, type IconName } from './icons'
import './keys.css'
import type { Page } from './pages'
import { goBack, goHome, holdBrowser, isHome } from './screens'
import { closeDesk, isDeskOpen, openDesk } from './screens/desk'
import { showTab } from './screens/tabs'

const key = (title: string, sign: IconName, onclick: () => void, className = '') =>
  make('button', { className, title, onclick }, icon(sign))

function leaveAll() {
  goHome()
  showTab()
}

function openSettings() {
  openDesk()
  holdBrowser(1)
}

/** What every phone has below its screen, whatever stands there. */
export const keys = () =>
  make(
    'nav',
    { className: 'keys' },
    key('返回', 'back', goBack),
    key('主屏幕', 'home', leaveAll),
    key('设置', 'settings', openSettings, 'settings-key'),
  )

function leaveTop() {
  if (isDeskOpen()) closeDesk()
  else goBack()
}

/** Escape goes back wherever the keyboard is, unless the page there has closed something for it. */
export const hearEscape = (page: Window) =>
  page.addEventListener('keydown', ({ key, isComposing, defaultPrevented }) => {
    if (key === 'Escape' && !isComposing && !defaultPrevented) leaveTop()
  })
hearEscape(window)

// The browser's own back would leave the phone, with all that is open there.
;(window as Page).navigation?.addEventListener('navigate', (event) => {
  if (event.navigationType !== 'traverse' || !event.userInitiated) return
  if (isHome() && !isDeskOpen()) return
  event.preventDefault()
  leaveTop()
})
