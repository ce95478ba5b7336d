type Query = Record<string, string | number>

/** Window options that hide the host's title bar and let the page start behind the phone's status bar. */
const NO_NATIVE_BARS: Query = { hideTopView: 1, showstatusbar: 0 }

const MINI_APP_PREFIX = 'MediaConvergenceVelmor-'

/**
 * Returns the URL with which `openWindow` opens a mini-app.
 *
 * @param app folder of the mini-app, such as "Circle" or "Circle/index.html"
 * @param route page of the mini-app. By default, its start page. May have a query.
 * @param query parameters of the page, not yet encoded
 * @param windowOptions options of the host's window, such as `login`. They aren't encoded. By default, the
 * window has no native title bar.
 */
export function miniAppUrl(
  app: string,
  route = '',
  query: Query = {},
  windowOptions = NO_NATIVE_BARS,
) {
  if (!route) return MINI_APP_PREFIX + app
  const pairs = [
    ...Object.entries(query).map(([key, value]) => `${key}=${encodeURIComponent(value)}`),
    ...Object.entries(windowOptions).map(([key, value]) => `${key}=${value}`),
  ]
  const separator = pairs.length === 0 ? '' : route.includes('?') ? '&' : '?'
  return `${MINI_APP_PREFIX}${app}#${route}${separator}${pairs.join('&')}`
}

/** Mini-apps whose folder has another name on the web server. */
const PUBLISHED_FOLDERS: Record<string, string> = { Circle: 'circle', Inquiry: 'inquiry' }

/**
 * Returns the URL under which browsers find a mini-app: `MediaConvergenceVelmor-Circle#/post` becomes
 * `../circle/index.html#/post`. Other URLs are returned unchanged.
 */
export const publishedUrl = (hostUrl: string) =>
  hostUrl.replace(
    /^MediaConvergenceVelmor-([^/#]+)(\/index\.html\/?)?/,
    (_, app: string) => `../${PUBLISHED_FOLDERS[app] ?? app}/index.html`,
  )

/** Whether a URL, which may be relative to this page, starts with http: or https:. */
export const isWebUrl = (url: string) =>
  url !== '' && /^https?:/.test(Object.assign(document.createElement('a'), { href: url }).href)

/** Returns the host name and port of a URL, or '' if it belongs to this site. */
export function externalHost(url: string) {
  const { host, origin } = Object.assign(document.createElement('a'), { href: url })
  return origin === location.origin ? '' : host
}

/**
 * Opens a web page in a new browser window. For use outside the host app. Returns `false` if `url` isn't a
 * web URL or if the browser blocked the window. Browsers block new windows unless the user has just tapped
 * something.
 */
export function openLink(url = '') {
  const openedWindow = isWebUrl(url) && window.open(url)
  // With `opener`, the other site could navigate this window to a fake page.
  if (openedWindow && externalHost(url)) openedWindow.opener = null
  return !!openedWindow
}

/**
 * Whether a URL contains a script, which would run if the URL were opened. Ignores spaces and control
 * characters, like browsers.
 */
export const isScriptUrl = (url: string) => /^(javascript|data):/i.test(url.replace(/[\0- ]/g, ''))
