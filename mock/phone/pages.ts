import { userAgent } from './agent'
import { log } from './log'
import { state } from './state'

interface NavigateEvent extends Event {
  navigationType: string
  /** By the browser's own buttons, among others. */
  userInitiated: boolean
  destination: { url: string }
}

/** The pages' own history, which not every browser offers. */
interface Navigation {
  entries(): { key: string }[]
  currentEntry: { index: number }
  traverseTo(key: string): { finished: Promise<unknown> }
  addEventListener(type: 'navigate', hear: (event: NavigateEvent) => void): void
}

/** A page of a mini-app, in a frame of the phone or in a frame within. */
export type Page = Window &
  typeof globalThis & {
    navigation?: Navigation
    qvAppJSBridge: { JSCallNative: (text: unknown) => void }
    appJSBridge: { JSCallNative: (text: string) => void }
    jsInterface?: object
    wx?: object
    /** What Alipay's mini programs offer. */
    my?: object
    webJSBridge?: { nativeCallJS: (message: object) => void }
    /** The page's side of the bridge; there once the page waits for something. */
    qvWebJSBridge?: { actionCallback: Record<string, unknown> }
  }

/** The phone's own frame in which a page lies. */
export function frameOf(page: Window) {
  while (page.parent !== window) page = page.parent
  return page.frameElement as HTMLIFrameElement
}

/** Where a page is, as people know it: folder of the mini-app, route and query. */
export function nameOf({ location }: Window) {
  const address = location.href.replace(`${location.origin}/mapps/`, '').replace('/index.html', '')
  try {
    return decodeURI(address)
  } catch {
    return address // holds a "%" that stands for itself
  }
}

const isHidden = (page: Window) => !!frameOf(page).closest('.covered, .leaving, .away')

/** Open pages, and whether they were hidden when they were last told. */
const pages = new Map<Page, boolean>()

/** Tells the pages whose window was covered or shown again. */
export function tellPages() {
  for (const [page, wasHidden] of pages) {
    if (wasHidden === isHidden(page)) continue
    pages.set(page, !wasHidden)
    page.document.dispatchEvent(new page.Event('visibilitychange', { bubbles: true }))
  }
}

/** The person puts the phone down for a moment; the pages see it. */
export function lookAway() {
  const { classList } = document.body
  classList.add('away')
  tellPages()
  setTimeout(() => {
    classList.remove('away')
    tellPages()
  }, 100)
}

/** A web view goes back through its own pages alone, whatever the other frames have opened. */
function keepOwnHistory({ navigation, history, location }: Page) {
  if (!navigation) return
  let target: number | undefined // of a way that is not finished, from which the next step counts
  history.go = (steps = 0) => {
    if (!steps) return location.reload()
    const at = (target ?? navigation.currentEntry.index) + steps
    const entry = navigation.entries()[at]
    if (!entry) return
    function arrive() {
      if (target === at) {
        target = undefined
      }
    }
    target = at
    navigation.traverseTo(entry.key).finished.then(arrive, arrive)
  }
  history.back = () => history.go(-1)
  history.forward = () => history.go(1)
}

/** Goes back in the page that a window shows. Tells whether another one was there before. */
export function goBackIn(screen: Element) {
  const page = [...pages.keys()].find(
    (page) =>
      page.parent === window &&
      screen.contains(page.frameElement) &&
      !isHidden(page) &&
      page.navigation?.currentEntry.index,
  )
  page?.history.back()
  return !!page
}

/** Pictures whose addresses a page puts together itself also come from this machine. */
function playPictures({ HTMLImageElement: { prototype }, location }: Page) {
  const { get, set } = Object.getOwnPropertyDescriptor(prototype, 'src')!
  Object.defineProperty(prototype, 'src', {
    get,
    set(address: unknown) {
      const played = `http://$1.localhost:${location.port}`
      set!.call(this, String(address).replace(/^https:\/\/([\w.-]+)\.velmor\.example/, played))
    },
    configurable: true,
  })
}

/** Makes a page one of the host app's, before its own scripts run. */
export function enter(page: Page, hear: (page: Page, text: unknown) => void) {
  const { document, navigator } = page
  const agent = userAgent(navigator.userAgent)
  const visibility = Object.getOwnPropertyDescriptor(page.Document.prototype, 'visibilityState')!
  const isShown = () => visibility.get!.call(document) === 'visible' && !isHidden(page)
  const define = (on: object, name: string, get: () => unknown) =>
    Object.defineProperty(on, name, { get, configurable: true })

  define(navigator, 'userAgent', () => agent)
  define(document, 'hidden', () => !isShown())
  define(document, 'visibilityState', () => (isShown() ? 'visible' : 'hidden'))
  keepOwnHistory(page)
  playPictures(page)
  if (state.app === 'host') page.qvAppJSBridge = { JSCallNative: (text) => hear(page, text) }
  pages.set(page, isHidden(page))
  page.addEventListener('pagehide', () => pages.delete(page))
}

/** Starts every page anew, where it is. */
export function reloadPages() {
  for (const page of pages.keys()) if (page.parent === window) page.location.reload()
}

/** Calls the page back under a name, if anything waits there. Tells whether it does. */
export function callBack(page: Page, actionName: string, parameters: unknown) {
  if (!page.qvWebJSBridge?.actionCallback[actionName]) return false
  // As text, like every host app: what arrives, and what goes wrong there, is the page's own.
  page.setTimeout(`qvWebJSBridge.nativeCallJS(${JSON.stringify({ actionName, parameters })})`)
  return true
}

/** Raises an event in a page, or in all that listen. Tells whether anybody did. */
export function raise(name: string, parameters: object = {}, to = [...pages.keys()]) {
  const listening = to.filter((page) => callBack(page, name, parameters))
  for (const page of listening) {
    log({ kind: 'event', window: nameOf(page), action: name, parameters })
  }
  return listening.length > 0
}
