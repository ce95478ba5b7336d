import { createWindowOpener, type Query } from 'kit/frame/windows'
import { isInHost } from 'kit/host/env'
import { miniAppUrl } from 'kit/host/links'
import { qv } from '#host'

export { leavePage, openWithLogin, type PageOpener } from 'kit/frame/windows'

const APP = 'Dizuzavurere/index.html/'
const FLAGS = { hideTopView: 1 }

/** Opens a page of the practice in a window of its own; in a browser over the one that is shown. */
export const openWindow = createWindowOpener(APP, FLAGS)

/** Address of such a window, for records that name one. */
export const buildPageWindowUrl = (path: string, query?: Query) =>
  miniAppUrl(APP, path, query, FLAGS)

/** Opens an address that came with a record; tells whether it is one that leads anywhere here. */
export function openAddress(address = '') {
  const leads = isInHost()
    ? /^(https?:\/\/|MediaConvergenceVelmor-|innerModule:)/i
    : /^https?:\/\//i
  if (!leads.test(address)) return false
  qv.openWindow({ url: address })
  return true
}
