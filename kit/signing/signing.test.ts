/*
 * Runs the signing modules against a mock bridge, a mocked user agent and a fake clock. Tests
 * import the modules anew, pass the bridge to `init` or `defineInitState`, and then check the
 * state or the signed parameters. Expected ciphertext and hashes come from Node's own crypto,
 * independent of the modules' AES and MD5. Silent hosts withhold `success` while the clock is
 * advanced.
 */
import { createCipheriv, createHash } from 'node:crypto'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { BridgeUserInfo, QvBridge } from '../host'

const KEY = 'k7Pq2mX9vB4nT6wZ'
const OFFSET = 'h3Rf8sJ1yL5cD0gQ'
const SITE = '6e3b2c9da4fb4f2bac5d7a8e9fa0b123'
/**
 * The two Chinese characters take 3 bytes each in UTF-8, so this text has 13 bytes. Decryption and
 * hashing must both handle more than ASCII.
 */
const SIGN = '钥匙-secret'
const NOW = 1_798_761_600_000
const settings = { key: KEY, offset: OFFSET }

function encrypt(text: string) {
  const cipher = createCipheriv('aes-128-cbc', KEY, OFFSET)
  return cipher.update(text, 'utf8', 'base64') + cipher.final('base64')
}

const md5 = (text: string) => createHash('md5').update(text).digest('hex')

type CallbackOptions<Answer> = { success: (answer: Answer) => void }

/** Tests can change `user` and `sign`, the answers of this host. */
function createMockHost() {
  // The callbacks run synchronously and read `host` on each call, so a test that assigns a new
  // `host.user` changes the next answer.
  const host = {
    user: { info: { id: 'u1' } } as BridgeUserInfo,
    sign: { cs: encrypt(SIGN), subDomain: 'https://medran.velmor.example', siteId: SITE },
    isApp: vi.fn(() => true),
    goLogin: vi.fn(),
    getUserInfo: vi.fn(({ success }: CallbackOptions<BridgeUserInfo>) => success(host.user)),
    getClientSign: vi.fn(({ success }: CallbackOptions<typeof host.sign>) => success(host.sign)),
  }
  return { host, qv: host as unknown as QvBridge }
}

const mockUserAgent = (tokens: string) =>
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(`Mozilla/5.0 ${tokens}`)

/** Imports the modules again for each test, because they keep the client state. */
const importSigning = () => import('./index')

beforeEach(() => {
  // Without this, the static `initStatus` would stay `true` once a test has loaded the state, and
  // later tests would never ask their own host for a client sign.
  vi.resetModules()
  vi.useFakeTimers({ now: NOW })
  mockUserAgent(`MediaConvergenceVelmor/6 currentSiteId/${SITE} statusBarHeight/44 userId/u0`)
})
afterEach(() => vi.useRealTimers())

test('two calls at the same time ask the host only once, and return its data', async () => {
  const { VelmorClient } = await importSigning()
  const { host, qv } = createMockHost()
  VelmorClient.init({ qv, clientSign: { ...settings, moduleCode: 'live' } })
  const [state, signed] = await Promise.all([
    VelmorClient.useState(),
    VelmorClient.getSignRequestParams({ siteId: 'mine', ids: [2, 1], nil: null, none: undefined }),
  ])

  expect(state).toEqual({
    siteId: SITE,
    userId: 'u1',
    statusBarHeight: 44,
    clientSign: { sign: SIGN, subDomain: 'https://medran.velmor.example', siteId: SITE },
  })
  // The state's site id replaces `mine`. The hash covers the values without their names, here in
  // ascending order as text rather than in the order of the properties: the time, `2,1`, the site
  // id, `u1`, the secret. `null` and `undefined` add nothing to it.
  expect(signed).toEqual({
    siteId: SITE,
    userId: 'u1',
    ids: [2, 1],
    nil: null,
    none: undefined,
    currentTimeMillis: NOW,
    signature: md5(`${NOW}2,1${SITE}u1${SIGN}`),
  })
  expect(host.getUserInfo).toHaveBeenCalledOnce()
  expect(host.getUserInfo).toHaveBeenCalledWith(expect.objectContaining({ goLogin: false }))
  expect(host.getClientSign).toHaveBeenCalledOnce()
  expect(host.getClientSign).toHaveBeenCalledWith(expect.objectContaining({ moduleCode: 'live' }))
})

