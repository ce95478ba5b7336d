// @vitest-environment node
import { createHash } from 'node:crypto'
import { expect, test } from 'vitest'
import { editions } from '../editions.ts'
import { Rejection, type MockRequest } from './server.ts'
import { signatureOf, requireSignature } from './signature.ts'

const md5 = (text: string) => createHash('md5').update(text).digest('hex')

// Each expected text holds the values and the secret, sorted together as texts and joined without
// a separator. For example, "10" precedes "9" and "secret", which gives `109secret`, while "茶"
// sorts after the secret. The emoji precedes "ｶ" because its first code unit, D83D, is lower than
// FF76, although its code point is higher.
test.each([
  ['numbers are sorted as texts', { pageNum: 10, pageSize: 9 }, '109secret'],
  ['lists are joined with commas', { ids: [3, 1], name: '茶' }, '3,1secret茶'],
  ['null and undefined are left out', { a: null, b: undefined, c: true }, 'secrettrue'],
  ['objects are signed as “[object Object]”', { user: { id: 1 } }, '[object Object]secret'],
  ['texts are sorted by UTF-16 code unit', { a: 'ｶ', b: '😀' }, 'secret😀ｶ'],
  ['files and the signature are left out', { files: [new Blob()], signature: 'y' }, 'secret'],
])('%s', (_, fields, signedText) => {
  expect(signatureOf(fields, 'secret')).toBe(md5(signedText))
})

/**
 * The cast tells TypeScript that both editions exist; the tests need at least two.
 */
const [edition, otherEdition] = editions as [(typeof editions)[0], (typeof editions)[0]]

/** Creates a request with a signed form, as pages in the host app send it. */
function createRequest(changes: Record<string, unknown>, secret = edition.clientSign): MockRequest {
  // The signature covers these fields with the changes applied. In `form`, the fields come after
  // it, so a `signature` among the changes replaces the computed one.
  const fields = { name: '茶', siteId: edition.siteId, currentTimeMillis: Date.now(), ...changes }
  return {
    method: 'POST',
    path: '/',
    edition,
    params: {},
    query: {},
    json: {},
    form: { signature: signatureOf(fields, secret), ...fields },
    headers: { host: 'medran.localhost:80', referer: 'http://localhost:80/' },
  }
}
/**
 * Accepts signatures made with `clientSign` only, which is why the case with `apiSign` below
 * fails.
 */
const handler = requireSignature(() => 'ok', ['clientSign'])

test('a request with a valid signature is handled', () => {
  expect(handler(createRequest({}))).toBe('ok')
})

// Each request differs from a valid one in one respect. The old timestamp, 11 minutes back, is
// itself signed correctly, and so is the other edition's site id, with that edition's own secret.
// Their rejection therefore comes from the time and site checks, not from a wrong signature.
test.each([
  [
    'the signature of other values',
    createRequest({ signature: signatureOf({}, edition.clientSign) }),
  ],
  ['another secret', createRequest({}, edition.apiSign)],
  ['an old timestamp', createRequest({ currentTimeMillis: Date.now() - 11 * 60_000 })],
  ['no timestamp', createRequest({ currentTimeMillis: undefined })],
  [
    'the site id of another edition',
    createRequest({ siteId: otherEdition.siteId }, otherEdition.clientSign),
  ],
  ['no signature', { ...createRequest({}), form: { name: '茶' } }],
  [
    'a signed query string but an unsigned body',
    { ...createRequest({}), query: createRequest({}).form, form: { id: 1 } },
  ],
])('a request with %s is rejected', (_, request) => {
  expect(handler(request)).toBeInstanceOf(Rejection)
})

test('web pages of the same server need no signature with a secret that only the host app knows', () => {
  // Here the referer has the same host as the request, unlike in `createRequest`, where it is
  // plain `localhost`. The unsigned form passes for `clientSign`, but the same request is rejected
  // when the route asks for `apiSign`.
  const headers = { host: 'medran.localhost:80', referer: 'http://medran.localhost:80/h5/' }
  const request = { ...createRequest({}), form: { name: '茶' }, headers }
  expect(handler(request)).toBe('ok')
  expect(requireSignature(() => 'ok', ['apiSign'])(request)).toBeInstanceOf(Rejection)
})
