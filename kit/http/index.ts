import { send } from './send'
import type { Fields, HttpCall, HttpError, Interceptor, ResultPair } from './types'

export type { Fields, HttpCall, HttpError, Interceptor, ResultPair } from './types'

/**
 * Whether the server may have processed the request although it failed. `false` if there is no error, or if
 * the response body says that the server rejected the request.
 */
export const isOutcomeUnknown = (error?: HttpError) => !!error && error.status === undefined

type ErrorListener = (error: HttpError) => void
let currentListener: ErrorListener | undefined

function runWithListener<Result>(load: () => Result, listener: ErrorListener): Result {
  const previousListener = currentListener
  currentListener = listener
  try {
    return load()
  } finally {
    currentListener = previousListener
  }
}

/**
 * Runs `load`. `onError` gets the errors of all requests that `load` starts before its first `await`. If this
 * is called inside another `withErrorListener`, the outer listener gets them, too.
 */
export function withErrorListener<Result>(load: () => Result, onError: ErrorListener): Result {
  const outerListener = currentListener
  return runWithListener(load, (error) => {
    onError(error)
    outerListener?.(error)
  })
}

/**
 * Keeps the listener of `withErrorListener` for requests after an `await`.
 *
 * @returns function that runs the rest of the load with the same listener
 *
 * @example
 * const continueLoad = keepErrorListener()
 * await fetchUser()
 * return continueLoad(() => listOf(getTopics()))
 */
export function keepErrorListener() {
  const listener = currentListener
  return <Result>(load: () => Result) => (listener ? runWithListener(load, listener) : load())
}

/**
 * Calls the current listener of `withErrorListener` if `request` fails. Needed only for requests that were
 * sent before this listener was set. Requests that are sent while the listener is set call it by themselves.
 *
 * @returns the same promise
 */
export function reportErrors<Result extends ResultPair<unknown>>(request: Promise<Result>) {
  const listener = currentListener
  if (listener) void request.then(([, error]) => error && listener(error))
  return request
}

type HeaderRecord = Record<string, string | undefined>

interface HttpOptions {
  /**
   * Milliseconds to wait for a response. The time that interceptors take doesn't count. An upload with
   * `onProgress` may take longer, as long as it makes progress.
   */
  timeout: number
  headers?: HeaderRecord
  /** Sends cookies to other origins too. */
  withCredentials?: boolean
  /** Called in this order before each request. */
  interceptors: Interceptor[]
  /**
   * Turns the response body into the result, or throws. By default the body is the result.
   *
   * @param call the request as it was sent
   * @param resend sends the original request again, through all interceptors, and resolves to the new
   * response body
   */
  parseResponse?: (body: unknown, call: HttpCall, resend: () => Promise<unknown>) => unknown
}

type RequestOptions = Partial<Omit<HttpCall, 'headers'>> & { headers?: HeaderRecord }

export const FORM_HEADERS: HeaderRecord = { 'content-type': 'application/x-www-form-urlencoded' }

export const JSON_OPTIONS: RequestOptions = { headers: { 'content-type': 'application/json' } }

const toLowerCaseNames = (headers: HeaderRecord): HttpCall['headers'] =>
  Object.fromEntries(Object.entries(headers).map(([name, value]) => [name.toLowerCase(), value]))

let pendingCount = 0
/** Whether any request is waiting for its interceptors or for its response. */
export const hasPendingRequests = () => pendingCount > 0

/**
 * Creates a client for the servers of an app. Its requests never reject. They resolve to an array: either
 * `[result, undefined]` or `[undefined, error]`.
 *
 * @example
 * const http = createHttp({
 *   timeout: 30_000,
 *   interceptors: [setSiteBaseUrl],
 *   parseResponse: throwIfRejected,
 * })
 * const [response, error] = await http.get<ListResponse<Topic>>('/api/topics', { pageNum: 1 })
 */
export function createHttp({ interceptors, parseResponse, headers, ...settings }: HttpOptions) {
  async function interceptAndSend(original: HttpCall) {
    const call = { ...original, headers: { ...original.headers } }
    for (const intercept of interceptors) {
      const result = await intercept(call)
      if (result === 'send') break
    }
    return { call, body: await send(call, settings) }
  }

  async function getResult<T>(options: RequestOptions & { url: string }): Promise<ResultPair<T>> {
    const original: HttpCall = {
      method: 'GET',
      ...options,
      headers: toLowerCaseNames({ ...headers, ...options.headers }),
    }
    pendingCount++
    try {
      const { call, body } = await interceptAndSend(original)
      const resend = async () => (await interceptAndSend(original)).body
      const result = parseResponse ? await parseResponse(body, call, resend) : body
      return [result as T, undefined]
    } catch (error) {
      return [undefined, Object(error)] // an object even if `undefined` was thrown
    } finally {
      pendingCount--
    }
  }

  const request = <T>(options: RequestOptions & { url: string }) =>
    reportErrors(getResult<T>(options))

  return {
    request,
    get: <T>(url: string, query?: object, options?: RequestOptions) =>
      request<T>({ url, query: query as Fields, ...options }),
    post: <T>(url: string, body?: object, options?: RequestOptions) =>
      request<T>({ method: 'POST', url, body: body as Fields, ...options }),
  }
}

/** Interceptor that delays requests while the page is in the background. */
export const waitUntilVisible: Interceptor = async () => {
  while (document.hidden) {
    await new Promise((resolve) =>
      document.addEventListener('visibilitychange', resolve, { once: true }),
    )
  }
}

/**
 * Returns the current time in milliseconds, rounded down to a multiple of `seconds`. Use it as a query
 * parameter: the URL then changes only every `seconds` seconds, so that caches can answer the request.
 */
export function cacheTimestamp(seconds: number): number {
  return Math.floor(Date.now() / 1000 / seconds) * seconds * 1000
}
