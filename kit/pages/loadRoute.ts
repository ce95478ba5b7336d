import { readRoute } from './route'

/**
 * Has the code of the page that the address names set out, before anything can show it. Tells which
 * page that is, so that what it begins with can set out as well.
 */
export function loadRoute(pages: Record<string, () => Promise<unknown>>, home: string) {
  const route = readRoute(location.hash.slice(1))
  const path = route.path.replace(/\/$/, '') || home
  pages[`.${path}.vue`]?.().catch(() => {}) // the page tells of it when it is to be shown
  return { ...route, path }
}
