import {
  inject,
  onMounted,
  onScopeDispose,
  onUnmounted,
  shallowRef,
  watch,
  type InjectionKey,
  type Ref,
  type ShallowRef,
} from 'vue'
import { replacePage, registerOverlay } from './navigation'
import { readRoute, writeQuery, type Route } from './route'

interface Page {
  route: Route
  /** What scrolls when the page does. */
  element: Readonly<ShallowRef<HTMLElement | null>>
  /** Whether the reader sees it: it is the top one, and the app is in front. */
  isVisible: Readonly<ShallowRef<boolean>>
  /** What pulling the page down does. */
  onRefresh: ShallowRef<(() => unknown) | undefined>
}

export const pageKey: InjectionKey<Page> = Symbol('page')

/** Whether the app is in front: no other window or app covers it. */
export const isAppVisible = shallowRef(!document.hidden)

function look({ type }: Event) {
  isAppVisible.value = type !== 'pagehide' && !document.hidden
}
document.addEventListener('visibilitychange', look)
// Older web views that leave for another address and come back say nothing else.
window.addEventListener('pagehide', look)
window.addEventListener('pageshow', look)
// iOS shows that a button is pressed only on a page that listens for touches.
document.addEventListener('touchstart', () => {}, { passive: true })

/** The page that a component stands on; one outside all pages has the app's own visibility. */
export const usePage = () =>
  inject(pageKey, {
    route: readRoute(''),
    element: shallowRef(null),
    isVisible: isAppVisible,
    onRefresh: shallowRef(),
  })

/** What the page was opened with: a text for each name, empty when it is missing. */
export function usePageQuery() {
  const { route } = usePage()
  return (name: string) => route.query[name] ?? ''
}

/** Gives the page's route with other values in its query. */
export function usePageRoute() {
  const { route } = usePage()
  return (change: Route['query'] = {}) => {
    const query = writeQuery({ ...route.query, ...change })
    return query ? `${route.path}?${query}` : route.path
  }
}

/** Changes the query of the page that is shown; the page stays as it is. */
export const replaceRoute = (route: string) => replacePage(route)

/**
 * Lets the phone's back, or Escape, close what lies over the page while it is open. What `isWhole`
 * takes the whole screen, and makes way for whatever else opens.
 */
export function closeOnBack(open: Ref<boolean | undefined>, isWhole = false) {
  let closed: (() => void) | undefined
  const follow = (is?: boolean) => {
    closed?.()
    closed = is
      ? registerOverlay(() => {
          open.value = false
        }, isWhole)
      : undefined
  }
  watch(open, follow, { immediate: true, flush: 'sync' })
  onScopeDispose(follow)
}

/** Runs as soon as the app is in front, and each time it comes back there. */
export function onAppShow(run: () => void) {
  watch(isAppVisible, (shown) => shown && run(), { immediate: true })
}

/** Runs each time the app goes to the background. */
export function onAppHide(run: () => void) {
  watch(isAppVisible, (shown) => shown || run())
}

/** Runs when the page is first shown, and each time it is found again: after a page above or another app. */
export function onPageShow(run: () => void) {
  const { isVisible } = usePage()
  onMounted(() => watch(isVisible, (is) => is && run(), { immediate: true }))
}

/** Runs each time the page is covered or the app goes to the background; not when the page ends. */
export function onPageHide(run: () => void) {
  const { isVisible } = usePage()
  onMounted(() => watch(isVisible, (is) => is || run()))
}

function onScroll(run: (page: HTMLElement) => void) {
  const { element } = usePage()
  onMounted(() => {
    const page = element.value
    if (!page) return
    const tell = () => run(page)
    page.addEventListener('scroll', tell, { passive: true })
    onUnmounted(() => page.removeEventListener('scroll', tell))
  })
}

/** Follows the page's scrolling, with the pixels above the window. */
export const onPageScroll = (run: (top: number) => void) => onScroll((page) => run(page.scrollTop))

/**
 * Runs while the reader scrolls within `distance` pixels of the page's end; not again before what
 * it returned is settled.
 */
export function onReachBottom(run: () => unknown, distance = 50) {
  let busy = false
  onScroll(async ({ scrollTop, clientHeight, scrollHeight }) => {
    if (busy || scrollTop + clientHeight + distance < scrollHeight) return
    busy = true
    try {
      await run()
    } finally {
      busy = false
    }
  })
}

/** Lets a finger pull the page down to refresh it, which lasts until what `run` returned is settled. */
export function onPullDownRefresh(run: () => unknown) {
  const { onRefresh } = usePage()
  onRefresh.value = run
  onUnmounted(() => {
    if (onRefresh.value === run) onRefresh.value = undefined
  })
}
