/*
 * Tests that a call through `createHttp` gets the answer to what `askEarly` asked before, if both
 * ask the same. The server answers with its running count: 1 is the early answer, 2 a new one. The
 * count and `window.early` are shared, so each test must leave them empty for the next.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { FORM_HEADERS, createHttp } from './index'
import { askEarly } from './preload'

/** Answers each call with how many there were. */
let calls = 0
let isBroken = false
const server = createServer((request, response) => {
  calls++
  if (isBroken) request.socket.destroy()
  else response.end(String(calls))
})
const http = createHttp({ timeout: 1000, headers: FORM_HEADERS, interceptors: [] })

beforeAll(async () => {
  await new Promise<void>((done) => server.listen(0, 'localhost', done))
  const { port } = server.address() as AddressInfo
  const { happyDOM } = window as unknown as { happyDOM: { setURL(url: string): void } }
  happyDOM.setURL(`http://localhost:${port}/`)
})
afterEach(() => {
  calls = 0
  isBroken = false
  // `askEarly` writes into this object without creating it, so it must not be `undefined`.
  window.early = {}
  vi.useRealTimers()
})
afterAll(() => server.close())

const NOW = 1_700_000_000_000
const answered = () => vi.waitFor(() => expect(calls).toBe(1))

test('the first call in the same words gets the early answer, whenever it is made', async () => {
  // `nameOf` cuts out `?t=` with its 13 digits, which leaves `GET /news.json` for any time.
  askEarly(`/news.json?t=${NOW}`)
  await answered()
  expect(await http.get('/news.json', { t: NOW + 5 })).toEqual([1, undefined])
  expect(await http.get('/news.json', { t: NOW + 5 })).toEqual([2, undefined])
})

// The number in the path and in `userId` isn't a time field, so it stays in the name and sets
// these calls apart.
test.each([
  ['another record', () => http.get(`/${NOW + 1}.json`, { userId: '' })],
  ['another reader', () => http.get(`/${NOW}.json`, { userId: NOW })],
  ['something to be done', () => http.post(`/${NOW}.json?userId=`)],
])('a call for %s gets an answer of its own', async (_what, call) => {
  askEarly(`/${NOW}.json?userId=`)
  await answered()
  expect(await call()).toEqual([2, undefined])
})

test('a window that was hidden for long asks anew', async () => {
  askEarly('/news.json')
  await answered()
  // Waits until the answer is complete (4 is `DONE`), as only a finished request can be too old.
  await vi.waitFor(() => expect(Object.values(window.early!)[0]!.request.readyState).toBe(4))
  // A minute is well past the 20 seconds of `OLD`. Other timers stay real, so that the new call
  // can finish.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 })
  expect(await http.get('/news.json')).toEqual([2, undefined])
})

test('a call asks anew where the early one has failed', async () => {
  isBroken = true
  askEarly('/news.json')
  // A cut connection also ends in state 4, but with status 0.
  await vi.waitFor(() => expect(Object.values(window.early!)[0]!.request.readyState).toBe(4))
  isBroken = false
  const [answer] = await http.get('/news.json')
  expect(answer).toBe(calls)
})
