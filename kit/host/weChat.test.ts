/*
 * Runs the bridge against a simulated WeChat: a stubbed user agent, a `wx` object made of mocks
 * and a `fetch` that answers from a table of paths. The tests replace `location` before calling
 * the bridge, because the user, the site id and the micro-app folder are all read from the page's
 * URL.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { promisify, createBridge, type BridgeUserInfo } from './index'
import { setUserAgent } from './mockHost'
import { XorCodec } from './xorCodec'

const PAGE = 'https://medran.velmor.example/applet/app/RedesignVelmorMicro-1a/index.html'
const KEY = 'zJ4wQ8_xT2nB7'

const qv = createBridge({ supportsWeChat: true })
const weChat = { config: vi.fn(), miniProgram: { navigateTo: vi.fn() } }
const fetchMock = vi.fn<typeof fetch>()

beforeEach(() => {
  setUserAgent('MicroMessenger')
  vi.stubEnv('VITE_WECHAT_USER_KEY', KEY)
  vi.stubGlobal('wx', weChat)
  vi.stubGlobal('fetch', fetchMock)
  vi.clearAllMocks()
  // The query is cut off before the lookup, so the signature request finds its answer whatever URL
  // it asks to have signed.
  fetchMock.mockImplementation(async (url) => Response.json(responses[String(url).split('?')[0]!]))
})

const responses: Record<string, object> = {
  '/auxiliaryapi/api/content/wxShare/wechatParam': { appid: 'wx1', signature: 's' },
  '/json/config/site.sitejson': { id: 'site' },
  '/applet/app/RedesignVelmorMicro-1a/json/app.json': { miniAppId: 'app' },
  '/miniprogramapi/user/open-info': { data: { nick: '小明' } },
}

const openPage = (url: string) => vi.stubGlobal('location', new URL(url))
const getUser = (goLogin?: boolean) =>
  promisify<BridgeUserInfo>((success) => qv.getUserInfo({ goLogin, success }))

// In the second case `location.search` is empty, so the query is taken from behind the first `?`
// of the whole URL, inside the hash.
test.each(['?', '#/pages/home?from=a&'])('reads the user from the URL after %s', async (before) => {
  openPage(`${PAGE}${before}_wx_u=${XorCodec.xorEncrypt('{"id":"7","name":"小明"}', KEY)}`)
  expect(await getUser()).toEqual({ info: { id: '7', name: '小明' } })
})

test('an unreadable user in the URL counts as a guest', async () => {
  // `zz` isn't hex but becomes a zero byte instead of failing, so it is `JSON.parse` that throws
  // and yields `{}`.
  openPage(`${PAGE}?_wx_u=zz12`)
  expect(await getUser(true)).toEqual({})
})

test('opens the login page of the mini program only with goLogin', async () => {
  openPage(PAGE)
  expect(await getUser()).toEqual({})
  expect(weChat.miniProgram.navigateTo).not.toHaveBeenCalled()
  expect(await getUser(true)).toEqual({})
  expect(weChat.miniProgram.navigateTo).toHaveBeenCalledWith({ url: '/pages/login/index' })
})

test('gets the profile of a micro-app user from the media centre', async () => {
  openPage(`${PAGE}?_wx_u=${XorCodec.xorEncrypt('{"id":"7"}', KEY)}`)
  expect(await promisify((success) => qv.getUserProfile({ success }))).toEqual({
    data: { nick: '小明' },
  })
  // The site and app files are awaited first because their ids go into the body, so the last call
  // is the profile request.
  const [, request] = fetchMock.mock.lastCall!
  expect(JSON.parse(String(request?.body))).toEqual({
    appId: 'app',
    range: ['ACCOUNT'],
    siteId: 'site',
    userId: '7',
  })
})

test('configures the JS-SDK with the signature of the URL', async () => {
  openPage(`${PAGE}?siteId=1`)
  qv.config({ wxConfig: { debug: true } })
  // The SDK is configured only after the signature has been fetched, so the test has to wait for
  // the mock.
  await vi.waitFor(() => expect(weChat.config).toHaveBeenCalled())
  expect(weChat.config.mock.lastCall![0]).toMatchObject({
    appId: 'wx1',
    signature: 's',
    jsApiList: ['getLocation', 'scanQRCode', 'previewImage'],
    debug: true,
  })
  const signedQuery = new URL(String(fetchMock.mock.lastCall![0]), PAGE).searchParams
  expect([signedQuery.get('url'), signedQuery.get('siteId')]).toEqual([`${PAGE}?siteId=1`, '1'])
})
