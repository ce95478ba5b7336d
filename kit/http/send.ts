import { parseJson } from '../utils/json'
import { takeEarlyRequest } from './takeEarlyRequest'
import type { Fields, HttpCall } from './types'

interface Settings {
  timeout: number
  withCredentials?: boolean
}

/** A request with its full URL and encoded body. */
interface EncodedCall {
  method: HttpCall['method']
  url: string
  headers: HttpCall['headers']
  body?: string | FormData
}

function encodeCall(call: HttpCall): EncodedCall {
  const headers = { accept: 'application/json, text/plain, */*', ...call.headers }
  const body = encodeBody(call, headers)
  return { method: call.method, url: fullUrl(call), headers, body }
}

interface PendingRequest {
  startTime: number
  abort: () => void
  /** Response to a newer request with the same URL, if this one was aborted because it seemed to hang. */
  newerResponse?: Promise<unknown>
}

/** GET requests without a response, by URL. */
const pendingRequests = new Map<string, PendingRequest>()

/** Milliseconds after which a pending GET request is aborted if the same one is sent again. */
const STALLED_AFTER = 5000

/**
 * Sends a request. Returns the response body, parsed if it is JSON. Throws an `HttpError` if the HTTP
 * status is an error or if there is no response.
 *
 * Browsers delay a GET request while an earlier one with the same URL is pending. So if the earlier request
 * seems to hang, it is aborted, and both callers get the response to the new request.
 */
export async function send(call: HttpCall, settings: Settings): Promise<unknown> {
  const encodedCall = encodeCall(call)
  const { method, url, body } = encodedCall
  const request = takeEarlyRequest(method, url, body) ?? new XMLHttpRequest()
  if (method !== 'GET') return getResponse(request, encodedCall, call, settings)

  const pending: PendingRequest = {
    startTime: performance.now(),
    abort: () => request.abort(),
  }
  const previous = pendingRequests.get(url)
  pendingRequests.set(url, pending)
  const isPreviousStalled = previous && pending.startTime - previous.startTime > STALLED_AFTER
  if (isPreviousStalled) previous.abort()
  const response = getResponse(request, encodedCall, call, settings)
  if (isPreviousStalled) previous.newerResponse = response
  try {
    return await response
  } catch (error) {
    if (pending.newerResponse) return await pending.newerResponse
    throw error
  } finally {
    if (pendingRequests.get(url) === pending) pendingRequests.delete(url)
  }
}

/** @param request may have been sent already, or even be complete */
async function getResponse(
  request: XMLHttpRequest,
  encodedCall: EncodedCall,
  { onProgress, onStart }: HttpCall,
  settings: Settings,
): Promise<unknown> {
  const clearTimer = abortAfterTimeout(request, settings.timeout, onProgress)
  await new Promise((resolve) => {
    request.onloadend = resolve
    if (request.readyState === XMLHttpRequest.DONE) resolve(undefined)
    else if (request.readyState === XMLHttpRequest.UNSENT)
      openAndSend(request, encodedCall, settings)
    onStart?.(() => request.abort())
  })
  clearTimer()

  const { status, responseText } = request
  if (!status) {
    throw Object.assign(new Error('No answer from the server'), { isNetworkError: true })
  }
  const body = parseIfJson(responseText)
  if (status >= 200 && status < 300) return body
  throw Object.assign(new Error(`HTTP ${status}`), { response: { status, data: body } })
}

function openAndSend(
  request: XMLHttpRequest,
  { method, url, headers, body }: EncodedCall,
  { withCredentials = false }: Settings,
) {
  request.open(method, url)
  request.withCredentials = withCredentials
  for (const [name, value] of Object.entries(headers)) {
    if (value !== undefined) request.setRequestHeader(name, value)
  }
  request.send(body)
}

/**
 * Aborts a request that takes too long. With `onProgress`, each progress of an upload restarts the timer.
 *
 * @returns function that stops the timer
 */
function abortAfterTimeout(
  request: XMLHttpRequest,
  timeout: number,
  onProgress?: (part: number) => void,
) {
  let timer: number
  function restartTimer() {
    clearTimeout(timer)
    timer = window.setTimeout(() => request.abort(), timeout)
  }
  restartTimer()
  // Add this listener only if it is needed, because it makes browsers send a CORS preflight request to
  // other origins.
  if (onProgress) {
    request.upload.onprogress = ({ loaded, total }) => {
      restartTimer()
      onProgress(loaded / total)
    }
  }
  return () => clearTimeout(timer)
}

function fullUrl({ url, baseUrl = '', query = {} }: HttpCall) {
  const isAbsolute = /^([a-z][a-z\d+.-]*:)?\/\//i.test(url)
  const absoluteUrl = isAbsolute ? url : `${baseUrl.replace(/\/+$/, '')}/${url.replace(/^\/+/, '')}`
  const queryString = String(toSearchParams(query))
  if (!queryString) return absoluteUrl
  return `${absoluteUrl}${absoluteUrl.includes('?') ? '&' : '?'}${queryString}`
}

/** Encodes the body and sets its content type in `headers`. */
function encodeBody({ body, files }: HttpCall, headers: HttpCall['headers']) {
  if (files || !body) {
    headers['content-type'] = undefined // for a body with files, the browser sets it
    return files && toFormData(toSearchParams(body ?? {}), files)
  }
  headers['content-type'] ??= 'application/json'
  const isForm = headers['content-type'].includes('x-www-form-urlencoded')
  return isForm ? String(toSearchParams(body)) : JSON.stringify(body)
}

/**
 * Flattens lists and objects: `{ ids: [1, 2], user: { id: 7 } }` becomes `ids[]=1&ids[]=2&user[id]=7`.
 * Leaves out `null` and `undefined`.
 */
function toSearchParams(fields: Fields) {
  const params = new URLSearchParams()
  const append = (name: string, value: unknown) => {
    if (value == null) return
    if (Array.isArray(value)) value.forEach((item) => append(`${name}[]`, item))
    else if (typeof value !== 'object') params.append(name, String(value))
    else Object.entries(value).forEach(([key, member]) => append(`${name}[${key}]`, member))
  }
  Object.entries(fields).forEach(([name, value]) => append(name, value))
  return params
}

function toFormData(params: URLSearchParams, files: Record<string, Blob[]>) {
  const formData = new FormData()
  params.forEach((value, name) => formData.append(name, value))
  for (const [name, fieldFiles] of Object.entries(files)) {
    for (const file of fieldFiles) formData.append(name, file)
  }
  return formData
}

function parseIfJson(text: string): unknown {
  try {
    return parseJson(text)
  } catch {
    return text
  }
}
