import { expect, test, vi } from 'vitest'
import { promisify, createBridge, type BridgeUserInfo, type QvBridge } from './index'
import { playHost, runIn } from './mockHost'

const qv = createBridge()

test.each<[string, object, (bridge: QvBridge) => void]>([
  ['qvGetUserInfo', { goLogin: true }, (qv) => qv.getUserInfo()],
  [
    'qvGetUserInfo',
    { goLogin: false, useTicket: true },
    (qv) => qv.getTicketInfo({ goLogin: false }),
  ],
  ['qvGetUserProfile', { range: ['ACCOUNT'] }, (qv) => qv.getUserProfile()],
  ['qvGetUserProfile', { range: [] }, (qv) => qv.getUserProfile({ range: [] })],
  ['qvCanIUse', { name: 'qvGetUserInfo' }, (qv) => qv.canIUse({ name: 'getUserInfo' })],
  ['qvConfig', {}, (qv) => qv.config({ wxConfig: {} })],
  ['qvCloseWindow', {}, (qv) => qv.closeWindow({ delta: 1 })],
  ['qvOpenMiniApp', { type: 2 }, (qv) => qv.openMiniApp()],
  ['qvOpenMiniApp', { type: 0 }, (qv) => qv.openMiniApp({ type: 0 })],
  ['qvOpenMiniApp', { code: 'a' }, (qv) => qv.execCustomMethod('openMiniApp ', { code: 'a' })],
  ['qvGoBindPhoneNum', {}, (qv) => qv.goBindPhoneNum()],
])('the host is sent %s with %j', (actionName, parameters, call) => {
  const { messages } = playHost()
  call(qv)
  expect(messages[0]).toMatchObject({ actionName })
  expect(messages[0]?.parameters).toEqual(parameters)
})

test('a double tap opens one window, and later taps theirs', () => {
  const { messages } = playHost()
  const now = vi.spyOn(performance, 'now')
  for (const [time, url] of [
    [10_000, 'a'],
    [10_200, 'a'],
    [10_300, 'b'],
    [11_000, 'b'],
  ] as const) {
    now.mockReturnValue(time)
    qv.openWindow({ url })
  }
  expect(messages.map(({ parameters }) => parameters)).toEqual([
    { url: 'a' },
    { url: 'b' },
    { url: 'b' },
  ])
})

test('the user comes with the token of the device', async () => {
  const nested = { userTokenKey: 'key', level: 2 }
  const { messages } = playHost({
    qvGetUserInfo: { id: '7', info: { id: '7' }, userInfo: { level: 1, userInfo: nested } },
    qvGetSystemInfo: { device_token: 'phone' },
  })
  const user = await promisify<BridgeUserInfo>((success) =>
    qv.getUserInfo({ goLogin: false, success }),
  )
  expect(user).toMatchObject({ id: '7', userToken: 'key,7,phone', userInfo: { level: 2 } })
  expect(messages.map(({ actionName }) => actionName)).toEqual(['qvGetUserInfo', 'qvGetSystemInfo'])
})

test('nobody logged in is an empty record', async () => {
  playHost({ qvGetUserInfo: {}, qvGetSystemInfo: {} })
  expect(await promisify((success) => qv.getUserInfo({ success }))).toEqual({})
})

test('an answer runs its callback once, an event runs its listener each time', () => {
  const { messages, raise } = playHost()
  const answered = vi.fn()
  qv.getSystemInfo({ success: answered })
  raise(messages[0]?.callbackActionName, 1)
  raise(messages[0]?.callbackActionName, 2)
  expect(answered.mock.calls).toEqual([[1]])

  const [replaced, heard] = [vi.fn(), vi.fn()]
  qv.addEventListener('changeTheme', replaced)
  qv.addEventListener('changeTheme', heard)
  qv.removeEventListener('changeTheme', replaced)
  raise('changeTheme', 1)
  raise('changeTheme', 2)
  expect(heard).toHaveBeenCalledTimes(2)
  expect(replaced).not.toHaveBeenCalled()

  qv.removeEventListener('changeTheme', heard)
  raise('changeTheme', 3)
  expect(heard).toHaveBeenCalledTimes(2)
})

test('a recording that was never answered leaves later listeners alone', () => {
  const { raise } = playHost()
  const heard = vi.fn()
  qv.startRecord({ success: () => {} })
  qv.onVoicePlayEnd({ complete: heard })
  raise('onVoicePlayEnd')
  raise('onVoicePlayEnd')
  expect(heard).toHaveBeenCalledTimes(2)
})

test('a recording can be started anew from its own answer', () => {
  const { raise } = playHost()
  const again = vi.fn()
  qv.startRecord({ success: () => qv.startRecord({ success: again }) })
  raise('onVoicePlayEnd')
  raise('onVoicePlayEnd', 'second')
  expect(again).toHaveBeenCalledExactlyOnceWith('second')
})

test.each([
  'javascript:alert(1)',
  ' JavaScript:alert(1)',
  'java\nscript:alert(1)',
  'data:text/html,x',
])('the script %j is not opened', (url) => {
  const { messages } = playHost()
  qv.openWindow({ url })
  qv.execCustomMethod('openOutWindow', { url })
  expect(messages).toEqual([])

  runIn('Chrome')
  const open = vi.spyOn(window, 'open')
  qv.openWindow({ url })
  expect(open).not.toHaveBeenCalled()
})

test('outside the host only windows open', () => {
  const { messages } = playHost()
  runIn('MicroMessenger')
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const answered = vi.fn()
  qv.getSystemInfo({ success: answered })
  qv.openWindow({ url: 'https://medran.velmor.example/a' })
  qv.openWindow({ url: 'MediaConvergenceVelmor-Circle#/pages/a?id=1' })
  expect(open.mock.calls).toEqual([
    ['https://medran.velmor.example/a'],
    ['../circle/index.html#/pages/a?id=1'],
  ])
  expect(messages).toEqual([])
  expect(answered).not.toHaveBeenCalled()
  expect(qv.isApp()).toBe(false)
})

test('a limit ends the wait for a host that keeps silent', async () => {
  playHost()
  await expect(promisify((success) => qv.getSiteJson({ success }), 5)).rejects.toThrow('No answer')
})

test.each([null, 5, [], { data: null }])('a host that says %j of its site knows none', (answer) => {
  playHost({ qvGetSiteJson: answer })
  const told = vi.fn()
  qv.getSiteJson({ success: ({ data }) => told(data) })
  expect(told.mock.calls).toEqual([[undefined]])
})

test('a bridge that stands on the page is used', () => {
  const host: Pick<Window, 'qv'> = {}
  createBridge({ host })
  expect(host.qv).toBeUndefined()
  const published = createBridge({ host, publish: true })
  expect(host.qv).toBe(published)
  expect(createBridge({ host })).toBe(published)
})
