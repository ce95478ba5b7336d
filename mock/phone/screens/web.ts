import { make } from '../dom'
import { icon } from '../icons'
import type { Page } from '../pages'
import { close, screenOf, show, titled } from '../screens'
import { state } from '../state'
import { openShare, type Card } from './share'

/** Another site's page is closed to us: no title, no history. */
const pageIn = (frame: HTMLIFrameElement) =>
  frame.contentDocument ? (frame.contentWindow as Page) : undefined

/** What is played of another site tells its title; else the site's name has to do. */
function askTitle(frame: HTMLIFrameElement, place: HTMLElement) {
  place.textContent = new URL(frame.src).hostname
  const { port1, port2 } = new MessageChannel()
  port1.onmessage = ({ data }) => {
    place.textContent = data
  }
  frame.contentWindow!.postMessage('title', '*', [port2])
}

/** Shows the title of the page, also when the page changes it. */
function followTitle(frame: HTMLIFrameElement, place: HTMLElement) {
  const page = pageIn(frame)
  if (!page) return askTitle(frame, place)
  const write = () => {
    place.textContent = page.document.title
  }
  write()
  new MutationObserver(write).observe(page.document.head, { childList: true, subtree: true })
}

const shared = new WeakMap<HTMLIFrameElement, Card>()

/** What goes out when somebody shares a page by the host app's own button. */
export function setShared(frame: HTMLIFrameElement, card: Card) {
  shared.set(frame, card)
}

/** Puts the host app's title bar above a page that opened without one, or takes it away again. */
export function setBar(frame: HTMLIFrameElement, isShown: boolean) {
  const screen = screenOf(frame)
  screen.querySelector('.bar')?.remove()
  screen.classList.toggle('bare', !isShown)
  if (!isShown) return
  const bar = titled({ title: '' }).querySelector('.bar')!
  const share = make('button', { className: 'bar-button', title: '分享' }, icon('link'))
  share.onclick = () => openShare(shared.get(frame) ?? { title: bar.textContent! })
  bar.append(share)
  screen.prepend(bar)
  followTitle(frame, bar.querySelector('h1')!)
}

interface Looks {
  /** The host app's own title bar stands above the page. */
  hasBar: boolean
  /** The page begins below the status bar, though it has no title bar. */
  keepsStatusBar: boolean
  /** Without a title bar, a button of the host app closes the window. */
  hasClose: boolean
}

/** A window on a page of a mini-app or of the web. */
export function openWeb(src: string, { hasBar, keepsStatusBar, hasClose }: Looks) {
  const frame = make('iframe', {
    src,
    allow: 'autoplay; fullscreen; geolocation; microphone',
    name: state.user && `token-${state.user}`, // a neighbour's page reads there who is logged in
  })
  if (!hasBar) {
    const screen = make('section', { className: keepsStatusBar ? 'screen' : 'screen bare' }, frame)
    const leave = make('button', { className: 'close-button', title: '关闭' }, icon('close'))
    leave.onclick = () => close(screen)
    if (hasClose) screen.append(leave)
    return show(screen)
  }

  const screen = titled({ title: '' }, frame)
  frame.onload = () => followTitle(frame, screen.querySelector('h1')!)
  show(screen)
}
