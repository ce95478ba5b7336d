import { addLogEntry } from './log'
import { state } from './state'
import { createUserAgent } from './userAgent'

interface NavigateEvent extends Event {
  navigationType: string
  /** Whether the user caused it, e.g. with the browser's back button. */
  userInitiated: boolean
  destination: { url: string }
}

/** The Navigation API, which older browsers don't have. */
interface Navigation {
  entries(): { key: string }[]
  currentEntry: { index: number }
  traverseTo(key: string): { finished: Promise<unknown> }
  addEventListener(type: 'navigate', listener: (event: NavigateEvent) => void): void
}

/** Window of a page in the phone. Pages can have frames with other pages. */
export type Page = Window &
  typeof globalThis & {
    navigation?: Navigation
    /** Receives messages for the host app. */
    qvAppJSBridge: { JSCallNative: (text: unknown) => void }
    /** Receives messages for a partner app. */
    appJSBridge: { JSCallNative: (text: string) => void }
    /** Methods that old host apps have on Android. */
    jsInterface?: object
    /** API of WeChat mini programs. */
    wx?: object
    /** API of Alipay mini programs. */
    my?: object
    /** Receives the responses of a partner app. */
    webJSBridge?: { nativeCallJS: (message: object) => void }
    /** Receives responses and events of the host app. Pages create it when they need it. */
    qvWebJSBridge?: { actionCallback: Record<string, unknown> }
  }

/**
 * Returns the frame in which the mock phone shows a page. For a page inside another page, that is the frame
 * of the outer page.
 */
export function frameOf(page: Window) {
  while (page.parent !== window) page = page.parent
  return page.frameElement as HTMLIFrameElement
}

/** Returns the folder of the mini-app, the route and the query of a page, decoded for the log. */
export function pagePathOf({ location }: Window) {
  const path = location.href.replace(`${location.origin}/mapps/`, '').replace('/index.html', '')
  try {
    return decodeURI(path)
  } catch {
    return path // contains a "%" that isn't an escape
  }
}

const isHidden = (page: Window) => !!frameOf(page).closest('.covered, .leaving, .away')

/** All open pages, and whether they were hidden at the last `visibilitychange`. */
const pages = new Map<Page, boolean>()

/** Sends `visibilitychange` to the pages that were hidden or shown. Call it after changing screens. */
export function updatePageVisibility() {
  for (const [page, wasHidden] of pages) {
    if (wasHidden === isHidden(page)) continue
    pages.set(page, !wasHidden)
    page.document.dispatchEvent(new page.Event('visibilitychange', { bubbles: true }))
  }
}

/** Hides all pages for 100 ms, as if the user left the host app for a moment. */
export function hidePagesBriefly() {
  const { classList } = document.body
  classList.add('away')
  updatePageVisibility()
  setTimeout(() => {
    classList.remove('away')
    updatePageVisibility()
  }, 100)
}

/**
 * Gives the page a history of its own, as in a web view. In a browser all frames share one, so that
 * `history.back()` could go back in another frame.
 */
function separateHistory({ navigation, history, location }: Page) {
  if (!navigation) return
  /**
   * Index of the history entry to which the page is currently navigating. `history.go` then counts from this
   * entry.
   */
  let pendingIndex: number | undefined
  history.go = (steps = 0) => {
    if (!steps) {
      location.reload()
      return
    }
    const index = (pendingIndex ?? navigation.currentEntry.index) + steps
    const entry = navigation.entries()[index]
    if (!entry) return
    function clearPendingIndex() {
      if (pendingIndex === index) pendingIndex = undefined
    }
    pendingIndex = index
    navigation.traverseTo(entry.key).finished.then(clearPendingIndex, clearPendingIndex)
  }
  history.back = () => history.go(-1)
  history.forward = () => history.go(1)
}

/** Goes back in the visible page of a screen. Returns `false` if the page has no earlier history entry. */
export function goBackInPage(screen: Element) {
  const page = [...pages.keys()].find(
    (candidate) =>
      candidate.parent === window &&
      screen.contains(candidate.frameElement) &&
      !isHidden(candidate) &&
      candidate.navigation?.currentEntry.index,
  )
  page?.history.back()
  return !!page
}

/**
 * Makes the page load its images from the mock server instead of a real server. Only needed for URLs that
 * scripts of the page put together: in files and responses, the URLs have been replaced already.
 */
function redirectImages({ HTMLImageElement: { prototype }, location }: Page) {
  const { get, set } = Object.getOwnPropertyDescriptor(prototype, 'src')!
  Object.defineProperty(prototype, 'src', {
    get,
    set(url: unknown) {
      const mockOrigin = `http://$1.localhost:${location.port}`
      set!.call(this, String(url).replace(/^https:\/\/([\w.-]+)\.velmor\.example/, mockOrigin))
    },
    configurable: true,
  })
}

/**
 * Makes a page behave as in the host's web view: user agent, visibility, history and bridge. Call it before
 * the page's own scripts run.
 *
 * @param onMessage called with each message that the page sends to the host
 */
export function setUpPage(page: Page, onMessage: (page: Page, text: unknown) => void) {
  const { document, navigator } = page
  const userAgent = createUserAgent(navigator.userAgent)
  const visibilityState = Object.getOwnPropertyDescriptor(
    page.Document.prototype,
    'visibilityState',
  )!
  const isVisible = () => visibilityState.get!.call(document) === 'visible' && !isHidden(page)
  const defineGetter = (target: object, name: string, get: () => unknown) =>
    Object.defineProperty(target, name, { get, configurable: true })

  defineGetter(navigator, 'userAgent', () => userAgent)
  defineGetter(document, 'hidden', () => !isVisible())
  defineGetter(document, 'visibilityState', () => (isVisible() ? 'visible' : 'hidden'))
  separateHistory(page)
  redirectImages(page)
  if (state.hostApp === 'host') {
    page.qvAppJSBridge = { JSCallNative: (text) => onMessage(page, text) }
    page.open = () => null // pages have to ask the host to open a window
  }
  pages.set(page, isHidden(page))
  page.addEventListener('pagehide', () => pages.delete(page))
}

/** Reloads all pages, with the pages in their frames. */
export function reloadPages() {
  for (const page of pages.keys()) if (page.parent === window) page.location.reload()
}

/**
 * Calls the function that the page has registered for the host under the name `actionName`. Returns `false`
 * if there is no such function.
 */
export function callPage(page: Page, actionName: string, parameters: unknown) {
  if (!page.qvWebJSBridge?.actionCallback[actionName]) return false
  // Run a script in the page, like real hosts. A direct call would pass objects of another window, and throw
  // the page's errors here.
  page.setTimeout(`qvWebJSBridge.nativeCallJS(${JSON.stringify({ actionName, parameters })})`)
  return true
}

/**
 * Sends an event of the host to all pages, or only to `targets`, and logs it. Returns whether any of these
 * pages listens to the event.
 */
export function sendEvent(name: string, parameters: object = {}, targets = [...pages.keys()]) {
  const listeningPages = targets.filter((page) => callPage(page, name, parameters))
  for (const page of listeningPages) {
    addLogEntry({ kind: 'event', page: pagePathOf(page), action: name, parameters })
  }
  return listeningPages.length > 0
}
