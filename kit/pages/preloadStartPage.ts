import { parseRoute } from './route'

/**
 * Starts to load the code of the page that the URL names, before the app is mounted.
 *
 * @returns the route of that page, so that the caller can also start its first requests
 */
export function preloadStartPage(pages: Record<string, () => Promise<unknown>>, home: string) {
  const route = parseRoute(location.hash.slice(1))
  const path = route.path.replace(/\/$/, '') || home
  pages[`.${path}.vue`]?.().catch(() => {}) // the page shows the error when it is rendered
  return { ...route, path }
}
