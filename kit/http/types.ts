/**
 * Parameters of a request. Interceptors replace the object instead of changing it: it belongs to the
 * caller, and a request that is sent again starts from it.
 */
export type Fields = Readonly<Record<string, unknown>>

/** A request on its way through the interceptors, which may change it. */
export interface HttpCall {
  method: 'GET' | 'POST'
  /** A path relative to `baseUrl`, or a full URL. */
  url: string
  /** By default the page's own origin. */
  baseUrl?: string
  query?: Fields
  /** Sent as JSON, or as a form if the content type says so or there are `files`. */
  body?: Fields
  /** Files by form field. They are separate from `body` because signatures don't include them. */
  files?: Record<string, Blob[]>
  /** Names must be in lower case. A header whose value is `undefined` isn't sent. */
  headers: Record<Lowercase<string>, string | undefined>
  /** Called while an upload is being sent, with the part that is done, from 0 to 1. */
  onProgress?: (part: number) => void
  /** Called when the request is sent, with a function that aborts it. */
  onStart?: (abort: () => void) => void
  /** Options for the app's own interceptors and for `parseResponse`. */
  custom?: Record<string, unknown>
}

/** Prepares a request before it is sent. Returns 'send' to skip the remaining interceptors. */
export type Interceptor = (call: HttpCall) => void | 'send' | Promise<void | 'send'>

/** Why a request failed, or what an interceptor or `parseResponse` threw. */
export interface HttpError {
  message?: string
  /** The HTTP response, if its status was an error. */
  response?: { status: number; data: unknown }
  /** There was no response: offline, timed out or aborted. */
  isNetworkError?: boolean
  /** Fields of the response body, if the server rejected the request and `parseResponse` throws the body. */
  status?: number | string
  msg?: string
  obj?: unknown
  /** Whether the same request would fail again, so that a retry is useless. Set only by apps that can tell. */
  isPermanent?: boolean
}

/** Result of a request: the parsed response body, or the error. */
export type ResultPair<T> = [body: T, error: undefined] | [body: undefined, error: HttpError]
