/*
 * Sends requests to a local server and checks both what arrives there and what the caller gets.
 * The server records each request in `receivedRequests` and takes its answer from the queue
 * `nextResponses`, or answers `{}` if the queue is empty. Only the recorded requests are cleared
 * after each test, so a test must use up all the responses that it queues. The last test needs no
 * server: it checks the rounding of `cacheTimestamp`.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { text } from 'node:stream/consumers'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { createHttp, cacheTimestamp, type Interceptor } from './index'

interface Request {
  method?: string
  url?: string
  headers: Record<string, unknown>
  body: string
}

const FORM = 'application/x-www-form-urlencoded'
const receivedRequests: Request[] = []
/** Next responses of the server, in order. If `body` is missing, the server never responds. */
const nextResponses: { status?: number; body?: string }[] = []

const server = createServer(async (request, response) => {
  const { method, url, headers } = request
  // Waits for the whole body first, so a recorded request is always complete.
  receivedRequests.push({ method, url, headers, body: await text(request) })
  // An empty queue differs from a queued `{}`: the first gives the body "{}", the second has no
  // body and leaves the request hanging.
  const { status = 200, body } = nextResponses.shift() ?? { body: '{}' }
  if (body !== undefined) response.writeHead(status).end(body)
})

beforeAll(async () => {
  await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve))
  const { port } = server.address() as AddressInfo
  const { happyDOM } = window as unknown as { happyDOM: { setURL(url: string): void } }
  // The page lies in a folder, which shows that `rows` is sent to `/rows` and not to
  // `/h5/app/rows`.
  happyDOM.setURL(`http://localhost:${port}/h5/app/index.html#/page`)
})
afterEach(() => receivedRequests.splice(0))
afterAll(() => server.close())

const fields = { a: '中 &', none: undefined, nil: null, ids: [1, 2], user: { id: 7 }, empty: '' }
/**
 * `none` and `nil` are left out, but the empty string stays. The brackets of `ids[]` and
 * `user[id]` are encoded as well.
 */
const encoded = 'a=%E4%B8%AD+%26&ids%5B%5D=1&ids%5B%5D=2&user%5Bid%5D=7&empty='

test('sends fields in the URL, as a form or as JSON, and adds no headers or cookies of its own', async () => {
  const http = createHttp({ timeout: 1000, headers: { 'content-type': FORM }, interceptors: [] })
  await http.get('/list.json?t=1', fields)
  await http.post('rows', fields)
  // Header names are compared in lower case, so this replaces the client's form type instead of
  // adding a second header.
  await http.post('/rows', fields, { headers: { 'Content-Type': 'application/json' } })
  await http.post('/rows')

  expect(receivedRequests).toMatchObject([
    { method: 'GET', url: `/list.json?t=1&${encoded}`, body: '' },
    { method: 'POST', url: '/rows', body: encoded, headers: { 'content-type': FORM } },
    { body: JSON.stringify(fields), headers: { 'content-type': 'application/json' } },
    { body: '' },
  ])
  for (const { headers } of receivedRequests) {
    expect(headers).not.toHaveProperty('x-requested-with')
    expect(headers).not.toHaveProperty('cookie')
  }
})

test('sends files with the other fields, which interceptors get as an object', async () => {
  // Counts the fields that it sees. The result is 1, for `ids`, because files are passed
  // separately from the body.
  const sign: Interceptor = (call) => {
    call.body = { ...call.body, signature: Object.keys(call.body ?? {}).length }
  }
  const http = createHttp({
    timeout: 1000,
    headers: { 'content-type': FORM },
    interceptors: [sign],
  })
  const files = { files: [new File(['one'], 'a.png'), new File(['two'], 'b.png')] }
  await http.post('/upload', { ids: [1, 2] }, { files })

  const { headers, body } = receivedRequests[0]!
  // The form type of the client must give way here: only the browser knows the boundary between
  // the parts.
  expect(headers['content-type']).toContain('multipart/form-data; boundary=')
  // Reads the name and content of each part. The `s` flag lets the pattern skip the lines between
  // them, such as the content type of a file.
  expect(
    [...body.matchAll(/ name="(.*?)".*?\r\n\r\n(.*?)\r\n/gs)].map(([, ...part]) => part),
  ).toEqual([
    ['ids[]', '1'],
    ['ids[]', '2'],
    ['signature', '1'],
    ['files', 'one'],
    ['files', 'two'],
  ])
})

