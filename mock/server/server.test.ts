// @vitest-environment node
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { createMockServer } from './server.ts'

/**
 * The port only goes into URLs in responses; the HTTP server below listens on another one. Both
 * `where` routes have the same path, so their answers show which server was chosen.
 */
const mockServer = createMockServer(80, [
  {
    'POST /echo/:name': async ({ params, form, json }) => ({ params, form, json }),
    'GET /where': ({ edition }) => ({ at: edition?.subdomain }),
    'GET market/where': ({ edition }) => ({ at: `market of ${edition?.subdomain}` }),
  },
])
/**
 * Read anew for each request, because `fetch` always goes to 127.0.0.1. Tests assign it to choose
 * an edition, and the value stays for the tests that follow.
 */
let hostname = 'medran.localhost'
const httpServer = createServer((request, response) =>
  mockServer.handleRequest(request, response, hostname),
)
const request = (path: string, options?: RequestInit) =>
  fetch(`http://127.0.0.1:${(httpServer.address() as AddressInfo).port}${path}`, options)

// Port 0 lets the system pick a free port, so `request` can read the address only after this has
// finished.
beforeAll(() => new Promise<void>((ready) => httpServer.listen(0, '127.0.0.1', ready)))
afterAll(() => {
  httpServer.close()
})

const upload = new FormData()
// Brackets make a list even of a single value, whereas `files` becomes a list because the name
// occurs twice.
upload.append('ids[]', '7')
upload.append('files', new Blob(['picture']), 'a.png')
upload.append('files', new Blob(['picture']), 'b.png')

test.each([
  [new URLSearchParams('name=%E8%8C%B6+1&empty='), { form: { name: '茶 1', empty: null } }],
  [new URLSearchParams('a[]=1&a[]=2&b[c][d]=3'), { form: { a: ['1', '2'], b: { c: { d: '3' } } } }],
  [
    new URLSearchParams('list[0][id]=1&list[1][id]=2'),
    { form: { list: [{ id: '1' }, { id: '2' }] } },
  ],
  [new URLSearchParams('votes[12]=A'), { form: { votes: { 12: 'A' } } }],
  [new URLSearchParams('__proto__[polluted]=1'), { form: {} }],
  [upload, { form: { ids: ['7'], files: [{}, {}] } }],
])('handlers get the fields of a form: %s', async (body, expected) => {
  const received = await (await request('/echo/%E8%8A%B1', { method: 'POST', body })).json()
  expect(received).toMatchObject({ params: { name: '花' }, json: {}, ...expected })
  // If the `__proto__` key reached the shared prototype, even this new object would have the
  // property.
  expect({}).not.toHaveProperty('polluted')
})

test('handlers get JSON apart from forms; invalid JSON gets status 400', async () => {
  const post = (body: string) =>
    request('/echo/x', { method: 'POST', body, headers: { 'content-type': 'application/json' } })
  expect(await (await post('{"page":1}')).json()).toMatchObject({ form: {}, json: { page: 1 } })
  // The body is cut off, so reading it fails and the server answers before any handler runs.
  expect((await post('{"page"')).status).toBe(400)
})

test.each([
  ['medran.localhost', { at: 'medran' }],
  ['market.lurmos.localhost', { at: 'market of lurmos' }],
  ['elsewhere.localhost', undefined],
])('%s has only the routes of its server', async (name, expected) => {
  // In `elsewhere.localhost` no label names an edition, so `elsewhere` is taken as the server. No
  // route belongs to it, and the status is 404.
  hostname = name
  const response = await request('/where')
  expect(response.ok ? await response.json() : undefined).toEqual(expected)
})

test('a fault affects only the given number of requests', async () => {
  // Needed because the last case above leaves a host name without routes.
  hostname = 'medran.localhost'
  const body = JSON.stringify({ list: [{ path: 'where', kind: 'fail', times: 1 }] })
  // The server handles `/faults` before it looks for a fault, so this request doesn't use up
  // `times`. The first `/where` lowers it to 0, and the second finds no fault.
  await request('/faults', {
    method: 'POST',
    body,
    headers: { 'content-type': 'application/json' },
  })
  expect([(await request('/where')).status, (await request('/where')).status]).toEqual([500, 200])
})

test.each([
  ['noNulls', [{ name: 'a', note: '' }, { name: 'b' }]],
  [undefined, [{ name: 'a', note: null }, { name: 'b' }]],
  [
    'nullFields',
    [
      { name: 'a', note: null },
      { name: 'b', note: null },
    ],
  ],
] as const)('empty and missing fields of records with the fault %s', async (kind, list) => {
  // With `times: 1`, the request below uses up the fault, so the case without a kind starts with
  // none.
  if (kind) mockServer.setFaults([{ path: 'echo', kind, times: 1 }])
  const body = new URLSearchParams('list[0][name]=a&list[0][note]=&list[1][name]=b')
  const response = await request('/echo/x', { method: 'POST', body })
  expect(await response.json()).toMatchObject({ form: { list } })
})

test('the fault “nulls” puts null into lists; “lost” handles the request but loses the response', async () => {
  const send = () =>
    request('/echo/x', { method: 'POST', body: new URLSearchParams('a[]=1&a[]=2') })
  // Both faults match the path, and the first one with `times` left is taken. The first request
  // therefore gets `nulls`, the second `lost`.
  mockServer.setFaults([
    { path: 'echo', kind: 'nulls', times: 1 },
    { path: 'echo', kind: 'lost', times: 1 },
  ])
  expect(await (await send()).json()).toMatchObject({ form: { a: ['1', null] } })
  const requestCount = mockServer.requests.length
  // The headers and one byte of two arrive before the break, so the failure may show only when the
  // body is read. That is why `json()` is part of the chain.
  await expect(send().then((response) => response.json())).rejects.toThrow()
  // A single new entry shows that the request was handled once. Its list is whole, since `nulls`
  // changes only the text that is sent, not the recorded response.
  expect(mockServer.requests.slice(requestCount)).toMatchObject([
    { response: { form: { a: ['1', '2'] } } },
  ])
})
