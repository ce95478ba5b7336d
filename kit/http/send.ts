import { parseJson } from '../utils/json'
import type { Fields, HttpCall } from './index'
import { requestFor } from './preloaded'

interface Settings {
  timeout: number
  credentials?: boolean
}

/** A call as it travels. */
interface Message {
  method: HttpCall['method']
  address: string
  headers: HttpCall['headers']
  content?: string | FormData
}

function write(call: HttpCall): Message {
  const headers = { accept: 'application/json, text/plain, */*', ...call.headers }
  const content = encode(call, headers)
  return { method: call.method, address: addressOf(call), headers, content }
}

interface Question {
  since: number
  abort: () => void
  /** The answer to the same question, asked again. */
  next?: Promise<unknown>
}

/** What servers have been asked and not answered yet, by its address. */
const open = new Map<string, Question>()

/** Milliseconds after which whoever asks the same again has given the first request up. */
const HOPELESS = 5000

/**
 * Sends a call as it stands; gives the answer's body and fails where the server reports an error.
 * Browsers hold a question back while the same one is open, so one that hangs makes room for it, and
 * its caller gets the new answer.
 */
export async function send(call: HttpCall, settings: Settings): Promise<unknown> {
  const message = write(call)
  const { method, address, content } = message
  const request = requestFor(method, address, content)
  if (method !== 'GET') return ask(request, message, call, settings)

  const question: Question = { since: performance.now(), abort: () => request.abort() }
  const former = open.get(address)
  open.set(address, question)
  const isHopeless = former && question.since - former.since > HOPELESS
  if (isHopeless) former.abort()
  const answer = ask(request, message, call, settings)
  if (isHopeless) former.next = answer
  try {
    return await answer
  } catch (error) {
    if (question.next) return await question.next
    throw error
  } finally {
    if (open.get(address) === question) open.delete(address)
  }
}

async function ask(
  request: XMLHttpRequest,
  message: Message,
  call: HttpCall,
  settings: Settings,
): Promise<unknown> {
  const stopWaiting = limit(request, settings.timeout, call.onProgress)
  await new Promise((ended) => {
    request.onloadend = ended
    if (request.readyState === 4) ended(undefined)
    else if (!request.readyState) begin(request, message, settings)
    call.onStart?.(() => request.abort())
  })
  stopWaiting()

  const { status, responseText } = request
  if (!status) {
    throw Object.assign(new Error('No answer from the server'), { isNetworkError: true })
  }
  const body = parse(responseText)
  if (status >= 200 && status < 300) return body
  throw Object.assign(new Error(`HTTP ${status}`), { response: { status, data: body } })
}

function begin(request: XMLHttpRequest, message: Message, { credentials = false }: Settings) {
  request.open(message.method, message.address)
  request.withCredentials = credentials
  for (const [name, value] of Object.entries(message.headers)) {
    if (value !== undefined) request.setRequestHeader(name, value)
  }
  request.send(message.content)
}

/** Ends a request that gets no further. */
function limit(request: XMLHttpRequest, patience: number, onProgress?: (part: number) => void) {
  let waiting: number
  function wait() {
    clearTimeout(waiting)
    waiting = window.setTimeout(() => request.abort(), patience)
  }
  wait()
  if (onProgress) {
    // To listen makes browsers ask other servers for their consent first.
    request.upload.onprogress = ({ loaded, total }) => {
      wait()
      onProgress(loaded / total)
    }
  }
  return () => clearTimeout(waiting)
}

function addressOf({ url, base = '', query = {} }: HttpCall) {
  const isFull = /^([a-z][a-z\d+.-]*:)?\/\//i.test(url)
  const address = isFull ? url : `${base.replace(/\/+$/, '')}/${url.replace(/^\/+/, '')}`
  const fields = String(toForm(query))
  return fields ? `${address}${address.includes('?') ? '&' : '?'}${fields}` : address
}

function encode({ body, files }: HttpCall, headers: HttpCall['headers']) {
  if (files || !body) {
    headers['content-type'] = undefined // the browser names that of files itself
    return files && withFiles(toForm(body ?? {}), files)
  }
  headers['content-type'] ??= 'application/json'
  const isForm = headers['content-type'].includes('x-www-form-urlencoded')
  return isForm ? String(toForm(body)) : JSON.stringify(body)
}

/** Lists and records become one field for each of their values; what has no value is left out. */
function toForm(fields: Fields) {
  const form = new URLSearchParams()
  const add = (name: string, value: unknown) => {
    if (value == null) return
    if (Array.isArray(value)) value.forEach((one) => add(`${name}[]`, one))
    else if (typeof value !== 'object') form.append(name, String(value))
    else Object.entries(value).forEach(([inner, one]) => add(`${name}[${inner}]`, one))
  }
  Object.entries(fields).forEach(([name, value]) => add(name, value))
  return form
}

function withFiles(fields: URLSearchParams, files: Record<string, Blob[]>) {
  const form = new FormData()
  fields.forEach((value, name) => form.append(name, value))
  for (const [name, list] of Object.entries(files)) {
    for (const file of list) form.append(name, file)
  }
  return form
}

function parse(text: string): unknown {
  try {
    return parseJson(text)
  } catch {
    return text
  }
}
