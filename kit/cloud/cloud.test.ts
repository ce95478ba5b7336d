/*
 * Exercises the cloud bridge from both sides: a fake `appJSBridge` records what reaches the host
 * app, and a fake `outSdk` stands for what a partner's script provides. A site's configuration
 * decides which side receives an action. One bridge serves nearly all tests, while storage,
 * recorded calls and both fakes are reset before each. No script is really loaded: adding one to
 * the body records its URL and reports success.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { createCloudBridge } from './index'

const TRUSTED_ORIGIN = 'https://partner.velmor.example'
const cloud = createCloudBridge()
const globals = window as unknown as {
  appJSBridge?: { JSCallNative(message: string): void }
  webJSBridge: { nativeCallJS(response: object): void }
  outSdk?: Record<string, unknown>
}

let messages: { actionName: string; parameters: object; callbackActionName?: string }[]
let scripts: string[]
let configCount = 0

/**
 * Creates a site's configuration. Its script URL is new each time, because a page loads the same URL only
 * once.
 *
 * @param jsInfo the actions that the partner's script handles
 */
const createConfig = (settings: object = {}, jsInfo: object = {}) => ({
  isOutSdk: 1,
  appThirdSdkConfig: {
    jsInfo: JSON.stringify({ defaultUrl: `${TRUSTED_ORIGIN}/${++configCount}.js`, ...jsInfo }),
    ...settings,
  },
})

/**
 * Settles when the bridge calls `complete`. A refused script leads to no such call, so a test of a
 * refusal has to await `loadOutSdk` itself or it would hang.
 */
const loadPartner = (json: object) =>
  new Promise((complete) => cloud.loadOutSdk({ json, complete }))

beforeEach(() => {
  localStorage.clear()
  vi.stubEnv('VITE_PARTNER_ORIGINS', TRUSTED_ORIGIN)
  messages = []
  scripts = []
  globals.appJSBridge = { JSCallNative: (message) => messages.push(JSON.parse(message)) }
  globals.outSdk = undefined
  vi.spyOn(document.body, 'append').mockImplementation((script) => {
    scripts.push((script as HTMLScriptElement).src)
    // `load` is dispatched after the current code has run, so a listener that is added after
    // `append` still hears it.
    queueMicrotask(() => (script as HTMLScriptElement).dispatchEvent(new Event('load')))
  })
})

test('calls the host app by plain action names; a response comes once, events more often', () => {
  cloud.share({ title: 'Live' })
  expect(messages).toEqual([{ actionName: 'share', parameters: { title: 'Live' } }])

  const onLocation = vi.fn()
  cloud.getLocation({ success: onLocation })
  const { actionName, parameters, callbackActionName } = messages[1]!
  expect([actionName, parameters]).toEqual(['getLocation', {}])
  const onImage = vi.fn()
  cloud.getPostImage({ complete: onImage })
  // The answer to `getLocation` comes under the name sent with the message, the image under the
  // plain action name. Both arrive twice, with 1 and then 2: the first callback gets just 1, the
  // second gets both.
  for (const name of [callbackActionName, 'getPostImage']) {
    globals.webJSBridge.nativeCallJS({ actionName: name, parameters: 1 })
    globals.webJSBridge.nativeCallJS({ actionName: name, parameters: 2 })
  }
  expect(onLocation.mock.calls).toEqual([[1]])
  expect(onImage.mock.calls).toEqual([[1], [2]])
  // Still `share` and `getLocation`: waiting for an image sends nothing.
  expect(messages).toHaveLength(2)
})

test('does not open a script as a page', () => {
  cloud.openNewPage({ data: { url: 'javascript:alert(1)' } })
  expect(messages).toEqual([])
  cloud.openNewPage({ data: { url: 'https://medran.velmor.example/a' } })
  expect(messages).toHaveLength(1)
})

