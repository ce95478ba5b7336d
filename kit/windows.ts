import { isInHost } from './env'
import { operations } from './host/operations'
import { moduleWindow } from './links'
import { navigateBack, navigateTo, pageDepth, redirectTo } from './pages'
import { writeQuery } from './pages/route'
import { requireUser } from './user'

export type Query = Record<string, string | number>

export function routeOf(path: string, query: Query = {}) {
  const pairs = writeQuery(query)
  return pairs ? `${path}?${pairs}` : path
}

/** How a page is opened: over the one that is shown, or in a window of its own. */
export type Opener = (path: string, query?: Query) => unknown

/** Opens a page of this app over the one that is shown. */
export const openPage: Opener = (path, query) => navigateTo(routeOf(path, query))

/** Opens pages of an app in windows of their own, where the phone has windows. `flags` are the windows'. */
export const windowsOf =
  (app: string, flags?: Query): Opener =>
  (path, query) => {
    if (isInHost()) operations.openWindow({ url: moduleWindow(app, path, query, flags) })
    else openPage(path, query)
  }

/** What only somebody may open who is logged in. */
export async function openForReader(open: Opener, path: string, query?: Query) {
  if (await requireUser()) open(path, query)
}

/** Goes back; a window's first page closes it, and in a browser leads to where the app begins. */
export function leave() {
  if (pageDepth() > 1) navigateBack()
  else if (isInHost()) operations.closeWindow()
  else redirectTo('/')
}
