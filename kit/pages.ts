import {
  defineAsyncComponent,
  shallowReactive,
  type AsyncComponentLoader,
  type Component,
} from 'vue'
import {
  createRouter,
  createWebHashHistory,
  type RouteLocationNormalizedLoaded,
  type Router,
} from 'vue-router'

/** A page that stands on the stack: shown, or covered by those above it. */
export interface StackedPage {
  /** Place in the browser's history, unique on the stack. */
  position: number
  /** The route as it was when the page was opened; later navigation leaves it alone. */
  route: RouteLocationNormalizedLoaded
  component: Component
}

interface PagesOptions {
  /** The app's page files, found by pattern: every file under `pages/` is a route. */
  pages: Record<string, AsyncComponentLoader<Component>>
  /** Route of the page that opens when the address names none. */
  home: string
}

const stack = shallowReactive<StackedPage[]>([])
let router: Router

const routeOf = (file: string) => file.replace(/^\.|\.vue$/g, '')

/**
 * Keeps every page that was opened: one below the top stays alive with its data and scroll, and a
 * route can stand twice with different queries. `PageStack` shows them.
 */
export function createPages({ pages, home }: PagesOptions) {
  const routes = Object.entries(pages).map(([file, load]) => ({
    path: routeOf(file),
    alias: routeOf(file) === home ? '/' : [],
    component: {}, // never drawn: the stack draws `page`
    meta: { page: defineAsyncComponent(load) },
  }))
  router = createRouter({ history: createWebHashHistory(), routes })

  router.afterEach((route, _from, failure) => {
    if (failure) return
    const position = Number(history.state?.position ?? 0)
    const standing = stack.find((page) => page.position === position)
    const top =
      standing?.route.fullPath === route.fullPath
        ? standing
        : { position, route, component: route.meta.page as Component }
    stack.splice(0, stack.length, ...stack.filter((page) => page.position < position), top)
  })
  return router
}

export const usePageStack = () => stack

export const navigateTo = (url: string) => router.push(url)
export const redirectTo = (url: string) => router.replace(url)
export const navigateBack = (delta = 1) => router.go(-delta)