test('outside the host app, nothing is signed and no bridge call is made', async () => {
  mockUserAgent('Chrome/64')
  const { VelmorClient, ClientSign, defineInitState, useInitialState } = await importSigning()
  const { host, qv } = createMockHost()
  await defineInitState({ qv, getClientSign: settings })
  // Empty state values aren't added, so the caller's own site id stays, and without a secret there
  // is no signature.
  const expected = { siteId: 'mine', currentTimeMillis: NOW }

  expect(await VelmorClient.getSignRequestParams({ siteId: 'mine' })).toEqual(expected)
  expect(ClientSign.getSignRequestParams({ siteId: 'mine' })).toEqual(expected)
  expect(useInitialState('clientSign')).toEqual({ sign: '', subDomain: '' })
  expect(host.getUserInfo).not.toHaveBeenCalled()
  expect(host.getClientSign).not.toHaveBeenCalled()
})

// Each row gives the options, the user ids that two successive calls return, and how often the
// bridge is asked. The host's user changes from `u1` to `u2` in between: only with `refreshUser`
// does the second call notice.
test.each([
  ['once, through the bridge', {}, ['u1', 'u1'], 1],
  ['on each use', { refreshUser: true }, ['u1', 'u2'], 2],
  ['from the user agent', { userIdSource: 'userAgent' as const }, ['u0', 'u0'], 0],
  ['only when the page sets it', { userIdSource: 'page' as const }, ['', ''], 0],
])('the user id is read %s', async (_, options, userIds, callCount) => {
  const { VelmorClient } = await importSigning()
  const { host, qv } = createMockHost()
  VelmorClient.init({ qv, clientSign: settings, ...options })
  const first = await VelmorClient.getCurrentUserId()
  host.user = { info: { id: 'u2' } }
  expect([first, await VelmorClient.getCurrentUserId()]).toEqual(userIds)
  expect(host.getUserInfo).toHaveBeenCalledTimes(callCount)
})

test('after another user has logged in, requests are signed with the new user id', async () => {
  const { VelmorClient, ClientSign } = await importSigning()
  VelmorClient.init({ qv: createMockHost().qv, clientSign: settings })
  await VelmorClient.useState()
  VelmorClient.setUserId('u2')
  expect(await VelmorClient.getSignRequestParams({ userId: 'u1' })).toMatchObject({ userId: 'u2' })
  VelmorClient.setUserId()
  expect(ClientSign.getSignRequestParams()).not.toHaveProperty('userId')
})

/** A host that doesn't answer the first calls of each kind. */
function createSilentHost(ignoredCalls: number) {
  const { host, qv } = createMockHost()
  // `mockReturnValueOnce()` replaces the implementation for one call, so `success` isn't called.
  // Later calls answer as usual.
  for (let call = 0; call < ignoredCalls; call++) {
    host.getUserInfo.mockReturnValueOnce()
    host.getClientSign.mockReturnValueOnce()
  }
  return qv
}

const signedParams = { siteId: SITE, userId: 'u1', signature: expect.any(String) }

test('a bridge call without an answer is repeated', async () => {
  const { VelmorClient, defineInitState } = await importSigning()
  const started = defineInitState({ qv: createSilentHost(1), getClientSign: settings })
  // `defineInitState` calls `init` before its first `await`, so the client is set up by now, and
  // this request joins the load in progress.
  const params = VelmorClient.getSignRequestParams()
  await vi.advanceTimersByTimeAsync(3000)
  await started
  expect(await params).toMatchObject(signedParams)
})

test('if the host does not answer, the app starts, the request fails and the next one succeeds', async () => {
  const { VelmorClient, defineInitState } = await importSigning()
  // The two ignored calls are the first request and its repetition, so the whole attempt stays
  // unanswered.
  const started = defineInitState({ qv: createSilentHost(2), getClientSign: settings })
  const params = VelmorClient.getSignRequestParams().catch((error) => error)
  await vi.advanceTimersByTimeAsync(3000)
  await started
  // 3 s + 7 s = 10 s, when the load gives up. The next request starts a new attempt, which also
  // clears `userSettled` and so asks for the user again.
  await vi.advanceTimersByTimeAsync(7000)
  expect(await params).toMatchObject({ message: 'The host does not answer' })
  expect(await VelmorClient.getSignRequestParams()).toMatchObject(signedParams)
})

