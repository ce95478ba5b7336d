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
  currentStep,
  replacePage,
  goInHistory,
  pushPage,
  syncHistory,
} from './navigation'
import { readRoute, type Route } from './route'

export * from './pageHooks'

/** A page that stands on the stack: shown, or covered by those above it. */
export interface StackedPage {
  /** The same as long as the page stands, whatever becomes of its query. */
  key: string
  /** Place among the window's pages, from 0. */
  position: number
  /** The first of its steps: others open something over it. */
  step: number
  /** The page's own; what is opened above it leaves it alone. */
  route: Route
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
  /** Stands around what is shown in place of a page, with a title bar that leads back. */
  frame?: Component
  /** For a frame that stands beside other pages: its steps don't enter the browser's history. */
  ownHistory?: boolean
}

const stack = shallowRef<StackedPage[]>([])
const bare: Component = (_props, { slots }) => slots.default?.()
let pageFrame: Component = bare

/** What a page is found by: its file or its path, in any case and with a last slash or without. */
const nameOf = (place: string) => place.replace(/^\.|\.vue$|\/$/g, '').toLowerCase()

/** Only a fresh start is sure to help, whatever failed. */
const Failed = () => h(LoadState, { state: 'failed', onRetry: () => location.reload() })

/** Stands in for a page that could not be loaded or set up. */
export const FailedPage = () => h(pageFrame, Failed)

/** A large part of a page, whose code is fetched when it is first shown. */
export const lazyComponent = <Part extends Component>(loader: AsyncComponentLoader<Part>) =>
  defineAsyncComponent({
    loader,
    delay: 200,
    timeout: 60_000,
    loadingComponent: () => h(LoadState, { state: 'loading' }),
    errorComponent: Failed,
  })

/** Nobody knows its shape yet. */
const AwaitedPage = () =>
  h(pageFrame, () => h('i', { class: 'spinner', style: 'margin: 35vh auto', role: 'status' }))

const pageOf = (page: AsyncComponentLoader | Component) =>
  typeof page === 'function'
    ? defineAsyncComponent({
        loader: page as AsyncComponentLoader,
        delay: 200,
        timeout: 60_000,
        loadingComponent: AwaitedPage,
        errorComponent: FailedPage,
      })
    : page

const MissingPage = () =>
  h(pageFrame, () =>
    h(LoadState, {
      state: 'empty',
      emptyText: '页面不存在',
      action: '回到首页',
      onAct: () => redirectTo('/'),
    }),
  )

/**
 * Keeps every page that was opened: one below the top stays alive with its data and scroll, and a
 * route can stand twice with different queries. `PageStack` shows them.
 */
export function createPages({ pages, home, frame = bare, ownHistory = false }: PagesOptions) {
  pageFrame = frame
  const files = new Map(Object.entries(pages).map(([file, page]) => [nameOf(file), page]))
  const components = new Map<string, Component>()
  function componentOf(path: string) {
    const name = nameOf(path) || nameOf(home)
    const page = files.get(name)
    const component = components.get(name) ?? (page ? pageOf(page) : MissingPage)
    components.set(name, component)
    return component
  }

  startNavigation(() => {
    const { number, position, overlays, opened, route: full } = currentStep()
    const route = readRoute(full)
    const key = `${position} ${opened} ${route.path}`
    const top = stack.value.find((page) => page.key === key) ?? {
      key,
      position,
      step: number - overlays,
      route: shallowReactive(route),
      component: componentOf(route.path),
    }
    // Who watches its route hears of changes only, not of coming back.
    if (top.route.full !== full) Object.assign(top.route, route)
    stack.value = [...stack.value.filter((page) => page.position < position), top]
  }, ownHistory)
}

export const usePageStack = () => stack

/** How many pages stand in this window, those included that a reload has yet to rebuild. */
export const pageDepth = () => Number(history.state?.position ?? 0) + 1

/** Opens a page on top of the one that is shown. */
export const navigateTo = pushPage

/** Opens a page in place of the one that is shown. */
export const redirectTo = (url: string) => replacePage(url, Date.now())

/** Goes back, at most to the window's first page; from there it leaves the app. */
export async function navigateBack(delta = 1) {
  await syncHistory() // what closed just now takes a step of its own
  const { number, position, overlays } = currentStep()
  const pages = Math.min(delta, Math.max(position, 1))
  const last = stack.value.find((page) => page.position === position - pages + 1)
  goInHistory((last?.step ?? number - overlays - pages + 1) - 1 - number)
}
