/*
 * Runs the real token manager together with `apiClient`; the sending of requests, the host bridge
 * and the toast are mocked. Before each test reader `a` is logged in and the servers answer by the
 * end of the URL. Each token is built from the one it was traded for, `app-a`, `login-app-a`,
 * `h5-1-login-app-a`, so a result tells whose it is and which cloud login gave it. Publishing
 * works only with the token issued last.
 */
import { createDecipheriv } from 'node:crypto'
import { beforeEach, expect, test, vi } from 'vitest'
import type { BridgeUserInfo, QvBridge } from 'kit/host'
import type { HttpCall } from 'kit/http'
import { VelmorClient } from 'kit/signing'
import { isUserKnown, setUser, user } from 'kit/user'
import { getStorage, setStorage } from 'kit/utils/storage'
import type { SiteInfo } from '#api/global'
import { h5TokenManager } from '#h5Token'
import { apiClient, connectRequests } from '#http'

/**
 * Hoisted because `vi.mock` is moved above the imports, and its factories need these mocks by
 * then.
 */
const server = vi.hoisted(() => ({ send: vi.fn() }))
vi.mock('kit/http/send', () => server)
const host = vi.hoisted(() => ({
  qv: { getUserInfo: vi.fn(), getSystemInfo: vi.fn(), goLogin: vi.fn() },
}))
vi.mock('#host', () => host)
const toast = vi.hoisted(() => vi.fn())
vi.mock('kit/ui/toast', () => ({ toast }))

const env = import.meta.env
const LIVE = 'https://live.example'
/**
 * The escaped space shows that the address is decoded just once: it travels as `%2520` and must
 * arrive as `%20`.
 */
const LOGIN = `${LIVE}/login?code=a%20b`
const PUBLISH = '/mediaApi/live/ulapi/live/publish'

const member = (id: string): BridgeUserInfo => ({
  id,
  info: { id, tokenInfo: { token: `app-${id}` } },
})

/** Whom the host names, question by question; the last one from then on. */
const names = (...readers: BridgeUserInfo[]) =>
  host.qv.getUserInfo.mockImplementation(({ success }) =>
    success(readers.length > 1 ? readers.shift() : readers[0]),
  )

/** What the servers answer, by the end of the path. */
let answers: Record<string, (call: HttpCall) => unknown>
/** The only token that the live platform takes. */
let valid: string

const sent = (end: string) =>
  server.send.mock.calls.map(([call]) => call as HttpCall).filter(({ url }) => url.endsWith(end))

/**
 * Undoes `encryptParams`: the last eight digits of the time complete the key, so the time sent
 * along must be the one used for enciphering.
 */
const readLogin = ({ timeStamp, params }: Record<string, string>) => {
  const key = env.VITE_PARAMS_KEY + timeStamp!.slice(-8)
  const cipher = createDecipheriv('aes-192-cbc', key, env.VITE_PARAMS_OFFSET)
  return JSON.parse(cipher.update(params!, 'base64', 'utf8') + cipher.final('utf8'))
}

beforeEach(() => {
  localStorage.clear()
  vi.spyOn(console, 'error').mockReturnValue()
  // `Android` makes the device type 1, and the rest of the name makes the page count as inside the
  // host.
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android MediaConvergenceVelmor')
  const clientSign = { sign: '', subDomain: 'https://site.example' }
  const state = { ...VelmorClient.state, siteId: 'site', clientSign }
  vi.spyOn(VelmorClient, 'useState').mockResolvedValue(state)
  connectRequests({
    getSiteInfo: async () => ({ id: 'site', apiSign: 'secret' }) as SiteInfo,
    getSiteConfig: () => undefined,
    getDeviceId: () => 'device',
    getUserId: () => user.value.id,
    getTokenManager: async () => h5TokenManager,
  })
  const qv = host.qv as unknown as QvBridge
  VelmorClient.init({ qv, clientSign: { key: '', offset: '' } })
  names(member('a'))
  setUser(member('a'))
  // Has to equal the id of the current user, or a stored token is taken for somebody else's and
  // ignored.
  setStorage('userId', 'a')
  host.qv.goLogin.mockReset()
  host.qv.getSystemInfo.mockImplementation(({ success }) => success({ device_token: 'phone' }))
  toast.mockReset()

  // Counts the cloud logins, so that each gives a different token and ends the one before.
  let count = 0
  answers = {
    '/mbkt/login': ({ body }) => {
      const { token } = readLogin(body as Record<string, string>).data
      return { status: '200', token: `login-${token}` }
    },
    '/getCloudLoginUrl': () => ({ status: '200', obj: encodeURIComponent(LOGIN) }),
    [LOGIN]: () => {
      // The cloud login itself carries no headers; whose it is comes from the latest request for
      // its address.
      const { zstoken } = sent('/getCloudLoginUrl').at(-1)!.headers
      valid = `h5-${++count}-${zstoken}`
      return { status: 200, obj: { token: valid } }
    },
    '/publish': ({ headers }) => ({ status: headers.zstoken === valid ? 200 : 406 }),
  }
  server.send.mockReset().mockImplementation(async (call: HttpCall) => {
    const end = Object.keys(answers).find((name) => call.url.endsWith(name))!
    // Looked up at the time of the call, so a test can replace an answer midway.
    return answers[end]!(call)
  })
})

