import { isInHost } from '../host/env'
import { requestKey } from './takeEarlyRequest'

/**
 * Inside the host app the URL of the site's servers isn't known yet. The app's code loads quickly there
 * anyway, from the phone's storage.
 */
const isEnabled = !isInHost()
if (isEnabled) window.earlyRequests = {}

/**
 * Sends a request of the first screen before the app's code has loaded. The app's own request with the same
 * method, URL and body then gets this response; timestamps may differ. Call it only in the `preload.ts` of
 * an app, which the build puts into the page as an inline script.
 *
 * @param onResponse gets the parsed response, to send requests that depend on it
 * @param formBody makes it a POST request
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
      // The app sends the requests that depend on this response itself.
    }
  })
  request.send(formBody)
}

/** Time at which the page was opened, rounded down to 10 s like `cacheTimestamp(10)`. */
export const startTimestamp = Math.floor(Date.now() / 1e4) * 1e4

/** Whether the page was opened at `route`, or without a route, which opens the app's start page. */
export const isStartRoute = (route: string) =>
  ['', route].includes(location.hash.replace(/^#|\/?(\?.*)?$/g, ''))
