// @vitest-environment node
import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { editions } from '../editions.ts'
import { Refusal, type Call } from './server.ts'
import { signatureOf, signed } from './signature.ts'

const md5 = (text: string) => createHash('md5').update(text).digest('hex')

test.each([
  ['numbers sort as texts', { pageNum: 10, pageSize: 9 }, '109secret'],
  ['lists join their elements', { ids: [3, 1], name: '茶' }, '3,1secret茶'],
  ['null counts as nothing', { a: null, b: undefined, c: true }, 'secrettrue'],
  ['records within keep their place', { user: { id: 1 } }, '[object Object]secret'],
  ['the order is that of UTF-16', { a: 'ｶ', b: '😀' }, 'secret😀ｶ'],
  ['files and the signature take no part', { files: [new Blob()], signature: 'y' }, 'secret'],
])('%s', (_, fields, joined) => {
  expect(signatureOf(fields, 'secret')).toBe(md5(joined))
})

const [site, other] = editions as [(typeof editions)[0], (typeof editions)[0]]

/** A call of the host's pages whose form is signed, unless `changes` spoil it. */
function callWith(changes: Record<string, unknown>, secret = site.clientSign): Call {
  const fields = { name: '茶', siteId: site.siteId, currentTimeMillis: Date.now(), ...changes }
  return {
    method: 'POST',
    path: '/',
    site,
    params: {},
    query: {},
    json: {},
    form: { signature: signatureOf(fields, secret), ...fields },
    headers: { host: 'medran.localhost:80', referer: 'http://localhost:80/' },
  }
}
const handler = signed(() => 'answered', ['clientSign'])

test('a call with the right signature is served', () => {
  expect(handler(callWith({}))).toBe('answered')
})

test.each([
  ['a changed value', callWith({ signature: signatureOf({}, site.clientSign) })],
  ['the secret of other calls', callWith({}, site.apiSign)],
  ['an old time', callWith({ currentTimeMillis: Date.now() - 11 * 60_000 })],
  ['no time', callWith({ currentTimeMillis: undefined })],
  ['another site than the one addressed', callWith({ siteId: other.siteId }, other.clientSign)],
  ['no signature', { ...callWith({}), form: { name: '茶' } }],
  [
    'a signed query but a bare body',
    { ...callWith({}), query: callWith({}).form, form: { id: 1 } },
  ],
])('a call with %s is refused', (_, call) => {
  expect(handler(call)).toBeInstanceOf(Refusal)
})

test("the centre's own pages may go without a signature that only the host could make", () => {
  const headers = { host: 'medran.localhost:80', referer: 'http://medran.localhost:80/h5/' }
  const call = { ...callWith({}), form: { name: '茶' }, headers }
  expect(handler(call)).toBe('answered')
  expect(signed(() => 'answered', ['apiSign'])(call)).toBeInstanceOf(Refusal)
})
