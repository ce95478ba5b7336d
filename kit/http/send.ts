// Two modules of axios do all that is needed: the whole of it would add 10 KB, compressed, to every
// first screen.
import request from 'axios/unsafe/adapters/xhr.js'
import encodeForm from 'axios/unsafe/helpers/toURLEncodedForm.js'
import type { AxiosHeaders } from 'axios'
import type { Fields, HttpCall } from '../http'

interface Settings {
  timeout: number
  credentials?: boolean
}

/** Sends a call as it stands; gives the answer's body and fails where the server reports an error. */
export async function send(call: HttpCall, { timeout, credentials }: Settings): Promise<unknown> {
  const headers = { accept: 'application/json, text/plain, */*', ...call.headers }
  const { status, data } = await request({
    method: call.method,
    url: call.url,
    baseURL: call.base || '/',
    params: call.query,
    data: encode(call, headers),
    headers: headers as unknown as AxiosHeaders,
    timeout,
    withCredentials: credentials,
  })
  const body = parse(data)
  if (status >= 200 && status < 300) return body
  throw Object.assign(new Error(`HTTP ${status}`), { response: { status, data: body } })
}

function encode({ body, files }: HttpCall, headers: HttpCall['headers']) {
  if (files) return multipart(body ?? {}, files)
  if (!body) return
  headers['content-type'] ??= 'application/json'
  const isForm = headers['content-type'].includes('x-www-form-urlencoded')
  return isForm ? encodeForm(body) : JSON.stringify(body)
}

function multipart(body: Fields, files: Record<string, Blob[]>) {
  const form = new FormData()
  encodeForm(body).forEach((value, name) => form.append(name, value))
  for (const [name, list] of Object.entries(files)) {
    for (const file of list) form.append(name, file)
  }
  return form
}

function parse(text: string): unknown {
  try {
    return JSON.parse(text)
  } catch {
    return text
  }
}
