/*
 * Tests against a local server whether a request of `createHttp` takes over the one that
 * `sendEarlyRequest` has already sent. The server answers with its running count of requests: a
 * result of 1 means that the early response was used, 2 that a new request went out. The tests
 * share this count and `window.earlyRequests`, so both are reset after each test.
 */
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, expect, test, vi } from 'vitest'
import { FORM_HEADERS, createHttp } from './index'
import { sendEarlyRequest } from './sendEarlyRequest'

/** The server responds with this number. */
let requestCount = 0
/**
 * Makes the server cut the connection, so that the client gets no HTTP status at all.
 */
let isServerDown = false
const server = createServer((request, response) => {
  requestCount++
  if (isServerDown) request.socket.destroy()
  else response.end(String(requestCount))
})
const http = createHttp({ timeout: 1000, headers: FORM_HEADERS, interceptors: [] })

beforeAll(async () => {
  await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve))
  const { port } = server.address() as AddressInfo
  const { happyDOM } = window as unknown as { happyDOM: { setURL(url: string): void } }
  // The tests use relative URLs, which need the port that the system has just chosen.
  happyDOM.setURL(`http://localhost:${port}/`)
})
afterEach(() => {
  requestCount = 0
  isServerDown = false
  window.earlyRequests = {}
  vi.useRealTimers()
})
afterAll(() => server.close())

const NOW = 1_700_000_000_000
const firstRequest = () => vi.waitFor(() => expect(requestCount).toBe(1))
const earlyResponse = () =>
  vi.waitFor(() =>
    expect(Object.values(window.earlyRequests!)[0]!.request.readyState).toBe(XMLHttpRequest.DONE),
  )

test('the first request with the same URL gets the early response, whatever its timestamp', async () => {
  sendEarlyRequest(`/news.json?t=${NOW}`)
  await firstRequest()
  expect(await http.get('/news.json', { t: NOW + 5 })).toEqual([1, undefined])
  // An early response is used up by the first request that takes it.
  expect(await http.get('/news.json', { t: NOW + 5 })).toEqual([2, undefined])
})

// Here the 13-digit number is part of the path or a user's ID. Unlike the value of `t`, it must
// not be ignored in the comparison.
test.each([
  ['another URL', () => http.get(`/${NOW + 1}.json`, { userId: '' })],
  ['another user', () => http.get(`/${NOW}.json`, { userId: NOW })],
  ['another method', () => http.post(`/${NOW}.json?userId=`)],
])('a request with %s gets its own response', async (_difference, sendRequest) => {
  sendEarlyRequest(`/${NOW}.json?userId=`)
  await firstRequest()
  expect(await sendRequest()).toEqual([2, undefined])
})

test('an early response that is too old is not used', async () => {
  sendEarlyRequest('/news.json')
  await firstRequest()
  await earlyResponse()
  // Only `Date` is faked, because the request still needs real timers.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 60_000 })
  expect(await http.get('/news.json')).toEqual([2, undefined])
})

test('the request is sent again if the early one has failed', async () => {
  isServerDown = true
  sendEarlyRequest('/news.json')
  await earlyResponse()
  isServerDown = false
  const [response] = await http.get('/news.json')
  // The failed request was counted too. Only the newest response equals the count.
  expect(response).toBe(requestCount)
})