test('calls made at once share the three exchanges, and later ones the token', async () => {
  const calls = [apiClient.post(PUBLISH), apiClient.post(PUBLISH)]
  expect(await Promise.all(calls)).toEqual([1, 2].map(() => [{ status: 200 }, undefined]))

  const [login, ...others] = sent('/mbkt/login')
  expect(others).toEqual([])
  expect(readLogin(login!.body as Record<string, string>)).toEqual({
    data: { token: 'app-a' },
    siteId: 'site',
  })
  expect(sent('/getCloudLoginUrl')).toMatchObject([
    {
      baseUrl: 'https://site.example',
      body: { siteId: 'site', deviceType: 1, deviceNo: 'phone' },
      headers: { zstoken: 'login-app-a' },
    },
  ])
  // Compared exactly, since this address must get no headers and no signature.
  expect(sent(LOGIN)).toEqual([{ method: 'POST', url: LOGIN, headers: {} }])
  expect(sent('/publish')).toMatchObject([{ baseUrl: LIVE }, { baseUrl: LIVE }])
  expect(getStorage('h5_token')).toBe(valid)
})

test('a kept token serves its reader in every window, and nobody else', async () => {
  setStorage('h5_token', 'kept')
  setStorage('h5_token_place', 'https://other.example')
  expect(await h5TokenManager.getH5Token()).toBe('kept')
  expect(h5TokenManager.getZhiboBaseUrl()).toBe('https://other.example')
  // The user in memory is still `a`, so the kept token no longer counts as theirs and a new one is
  // fetched.
  setStorage('userId', 'former')
  expect(await h5TokenManager.getH5Token()).toBe('h5-1-login-app-a')
  expect(getStorage('h5_token')).toBe('h5-1-login-app-a')
})

test('whose token is good is known when the host has named the reader', async () => {
  setStorage('h5_token', 'of the former')
  setStorage('userId', 'former')
  setUser({})
  isUserKnown.value = false
  // Holds the host's answer back, so that the test can see that nothing is sent until the reader
  // is known.
  let name = (_: BridgeUserInfo) => {}
  host.qv.getUserInfo.mockImplementation(({ success }) => {
    name = success
  })
  const call = apiClient.post(PUBLISH)
  await vi.waitFor(() => expect(host.qv.getUserInfo).toHaveBeenCalled())
  expect(server.send).not.toHaveBeenCalled()
  // Set before the held answer is let go, because a refresh asks the host again, both before and
  // after its logins.
  names(member('a'))
  name(member('a'))
  expect(await call).toEqual([{ status: 200 }, undefined])
  expect(sent('/publish')).toMatchObject([{ headers: { zstoken: 'h5-1-login-app-a' } }])
})

test('calls that find the token expired share one renewal; a late one keeps the new token', async () => {
  setStorage('h5_token', 'expired')
  const answer = answers['/publish']!
  let answerLate = () => {}
  answers['/publish'] = (call) => {
    // Only the late call has a body. Its refusal is held back, while the plain answer is restored
    // for its second try.
    if (!call.body) return answer(call)
    answers['/publish'] = answer
    return new Promise((done) => {
      answerLate = () => done({ status: 406 })
    })
  }
  const late = apiClient.post(PUBLISH, { late: true })
  const calls = [apiClient.post(PUBLISH), apiClient.post(PUBLISH), apiClient.post(PUBLISH)]
  for (const [body] of await Promise.all(calls)) expect(body).toEqual({ status: 200 })
  // By now the others have stored a new token. The late refusal concerns the old one, so the new
  // one must survive it, and a single cloud login is enough.
  answerLate()
  expect(await late).toEqual([{ status: 200 }, undefined])
  expect(sent(LOGIN)).toHaveLength(1)
})

test('a token that was fetched for somebody else by now is neither kept nor used', async () => {
  // The host names `a` at the start of the refresh and `b` after the logins. The first token is
  // dropped and everything starts over for `b`, hence the 2 in the result.
  names(member('a'), member('b'))
  expect(await h5TokenManager.getH5Token()).toBe('h5-2-login-app-b')
  expect(getStorage('h5_token')).toBe('h5-2-login-app-b')
})

// The server's own message is shown if there is one. An answer without a token and a refusal
// without a message have texts of their own.
test.each([
  ['/mbkt/login', { status: 406, msg: '已过期' }, '已过期'],
  ['/mbkt/login', { status: '200' }, '获取 H5 Token 失败：响应数据格式错误'],
  ['/getCloudLoginUrl', { status: 406 }, '获取 Token 失败，请重试'],
  [LOGIN, { status: 500, msg: '拒绝' }, '拒绝'],
])(
  'a refusal of %s, %j, reaches every caller, and the next one tries again',
  async (end, refusal, text) => {
    const answer = answers[end]!
    answers[end] = () => refusal
    const calls = await Promise.all([apiClient.post(PUBLISH), apiClient.post(PUBLISH)])
    const error = expect.objectContaining({ message: text })
    expect(calls).toEqual([1, 2].map(() => [undefined, error]))
    // One toast for two callers, since both wait for the same refresh.
    expect(toast.mock.calls).toEqual([[text]])
    expect(sent(end)).toHaveLength(1)

    // The failed refresh is forgotten once it settles, so this call starts a new one.
    answers[end] = answer
    expect(await apiClient.post(PUBLISH)).toEqual([{ status: 200 }, undefined])
  },
)

test.each([
  ['where nobody is logged in, the host shows its login', 'MediaConvergenceVelmor', 1],
  ['outside the host', 'Chrome', 0],
])('%s: a call fails at once', async (_, agent, logins) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(agent)
  // Without an id there is no app token either, so the refresh fails before its first request.
  // Outside the host nobody is asked, and no login opens.
  names({})
  setUser({})
  const [, error] = await apiClient.post(PUBLISH)
  expect(error?.message).toBe('获取 APP Token 失败')
  expect(host.qv.goLogin).toHaveBeenCalledTimes(logins)
  expect(server.send).not.toHaveBeenCalled()
})
