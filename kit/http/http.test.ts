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
const received: Request[] = []
/** Without a body none ever comes. */
const answers: { status?: number; body?: string }[] = []

const server = createServer(async (request, response) => {
  const { method, url, headers } = request
  received.push({ method, url, headers, body: await text(request) })
  const { status = 200, body } = answers.shift() ?? { body: '{}' }
  if (body !== undefined) response.writeHead(status).end(body)
})

beforeAll(async () => {
  await new Promise<void>((done) => server.listen(0, 'localhost', done))
  const { port } = server.address() as AddressInfo
  const { happyDOM } = window as unknown as { happyDOM: { setURL(url: string): void } }
  happyDOM.setURL(`http://localhost:${port}/h5/app/index.html#/page`)
})
afterEach(() => received.splice(0))
afterAll(() => server.close())

const fields = { a: '中 &', none: undefined, nil: null, ids: [1, 2], user: { id: 7 }, empty: '' }
const encoded = 'a=%E4%B8%AD+%26&ids%5B%5D=1&ids%5B%5D=2&user%5Bid%5D=7&empty='

test('sends fields in the address, as a form or as JSON, and adds nothing of its own', async () => {
  const http = createHttp({ timeout: 1000, headers: { 'content-type': FORM }, interceptors: [] })
  await http.get('/list.json?t=1', fields)
  await http.post('rows', fields)
  await http.post('/rows', fields, { headers: { 'Content-Type': 'application/json' } })
  await http.post('/rows')

  expect(received).toMatchObject([
    { method: 'GET', url: `/list.json?t=1&${encoded}`, body: '' },
    { method: 'POST', url: '/rows', body: encoded, headers: { 'content-type': FORM } },
    { body: JSON.stringify(fields), headers: { 'content-type': 'application/json' } },
    { body: '' },
  ])
  for (const { headers } of received) {
    expect(headers).not.toHaveProperty('x-requested-with')
    expect(headers).not.toHaveProperty('cookie')
  }
})

test('sends files beside the fields, which steps still find as a record', async () => {
  const signed: Interceptor = (call) => {
    call.body = { ...call.body, signature: Object.keys(call.body ?? {}).length }
  }
  const http = createHttp({
    timeout: 1000,
    headers: { 'content-type': FORM },
    interceptors: [signed],
  })
  const files = { files: [new File(['one'], 'a.png'), new File(['two'], 'b.png')] }
  await http.post('/upload', { ids: [1, 2] }, { files })

  const { headers, body } = received[0]!
  expect(headers['content-type']).toContain('multipart/form-data; boundary=')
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

test('takes a call through the steps in their order until one sends it', async () => {
  const base: Interceptor = async (call) => {
    call.base = `${location.origin}/server/`
    call.headers.token = undefined
  }
  const file: Interceptor = (call) => (call.url.includes('/json') ? 'send' : undefined)
  const signed: Interceptor = (call) => {
    call.query = { ...call.query, after: call.base?.endsWith('/server/') }
  }
  const http = createHttp({ timeout: 1000, interceptors: [base, file, signed] })
  await http.get('/json/a', { id: 1 }, { headers: { Token: 'x' } })
  await http.get('/api/a', { id: 1 })

  expect(received.map(({ url }) => url)).toEqual([
    '/server/json/a?id=1',
    '/server/api/a?id=1&after=true',
  ])
  expect(received[0]?.headers).not.toHaveProperty('token')
})

test('a call that is sent again passes the steps again, as its caller made it', async () => {
  let token = 'old'
  const signed: Interceptor = (call) => {
    call.body = { ...call.body, signed: Object.keys(call.body ?? {}).length }
    call.headers.token = token
  }
  const http = createHttp({
    timeout: 1000,
    interceptors: [signed],
    parseResponse(body, call, resend) {
      if ((body as { status: unknown }).status !== 406) return body
      token = `new for ${call.custom?.who}`
      return resend()
    },
  })
  answers.push({ body: '{"status":406}' }, { body: '{"status":"406"}' })
  const result = await http.post('/api', { id: 1 }, { custom: { who: 'me' } })

  expect(result).toEqual([{ status: '406' }, undefined])
  expect(received).toMatchObject([
    { body: '{"id":1,"signed":1}', headers: { token: 'old' } },
    { body: '{"id":1,"signed":1}', headers: { token: 'new for me' } },
  ])
})

test('a failure is the second half of the pair, with the answer if one came', async () => {
  const failing = (error: unknown) => () => {
    throw error
  }
  const http = createHttp({ timeout: 1000, interceptors: [] })
  answers.push({ status: 500, body: '{"msg":"no"}' })
  expect(await http.get('/')).toMatchObject([
    undefined,
    { response: { status: 500, data: { msg: 'no' } } },
  ])
  const [, unreachable] = await http.get('http://localhost:1/')
  expect(unreachable).toBeTruthy()
  expect(unreachable).not.toHaveProperty('response')

  const unsigned = createHttp({ timeout: 1000, interceptors: [failing(new Error('no key'))] })
  expect(await unsigned.get('/')).toMatchObject([undefined, { message: 'no key' }])
  const refused = createHttp({ timeout: 1000, interceptors: [], parseResponse: failing(undefined) })
  expect((await refused.get('/'))[1]).toBeTruthy()
})

test('a question that hangs gets the answer to the same one, asked again', async () => {
  const http = createHttp({ timeout: 60_000, interceptors: [] })
  answers.push({}, { body: '{"second":true}' })
  const first = http.get('/slow')
  await expect.poll(() => received.length).toBe(1)
  vi.spyOn(performance, 'now').mockReturnValue(performance.now() + 6000)
  const second = http.get('/slow')
  const answer = [{ second: true }, undefined]
  expect(await Promise.all([first, second])).toEqual([answer, answer])
})

test('a time mark stands still for its step', () => {
  vi.useFakeTimers({ now: new Date('2027-01-01T12:34:56.789Z') })
  expect(new Date(cacheTimestamp(60)).toISOString()).toBe('2027-01-01T12:34:00.000Z')
  expect(new Date(cacheTimestamp(10)).toISOString()).toBe('2027-01-01T12:34:50.000Z')
  vi.useRealTimers()
})
