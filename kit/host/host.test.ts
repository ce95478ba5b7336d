/*
 * Runs the bridge's public methods against a mock host and compares the messages that reach it, or
 * the callbacks that its answers trigger. One bridge serves nearly all tests, while each test sets
 * up its own mock host before it calls the bridge. Answers come from the responses given to
 * `mockHost`, or are sent by hand with `sendToPage`.
 */
import { expect, test, vi } from 'vitest'
import { promisify, createBridge, type BridgeUserInfo, type QvBridge } from './index'
import { mockHost, setUserAgent } from './mockHost'

const qv = createBridge()

// Each case holds the name and parameters that the host must receive, then the call that sends
// them. Falsy values must not be replaced by defaults: `type: 0` stays 0 and an empty range stays
// empty. The trailing space of 'openMiniApp ' is trimmed before the name gets its prefix.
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
])('sends %s with %j to the host', (actionName, parameters, call) => {
  const { messages } = mockHost()
  call(qv)
  expect(messages[0]).toMatchObject({ actionName })
  expect(messages[0]?.parameters).toEqual(parameters)
})

test('a double tap opens one window, later taps open more', () => {
  const { messages } = mockHost()
  const now = vi.spyOn(performance, 'now')
  // The second tap on 'a' comes after 200 ms, within the limit of 500, and is dropped. 'b' follows
  // 100 ms later but is another target, so it opens, and opens again after 700 ms.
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

test('the user information includes the device token', async () => {
  const nestedInfo = { userTokenKey: 'key', level: 2 }
  const { messages } = mockHost({
    qvGetUserInfo: { id: '7', info: { id: '7' }, userInfo: { level: 1, userInfo: nestedInfo } },
    qvGetSystemInfo: { device_token: 'phone' },
  })
  const user = await promisify<BridgeUserInfo>((success) =>
    qv.getUserInfo({ goLogin: false, success }),
  )
  // The token joins the key, the user's id and the device token, which takes a second message to
  // the host. The innermost `userInfo` wins, so `level` is 2 and not 1.
  expect(user).toMatchObject({ id: '7', userToken: 'key,7,phone', userInfo: { level: 2 } })
  expect(messages.map(({ actionName }) => actionName)).toEqual(['qvGetUserInfo', 'qvGetSystemInfo'])
})

test('the user information of a guest is an empty object', async () => {
  mockHost({ qvGetUserInfo: {}, qvGetSystemInfo: {} })
  expect(await promisify((success) => qv.getUserInfo({ success }))).toEqual({})
})

test('a response calls its callback once, an event calls its listener each time', () => {
  const { messages, sendToPage } = mockHost()
  const success = vi.fn()
  qv.getSystemInfo({ success })
  sendToPage(messages[0]?.callbackActionName, 1)
  sendToPage(messages[0]?.callbackActionName, 2)
  // The first answer removes the callback, so the second finds nothing under that name.
  expect(success.mock.calls).toEqual([[1]])

  const [oldListener, listener] = [vi.fn(), vi.fn()]
  qv.addEventListener('changeTheme', oldListener)
  qv.addEventListener('changeTheme', listener)
  // The second listener has replaced the first under the same name. Removing the old one must
  // therefore leave the new one in place, which is why callbacks are compared before removal.
  qv.removeEventListener('changeTheme', oldListener)
  sendToPage('changeTheme', 1)
  sendToPage('changeTheme', 2)
  expect(listener).toHaveBeenCalledTimes(2)
  expect(oldListener).not.toHaveBeenCalled()

  qv.removeEventListener('changeTheme', listener)
  sendToPage('changeTheme', 3)
  expect(listener).toHaveBeenCalledTimes(2)
})

// Both calls use the name `onVoicePlayEnd`. The recording marks it for removal after one answer;
// if that mark outlived the new registration, the listener would be lost after its first event.
test("a recording without a response doesn't affect later listeners", () => {
  const { sendToPage } = mockHost()
  const listener = vi.fn()
  qv.startRecord({ success: () => {} })
  qv.onVoicePlayEnd({ complete: listener })
  sendToPage('onVoicePlayEnd')
  sendToPage('onVoicePlayEnd')
  expect(listener).toHaveBeenCalledTimes(2)
})

test('the callback of a recording can start the next one', () => {
  const { sendToPage } = mockHost()
  const secondCallback = vi.fn()
  // The inner call registers under the same name while the outer callback runs. This works only
  // because the old entry is dropped before its callback is called.
  qv.startRecord({ success: () => qv.startRecord({ success: secondCallback }) })
  sendToPage('onVoicePlayEnd')
  sendToPage('onVoicePlayEnd', 'second')
  expect(secondCallback).toHaveBeenCalledExactlyOnceWith('second')
})

test.each([
  'javascript:alert(1)',
  ' JavaScript:alert(1)',
  'java\nscript:alert(1)',
  'data:text/html,x',
])('does not open the script %j', (url) => {
  const { messages } = mockHost()
  qv.openWindow({ url })
  qv.execCustomMethod('openOutWindow', { url })
  expect(messages).toEqual([])

  setUserAgent('Chrome')
  const open = vi.spyOn(window, 'open')
  qv.openWindow({ url })
  expect(open).not.toHaveBeenCalled()
})

test('outside the host, only openWindow works', () => {
  const { messages } = mockHost()
  // The user agent alone decides whether there is a host, so the mock host gets no message
  // although it is set up.
  setUserAgent('MicroMessenger')
  const open = vi.spyOn(window, 'open').mockReturnValue(null)
  const success = vi.fn()
  qv.getSystemInfo({ success })
  qv.openWindow({ url: 'https://medran.velmor.example/a' })
  qv.openWindow({ url: 'MediaConvergenceVelmor-Circle#/pages/a?id=1' })
  expect(open.mock.calls).toEqual([
    ['https://medran.velmor.example/a'],
    ['../circle/index.html#/pages/a?id=1'],
  ])
  expect(messages).toEqual([])
  expect(success).not.toHaveBeenCalled()
  expect(qv.isApp()).toBe(false)
})

test('a promise with a timeout rejects if the host does not respond', async () => {
  mockHost()
  await expect(promisify((success) => qv.getSiteJson({ success }), 5)).rejects.toThrow('No answer')
})

test.each([null, 5, [], { data: null }])(
  'the site is undefined if the host responds with %j',
  (response) => {
    mockHost({ qvGetSiteJson: response })
    const onData = vi.fn()
    qv.getSiteJson({ success: ({ data }) => onData(data) })
    // `success` must get an object even for null, or destructuring it would throw. A null `data`
    // arrives as undefined.
    expect(onData.mock.calls).toEqual([[undefined]])
  },
)

test('reuses the global bridge of the page', () => {
  const globals: Pick<Window, 'qv'> = {}
  createBridge({ globals })
  // Without `isGlobal` the new bridge isn't stored; once one is stored, later calls return it even
  // without the flag.
  expect(globals.qv).toBeUndefined()
  const globalBridge = createBridge({ globals, isGlobal: true })
  expect(globals.qv).toBe(globalBridge)
  expect(createBridge({ globals })).toBe(globalBridge)
})
