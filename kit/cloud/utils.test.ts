/*
 * Checks the helpers that `outSdkUtils` offers to pages, using the `document.cookie` and
 * `localStorage` of the test environment. The login and expiry tests share one token, built when
 * the module loads. Cookies and storage are emptied before each test, so that no login is left
 * over from the previous one.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { outSdkUtils as utils } from './utils'

/**
 * In seconds, the unit of `exp` in a JWT, whereas `tokens.ts` counts an hour in milliseconds.
 */
const HOUR = 3600
const now = () => Math.floor(Date.now() / 1000)

function createToken(payload: object) {
  const bytes = new TextEncoder().encode(JSON.stringify(payload))
  const base64 = btoa(String.fromCharCode(...bytes))
  return `head.${base64.replace(/\+/g, '-').replace(/\//g, '_').replace(/=/g, '')}.sign`
}

/**
 * "ÿ" ends in the byte 0xBF, which falls at the end of a base64 group in `token`. Its last six
 * bits are all ones and give "/", so the payload contains the "_" that the decoder must convert
 * back.
 */
const user = { name: '林ÿ?>' }
const token = createToken({ exp: now() + 1.5 * HOUR, sub: JSON.stringify(user) })

beforeEach(() => {
  utils.clearAllCookie()
  localStorage.clear()
  vi.stubEnv('VITE_PARAMS_KEY', '0123456789abcdef')
  vi.stubEnv('VITE_PARAMS_OFFSET', 'vectorOf16Letter')
  vi.stubEnv('VITE_CLOUD_ANSWER_KEY', 'fedcba9876543210')
})

test('writes cookies in the encoding that other sites expect', () => {
  // Reading `document.cookie` returns no attributes, so the test inspects the assigned string.
  // `escape` turns "林" into %u6797, while `encodeURIComponent` would give %E6%9E%97.
  const setter = vi.spyOn(document, 'cookie', 'set')
  utils.setCookie('user', 'a b;林', 1, 'velmor.example')
  expect(setter.mock.calls[0]![0]).toMatch(
    /^user=a%20b%3B%u6797;expires=.* GMT;domain=velmor\.example;path=\/;$/,
  )
})

test('finds a cookie by its whole name, and deletes it whatever its domain is', () => {
  utils.setCookie('xtoken', 'other')
  expect(utils.getCookie('token')).toBeUndefined()
  utils.setCookie('token', 'a=b 林', 1, location.hostname)
  expect(utils.getCookie('token')).toBe('a=b 林')
  utils.delCookie('token')
  expect(utils.getCookie('token')).toBeUndefined()
  expect(utils.getCookie('xtoken')).toBe('other')
})

test('stores the login with its user; the logout empties it', () => {
  utils.setTokenInfo({ utoken: token, lesseeId: '7' }, location.hostname)
  expect(utils.getCookie('utoken')).toBe(token)
  // `getCookie` only undoes `escape`; the URI encoding added by `encodeUser` is still there.
  expect(JSON.parse(decodeURIComponent(utils.getCookie('muser')!))).toEqual(user)
  expect(localStorage.getItem('utoken')).toBe(token)

  utils.clearToken(location.hostname)
  expect(utils.getCookie('utoken')).toBe('')
  // `lesseeId` isn't in `TOKEN_KEYS`. It is emptied because `clearToken` also goes through the
  // names of all readable cookies.
  expect(utils.getCookie('lesseeId')).toBe('')
  expect(localStorage.getItem('btoken')).toBe('')
})

test('a broken token does not change the stored login', () => {
  utils.setTokenInfo({ utoken: token }, location.hostname)
  // "x" has no payload, so `JSON.parse` throws while `setTokenInfo` is still collecting the
  // values, before it sets the first cookie.
  expect(() => utils.setTokenInfo({ utoken: 'x', token }, location.hostname)).toThrow()
  expect(utils.getCookie('utoken')).toBe(token)
  expect(utils.getCookie('token')).toBeUndefined()
})

// Hours are rounded down, so 1.5 gives 1 and stays 1 for half an hour after the token is created.
test.each([
  ['expires in 90 minutes', token, 1],
  ['expired an hour ago', createToken({ exp: now() - HOUR }), 0],
  ['has no user', createToken({ exp: now() + 2.5 * HOUR }), 2],
  ['empty, as after a logout', '', 0],
])('hours until a token expires: %s', (_, token, hours) => {
  expect(utils.tokenLastHour(token)).toBe(hours)
})

test('responses and login parameters have different keys', () => {
  const response = utils.encrypt({ data: { utoken: 't' }, keyStr: 'fedcba9876543210' })
  expect(utils.decrypt({ data: response })).toEqual({ utoken: 't' })
  const parameters = utils.encrypt({ data: '林', timeStr: '01234567' })
  expect(utils.decrypt({ data: parameters, keyStr: '', timeStr: '01234567' })).toBe('林')
})

test('qvFetch calls the callback once, with an error, if the response is not JSON', async () => {
  vi.stubGlobal('fetch', async () => new Response('<html>'))
  const callback = vi.fn()
  utils.qvFetch('/app.json', undefined, callback)
  // `qvFetch` returns no promise to await, so the test polls until the callback has run.
  await vi.waitFor(() => expect(callback).toHaveBeenCalledOnce())
  expect(callback.mock.calls[0]![0]).toMatchObject({ name: 'SyntaxError' })
})
