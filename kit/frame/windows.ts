import { isInHost } from '../host/env'
import { miniAppUrl } from '../host/links'
import { operations } from '../host/operations'
import { navigateBack, navigateTo, pageDepth, redirectTo } from '../pages'
import { currentStep, isSideFrame } from '../pages/navigation'
import { writeQuery } from '../pages/route'
import { requireUser } from '../user'

export type Query = Record<string, string | number>

export function buildRoute(path: string, query: Query = {}) {
  const pairs = writeQuery(query)
  return pairs ? `${path}?${pairs}` : path
}

/** How a page is opened: over the one that is shown, or in a window of its own. */
export type PageOpener = (path: string, query?: Query) => unknown

/** Opens a page of this app over the one that is shown. */
export const openPage: PageOpener = (path, query) => navigateTo(buildRoute(path, query))

/** Opens pages of an app in windows of their own, where the phone has windows. `flags` are the windows'. */
export const createWindowOpener =
  (app: string, flags?: Query): PageOpener =>
  (path, query) => {
    if (isInHost()) operations.openWindow({ url: miniAppUrl(app, path, query, flags) })
    else openPage(path, query)
  }

/** What only somebody may open who is logged in. */
export async function openWithLogin(open: PageOpener, path: string, query?: Query) {
  if (await requireUser()) open(path, query)
}

/** What a frame tells the pages beside it when its reader leaves its first page. */
export const FRAME_LEFT = 'frame-left'

/**
 * Goes back. Before a window's first page lies what opened it: the host's window closes, and so does
 * a column beside other pages. In a browser it is the site that led here; a tab that began with us
 * comes to where the app begins.
 */
export const leavePage = () => leavePages(1)

/** The same for several pages at once. */
export function leavePages(number: number) {
  if (pageDepth() > number) navigateBack(number)
  else if (isSideFrame()) window.parent.postMessage(FRAME_LEFT, '*')
  else if (isInHost()) operations.closeWindow()
  else if (pageDepth() === 1 && currentStep().beginsTab) redirectTo('/')
  else navigateBack(number)
}
