import { beforeEach, expect, test, vi } from 'vitest'
import { outSdkUtils as utils } from './utils'

const HOUR = 3600
const now = () => Math.floor(Date.now() / 1000)

function tokenOf(payload: object) {
  const bytes = new TextEncoder().encode(JSON.stringify(payload))
  const text = btoa(String.fromCharCode(...bytes))
  return `head.${text.replace(/\+/g, '-').replace(/\//g, '_').replace(/=/g, '')}.sign`
}

const user = { name: '林ÿ?>' }
const token = tokenOf({ exp: now() + 1.5 * HOUR, sub: JSON.stringify(user) })

beforeEach(() => {
  utils.clearAllCookie()
  localStorage.clear()
  vi.stubEnv('VITE_PARAMS_KEY', '0123456789abcdef')
  vi.stubEnv('VITE_PARAMS_OFFSET', 'vectorOf16Letter')
  vi.stubEnv('VITE_CLOUD_ANSWER_KEY', 'fedcba9876543210')
})

test('cookies are written as other sites read them', () => {
  const written = vi.spyOn(document, 'cookie', 'set')
  utils.setCookie('user', 'a b;林', 1, 'velmor.example')
  expect(written.mock.calls[0]![0]).toMatch(
    /^user=a%20b%3B%u6797;expires=.* GMT;domain=velmor\.example;path=\/;$/,
  )
})

test('a cookie is found by its whole name, and dropped wherever it was written', () => {
  utils.setCookie('xtoken', 'other')
  expect(utils.getCookie('token')).toBeUndefined()
  utils.setCookie('token', 'a=b 林', 1, location.hostname)
  expect(utils.getCookie('token')).toBe('a=b 林')
  utils.delCookie('token')
  expect(utils.getCookie('token')).toBeUndefined()
  expect(utils.getCookie('xtoken')).toBe('other')
})

test('a login is kept with its user, and emptied at logout', () => {
  utils.setTokenInfo({ utoken: token, lesseeId: '7' }, location.hostname)
  expect(utils.getCookie('utoken')).toBe(token)
  expect(JSON.parse(decodeURIComponent(utils.getCookie('muser')!))).toEqual(user)
  expect(localStorage.getItem('utoken')).toBe(token)

  utils.clearToken(location.hostname)
  expect(utils.getCookie('utoken')).toBe('')
  expect(utils.getCookie('lesseeId')).toBe('')
  expect(localStorage.getItem('btoken')).toBe('')
})

test('a token that cannot be read leaves the earlier login whole', () => {
  utils.setTokenInfo({ utoken: token }, location.hostname)
  expect(() => utils.setTokenInfo({ utoken: 'x', token }, location.hostname)).toThrow()
  expect(utils.getCookie('utoken')).toBe(token)
  expect(utils.getCookie('token')).toBeUndefined()
})

test.each([
  ['90 minutes ahead', token, 1],
  ['an hour ago', tokenOf({ exp: now() - HOUR }), 0],
  ['without a user', tokenOf({ exp: now() + 2.5 * HOUR }), 2],
  ['emptied at logout', '', 0],
])('hours left of a token: %s', (_, text, hours) => {
  expect(utils.tokenLastHour(text)).toBe(hours)
})

test('an answer is deciphered by its own key, login parameters by theirs', () => {
  const answer = utils.encrypt({ data: { utoken: 't' }, keyStr: 'fedcba9876543210' })
  expect(utils.decrypt({ data: answer })).toEqual({ utoken: 't' })
  const parameters = utils.encrypt({ data: '林', timeStr: '01234567' })
  expect(utils.decrypt({ data: parameters, keyStr: '', timeStr: '01234567' })).toBe('林')
})

test('an answer that is no JSON reaches the callback as the error, once', async () => {
  vi.stubGlobal('fetch', async () => new Response('<html>'))
  const callback = vi.fn()
  utils.qvFetch('/app.json', undefined, callback)
  await vi.waitFor(() => expect(callback).toHaveBeenCalledOnce())
  expect(callback.mock.calls[0]![0]).toMatchObject({ name: 'SyntaxError' })
})
