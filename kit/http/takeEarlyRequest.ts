declare global {
  interface Window {
    /** Requests that were sent before the app's scripts had loaded, by `requestKey`. */
    earlyRequests?: Record<string, EarlyRequest | undefined>
  }
}

interface EarlyRequest {
  request: XMLHttpRequest
  /** Milliseconds since 1970. */
  sentAt: number
}

/**
 * Milliseconds after which the response to an early request is too old to be used, e.g. because the page
 * was hidden while the app started.
 */
const MAX_AGE = 20_000

/** Parameters that contain the time of the request, such as `_t=1798761600000`. */
const TIMESTAMPS = /[?& ](_?t|_tamp|liveTemp|currentTimeMillis)=\d{13}\b/g

/** Returns a text that identifies a request: its method, URL and body without timestamps. */
export const requestKey = (method: string, url: string, body: unknown = '') =>
  `${method} ${url} ${body}`.replace(TIMESTAMPS, '')

/**
 * Returns the request with this method, URL and body that `sendEarlyRequest` has sent. It may be pending or
 * complete. `undefined` if there is no such request, or if it has failed, is too old or was taken before.
 */
export function takeEarlyRequest(...parameters: Parameters<typeof requestKey>) {
  const { earlyRequests } = window
  if (!earlyRequests) return
  const key = requestKey(...parameters)
  const earlyRequest = earlyRequests[key]
  if (!earlyRequest) return
  earlyRequests[key] = undefined
  const { request, sentAt } = earlyRequest
  const isComplete = request.readyState === XMLHttpRequest.DONE
  const isUsable = !isComplete || (request.status && Date.now() - sentAt <= MAX_AGE)
  return isUsable ? request : undefined
}