test('a late answer counts for a newer call, too', async () => {
  const { VelmorClient } = await importSigning()
  const { host, qv } = createMockHost()
  host.getClientSign.mockReturnValue()
  VelmorClient.init({ qv, clientSign: settings })
  VelmorClient.useState().catch(() => {})
  await vi.advanceTimersByTimeAsync(10_000)
  const secondState = VelmorClient.useState()
  // Answers the attempt that has already been given up. It still runs to its end and resolves
  // `siteResolved`, which the second attempt is racing against.
  host.getClientSign.mock.calls[0]![0].success(host.sign)
  expect((await secondState).clientSign.sign).toBe(SIGN)
})

test('if the host does not return the user, only the first signed request waits for it', async () => {
  const { VelmorClient } = await importSigning()
  const { host, qv } = createMockHost()
  host.getUserInfo.mockReturnValue()
  VelmorClient.init({ qv, clientSign: settings })
  await VelmorClient.useState({ awaitUser: false })

  const params = VelmorClient.getSignRequestParams()
  await vi.advanceTimersByTimeAsync(3000)
  expect(await params).toMatchObject({ signature: expect.any(String) })
  expect(await params).not.toHaveProperty('userId')
  // The clock isn't advanced here: if this request waited for the user as well, it would never
  // resolve.
  await VelmorClient.getSignRequestParams()

  host.getUserInfo.mock.lastCall![0].success({ info: { id: 'late' } })
  await vi.advanceTimersByTimeAsync(0)
  expect(await VelmorClient.getSignRequestParams()).toMatchObject({ userId: 'late' })
})

test('the site id of the client sign is used if the host has a separate one for the module', async () => {
  const { VelmorClient, defineInitState, useInitialState } = await importSigning()
  const { host, qv } = createMockHost()
  // The user agent still contains `SITE`. `defineInitState` sets `siteIdSource` to `clientSign` by
  // default, which puts this id first; with `init` alone, the user agent would win.
  host.sign.siteId = 'module site'
  await defineInitState({ qv, getClientSign: { ...settings, moduleCode: 'live' } })
  expect(useInitialState('siteId')).toBe('module site')
  expect(await VelmorClient.getSignRequestParams()).toMatchObject({ siteId: 'module site' })
})

test('if the client sign can not be decrypted, the app starts, and the next request tries again', async () => {
  const error = vi.spyOn(console, 'error').mockReturnValue()
  const { VelmorClient, defineInitState } = await importSigning()
  const { host, qv } = createMockHost()
  await defineInitState({ qv, getClientSign: { key: '', offset: OFFSET } })
  expect(error).toHaveBeenCalledOnce()
  // The failed load left `initStatus` at `false`, so this request tries again and receives the
  // error that `defineInitState` only logged.
  await expect(VelmorClient.getSignRequestParams()).rejects.toThrow('缺少加密相关配置')

  VelmorClient.init({ qv, clientSign: settings })
  const { cs } = host.sign
  // Now the ciphertext is at fault instead of the settings. Once the right one is back, the next
  // call succeeds without another `init`.
  host.sign.cs = 'bm9uc2Vuc2U='
  await expect(VelmorClient.useState()).rejects.toThrow()
  host.sign.cs = cs
  expect((await VelmorClient.useState()).clientSign.sign).toBe(SIGN)
})

// Each row ends with the expected result and the number of login pages opened. A guest in the app
// gets the page and `false` at once; outside the app the result is `allowNonApp`.
test.each([
  [true, 'u1', {}, true, 0],
  [true, '', {}, false, 1],
  [false, '', {}, true, 0],
  [false, '', { allowNonApp: false }, false, 0],
])(
  'ensureAppLogin: in the app %s, user id "%s", options %j: returns %s',
  async (isApp, id, options, result, loginCount) => {
    const { VelmorClient } = await importSigning()
    const { host, qv } = createMockHost()
    // Only the bridge's `isApp` varies; the user agent stays that of the host app.
    host.isApp.mockReturnValue(isApp)
    host.user = id ? { info: { id } } : {}
    VelmorClient.init({ qv, clientSign: settings })
    expect(await VelmorClient.ensureAppLogin(options)).toBe(result)
    expect(host.goLogin).toHaveBeenCalledTimes(loginCount)
  },
)

test('`VelmorClient` can not be instantiated', async () => {
  const { VelmorClient } = await importSigning()
  expect(() => new VelmorClient()).toThrow('VelmorClient 类不允许实例化')
})
