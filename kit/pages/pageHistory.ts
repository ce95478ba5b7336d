/** State that the browser stores with each history entry of the window. */
export interface HistoryEntry {
  /** Part of the URL after `#`. */
  route: string
  /** Index among the history entries of the app, from 0. */
  index: number
  /** Index of the page in this window, from 0. Each open overlay adds an entry with the same `pageIndex`. */
  pageIndex: number
  /** Number of overlays that are open on the page. */
  overlayCount: number
  /** When the page replaced another one at the same index, as a timestamp. */
  replacedAt?: number
  /** Whether the browser tab was opened with this page, so that there is no earlier site to return to. */
  isTabStart?: boolean
}

/**
 * Returns the state of the current history entry. `undefined` if the browser created the entry for a typed
 * URL or a link, or if an earlier version of the app stored other data in it.
 */
export const readCurrentEntry = (): HistoryEntry | undefined =>
  history.state?.pageIndex === undefined ? undefined : history.state

export interface PageHistory {
  push: (entry: HistoryEntry) => void
  replace: (entry: HistoryEntry) => void
  go: (delta: number) => void
}

/**
 * Uses the history of the browser.
 *
 * @param onNavigate called after the browser has moved to another entry
 */
export function createBrowserHistory(onNavigate: () => void): PageHistory {
  window.addEventListener('popstate', onNavigate)
  return {
    push: (entry) => history.pushState(entry, '', `#${entry.route}`),
    replace: (entry) => history.replaceState(entry, '', `#${entry.route}`),
    go: (delta) => history.go(delta),
  }
}

/**
 * Keeps its own list of entries, for an app in an iframe beside other pages. The browser has a single history
 * for the whole window, so going back in that history might change the other pages instead.
 *
 * @param onNavigate called after `go`
 */
export function createMemoryHistory(onNavigate: () => void): PageHistory {
  const entries: HistoryEntry[] = []
  let currentIndex = 0
  const updateUrl = () =>
    history.replaceState(entries[currentIndex], '', `#${entries[currentIndex]!.route}`)
  return {
    push(entry) {
      currentIndex++
      entries.splice(currentIndex, Infinity, entry)
      updateUrl()
    },
    replace(entry) {
      entries[currentIndex] = entry
      updateUrl()
    },
    go(delta) {
      currentIndex = Math.min(Math.max(currentIndex + delta, 0), entries.length - 1)
      updateUrl()
      onNavigate()
    },
  }
}
