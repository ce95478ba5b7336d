import {
  defineAsyncComponent,
  h,
  shallowReactive,
  shallowRef,
  type AsyncComponentLoader,
  type Component,
} from 'vue'
import {
  createRouter,
  createWebHashHistory,
  type RouteLocationNormalizedLoaded,
  type Router,
} from 'vue-router'
import { createOwnHistory } from './pages/ownHistory'
import LoadState from './widgets/LoadState.vue'

export * from './pages/hooks'

/** A page that stands on the stack: shown, or covered by those above it. */
export interface StackedPage {
  /** The same as long as the page stands, whatever becomes of its query. */
  key: string
  /** Place in the window's history, from 0. */
  position: number
  /**
   * The page's own route, which `useRoute()` gives it; what is opened above it leaves it alone.
   * `$route` is always that of the top page.
   */
  route: RouteLocationNormalizedLoaded
  component: Component
}

interface PagesOptions {
  /**
   * The app's page files, found by pattern: every file under `pages/` is a route. A component in
   * place of its loader is part of the first script.
   */
  pages: Record<string, AsyncComponentLoader | Component>
  /** Route of the page that opens when the address names none. */
  home: string
  /** Opens for a path that no page has. */
  missing?: AsyncComponentLoader
  /** For a frame that stands beside other pages: its steps don't enter the browser's history. */
  ownHistory?: boolean
}

const stack = shallowRef<StackedPage[]>([])
let router: Router

/** What a page is found by: its file or its path, in any case and with a last slash or without. */
const nameOf = (place: string) => place.replace(/^\.|\.vue$|\/$/g, '').toLowerCase()

/**
 * Stands in for a page that could not be loaded or set up. A browser may remember a script that it
 * could not fetch: only a fresh start is sure to help.
 */
export const FailedPage = () => h(LoadState, { state: 'failed', onRetry: () => location.reload() })

/** A page, or a large part of one, whose code is fetched when it is first shown. */
export const later = <Part extends Component>(loader: AsyncComponentLoader<Part>) =>
  defineAsyncComponent({
    loader,
    delay: 200,
    timeout: 60_000,
    loadingComponent: () => h(LoadState, { state: 'loading' }),
    errorComponent: FailedPage,
  })

const pageOf = (page: AsyncComponentLoader | Component) =>
  typeof page === 'function' ? later(page as AsyncComponentLoader) : page

/**
 * Keeps every page that was opened: one below the top stays alive with its data and scroll, and a
 * route can stand twice with different queries. `PageStack` shows them.
 */
export function createPages({
  pages,
  home,
  missing = () => import('./pages/MissingPage.vue'),
  ownHistory = false,
}: PagesOptions) {
  const history = ownHistory ? createOwnHistory() : createWebHashHistory()
  // Counted from the window's first page, a position tells the depth, after a reload too.
  if (history.state.back === null) history.state.position = 0

  const files = new Map(Object.entries(pages).map(([file, page]) => [nameOf(file), page]))
  const components = new Map<string, Component>()
  function componentOf(path: string) {
    const name = nameOf(path) || nameOf(home)
    const component = components.get(name) ?? pageOf(files.get(name) ?? missing)
    components.set(name, component)
    return component
  }

  // One for all: the stack draws the pages, and a hundred routes would hold up the first of them.
  router = createRouter({ history, routes: [{ path: '/:path(.*)*', component: {} }] })

  router.afterEach((route, _from, failure) => {
    if (failure) return
    const { position, opened } = window.history.state
    const key = `${position} ${opened} ${route.path}`
    const standing = stack.value.find((page) => page.key === key)
    const top = standing ?? {
      key,
      position,
      route: shallowReactive({ ...route }),
      component: componentOf(route.path),
    }
    // Who watches its route hears of changes only, not of coming back.
    if (top.route.fullPath !== route.fullPath) Object.assign(top.route, route)
    stack.value = [...stack.value.filter((page) => page.position < position), top]
  })
  return router
}

export const usePageStack = () => stack

/** How many pages stand in this window, those included that a reload has yet to rebuild. */
export const pageDepth = () => Number(history.state?.position ?? 0) + 1

/** Opens a page on top of the one that is shown. */
export const navigateTo = (url: string) => router.push(url)

/** Opens a page in place of the one that is shown. To change only its query: `router.replace`. */
export const redirectTo = (url: string) =>
  router.replace({ ...router.resolve(url), state: { opened: Date.now() } })

/** Goes back, at most to the window's first page; from there it leaves the app. */
export const navigateBack = (delta = 1) => router.go(-Math.min(delta, Math.max(pageDepth() - 1, 1)))
