import {
  defineAsyncComponent,
  h,
  shallowReactive,
  shallowRef,
  type AsyncComponentLoader,
  type Component,
} from 'vue'
import LoadState from '../loading/LoadState.vue'
import {
  startNavigation,
  getCurrentEntry,
  replacePage,
  goInHistory,
  pushPage,
  syncHistory,
} from './navigation'
import { readCurrentEntry } from './pageHistory'
import { parseRoute, type Route } from './route'

export * from './pageHooks'

/** An open page: the visible one, or one below it. */
export interface StackedPage {
  /** Identifies the open page. Stays the same when only the query changes. */
  key: string
  /** Index of the page in this window, from 0. */
  pageIndex: number
  /** Index of the page's first history entry. Each open overlay adds another entry. */
  entryIndex: number
  route: Route
  component: Component
}

interface PagesOptions {
  /**
   * Page components by file path, from `import.meta.glob`. The path is also the page's route. Pass a
   * component instead of a loader to include the page in the first script of the app.
   */
  pages: Record<string, AsyncComponentLoader | Component>
  /** Route of the page that opens if the URL names none. */
  home: string
  /**
   * Component around the spinner or message that is shown while a page loads, after an error and for unknown
   * routes. Should have a back button, e.g. `PageFrame`.
   */
  placeholderFrame?: Component
  /** For an app in an iframe beside other pages: keeps its pages out of the browser's history. */
  hasOwnHistory?: boolean
}

const stack = shallowRef<StackedPage[]>([])
const NoFrame: Component = (_props, { slots }) => slots.default?.()
let pageFrame: Component = NoFrame

/**
 * Converts the file or route of a page to a common name: `./pages/myHome.vue` and `/pages/myhome/` both
 * become `/pages/myhome`.
 */
const toPageName = (path: string) => path.replace(/^\.|\.vue$|\/$/g, '').toLowerCase()

/** Error message whose retry button reloads the whole app, because the reason of the error is unknown. */
const LoadError = () => h(LoadState, { state: 'failed', onRetry: () => location.reload() })

/** Shown instead of a page that can't be loaded or set up. */
export const FailedPage = () => h(pageFrame, LoadError)

/**
 * Defines a large part of a page whose code is loaded when it is first rendered, with a loading and an
 * error state.
 */
export const defineLazyComponent = <Part extends Component>(loader: AsyncComponentLoader<Part>) =>
  defineAsyncComponent({
    loader,
    delay: 200,
    timeout: 60_000,
    loadingComponent: () => h(LoadState, { state: 'loading' }),
    errorComponent: LoadError,
  })

/** Shows a spinner, as there is no skeleton that fits every page. */
const LoadingPage = () =>
  h(pageFrame, () => h('i', { class: 'spinner', style: 'margin: 35vh auto', role: 'status' }))

const toPageComponent = (page: AsyncComponentLoader | Component) =>
  typeof page === 'function'
    ? defineAsyncComponent({
        loader: page as AsyncComponentLoader,
        delay: 200,
        timeout: 60_000,
        loadingComponent: LoadingPage,
        errorComponent: FailedPage,
      })
    : page

const NotFoundPage = () =>
  h(pageFrame, () =>
    h(LoadState, {
      state: 'empty',
      emptyText: '页面不存在',
      actionText: '回到首页',
      onAction: () => redirectTo('/'),
    }),
  )

/**
 * Starts the navigation between an app's pages, which `PageStack` renders. Pages below the visible one
 * stay mounted with their data and scroll position. The same route can be open several times with
 * different queries.
 */
export function createPages({
  pages,
  home,
  placeholderFrame = NoFrame,
  hasOwnHistory = false,
}: PagesOptions) {
  pageFrame = placeholderFrame
  const pagesByName = new Map(Object.entries(pages).map(([file, page]) => [toPageName(file), page]))
  const components = new Map<string, Component>()

  function getPageComponent(path: string) {
    const name = toPageName(path) || toPageName(home)
    const page = pagesByName.get(name)
    const component = components.get(name) ?? (page ? toPageComponent(page) : NotFoundPage)
    components.set(name, component)
    return component
  }

  function showCurrentPage() {
    const { index, pageIndex, overlayCount, replacedAt, route: fullPath } = getCurrentEntry()
    const route = parseRoute(fullPath)
    const key = `${pageIndex} ${replacedAt} ${route.path}`
    const currentPage = stack.value.find((page) => page.key === key) ?? {
      key,
      pageIndex,
      entryIndex: index - overlayCount,
      route: shallowReactive(route),
      component: getPageComponent(route.path),
    }
    // Without this check, watchers of the route would run each time the user comes back to the page, although
    // the route is the same.
    if (currentPage.route.fullPath !== fullPath) Object.assign(currentPage.route, route)
    const pagesBelow = stack.value.filter((page) => page.pageIndex < pageIndex)
    stack.value = [...pagesBelow, currentPage]
  }

  startNavigation(showCurrentPage, hasOwnHistory)
}

/** Returns the open pages as a ref. The last one is visible. */
export const usePageStack = () => stack

/**
 * Returns the number of open pages in this window. After a reload, it includes the pages below the
 * current one, which are mounted only when the user goes back.
 */
export const getPageDepth = () => (readCurrentEntry()?.pageIndex ?? 0) + 1

/** Opens a page on top of the current one. */
export const navigateTo = pushPage

/** Replaces the current page with another one. */
export const redirectTo = (url: string) => replacePage(url, Date.now())

/**
 * Goes back `delta` pages, but not beyond the first one. On the first page, it returns to the previous
 * website, if there is one. Use `leavePage` to also close windows of the host app.
 */
export async function navigateBack(delta = 1) {
  await syncHistory() // an overlay that has just closed may still have a history entry
  const { index, pageIndex, overlayCount } = getCurrentEntry()
  const pageCount = Math.min(delta, Math.max(pageIndex, 1))
  const lowestPage = stack.value.find((page) => page.pageIndex === pageIndex - pageCount + 1)
  // After a reload, the pages below aren't mounted. They are assumed to have one history entry each.
  const entryIndex = lowestPage?.entryIndex ?? index - overlayCount - pageCount + 1
  goInHistory(entryIndex - 1 - index)
}
