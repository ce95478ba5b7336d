import { make } from './dom'
import { icon, type IconName } from './icons'
import { goBackIn, tellPages } from './pages'
import './screens.css'
import { showTab } from './screens/tabs'

const SLIDE = 280 // as long as the style sheet lets a window move

/** The native windows, one above the other; the home screen lies below them all. */
export const stack = make('main', { className: 'stack' })

const standing = () => [...stack.children].filter((one) => !one.classList.contains('leaving'))

/** What lies over the window on top. */
const over = () => stack.parentElement!.querySelector<HTMLElement>('.shade:not(.leaving), .viewer')

/** Whether the home screen is all there is. */
export const isHome = () => standing().length === 1 && !over()

/** Gives the browser's back an entry for each thing that is open, so that it doesn't leave the phone. */
export function holdBrowser(open = standing().length - 1 + Number(!!over())) {
  if (open > (history.state ?? 0)) history.pushState(open, '')
}

function settle() {
  const screens = standing()
  screens.forEach((one, at) => one.classList.toggle('covered', at < screens.length - 1))
  tellPages()
}

/** The buttons that opened screens, to which the keyboard returns from there. */
const openers = new WeakMap<Element, HTMLButtonElement>()

/** Puts a screen above the others, which stay alive. */
export function show(screen: HTMLElement) {
  const { activeElement } = document
  if (activeElement instanceof HTMLButtonElement) openers.set(screen, activeElement)
  stack.append(screen)
  holdBrowser()
  settle()
}

/** Takes a screen away; it raises "close" before it goes. */
export function close(screen: Element) {
  if (screen === stack.firstChild || screen.classList.contains('leaving')) return
  screen.classList.add('leaving')
  screen.dispatchEvent(new Event('close'))
  settle()
  const { activeElement } = document
  if (activeElement === document.body || screen.contains(activeElement)) {
    openers.get(screen)?.focus({ preventScroll: true })
  }
  setTimeout(() => screen.remove(), SLIDE)
}

/** Closes everything above the home screen. */
export const goHome = () => standing().slice(1).reverse().forEach(close)

/**
 * The phone's way back: closes what lies over the window on top, else goes back in its page, else
 * closes it. Below them all is the first tab of the home screen.
 */
export function goBack() {
  const cover = over()
  if (cover) return cover.click() // as a tap beside it
  const screen = standing().pop()!
  if (goBackIn(screen)) return
  if (screen === stack.firstChild) showTab()
  else close(screen)
}

export const screenOf = (element: Element) => element.closest('.screen')!

/** A native window with a title bar. */
export function titled({ title }: { title: string }, ...content: (Node | string)[]) {
  const leave = make(
    'button',
    { className: 'bar-button', title: '返回', onclick: goBack },
    icon('back'),
  )
  return make(
    'section',
    { className: 'screen' },
    make('header', { className: 'bar' }, leave, make('h1', {}, title)),
    ...content,
  )
}

/** Says in the middle of a screen why there is nothing else on it. */
export const empty = (sign: IconName, text: string, ...more: Node[]) =>
  make('div', { className: 'empty' }, icon(sign), make('p', {}, text), ...more)

/** A short line that goes by itself. */
export function toast(text: string) {
  const line = make('p', { className: 'toast', role: 'status' }, text)
  stack.after(line)
  setTimeout(() => line.remove(), 2000)
}

/** A sheet over the lower part of the screen; it raises "close" when it goes. */
export function sheet(title: string, ...content: (Node | string)[]) {
  const dismiss = make('button', { className: 'bar-button', title: '关闭' }, icon('close'))
  const panel = make(
    'section',
    { className: 'sheet' },
    make('header', {}, make('h2', {}, title), dismiss),
    ...content,
  )
  const shade = make('div', { className: 'shade' }, panel)
  dismiss.onclick = () => closeSheet(panel)
  shade.onclick = ({ target }) => target === shade && closeSheet(panel)
  stack.after(shade)
  holdBrowser()
  return panel
}

export function closeSheet(panel: Element) {
  const shade = panel.parentElement!
  if (shade.classList.contains('leaving')) return
  shade.classList.add('leaving')
  panel.dispatchEvent(new Event('close'))
  setTimeout(() => shade.remove(), SLIDE)
}
