type Query = Record<string, string | number>

/** The native window has neither title bar nor status bar: the page draws both. */
const OWN_TITLE_BAR: Query = { hideTopView: 1, showstatusbar: 0 }

const MODULE = 'MediaConvergenceVelmor-'

/**
 * Address under which the host opens a mini-app in a window of its own.
 *
 * @param app folder of the mini-app, with its file where the link names it: "Circle/index.html"
 * @param route may hold a query of its own; without a route the app opens at its start page
 * @param query for the page; its values are encoded here
 * @param flags for the host's window, such as `login`; they travel as they are
 */
export function miniAppUrl(app: string, route = '', query: Query = {}, flags = OWN_TITLE_BAR) {
  if (!route) return MODULE + app
  const pairs = [
    ...Object.entries(query).map(([key, value]) => `${key}=${encodeURIComponent(value)}`),
    ...Object.entries(flags).map(([key, value]) => `${key}=${value}`),
  ]
  const joint = pairs.length === 0 ? '' : route.includes('?') ? '&' : '?'
  return `${MODULE}${app}#${route}${joint}${pairs.join('&')}`
}

/** Folders of the mini-apps that are published under another name. */
const PUBLISHED: Record<string, string> = { Circle: 'circle', Inquiry: 'inquiry' }

/** Where a browser finds what a host window shows: mini-apps are published side by side. */
export const publishedUrl = (address: string) =>
  address.replace(
    /^MediaConvergenceVelmor-([^/#]+)(\/index\.html\/?)?/,
    (_, app: string) => `../${PUBLISHED[app] ?? app}/index.html`,
  )

/** Whether an address from a record or a query leads to the web, as seen from this page. */
export const isWebUrl = (address: string) =>
  address !== '' &&
  /^https?:/.test(Object.assign(document.createElement('a'), { href: address }).href)

/** The host of another site's address; nothing of our own. */
export function externalHost(url: string) {
  const { host, origin } = Object.assign(document.createElement('a'), { href: url })
  return origin === location.origin ? '' : host
}

/**
 * Opens an address in a window of its own, where there is no host that does. Gives whether it did:
 * browsers refuse windows that no tap has just asked for.
 */
export function openLink(url = '') {
  const opened = isWebUrl(url) && window.open(url)
  // Else another site could lead this window elsewhere behind the reader's back.
  if (opened && externalHost(url)) opened.opener = null
  return !!opened
}

/** Whether opening the address would run what it holds. Browsers skip the blanks in it. */
export const isScriptUrl = (address: string) =>
  /^(javascript|data):/i.test(address.replace(/[\0- ]/g, ''))
