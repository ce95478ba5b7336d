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
import { replacePage, registerOverlay, type OverlayOptions } from './navigation'
import { parseRoute, stringifyQuery, type Route } from './route'

interface Page {
  route: Route
  /** Root element of the page, which scrolls. */
  element: Readonly<ShallowRef<HTMLElement | null>>
  /** Whether the user sees the page: no other page is on top of it, and the app is visible. */
  isVisible: Readonly<ShallowRef<boolean>>
  /** Set by `onPullDownRefresh`. */
  refreshHandler: ShallowRef<(() => unknown) | undefined>
}

export const pageKey: InjectionKey<Page> = Symbol('page')

/** Whether this window is visible, and not behind another window or app. */
export const isAppVisible = shallowRef(!document.hidden)

function updateVisibility({ type }: Event) {
  isAppVisible.value = type !== 'pagehide' && !document.hidden
}
document.addEventListener('visibilitychange', updateVisibility)
// Older web views send only `pagehide` and `pageshow` when the user opens another site and comes back.
window.addEventListener('pagehide', updateVisibility)
window.addEventListener('pageshow', updateVisibility)
// iOS applies `:active` styles only if the document has a touch listener.
document.addEventListener('touchstart', () => {}, { passive: true })

/**
 * Returns the page that contains the component. Outside all pages, returns an object with an empty route, no
 * element and the visibility of the app.
 *
 * @example
 * const { isVisible } = usePage()
 * const isPlaying = computed(() => isVisible.value && !isPaused.value)
 */
export const usePage = () =>
  inject(pageKey, {
    route: parseRoute(''),
    element: shallowRef(null),
    isVisible: isAppVisible,
    refreshHandler: shallowRef(),
  })

/**
 * Returns a getter for the query parameters of the page. The getter returns '' if a parameter is missing.
 *
 * @example
 * const query = usePageQuery()
 * const id = query('id')
 */
export function usePageQuery() {
  const { route } = usePage()
  return (name: string) => route.query[name] ?? ''
}

/**
 * Returns a function that builds the route of the page with changed query parameters.
 *
 * @example
 * const buildPageRoute = useRouteBuilder()
 * updateRoute(buildPageRoute({ tab: 'hot' }))
 */
export function useRouteBuilder() {
  const { route } = usePage()
  return (changes: Route['query'] = {}) => {
    const queryString = stringifyQuery({ ...route.query, ...changes })
    return queryString ? `${route.path}?${queryString}` : route.path
  }
}

/** Changes the query of the current page, which stays mounted. To open another page, use `redirectTo`. */
export const updateRoute = (route: string) => replacePage(route)

/** Provided by `TabPanel`. */
export const tabKey: InjectionKey<Readonly<Ref<boolean>>> = Symbol('tab')

/** Returns whether the tab that contains the component is selected; `true` outside of `TabPanel`. */
export const useIsTabSelected = () => inject(tabKey, () => shallowRef(true), true)

/**
 * Lets the back button and Escape close an overlay instead of leaving the page. They set `isOpen` to `false`.
 * An overlay that opens while its page or tab is hidden, e.g. because of a message from a server, doesn't
 * react to them until the user sees it.
 *
 * @example
 * const isMenuOpen = ref(false)
 * closeOnBack(isMenuOpen)
 */
export function closeOnBack(isOpen: Ref<boolean | undefined>, options?: OverlayOptions) {
  const { isVisible } = usePage()
  const isTabSelected = useIsTabSelected()
  let removeOverlay = () => {}
  function close() {
    isOpen.value = false
  }

  function registerWhenVisible() {
    let unregister: (() => void) | undefined
    const stopWatching = watch(
      () => isVisible.value && isTabSelected.value,
      (isNowVisible) => {
        if (isNowVisible) unregister ??= registerOverlay(close, options)
      },
      { immediate: true, flush: 'sync' },
    )
    return () => {
      stopWatching()
      unregister?.()
    }
  }

  function update(isNowOpen?: boolean) {
    removeOverlay()
    removeOverlay = isNowOpen ? registerWhenVisible() : () => {}
  }
  watch(isOpen, update, { immediate: true, flush: 'sync' })
  onScopeDispose(update)
}

/** Calls `callback` now, if the app is visible, and each time it becomes visible again. */
export function onAppShow(callback: () => void) {
  watch(isAppVisible, (isVisible) => isVisible && callback(), { immediate: true })
}

/** Calls `callback` each time another window or app covers this one. */
export function onAppHide(callback: () => void) {
  watch(isAppVisible, (isVisible) => isVisible || callback())
}

/**
 * Calls `callback` when the component is mounted in a visible page, and each time the page becomes
 * visible again.
 *
 * @example
 * onPageShow(loadPoints) // the user may have earned some on another page
 */
export function onPageShow(callback: () => void) {
  const { isVisible } = usePage()
  onMounted(() =>
    watch(isVisible, (isNowVisible) => isNowVisible && callback(), { immediate: true }),
  )
}

/** Calls `callback` each time another page, window or app covers the page, but not when the page closes. */
export function onPageHide(callback: () => void) {
  const { isVisible } = usePage()
  onMounted(() => watch(isVisible, (isNowVisible) => isNowVisible || callback()))
}

function onScroll(callback: (page: HTMLElement) => void) {
  const { element } = usePage()
  onMounted(() => {
    const page = element.value
    if (!page) return
    const listener = () => callback(page)
    page.addEventListener('scroll', listener, { passive: true })
    onUnmounted(() => page.removeEventListener('scroll', listener))
  })
}

/** Calls `callback` with the scroll position in px each time the page scrolls. */
export const onPageScroll = (callback: (scrollTop: number) => void) =>
  onScroll((page) => callback(page.scrollTop))

/**
 * Calls `callback` when the user scrolls and the end of the page is at most `distance` px away. Waits for the
 * returned promise before it calls `callback` again.
 */
export function onReachBottom(callback: () => unknown, distance = 50) {
  let isPending = false
  onScroll(async ({ scrollTop, clientHeight, scrollHeight }) => {
    if (isPending || scrollTop + clientHeight + distance < scrollHeight) return
    isPending = true
    try {
      await callback()
    } finally {
      isPending = false
    }
  })
}

/**
 * Lets the user pull down the page to refresh it. Shows a spinner until the returned promise settles.
 */
export function onPullDownRefresh(callback: () => unknown) {
  const { refreshHandler } = usePage()
  refreshHandler.value = callback
  onUnmounted(() => {
    if (refreshHandler.value === callback) refreshHandler.value = undefined
  })
}
