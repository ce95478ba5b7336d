// @vitest-environment node
import { createServer } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { createCentre } from './server.ts'

const centre = createCentre(80, [
  {
    'POST /echo/:name': async ({ params, form, json }) => ({ params, form, json }),
    'GET /where': ({ site }) => ({ at: site?.host }),
    'GET market/where': ({ site }) => ({ at: `market of ${site?.host}` }),
  },
])
let host = 'medran.localhost'
const server = createServer((request, response) => centre.answer(request, response, host))
const call = (path: string, options?: RequestInit) =>
  fetch(`http://127.0.0.1:${(server.address() as AddressInfo).port}${path}`, options)

beforeAll(() => new Promise<void>((ready) => server.listen(0, '127.0.0.1', ready)))
afterAll(() => {
  server.close()
})

const upload = new FormData()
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
])('a form arrives as its fields: %s', async (body, expected) => {
  const answer = await (await call('/echo/%E8%8A%B1', { method: 'POST', body })).json()
  expect(answer).toMatchObject({ params: { name: '花' }, json: {}, ...expected })
  expect({}).not.toHaveProperty('polluted')
})

test('JSON is no form, and broken JSON is refused', async () => {
  const post = (body: string) =>
    call('/echo/x', { method: 'POST', body, headers: { 'content-type': 'application/json' } })
  expect(await (await post('{"page":1}')).json()).toMatchObject({ form: {}, json: { page: 1 } })
  expect((await post('{"page"')).status).toBe(400)
})

test.each([
  ['medran.localhost', { at: 'medran' }],
  ['market.lurmos.localhost', { at: 'market of lurmos' }],
  ['elsewhere.localhost', undefined],
])('%s answers only what belongs there', async (name, expected) => {
  host = name
  const response = await call('/where')
  expect(response.ok ? await response.json() : undefined).toEqual(expected)
})

test('trouble comes as often as it was asked for', async () => {
  host = 'medran.localhost'
  const body = JSON.stringify({ list: [{ path: 'where', kind: 'fail', times: 1 }] })
  await call('/trouble', { method: 'POST', body, headers: { 'content-type': 'application/json' } })
  expect([(await call('/where')).status, (await call('/where')).status]).toEqual([500, 200])
})

test.each([
  ['plain', [{ name: 'a', note: '' }, { name: 'b' }]],
  [undefined, [{ name: 'a', note: null }, { name: 'b' }]],
  [
    'bare',
    [
      { name: 'a', note: null },
      { name: 'b', note: null },
    ],
  ],
] as const)('of records that lack something, %s write null', async (kind, list) => {
  if (kind) centre.trouble([{ path: 'echo', kind, times: 1 }])
  const body = new URLSearchParams('list[0][name]=a&list[0][note]=&list[1][name]=b')
  const answer = await call('/echo/x', { method: 'POST', body })
  expect(await answer.json()).toMatchObject({ form: { list } })
})

test('lists can hold a null, and an answer get lost after the work was done', async () => {
  const send = () => call('/echo/x', { method: 'POST', body: new URLSearchParams('a[]=1&a[]=2') })
  centre.trouble([
    { path: 'echo', kind: 'nulls', times: 1 },
    { path: 'echo', kind: 'lost', times: 1 },
  ])
  expect(await (await send()).json()).toMatchObject({ form: { a: ['1', null] } })
  const before = centre.calls.length
  await expect(send().then((answer) => answer.json())).rejects.toThrow()
  expect(centre.calls.slice(before)).toMatchObject([{ answer: { form: { a: ['1', '2'] } } }])
})
