import { readRoute } from './route'

/** Has the code of the page that the address names set out, before anything can show it. */
export function loadRoute(pages: Record<string, () => Promise<unknown>>, home: string) {
  const path = readRoute(location.hash.slice(1)).path.replace(/\/$/, '') || home
  pages[`.${path}.vue`]?.().catch(() => {}) // the page tells of it when it is to be shown
}
