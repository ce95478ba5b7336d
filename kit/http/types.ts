/**
 * Parameters of a request. Interceptors must not change this object, but can replace it with a new one: the
 * original is needed again if the request is resent, and belongs to the caller.
 */
export type Fields = Readonly<Record<string, unknown>>

/** A request. Interceptors may change its properties before it is sent. */
export interface HttpCall {
  method: 'GET' | 'POST'
  /** A path relative to `baseUrl`, or a full URL. */
  url: string
  /** URL of the server to which `url` is relative. By default, the origin of the page. */
  baseUrl?: string
  query?: Fields
  /** Sent as JSON, or as a form if the content type says so or there are `files`. */
  body?: Fields
  /**
   * Files to upload, by the name of their form field. They are separate from `body` because signatures
   * don't include them.
   */
  files?: Record<string, Blob[]>
  /** Names must be in lower case. A header whose value is `undefined` isn't sent. */
  headers: Record<Lowercase<string>, string | undefined>
  /** Called while an upload is being sent. `part` is the fraction of the data that was sent, from 0 to 1. */
  onProgress?: (part: number) => void
  /** Called when the request is sent, with a function that aborts it. */
  onStart?: (abort: () => void) => void
  /** Options for the app's own interceptors and for `parseResponse`. */
  custom?: Record<string, unknown>
}

/** Prepares a request before it is sent. Returns 'send' to skip the remaining interceptors. */
export type Interceptor = (call: HttpCall) => void | 'send' | Promise<void | 'send'>

/** Error of a failed request. Errors that an interceptor or `parseResponse` throws are passed on unchanged. */
export interface HttpError {
  message?: string
  /** The HTTP response, if its status was an error. */
  response?: { status: number; data: unknown }
  /** Whether there was no response, e.g. because the phone was offline or the request timed out. */
  isNetworkError?: boolean
  /**
   * `status`, `msg` and `obj` are fields of the response body. They are set if the server rejected the
   * request and `parseResponse` throws the body.
   */
  status?: number | string
  msg?: string
  obj?: unknown
  /** Whether a retry is useless, because the same request would fail again. Only some apps set this. */
  isPermanent?: boolean
}

/** Result of a request: the parsed response body, or the error. */
export type ResultPair<T> = [body: T, error: undefined] | [body: undefined, error: HttpError]
