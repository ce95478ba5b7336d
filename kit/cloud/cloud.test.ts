import { beforeEach, expect, test, vi } from 'vitest'
import { createCloudBridge } from './index'

const TRUSTED = 'https://partner.velmor.example'
const cloud = createCloudBridge()
const page = window as unknown as {
  appJSBridge?: { JSCallNative(message: string): void }
  webJSBridge: { nativeCallJS(answer: object): void }
  outSdk?: Record<string, unknown>
}

let sent: { actionName: string; parameters: object; callbackActionName?: string }[]
let scripts: string[]
let at = 0

/** A site's configuration; each has a script of its own, as a page loads one only once. */
const config = (settings: object = {}, kit: object = {}) => ({
  isOutSdk: 1,
  appThirdSdkConfig: {
    jsInfo: JSON.stringify({ defaultUrl: `${TRUSTED}/${++at}.js`, ...kit }),
    ...settings,
  },
})

const kept = (json: object) => new Promise((complete) => cloud.loadOutSdk({ json, complete }))

beforeEach(() => {
  localStorage.clear()
  vi.stubEnv('VITE_PARTNER_ORIGINS', TRUSTED)
  sent = []
  scripts = []
  page.appJSBridge = { JSCallNative: (message) => sent.push(JSON.parse(message)) }
  page.outSdk = undefined
  vi.spyOn(document.body, 'append').mockImplementation((script) => {
    scripts.push((script as HTMLScriptElement).src)
    queueMicrotask(() => (script as HTMLScriptElement).dispatchEvent(new Event('load')))
  })
})

test('a host app gets plain action names and answers once; events keep coming', () => {
  cloud.share({ title: 'Live' })
  expect(sent).toEqual([{ actionName: 'share', parameters: { title: 'Live' } }])

  const located = vi.fn()
  cloud.getLocation({ success: located })
  const { actionName, parameters, callbackActionName } = sent[1]!
  expect([actionName, parameters]).toEqual(['getLocation', {}])
  const picture = vi.fn()
  cloud.getPostImage({ complete: picture })
  for (const name of [callbackActionName, 'getPostImage']) {
    page.webJSBridge.nativeCallJS({ actionName: name, parameters: 1 })
    page.webJSBridge.nativeCallJS({ actionName: name, parameters: 2 })
  }
  expect(located.mock.calls).toEqual([[1]])
  expect(picture.mock.calls).toEqual([[1], [2]])
  expect(sent).toHaveLength(2)
})

test('a script is not opened as a page', () => {
  cloud.openNewPage({ data: { url: 'javascript:alert(1)' } })
  expect(sent).toEqual([])
  cloud.openNewPage({ data: { url: 'https://medran.velmor.example/a' } })
  expect(sent).toHaveLength(1)
})

test.each([{}, { isOutSdk: true }, { isOutSdk: 1 }])(
  'a partner with the settings %j gets the actions that it handles',
  async (settings) => {
    const share = vi.fn()
    const pageReturn = vi.fn()
    page.outSdk = { share, pageReturn }
    const json = config(settings, { share: 'alert(1)' })
    expect(await cloud.loadOutSdk({ json })).toBe(true)
    cloud.share({ title: 'Live' })
    cloud.pageReturn()
    await vi.waitFor(() => expect(share).toHaveBeenCalledWith({ title: 'Live' }))
    expect(pageReturn).not.toHaveBeenCalled()
    expect(sent).toEqual([])
  },
)

test('settings of an app that is no partner silence the bridge', async () => {
  const share = vi.fn()
  page.outSdk = { share }
  await kept(config({ isOutSdk: false }, { share: {} }))
  cloud.share({ title: 'Live' })
  await new Promise((later) => setTimeout(later))
  expect(share).not.toHaveBeenCalled()
  expect(sent).toEqual([])
})

test('no script runs from an origin that the deployment does not trust', async () => {
  const complete = vi.fn()
  const kit = { sdkUrl: 'https://evil.example/kit.js', freeLogin: {} }
  const json = config({ sdkType: 'other' }, kit)
  expect(await cloud.loadOutSdk({ json, complete })).toBe(false)
  await cloud.freeLogin({ json, complete })
  expect(scripts).toEqual([])
  expect(complete.mock.calls).toEqual([[]]) // there is no user; the script never stood
})

test('a login is answered once: by the partner, or with nobody', async () => {
  const login = () => new Promise((complete) => cloud.freeLogin({ goLogin: false, complete }))
  expect(await login()).toBeUndefined()

  const user = { token: 't', userId: '7', username: 'Lin', headimg: '', phone: '' }
  await kept(config({}, { freeLogin: {} }))
  expect(await login()).toBeUndefined()
  page.outSdk = {
    freeLogin: (_json: object, goLogin: boolean, done: (answer: object) => void) =>
      done({ ...user, goLogin }),
  }
  expect(await login()).toEqual({ ...user, goLogin: false })
})

test('settings that cannot be read or stored break nothing', async () => {
  localStorage.setItem('outSdkJsAction', '{"isOutSdk":')
  cloud.pageReturn()
  expect(sent).toHaveLength(1)

  localStorage.clear()
  vi.spyOn(Storage.prototype, 'setItem').mockImplementation(() => {
    throw new DOMException('full', 'QuotaExceededError')
  })
  const share = vi.fn()
  page.outSdk = { share }
  await kept(config({}, { share: {} }))
  cloud.share({})
  await vi.waitFor(() => expect(share).toHaveBeenCalled())
})

test('a cloud app asks its partner for the token', async () => {
  const json = config({}, { getTokenInfo: {} })
  const published = vi.fn(async (_address: string) => new Response(JSON.stringify(json)))
  vi.stubGlobal('fetch', published)
  page.outSdk = { getTokenInfo: (_json: object, done: (token: string) => void) => done('t') }
  const token = () => new Promise((success) => cloud.getTokenInfo({ appId: 'a/b', success }))
  expect(await token()).toBe('t')
  const [address] = published.mock.calls[0]!
  expect(address).toMatch(/^\/app\/upload\/json\/a%2Fb\/app\.json\?timestamp=\d+000$/)
  expect(scripts).toHaveLength(1)
})

test('a page keeps the bridge that it has', () => {
  const first = {} as typeof cloud
  expect(createCloudBridge({ qvCloud: first })).toBe(first)
})
