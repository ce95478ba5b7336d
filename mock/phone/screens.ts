import { createElement } from './dom'
import { createIcon, type IconName } from './icons'
import { goBackInPage, updatePageVisibility } from './pages'
import './screens.css'
import { showTab } from './screens/tabs'

const TRANSITION_MS = 280 // as in screens.css

/** Contains the open screens, the top one last. The first is the home screen, which can't be closed. */
export const screenStack = createElement('main', { className: 'stack' })

const getOpenScreens = () =>
  [...screenStack.children].filter((screen) => !screen.classList.contains('leaving'))

/** Returns the open sheet or gallery that covers the top screen, or `null`. */
const getOverlay = () =>
  screenStack.parentElement!.querySelector<HTMLElement>('.backdrop:not(.leaving), .gallery')

/** Returns whether the home screen is visible and nothing covers it. */
export const isOnlyHomeOpen = () => getOpenScreens().length === 1 && !getOverlay()

/**
 * Adds an entry to the browser's history after a screen or overlay was opened. Without it, the browser's back
 * button would leave the mock phone. Does nothing if there are `openCount` such entries already.
 *
 * @param openCount number of open screens and overlays, without the home screen
 */
export function addBrowserHistory(
  openCount = getOpenScreens().length - 1 + Number(!!getOverlay()),
) {
  if (openCount > (history.state ?? 0)) history.pushState(openCount, '')
}

/** Hides all screens but the top one, and sends `visibilitychange` to the pages that were hidden or shown. */
function updateCoveredScreens() {
  const screens = getOpenScreens()
  screens.forEach((screen, index) => screen.classList.toggle('covered', index < screens.length - 1))
  updatePageVisibility()
}

/** The buttons that opened the screens. They get the focus back when the screen closes. */
const openers = new WeakMap<Element, HTMLButtonElement>()

/** Opens a screen above the others, whose pages keep running. */
export function openScreen(screen: HTMLElement) {
  const { activeElement } = document
  if (activeElement instanceof HTMLButtonElement) openers.set(screen, activeElement)
  screenStack.append(screen)
  addBrowserHistory()
  updateCoveredScreens()
}

/** Closes a screen and dispatches `close` on it. Does nothing for the home screen. */
export function closeScreen(screen: Element) {
  if (screen === screenStack.firstChild || screen.classList.contains('leaving')) return
  screen.classList.add('leaving')
  screen.dispatchEvent(new Event('close'))
  updateCoveredScreens()
  const { activeElement } = document
  if (activeElement === document.body || screen.contains(activeElement)) {
    openers.get(screen)?.focus({ preventScroll: true })
  }
  setTimeout(() => screen.remove(), TRANSITION_MS)
}

/** Closes all screens but the home screen. */
export const goHome = () => getOpenScreens().slice(1).reverse().forEach(closeScreen)

/**
 * Does what the phone's back button does: closes the overlay, goes back in the page, or closes the screen.
 * On the home screen it shows the first tab.
 */
export function goBack() {
  const overlay = getOverlay()
  if (overlay) {
    overlay.click() // closes it, like a tap on the backdrop
    return
  }
  const screen = getOpenScreens().pop()!
  if (goBackInPage(screen)) return
  if (screen === screenStack.firstChild) showTab()
  else closeScreen(screen)
}

export const screenOf = (element: Element) => element.closest('.screen')!

/** Creates a screen with a title bar. Open it with `openScreen`. */
export function createScreen({ title }: { title: string }, ...content: (Node | string)[]) {
  const backButton = createElement(
    'button',
    { className: 'bar-button', title: '返回', onclick: goBack },
    createIcon('back'),
  )
  return createElement(
    'section',
    { className: 'screen' },
    createElement('header', { className: 'bar' }, backButton, createElement('h1', {}, title)),
    ...content,
  )
}

/** Creates an icon with a text, for a screen without other content. */
export const createEmptyState = (iconName: IconName, text: string, ...children: Node[]) =>
  createElement(
    'div',
    { className: 'empty' },
    createIcon(iconName),
    createElement('p', {}, text),
    ...children,
  )

/** Shows a text for two seconds. */
export function showToast(text: string) {
  const toast = createElement('p', { className: 'toast', role: 'status' }, text)
  screenStack.after(toast)
  setTimeout(() => toast.remove(), 2000)
}

/** Opens a sheet over the lower part of the screen. The sheet dispatches `close` when it is closed. */
export function openSheet(title: string, ...content: (Node | string)[]) {
  const closeButton = createElement(
    'button',
    { className: 'bar-button', title: '关闭' },
    createIcon('close'),
  )
  const sheet = createElement(
    'section',
    { className: 'sheet' },
    createElement('header', {}, createElement('h2', {}, title), closeButton),
    ...content,
  )
  const backdrop = createElement('div', { className: 'backdrop' }, sheet)
  closeButton.onclick = () => closeSheet(sheet)
  backdrop.onclick = ({ target }) => {
    if (target === backdrop) closeSheet(sheet)
  }
  screenStack.after(backdrop)
  addBrowserHistory()
  return sheet
}

export function closeSheet(sheet: Element) {
  const backdrop = sheet.parentElement!
  if (backdrop.classList.contains('leaving')) return
  backdrop.classList.add('leaving')
  sheet.dispatchEvent(new Event('close'))
  setTimeout(() => backdrop.remove(), TRANSITION_MS)
}
