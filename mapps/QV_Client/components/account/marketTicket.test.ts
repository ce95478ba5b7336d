/*
 * Checks where a page opens: marketing addresses become a jump address with a ticket, others come
 * back unchanged. Before each test, storage is emptied and a user and a WeChat stub are set;
 * `store` then adds tokens of a chosen age where a test needs them. The mocked `post` answers both
 * renewal and ticket requests, so its recorded calls show what was sent and in which order.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { getStorage, setStorage } from 'kit/utils/storage'
import { useUserStore } from '#stores/user'
import { findOpening, LOGIN_NEEDED } from './marketTicket'

/**
 * `vi.mock` runs before the imports, so its factory can use `post` only if that is hoisted too.
 */
const post = vi.hoisted(() => vi.fn())
vi.mock('#http', () => ({ apiClient: { post, get: vi.fn() } }))
vi.stubEnv('VITE_MARKETING_SITE', 'https://marketing.example')
vi.stubEnv('VITE_ACTIVITY_SITE', 'https://activity.example')
vi.stubEnv('VITE_MARKET_API', 'https://market.example')

const HOUR = 3600
const NOW = Date.parse('2027-01-31T08:00:00Z')
const FAIR = 'https://activity.example/fair'

/** Its payload needs all that sets Base64 in addresses apart. */
const token = (payload: object | string) => {
  // A string goes in raw: "secret" decodes but is no JSON, and a parser's message could quote it.
  const text =
    typeof payload === 'string' ? payload : JSON.stringify({ ...payload, name: '~~>>??' })
  return `h.${btoa(text).replace(/\+/g, '-').replace(/\//g, '_').replace(/=/g, '')}.s`
}
const lasting = (seconds: number) => token({ exp: NOW / 1000 + seconds })

const store = (utoken: string) =>
  setStorage('tokenInfo', { wxId: 'w&1', urefreshToken: 'old', utoken })

const pathsAsked = () => post.mock.calls.map(([path]) => path.split('/').pop())

const renewed = { utoken: 'new', urefreshToken: 'next' }

beforeEach(() => {
  vi.spyOn(Date, 'now').mockReturnValue(NOW)
  localStorage.clear()
  useUserStore().updateUserInfo({ id: 'a' })
  vi.stubGlobal('wx', {
    getAccountInfoSync: () => ({ miniProgram: { appId: 'wx1' } }),
    login() {},
    getPhoneNumber() {},
  })
  post.mockReset().mockImplementation(async (path: string) => {
    const obj = path.endsWith('/refreshToken') ? renewed : { ticket: 't1' }
    return [{ status: 200, obj }, undefined]
  })
})

// The query goes before an anchor such as "#map" but behind a route such as "#/map". In the last
// row the URL parser reads the backslash as a slash, so the host is still activity.example.
test.each([
  [FAIR, `${FAIR}?wxId=w%261&appId=wx1`],
  [`${FAIR}?id=1`, `${FAIR}?id=1&wxId=w%261&appId=wx1`],
  ['https://marketing.example', 'https://marketing.example/?wxId=w%261&appId=wx1'],
  [`${FAIR}?id=1#map`, `${FAIR}?id=1&wxId=w%261&appId=wx1#map`],
  [`${FAIR}?id=1#/map`, `${FAIR}?id=1#/map?wxId=w%261&appId=wx1`],
  [`${FAIR}#/map?id=1`, `${FAIR}#/map?id=1&wxId=w%261&appId=wx1`],
  [
    'https://activity.example\\@far.example/',
    'https://activity.example/@far.example/?wxId=w%261&appId=wx1',
  ],
])('%s opens with a ticket', async (target, url) => {
  store(lasting(3 * HOUR))
  expect(await findOpening(target)).toBe(
    'https://market.example/venueclientapi/uvapi/access/jump?ticket=t1',
  )
  expect(post.mock.calls.map(([, body]) => body)).toEqual([
    { token: lasting(3 * HOUR), type: 1, url },
  ])
})

test.each([
  'https://news.example/?to=https://activity.example',
  'https://activity.example.org/fair',
])('%s is nobody we know, and opens as it is', async (target) => {
  store(lasting(3 * HOUR))
  expect(await findOpening(target)).toBe(target)
  expect(post).not.toHaveBeenCalled()
})

// Two hours left is the limit itself: 7,200,000 ms is not more than 7,200,000, so the token is
// renewed. An unreadable one gives NaN, which fails the same comparison.
test.each([
  ['lasts two hours', lasting(2 * HOUR)],
  ['is over', lasting(-1)],
  ['has another form', `${lasting(3 * HOUR)}.x`],
  ['holds no record', token('secret')],
])('a token that %s is renewed, and never told to the console', async (_, utoken) => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  store(utoken)
  await findOpening(FAIR)
  expect(pathsAsked()).toEqual(['refreshToken', 'getTicketByToken'])
  expect(post.mock.calls[0]![2]).toEqual({ headers: { urefreshToken: 'old' } })
  expect(post.mock.calls[1]![1].token).toBe('new')
  expect(getStorage('tokenInfo')).toEqual({ wxId: 'w&1', ...renewed })
  expect(log.mock.calls.join()).not.toMatch(/secret|h\./)
})

test('who has no tokens, or whose tokens are refused, logs in anew', async () => {
  await expect(findOpening(FAIR)).rejects.toBe(LOGIN_NEEDED)
  store(lasting(0))
  post.mockResolvedValueOnce([{ status: 500 }, undefined])
  await expect(findOpening(FAIR)).rejects.toBe(LOGIN_NEEDED)
  // The old tokens are still stored and `post` would renew them again, so this rejection comes
  // from the missing user.
  useUserStore().updateUserInfo()
  await expect(findOpening(FAIR)).rejects.toBe(LOGIN_NEEDED)
})

test('where no login leads to a ticket, the page opens without', async () => {
  vi.stubGlobal('wx', undefined)
  expect(await findOpening(FAIR)).toBe(FAIR)
})

test('tokens that arrive after a logout are not kept', async () => {
  store(lasting(0))
  const opening = findOpening(FAIR)
  // `findOpening` has already run up to its renewal request, so the logout falls between request
  // and answer. The changed user id then stops the new tokens from being stored.
  useUserStore().exitLogin()
  await expect(opening).rejects.toBe(LOGIN_NEEDED)
  expect(getStorage('tokenInfo')).toBe('')
})

test('no answer is worth another try', async () => {
  store(lasting(0))
  // Without an answer nobody knows whether the tokens are still good, so the error must differ
  // from `LOGIN_NEEDED`.
  post.mockResolvedValue([undefined, {}])
  await expect(findOpening(FAIR)).rejects.not.toBe(LOGIN_NEEDED)
  store(lasting(3 * HOUR))
  await expect(findOpening(FAIR)).rejects.not.toBe(LOGIN_NEEDED)
})
