import { send } from './send'

/** Steps put another record in its place: this one may be the caller's, and be sent again. */
export type Fields = Readonly<Record<string, unknown>>

/** What a step works on. */
export interface HttpCall {
  method: 'GET' | 'POST'
  /** A path below `base`, or a full address. */
  url: string
  /** The page's own origin when empty. */
  base?: string
  query?: Fields
  /** Travels as JSON, or as a form when the content type says so or `files` come along. */
  body?: Fields
  /** Files by the name of their field; they take no part in signing. */
  files?: Record<string, Blob[]>
  /** Names in lower case, so that none stands twice. A header without a value is not sent. */
  headers: Record<Lowercase<string>, string | undefined>
  /** Follows which part of an upload has left, from 0 to 1. */
  onProgress?: (part: number) => void
  /** Gets what ends the call before its time. */
  onStart?: (abort: () => void) => void
  /** What a caller tells the app's own steps and `settle`. */
  custom?: Record<string, unknown>
}

/** Prepares a call; 'send' skips the steps that follow. */
export type Interceptor = (call: HttpCall) => void | 'send' | Promise<void | 'send'>

/** Why a call failed: a failure of the way there, of a step, or what `settle` threw. */
export interface HttpError {
  message?: string
  /** What the server answered, if it did. */
  response?: { status: number; data: unknown }
  /** The network is gone, or the server keeps silent. */
  isNetworkError?: boolean
  /** The server's own words, where `settle` throws its refusals. */
  status?: number | string
  msg?: string
  obj?: unknown
  /** Whether no other try can help, where the app can tell. */
  isPermanent?: boolean
}

/** What every call resolves to. */
export type ResultPair<T> = [body: T, error: undefined] | [body: undefined, error: HttpError]

/**
 * Whether nobody knows if a call did what was asked: what a server refused, it has not done; of all other
 * failures only it can tell.
 */
export const isOutcomeUnknown = (error?: HttpError) => !!error && error.status === undefined

type Hear = (failure: HttpError) => void
let hearing: Hear | undefined

/** Runs a load, and hears why calls fail that it makes at once. */
export function withErrorListener<Result>(load: () => Result, hear: Hear): Result {
  const before = hearing
  hearing = hear
  try {
    return load()
  } finally {
    hearing = before
  }
}

/** For a load that has to wait first: runs the rest of it, whose calls are heard as if made at once. */
export function keepErrorListener() {
  const hear = hearing
  return <Result>(rest: () => Result) => (hear ? withErrorListener(rest, hear) : rest())
}

/** Tells whoever hears failures now why a call fails, even one that was made before. */
export function reportErrors<Result extends ResultPair<unknown>>(call: Promise<Result>) {
  const hear = hearing
  if (hear) void call.then(([, failure]) => failure && hear(failure))
  return call
}

type GivenHeaders = Record<string, string | undefined>

interface HttpOptions {
  /**
   * Milliseconds that the server may take; the steps take as long as they need. Files may take
   * longer, as long as they get on.
   */
  timeout: number
  headers?: GivenHeaders
  /** Sends cookies to other origins too. */
  credentials?: boolean
  /** The app's request rules, in their order. */
  interceptors: Interceptor[]
  /**
   * Turns the body of an answer into the result, or throws. `call` is as it was sent; `resend` takes
   * it through all steps again, as the caller made it, and gives the new answer's body.
   */
  parseResponse?: (body: unknown, call: HttpCall, resend: () => Promise<unknown>) => unknown
}

export const FORM_HEADERS: GivenHeaders = { 'content-type': 'application/x-www-form-urlencoded' }

export const JSON_OPTIONS: CallOptions = { headers: { 'content-type': 'application/json' } }

type CallOptions = Partial<Omit<HttpCall, 'headers'>> & { headers?: GivenHeaders }

const lowerCase = (headers: GivenHeaders): HttpCall['headers'] =>
  Object.fromEntries(Object.entries(headers).map(([name, value]) => [name.toLowerCase(), value]))

let asking = 0
/** Whether any call waits for its answer, or for what it needs before it can be sent. */
export const hasPendingRequests = () => asking > 0

/** A request client made of ordered steps. Its calls never throw. */
export function createHttp({ interceptors, parseResponse, headers, ...settings }: HttpOptions) {
  async function attempt(original: HttpCall) {
    const call = { ...original, headers: { ...original.headers } }
    for (const step of interceptors) {
      if ((await step(call)) === 'send') break
    }
    return { call, body: await send(call, settings) }
  }

  async function answerTo<T>(options: CallOptions & { url: string }): Promise<ResultPair<T>> {
    const original: HttpCall = {
      method: 'GET',
      ...options,
      headers: lowerCase({ ...headers, ...options.headers }),
    }
    asking++
    try {
      const { call, body } = await attempt(original)
      const resend = async () => (await attempt(original)).body
      const result = parseResponse ? await parseResponse(body, call, resend) : body
      return [result as T, undefined]
    } catch (error) {
      return [undefined, Object(error)] // never empty, whatever was thrown
    } finally {
      asking--
    }
  }
  const request = <T>(options: CallOptions & { url: string }) => reportErrors(answerTo<T>(options))

  return {
    request,
    get: <T>(url: string, query?: object, options?: CallOptions) =>
      request<T>({ url, query: query as Fields, ...options }),
    post: <T>(url: string, body?: object, options?: CallOptions) =>
      request<T>({ method: 'POST', url, body: body as Fields, ...options }),
  }
}

/** A step that holds calls back while nobody sees the page. */
export const waitUntilVisible: Interceptor = async () => {
  while (document.hidden) {
    await new Promise((changed) =>
      document.addEventListener('visibilitychange', changed, { once: true }),
    )
  }
}

/** The current time rounded down to whole `step` seconds, in milliseconds: a key that caches share. */
export function cacheTimestamp(step: number): number {
  return Math.floor(Date.now() / 1000 / step) * step * 1000
}