test('runs the interceptors in order until one returns "send"', async () => {
  const setBaseUrl: Interceptor = async (call) => {
    // The slash at the end must not be doubled: with `/json/a` this gives `/server/json/a`.
    call.baseUrl = `${location.origin}/server/`
    // Removes the header that the caller passes as `Token`, since names are in lower case by now
    // and `undefined` values aren't sent.
    call.headers.token = undefined
  }
  const sendJsonFiles: Interceptor = (call) => (call.url.includes('/json') ? 'send' : undefined)
  const sign: Interceptor = (call) => {
    // `after` is true only if `setBaseUrl`, which is asynchronous, has finished before.
    call.query = { ...call.query, after: call.baseUrl?.endsWith('/server/') }
  }
  const http = createHttp({ timeout: 1000, interceptors: [setBaseUrl, sendJsonFiles, sign] })
  await http.get('/json/a', { id: 1 }, { headers: { Token: 'x' } })
  await http.get('/api/a', { id: 1 })

  expect(receivedRequests.map(({ url }) => url)).toEqual([
    '/server/json/a?id=1',
    '/server/api/a?id=1&after=true',
  ])
  expect(receivedRequests[0]?.headers).not.toHaveProperty('token')
})

test('runs the interceptors again on the original request when it is resent', async () => {
  let token = 'old'
  const sign: Interceptor = (call) => {
    // `signed` must be 1 both times. If the resent request started from the already signed body,
    // it would be 2.
    call.body = { ...call.body, signed: Object.keys(call.body ?? {}).length }
    call.headers.token = token
  }
  const http = createHttp({
    timeout: 1000,
    interceptors: [sign],
    // The body that `resend` resolves to becomes the result as it is, without another call of this
    // function.
    parseResponse(body, call, resend) {
      if ((body as { status: unknown }).status !== 406) return body
      token = `new for ${call.custom?.userName}`
      return resend()
    },
  })
  // The second status is a string, which tells the two responses apart in the result.
  nextResponses.push({ body: '{"status":406}' }, { body: '{"status":"406"}' })
  const result = await http.post('/api', { id: 1 }, { custom: { userName: 'me' } })

  expect(result).toEqual([{ status: '406' }, undefined])
  expect(receivedRequests).toMatchObject([
    { body: '{"id":1,"signed":1}', headers: { token: 'old' } },
    { body: '{"id":1,"signed":1}', headers: { token: 'new for me' } },
  ])
})

test('resolves to the error as the second item, with the response if there was one', async () => {
  const throwing = (error: unknown) => () => {
    throw error
  }
  const http = createHttp({ timeout: 1000, interceptors: [] })
  nextResponses.push({ status: 500, body: '{"msg":"no"}' })
  expect(await http.get('/')).toMatchObject([
    undefined,
    { response: { status: 500, data: { msg: 'no' } } },
  ])
  // Nothing is expected to listen on this port, so there is no HTTP status and the error has no
  // `response`.
  const [, networkError] = await http.get('http://localhost:1/')
  expect(networkError).toBeTruthy()
  expect(networkError).not.toHaveProperty('response')

  const httpWithFailingInterceptor = createHttp({
    timeout: 1000,
    interceptors: [throwing(new Error('no key'))],
  })
  expect(await httpWithFailingInterceptor.get('/')).toMatchObject([
    undefined,
    { message: 'no key' },
  ])
  // Even a thrown `undefined` must give a truthy error, or callers would take the failure for a
  // success.
  const httpWithFailingParser = createHttp({
    timeout: 1000,
    interceptors: [],
    parseResponse: throwing(undefined),
  })
  expect((await httpWithFailingParser.get('/'))[1]).toBeTruthy()
})

test('a GET request that hangs gets the response to the same request, sent again', async () => {
  // The timeout is far longer than the test, so that it can't be what ends the first request.
  const http = createHttp({ timeout: 60_000, interceptors: [] })
  nextResponses.push({}, { body: '{"second":true}' })
  const first = http.get('/slow')
  // The first request must reach the server before the second is sent, so that it takes the
  // response without a body.
  await expect.poll(() => receivedRequests.length).toBe(1)
  // Moves the clock past the 5000 ms after which `send` regards a pending GET request as stalled.
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 6000)
  const second = http.get('/slow')
  const result = [{ second: true }, undefined]
  // The second request aborts the first, whose caller then gets the newer response instead of an
  // error.
  expect(await Promise.all([first, second])).toEqual([result, result])
})

test('the cache timestamp stays the same during its period', () => {
  // The 56.789 seconds are rounded down to 0 for a period of 60 seconds, and to 50 for one of 10.
  vi.useFakeTimers({ now: new Date('2027-01-01T12:34:56.789Z') })
  expect(new Date(cacheTimestamp(60)).toISOString()).toBe('2027-01-01T12:34:00.000Z')
  expect(new Date(cacheTimestamp(10)).toISOString()).toBe('2027-01-01T12:34:50.000Z')
  vi.useRealTimers()
})
