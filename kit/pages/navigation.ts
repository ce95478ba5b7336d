import {
  createBrowserHistory,
  createMemoryHistory,
  readCurrentEntry,
  type HistoryEntry,
  type PageHistory,
} from './pageHistory'
import { parseRoute } from './route'

export interface OverlayOptions {
  /**
   * Pass `true` for an overlay that fills the screen. It closes when another overlay opens, because it would hide
   * the new one.
   */
  isFullScreen?: boolean
  /**
   * Pass the z-index of an overlay that also covers those that open later, unless they have a higher one. By
   * default, each overlay covers the earlier ones.
   */
  zIndex?: number
}

/** Something that covers a page and closes with the back button: a dialog, sheet, picker or gallery. */
interface Overlay extends Required<OverlayOptions> {
  /** Index of the page that the overlay belongs to. */
  pageIndex: number
  close: () => void
}

let pageHistory: PageHistory
let currentEntry: HistoryEntry = { route: '/', index: 0, pageIndex: 0, overlayCount: 0 }
/** All open overlays. The topmost is the last one. */
let overlays: Overlay[] = []
let onPageChange = () => {}
let onBrowserNavigated = () => {}
let isInSideFrame = false

/** Returns the current history entry of the app. */
export const getCurrentEntry = () => currentEntry

/** Whether this app runs in an iframe that is shown beside other pages. */
export const isSideFrame = () => isInSideFrame

const getRouteFromUrl = () => parseRoute(location.hash.slice(1)).fullPath

/**
 * Starts the navigation with the page of the URL. After a reload, the user can still go back to earlier
 * pages.
 *
 * @param onChange called at once, and whenever another page may have to be shown
 */
export function startNavigation(onChange: () => void, inSideFrame: boolean) {
  onPageChange = onChange
  isInSideFrame = inSideFrame
  const createHistory = inSideFrame ? createMemoryHistory : createBrowserHistory
  pageHistory = createHistory(handleNavigation)
  const firstEntry = {
    ...currentEntry,
    route: getRouteFromUrl(),
    isTabStart: history.length === 1,
  }
  currentEntry = (!inSideFrame && readCurrentEntry()) || firstEntry
  pageHistory.replace(currentEntry)
  onChange()
  syncHistory()
}

/** Runs after the user went back or forward, typed a URL or followed a link. */
function handleNavigation() {
  currentEntry = readCurrentEntry() ?? adoptEntry(getRouteFromUrl())
  const closedOverlays = isRemovingEntries ? [] : getPageOverlays().slice(currentEntry.overlayCount)
  overlays = overlays.filter(
    (overlay) => overlay.pageIndex <= currentEntry.pageIndex && !closedOverlays.includes(overlay),
  )
  closedOverlays.forEach(({ close }) => close())
  onBrowserNavigated()
  onPageChange()
  syncHistory()
}

/** Adds a `HistoryEntry` to the entry that the browser has created for a typed URL or a link. */
function adoptEntry(route: string) {
  const { index, pageIndex } = currentEntry
  const isSameRoute = route === currentEntry.route
  const entry = isSameRoute
    ? currentEntry
    : { route, index: index + 1, pageIndex: pageIndex + 1, overlayCount: 0 }
  pageHistory.replace(entry)
  return entry
}

const getPageOverlays = () =>
  overlays.filter(({ pageIndex }) => pageIndex === currentEntry.pageIndex)

let pendingSync: Promise<void> | undefined

/**
 * Adds or removes history entries until the current page has one for each open overlay, so that the
 * back button closes the overlays one by one. Returns a promise if there is something to change.
 */
export function syncHistory() {
  if (getPageOverlays().length === currentEntry.overlayCount) return
  pendingSync ??= updateEntries().finally(() => {
    pendingSync = undefined
  })
  return pendingSync
}

async function updateEntries() {
  await undefined // an overlay that closes may be replaced by another one right away
  for (;;) {
    const surplus = currentEntry.overlayCount - getPageOverlays().length
    if (!surplus) return
    if (surplus < 0) {
      pushEntry({ ...currentEntry, overlayCount: currentEntry.overlayCount + 1 })
    } else if (!(await removeEntries(surplus))) {
      return // `handleNavigation` continues as soon as the browser has gone back
    }
  }
}

/**
 * True while the app itself goes back, to remove the history entries of closed overlays. Unlike a press of
 * the back button, this closes no other overlay.
 */
let isRemovingEntries = false

/** Goes back `count` entries. Returns `false` if the browser hasn't done so after a second. */
async function removeEntries(count: number) {
  isRemovingEntries = true
  const hasNavigated = await new Promise<boolean>((resolve) => {
    onBrowserNavigated = () => resolve(true)
    setTimeout(resolve, 1000, false) // new pages can open even if the browser never sends the event
    pageHistory.go(-count)
  })
  isRemovingEntries = false
  return hasNavigated
}

function pushEntry(entry: Omit<HistoryEntry, 'index'>) {
  currentEntry = { ...entry, index: currentEntry.index + 1 }
  pageHistory.push(currentEntry)
}

/** Opens a page on top of the current one, whose overlays stay open below it. */
export async function pushPage(url: string) {
  await syncHistory()
  const route = parseRoute(url).fullPath
  if (route === currentEntry.route) return // second tap of a double tap
  pushEntry({ route, pageIndex: currentEntry.pageIndex + 1, overlayCount: 0 })
  onPageChange()
}

/**
 * Changes the URL of the current page and closes its overlays. The page stays mounted if only the query
 * differs.
 *
 * @param replacedAt pass the current time to mount a new page even if only the query differs
 */
export async function replacePage(url: string, replacedAt = currentEntry.replacedAt) {
  getPageOverlays().forEach(({ close }) => close())
  await syncHistory()
  currentEntry = { ...currentEntry, route: parseRoute(url).fullPath, replacedAt }
  pageHistory.replace(currentEntry)
  onPageChange()
}

/** Like `history.go`. Open overlays count, too, because each has a history entry. */
export const goInHistory = (delta: number) => pageHistory.go(delta)

/**
 * Lets the back button and Escape close an overlay instead of leaving the page. Call it when the overlay
 * opens.
 *
 * @returns function to call when the overlay has closed
 */
export function registerOverlay(
  close: () => void,
  { isFullScreen = false, zIndex = 0 }: OverlayOptions = {},
) {
  const fullScreenOverlays = getPageOverlays().filter((overlay) => overlay.isFullScreen)
  fullScreenOverlays.forEach((overlay) => overlay.close())
  const newOverlay = { pageIndex: currentEntry.pageIndex, close, isFullScreen, zIndex }
  const isAbove = (overlay: Overlay) => overlay.zIndex > zIndex
  const overlaysBelow = overlays.filter((overlay) => !isAbove(overlay))
  overlays = [...overlaysBelow, newOverlay, ...overlays.filter(isAbove)]
  syncHistory()
  return () => {
    overlays = overlays.filter((overlay) => overlay !== newOverlay)
    syncHistory()
  }
}

document.addEventListener('keydown', (event) => {
  const topOverlay = event.key === 'Escape' && getPageOverlays().pop()
  if (!topOverlay) return
  event.preventDefault() // otherwise, the mock phone would go back, too
  topOverlay.close()
})
