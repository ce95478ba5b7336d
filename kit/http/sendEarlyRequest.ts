import { isInHost } from '../host/env'
import { requestKey } from './takeEarlyRequest'

/**
 * Early requests are sent only in browsers. In the host app, the URL of the site's servers isn't known yet,
 * and the app's scripts load quickly anyway, from the phone's storage.
 */
const isEnabled = !isInHost()
if (isEnabled) window.earlyRequests = {}

/**
 * Sends a request of the first screen before the app's scripts have loaded. When the app then sends a request
 * with the same method, URL and body, it gets this response. Timestamps in the URL may differ. Call this
 * function only in the `preload.ts` of an app, which the build puts into the page as an inline script.
 *
 * @param onResponse gets the parsed response, to send requests that depend on it
 * @param formBody encoded form data. With it, the method is POST.
 */
export function sendEarlyRequest<Body>(
  url: string,
  onResponse?: (body: Body) => void,
  formBody?: string,
): void {
  if (!isEnabled) return
  const method = formBody ? 'POST' : 'GET'
  const request = new XMLHttpRequest()
  window.earlyRequests![requestKey(method, url, formBody)] = { request, sentAt: Date.now() }
  request.open(method, url)
  request.setRequestHeader('x-requested-with', 'XMLHttpRequest')
  if (formBody) request.setRequestHeader('content-type', 'application/x-www-form-urlencoded')
  request.addEventListener('load', () => {
    try {
      onResponse?.(JSON.parse(request.responseText))
    } catch {
      // Ignore the error. The app itself will send the requests that depend on this response.
    }
  })
  request.send(formBody)
}

/** Time at which the page was opened, rounded down to 10 s like `cacheTimestamp(10)`. */
export const startTimestamp = Math.floor(Date.now() / 1e4) * 1e4

/**
 * Whether the app was opened at its start page. `route` is the route of that page. URLs without a route
 * also open the start page.
 */
export const isStartRoute = (route: string) =>
  ['', route].includes(location.hash.replace(/^#|\/?(\?.*)?$/g, ''))
