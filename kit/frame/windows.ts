import { isInHost } from '../host/env'
import { miniAppUrl } from '../host/links'
import { operations } from '../host/operations'
import { navigateBack, navigateTo, getPageDepth, redirectTo } from '../pages'
import { getCurrentEntry, isSideFrame } from '../pages/navigation'
import { stringifyQuery } from '../pages/route'
import { requireUser } from '../user'

export type Query = Record<string, string | number>

/** Returns `path` with `query` appended. */
export function buildRoute(path: string, query: Query = {}) {
  const queryString = stringifyQuery(query)
  return queryString ? `${path}?${queryString}` : path
}

/** Opens a page of a mini-app, either on top of the current page or in a new window. */
export type PageOpener = (path: string, query?: Query) => unknown

/**
 * Opens a page of this app on top of the current one.
 *
 * @example
 * openPage('/pages/topicHome/topicHome', { id: topic.id })
 */
export const openPage: PageOpener = (path, query) => navigateTo(buildRoute(path, query))

/**
 * Returns a function that opens pages of a mini-app in a new window of the host app. In a browser, the
 * function opens them on top of the current page.
 *
 * @param app folder of the mini-app
 * @param windowOptions see `miniAppUrl`
 *
 * @example
 * const openWindow = createWindowOpener('Circle')
 * openWindow('/pages/topicHome/topicHome', { id: topic.id })
 */
export const createWindowOpener =
  (app: string, windowOptions?: Query): PageOpener =>
  (path, query) => {
    if (isInHost()) operations.openWindow({ url: miniAppUrl(app, path, query, windowOptions) })
    else openPage(path, query)
  }

/** Opens a page, after a login if necessary. Does nothing if the user doesn't log in. */
export async function openWithLogin(open: PageOpener, path: string, query?: Query) {
  if (await requireUser()) open(path, query)
}

/**
 * Message that a side frame, an iframe beside other pages of the app, sends to its parent window when the
 * user goes back from the first page of the frame.
 */
export const LEAVE_FRAME_MESSAGE = 'frame-left'

/**
 * Goes back one page. If this is the first page:
 * - In an iframe beside other pages of the app, sends `LEAVE_FRAME_MESSAGE` to the parent window.
 * - Otherwise, in the host app, closes the window.
 * - In a browser, returns to the previous website. If the tab has none, opens the app's start page.
 */
export const leavePage = () => leavePages(1)

/** Like `leavePage`, for several pages at once. */
export function leavePages(count: number) {
  if (getPageDepth() > count) navigateBack(count)
  else if (isSideFrame()) window.parent.postMessage(LEAVE_FRAME_MESSAGE, '*')
  else if (isInHost()) operations.closeWindow()
  else if (getPageDepth() === 1 && getCurrentEntry().isTabStart) redirectTo('/')
  else navigateBack(count)
}
