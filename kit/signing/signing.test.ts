import { createCipheriv, createHash } from 'node:crypto'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import type { BridgeUserInfo, QvBridge } from '../host'

const KEY = 'k7Pq2mX9vB4nT6wZ'
const OFFSET = 'h3Rf8sJ1yL5cD0gQ'
const SITE = '6e3b2c9da4fb4f2bac5d7a8e9fa0b123'
const SIGN = '钥匙-secret'
const NOW = 1_798_761_600_000
const settings = { key: KEY, offset: OFFSET }

function seal(text: string) {
  const cipher = createCipheriv('aes-128-cbc', KEY, OFFSET)
  return cipher.update(text, 'utf8', 'base64') + cipher.final('base64')
}

const md5 = (text: string) => createHash('md5').update(text).digest('hex')

type Ask<Answer> = { success: (answer: Answer) => void }

/** A host whose answers a test can change. */
function playHost() {
  const host = {
    user: { info: { id: 'u1' } } as BridgeUserInfo,
    sign: { cs: seal(SIGN), subDomain: 'https://medran.velmor.example', siteId: SITE },
    isApp: vi.fn(() => true),
    goLogin: vi.fn(),
    getUserInfo: vi.fn(({ success }: Ask<BridgeUserInfo>) => success(host.user)),
    getClientSign: vi.fn(({ success }: Ask<typeof host.sign>) => success(host.sign)),
  }
  return { host, qv: host as unknown as QvBridge }
}

const userAgent = (tokens: string) =>
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue(`Mozilla/5.0 ${tokens}`)

/** A page has one client state, so each test gets a fresh page. */
const load = () => import('./index')

beforeEach(() => {
  vi.resetModules()
  vi.useFakeTimers({ now: NOW })
  userAgent(`MediaConvergenceVelmor/6 currentSiteId/${SITE} statusBarHeight/44 userId/u0`)
})
afterEach(() => vi.useRealTimers())