// The settings go inside `appThirdSdkConfig`, beside which `isOutSdk` is 1, so `{}` shows that the
// outer value is enough.
test.each([{}, { isOutSdk: true }, { isOutSdk: 1 }])(
  'a partner with the settings %j receives only the actions that it handles',
  async (settings) => {
    const share = vi.fn()
    const pageReturn = vi.fn()
    globals.outSdk = { share, pageReturn }
    const json = createConfig(settings, { share: 'alert(1)' })
    expect(await cloud.loadOutSdk({ json })).toBe(true)
    cloud.share({ title: 'Live' })
    cloud.pageReturn()
    await vi.waitFor(() => expect(share).toHaveBeenCalledWith({ title: 'Live' }))
    expect(pageReturn).not.toHaveBeenCalled()
    expect(messages).toEqual([])
  },
)

test('without isOutSdk, neither the partner nor the host app is called', async () => {
  const share = vi.fn()
  globals.outSdk = { share }
  await loadPartner(createConfig({ isOutSdk: false }, { share: {} }))
  cloud.share({ title: 'Live' })
  // Lets pending promise callbacks run first; otherwise a late call would escape the two checks.
  await new Promise((resolve) => setTimeout(resolve))
  expect(share).not.toHaveBeenCalled()
  expect(messages).toEqual([])
})

test('loads no script from an origin that is not trusted', async () => {
  const complete = vi.fn()
  // `createConfig` still adds a `defaultUrl` from the permitted origin, so the empty `scripts`
  // also shows that the bridge doesn't fall back to it.
  const jsInfo = { sdkUrl: 'https://evil.example/kit.js', freeLogin: {} }
  const json = createConfig({ sdkType: 'other' }, jsInfo)
  expect(await cloud.loadOutSdk({ json, complete })).toBe(false)
  await cloud.freeLogin({ json, complete })
  expect(scripts).toEqual([])
  expect(complete.mock.calls).toEqual([[]]) // only by `freeLogin`, without a user
})

test('freeLogin returns the user of the partner, or undefined', async () => {
  const login = () => new Promise((complete) => cloud.freeLogin({ goLogin: false, complete }))
  expect(await login()).toBeUndefined()

  const user = { token: 't', userId: '7', username: 'Lin', headimg: '', phone: '' }
  await loadPartner(createConfig({}, { freeLogin: {} }))
  // The settings name `freeLogin`, but `outSdk` is undefined until the next statement.
  expect(await login()).toBeUndefined()
  globals.outSdk = {
    freeLogin: (_json: object, goLogin: boolean, complete: (user: object) => void) =>
      complete({ ...user, goLogin }),
  }
  expect(await login()).toEqual({ ...user, goLogin: false })
})

test('works with stored settings that are broken, and with a full storage', async () => {
  localStorage.setItem('outSdkJsAction', '{"isOutSdk":')
  cloud.pageReturn()
  expect(messages).toHaveLength(1)

  localStorage.clear()
  // `setItem` throws from here on, so `share` can reach the partner only if the settings are also
  // kept outside the storage.
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  const share = vi.fn()
  globals.outSdk = { share }
  await loadPartner(createConfig({}, { share: {} }))
  cloud.share({})
  await vi.waitFor(() => expect(share).toHaveBeenCalled())
})

test('gets the token of a cloud app from its partner', async () => {
  const json = createConfig({}, { getTokenInfo: {} })
  // The unused parameter gives `mock.calls` its type, so that the URL can be read from it below.
  const fetchMock = vi.fn(async (_url: string) => new Response(JSON.stringify(json)))
  vi.stubGlobal('fetch', fetchMock)
  globals.outSdk = {
    getTokenInfo: (_json: object, success: (token: string) => void) => success('t'),
  }
  const getToken = () => new Promise((success) => cloud.getTokenInfo({ appId: 'a/b', success }))
  expect(await getToken()).toBe('t')
  const [url] = fetchMock.mock.calls[0]!
  // The slash in `a/b` must be encoded to stay within one path segment, and the timestamp must end
  // in three zeros.
  expect(url).toMatch(/^\/app\/upload\/json\/a%2Fb\/app\.json\?timestamp=\d+000$/)
  expect(scripts).toHaveLength(1)
})

test('reuses the global cloud bridge of the page', () => {
  const qvCloud = {} as typeof cloud
  expect(createCloudBridge({ qvCloud })).toBe(qvCloud)
})
