import { beforeEach, expect, test, vi } from 'vitest'
import { promisify, createBridge, type BridgeUserInfo } from './index'
import { runIn } from './mockHost'
import { XorCodec } from './xorCodec'

const PAGE = 'https://medran.velmor.example/applet/app/RedesignVelmorMicro-1a/index.html'
const KEY = 'zJ4wQ8_xT2nB7'

const qv = createBridge({ weChat: true })
const weChat = { config: vi.fn(), miniProgram: { navigateTo: vi.fn() } }
const fetched = vi.fn<typeof fetch>()

beforeEach(() => {
  runIn('MicroMessenger')
  vi.stubEnv('VITE_WECHAT_USER_KEY', KEY)
  vi.stubGlobal('wx', weChat)
  vi.stubGlobal('fetch', fetched)
  vi.clearAllMocks()
  fetched.mockImplementation(async (address) =>
    Response.json(answers[String(address).split('?')[0]!]),
  )
})

const answers: Record<string, object> = {
  '/auxiliaryapi/api/content/wxShare/wechatParam': { appid: 'wx1', signature: 's' },
  '/json/config/site.sitejson': { id: 'site' },
  '/applet/app/RedesignVelmorMicro-1a/json/app.json': { miniAppId: 'app' },
  '/miniprogramapi/user/open-info': { data: { nick: '小明' } },
}

const openPage = (address: string) => vi.stubGlobal('location', new URL(address))
const getUser = (goLogin?: boolean) =>
  promisify<BridgeUserInfo>((success) => qv.getUserInfo({ goLogin, success }))

test.each(['?', '#/pages/home?from=a&'])('the user is handed over after %s', async (place) => {
  openPage(`${PAGE}${place}_wx_u=${XorCodec.xorEncrypt('{"id":"7","name":"小明"}', KEY)}`)
  expect(await getUser()).toEqual({ info: { id: '7', name: '小明' } })
})

test('a user that cannot be read is nobody', async () => {
  openPage(`${PAGE}?_wx_u=zz12`)
  expect(await getUser(true)).toEqual({})
})

test('the mini program logs in only when asked to', async () => {
  openPage(PAGE)
  expect(await getUser()).toEqual({})
  expect(weChat.miniProgram.navigateTo).not.toHaveBeenCalled()
  expect(await getUser(true)).toEqual({})
  expect(weChat.miniProgram.navigateTo).toHaveBeenCalledWith({ url: '/pages/login/index' })
})

test('the media centre gives the profile of a micro-app user', async () => {
  openPage(`${PAGE}?_wx_u=${XorCodec.xorEncrypt('{"id":"7"}', KEY)}`)
  expect(await promisify((success) => qv.getUserProfile({ success }))).toEqual({
    data: { nick: '小明' },
  })
  const [, request] = fetched.mock.lastCall!
  expect(JSON.parse(String(request?.body))).toEqual({
    appId: 'app',
    range: ['ACCOUNT'],
    siteId: 'site',
    userId: '7',
  })
})

test('the interface is configured for the signed address', async () => {
  openPage(`${PAGE}?siteId=1`)
  qv.config({ wxConfig: { debug: true } })
  await vi.waitFor(() => expect(weChat.config).toHaveBeenCalled())
  expect(weChat.config.mock.lastCall![0]).toMatchObject({
    appId: 'wx1',
    signature: 's',
    jsApiList: ['getLocation', 'scanQRCode', 'previewImage'],
    debug: true,
  })
  const signed = new URL(String(fetched.mock.lastCall![0]), PAGE).searchParams
  expect([signed.get('url'), signed.get('siteId')]).toEqual([`${PAGE}?siteId=1`, '1'])
})
