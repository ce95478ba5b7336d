import { make } from './dom'
import { icon, type IconName } from './icons'
import { tellPages } from './pages'
import './screens.css'

const SLIDE = 280 // as long as the style sheet lets a window move

/** The native windows, one above the other; the home screen lies below them all. */
export const stack = make('main', { className: 'stack' })

const standing = () => [...stack.children].filter((one) => !one.classList.contains('leaving'))

function settle() {
  const screens = standing()
  screens.forEach((one, at) => one.classList.toggle('covered', at < screens.length - 1))
  tellPages()
}

/** Puts a screen above the others, which stay alive. */
export function show(screen: HTMLElement) {
  stack.append(screen)
  settle()
}

/** Takes a screen away; it raises "close" before it goes. */
export function close(screen: Element) {
  if (screen === stack.firstChild || screen.classList.contains('leaving')) return
  screen.classList.add('leaving')
  screen.dispatchEvent(new Event('close'))
  settle()
  setTimeout(() => screen.remove(), SLIDE)
}

/** Closes everything above the home screen. */
export const goHome = () => standing().slice(1).reverse().forEach(close)

export const screenOf = (element: Element) => element.closest('.screen')!

interface Bar {
  title: string
  /** Replaces closing the window. */
  onBack?: () => void
}

/** A native window with a title bar. */
export function titled({ title, onBack }: Bar, ...content: (Node | string)[]) {
  const leave = make('button', { className: 'bar-button', title: '返回' }, icon('back'))
  const screen = make(
    'section',
    { className: 'screen' },
    make('header', { className: 'bar' }, leave, make('h1', {}, title)),
    ...content,
  )
  leave.onclick = onBack ?? (() => close(screen))
  return screen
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
  return panel
}

export function closeSheet(panel: Element) {
  const shade = panel.parentElement!
  if (shade.classList.contains('leaving')) return
  shade.classList.add('leaving')
  panel.dispatchEvent(new Event('close'))
  setTimeout(() => shade.remove(), SLIDE)
}
