import { createElement } from '../dom'
import { createIcon } from '../icons'
import type { Page } from '../pages'
import { closeScreen, createScreen, openScreen, screenOf } from '../screens'
import { state } from '../state'
import { openShareSheet, type ShareCard } from './shareSheet'

/** Returns the page in a frame, or `undefined` if it has another origin and can't be accessed. */
const getPage = (frame: HTMLIFrameElement) =>
  frame.contentDocument ? (frame.contentWindow as Page) : undefined

/**
 * Shows the title of a page from another origin. The phone can't read the title, so it asks the page for it,
 * and shows the host name in the URL until the page answers.
 */
function showForeignTitle(frame: HTMLIFrameElement, heading: HTMLElement) {
  heading.textContent = new URL(frame.src).hostname
  const { port1, port2 } = new MessageChannel()
  port1.onmessage = ({ data }) => {
    heading.textContent = data
  }
  frame.contentWindow!.postMessage('title', '*', [port2])
}

/** Shows the title of a page, and updates it when the page changes it. */
function showTitle(frame: HTMLIFrameElement, heading: HTMLElement) {
  const page = getPage(frame)
  if (!page) {
    showForeignTitle(frame, heading)
    return
  }
  const updateTitle = () => {
    heading.textContent = page.document.title
  }
  updateTitle()
  new MutationObserver(updateTitle).observe(page.document.head, { childList: true, subtree: true })
}

const shareCards = new WeakMap<HTMLIFrameElement, ShareCard>()

/** Sets the title, text, image and link that the share button in the title bar shares. */
export function setShareCard(frame: HTMLIFrameElement, card: ShareCard) {
  shareCards.set(frame, card)
}

/** Shows or hides a title bar with a share button above an open page. */
export function setTitleBar(frame: HTMLIFrameElement, isVisible: boolean) {
  const screen = screenOf(frame)
  screen.querySelector('.bar')?.remove()
  screen.classList.toggle('bare', !isVisible)
  if (!isVisible) return
  const titleBar = createScreen({ title: '' }).querySelector('.bar')!
  const shareButton = createElement(
    'button',
    { className: 'bar-button', title: '分享' },
    createIcon('link'),
  )
  shareButton.onclick = () =>
    openShareSheet(shareCards.get(frame) ?? { title: titleBar.textContent! })
  titleBar.append(shareButton)
  screen.prepend(titleBar)
  showTitle(frame, titleBar.querySelector('h1')!)
}

interface WebViewOptions {
  hasTitleBar: boolean
  /** Whether a page without a title bar starts below the status bar, not behind it. */
  isBelowStatusBar: boolean
  /** Whether a page without a title bar has a floating close button. */
  hasCloseButton: boolean
}

/** Opens a URL in a new screen. */
export function openWebView(src: string, options: WebViewOptions) {
  const frame = createElement('iframe', {
    src,
    allow: 'autoplay; fullscreen; geolocation; microphone',
    // Pages outside the mini-apps can't call the host. Those of `createActionPage` read the user's token from
    // `window.name`.
    name: state.userId && `token-${state.userId}`,
  })
  if (options.hasTitleBar) {
    const screen = createScreen({ title: '' }, frame)
    frame.onload = () => showTitle(frame, screen.querySelector('h1')!)
    openScreen(screen)
    return
  }

  const className = options.isBelowStatusBar ? 'screen' : 'screen bare'
  const screen = createElement('section', { className }, frame)
  if (options.hasCloseButton) {
    const closeButton = createElement(
      'button',
      { className: 'close-button', title: '关闭' },
      createIcon('close'),
    )
    closeButton.onclick = () => closeScreen(screen)
    screen.append(closeButton)
  }
  openScreen(screen)
}