test('two first uses share one question to the host and give what only the host knows', async () => {
  const { VelmorClient } = await load()
  const { host, qv } = playHost()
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

test('outside the host nothing is asked and nothing signed', async () => {
  userAgent('Chrome/64')
  const { VelmorClient, ClientSign, defineInitState, useInitialState } = await load()
  const { host, qv } = playHost()
  await defineInitState({ qv, getClientSign: settings })
  const expected = { siteId: 'mine', currentTimeMillis: NOW }

  expect(await VelmorClient.getSignRequestParams({ siteId: 'mine' })).toEqual(expected)
  expect(ClientSign.getSignRequestParams({ siteId: 'mine' })).toEqual(expected)
  expect(useInitialState('clientSign')).toEqual({ sign: '', subDomain: '' })
  expect(host.getUserInfo).not.toHaveBeenCalled()
  expect(host.getClientSign).not.toHaveBeenCalled()
})

test.each([
  ['once, through the bridge', {}, ['u1', 'u1'], 1],
  ['at each use', { rereadUser: true }, ['u1', 'u2'], 2],
  ['from the user agent', { userFrom: 'userAgent' as const }, ['u0', 'u0'], 0],
  ['nowhere before the page tells', { userFrom: 'page' as const }, ['', ''], 0],
])('the user is read %s', async (_, options, users, questions) => {
  const { VelmorClient } = await load()
  const { host, qv } = playHost()
  VelmorClient.init({ qv, clientSign: settings, ...options })
  const first = await VelmorClient.getCurrentUserId()
  host.user = { info: { id: 'u2' } }
  expect([first, await VelmorClient.getCurrentUserId()]).toEqual(users)
  expect(host.getUserInfo).toHaveBeenCalledTimes(questions)
})

test('after a switch of accounts requests carry the new user', async () => {
  const { VelmorClient, ClientSign } = await load()
  VelmorClient.init({ qv: playHost().qv, clientSign: settings })
  await VelmorClient.useState()
  VelmorClient.setUserId('u2')
  expect(await VelmorClient.getSignRequestParams({ userId: 'u1' })).toMatchObject({ userId: 'u2' })
  VelmorClient.setUserId()
  expect(ClientSign.getSignRequestParams()).not.toHaveProperty('userId')
})

/** A host that loses the first questions of each kind. */
function playForgetful(lost: number) {
  const { host, qv } = playHost()
  for (let times = 0; times < lost; times++) {
    host.getUserInfo.mockReturnValueOnce()
    host.getClientSign.mockReturnValueOnce()
  }
  return qv
}

const complete = { siteId: SITE, userId: 'u1', signature: expect.any(String) }

test('a question that the host loses is asked again', async () => {
  const { VelmorClient, defineInitState } = await load()
  const started = defineInitState({ qv: playForgetful(1), getClientSign: settings })
  const call = VelmorClient.getSignRequestParams()
  await vi.advanceTimersByTimeAsync(3000)
  await started
  expect(await call).toMatchObject(complete)
})

test('a host that keeps silent: the page shows, the call fails, and another try goes through', async () => {
  const { VelmorClient, defineInitState } = await load()
  const started = defineInitState({ qv: playForgetful(2), getClientSign: settings })
  const call = VelmorClient.getSignRequestParams().catch((error) => error)
  await vi.advanceTimersByTimeAsync(3000)
  await started
  await vi.advanceTimersByTimeAsync(7000)
  expect(await call).toMatchObject({ message: 'The host does not answer' })
  expect(await VelmorClient.getSignRequestParams()).toMatchObject(complete)
})

test('an answer that comes late counts for those who have asked anew', async () => {
  const { VelmorClient } = await load()
  const { host, qv } = playHost()
  host.getClientSign.mockReturnValue()
  VelmorClient.init({ qv, clientSign: settings })
  VelmorClient.useState().catch(() => {})
  await vi.advanceTimersByTimeAsync(10_000)
  const again = VelmorClient.useState()
  host.getClientSign.mock.calls[0]![0].success(host.sign)
  expect((await again).clientSign.sign).toBe(SIGN)
})

test('a host that never names the user holds signed calls up once, and others not at all', async () => {
  const { VelmorClient } = await load()
  const { host, qv } = playHost()
  host.getUserInfo.mockReturnValue()
  VelmorClient.init({ qv, clientSign: settings })
  await VelmorClient.useState({ awaitUser: false })

  const signed = VelmorClient.getSignRequestParams()
  await vi.advanceTimersByTimeAsync(3000)
  expect(await signed).toMatchObject({ signature: expect.any(String) })
  expect(await signed).not.toHaveProperty('userId')
  await VelmorClient.getSignRequestParams()

  host.getUserInfo.mock.lastCall![0].success({ info: { id: 'late' } })
  await vi.advanceTimersByTimeAsync(0)
  expect(await VelmorClient.getSignRequestParams()).toMatchObject({ userId: 'late' })
})

test('a module that the host gives a site id of its own signs with that', async () => {
  const { VelmorClient, defineInitState, useInitialState } = await load()
  const { host, qv } = playHost()
  host.sign.siteId = 'of the module'
  await defineInitState({ qv, getClientSign: { ...settings, moduleCode: 'live' } })
  expect(useInitialState('siteId')).toBe('of the module')
  expect(await VelmorClient.getSignRequestParams()).toMatchObject({ siteId: 'of the module' })
})

test('an unusable sign fails the request, not the page, and is asked for again', async () => {
  const error = vi.spyOn(console, 'error').mockReturnValue()
  const { VelmorClient, defineInitState } = await load()
  const { host, qv } = playHost()
  await defineInitState({ qv, getClientSign: { key: '', offset: OFFSET } })
  expect(error).toHaveBeenCalledOnce()
  await expect(VelmorClient.getSignRequestParams()).rejects.toThrow('缺少加密相关配置')

  VelmorClient.init({ qv, clientSign: settings })
  const { cs } = host.sign
  host.sign.cs = 'bm9uc2Vuc2U='
  await expect(VelmorClient.useState()).rejects.toThrow()
  host.sign.cs = cs
  expect((await VelmorClient.useState()).clientSign.sign).toBe(SIGN)
})

test.each([
  [true, 'u1', {}, true, 0],
  [true, '', {}, false, 1],
  [false, '', {}, true, 0],
  [false, '', { allowNonApp: false }, false, 0],
])('in the app %s, user "%s", %j: goes on %s', async (isApp, id, options, goesOn, logins) => {
  const { VelmorClient } = await load()
  const { host, qv } = playHost()
  host.isApp.mockReturnValue(isApp)
  host.user = id ? { info: { id } } : {}
  VelmorClient.init({ qv, clientSign: settings })
  expect(await VelmorClient.ensureAppLogin(options)).toBe(goesOn)
  expect(host.goLogin).toHaveBeenCalledTimes(logins)
})

test('the service has no instances', async () => {
  const { VelmorClient } = await load()
  expect(() => new VelmorClient()).toThrow('VelmorClient 类不允许实例化')
})
