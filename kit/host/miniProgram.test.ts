/*
 * Runs mini program operations of the bridge against a simulated host, which records each message
 * and answers it at once if a response is listed under its action name. Some operations need the
 * result of one host call for the next, so the tests poll until the expected messages have
 * arrived. What the simulated host doesn't answer, such as a script load, is triggered by hand.
 */
import { expect, test, vi } from 'vitest'
import { promisify, createBridge } from './index'
import { mockHost } from './mockHost'

const qv = createBridge()

const miniProgram = {
  appName: '服务',
  shareInfo: '说明',
  shareUrl: 'https://a/?b=1',
  icon: 'i',
  code: 'c',
}

test('data that a page adds to a shared link can be read from the link', async () => {
  const { messages } = mockHost({ qvGetMiniProgramInfo: miniProgram })
  // `&`, `=` and `+` would split or change the value if it weren't encoded in the link.
  const data = { id: 'a&b=c+d', title: '标题' }

  qv.shareDulvo()
  // The first message asks for the mini program, the second opens the share menu with its data.
  // The update below sends another such pair, hence four.
  await vi.waitFor(() => expect(messages).toHaveLength(2))
  expect(messages[1]?.parameters).toEqual({
    title: '服务',
    desc: '说明',
    link: miniProgram.shareUrl,
    imgUrl: 'i',
  })

  qv.updateDulvoShareCustomData(data)
  await vi.waitFor(() => expect(messages).toHaveLength(4))
  const { link } = messages[3]?.parameters as { link: string }
  // The data is read from `location.search`, so the shared link has to become the page's address.
  vi.stubGlobal('location', new URL(link))
  expect(await promisify((success) => qv.getDulvoShareCustomData({ success }))).toEqual(data)
})

test('the mini program responds through the bridge', async () => {
  const { sendToPage } = mockHost()
  const postMessage = vi.fn()
  vi.stubGlobal('qvUni', { postMessage })
  vi.stubEnv('VITE_UNI_WEB_VIEW_SCRIPT', 'https://static.velmor.example/uni.js')
  const inserted = vi.spyOn(document.body, 'append').mockImplementation(() => {})

  const response = promisify((success) => qv.execWgtUniMethod({ uniActionName: 'pay', success }))
  await vi.waitFor(() => expect(inserted).toHaveBeenCalled())
  // Nothing may be posted before the script has loaded. Only the `load` event below lets the
  // operation go on.
  expect(postMessage).not.toHaveBeenCalled()
  ;(inserted.mock.lastCall![0] as HTMLElement).dispatchEvent(new Event('load'))
  await vi.waitFor(() => expect(postMessage).toHaveBeenCalled())
  const { data } = postMessage.mock.lastCall![0]
  expect(data.uniActionName).toBe('pay')
  sendToPage(data.callbackActionName, 'paid')
  expect(await response).toBe('paid')
})

test('face recognition opens a window; the result is loaded when the page is shown again', async () => {
  const authResponse = { data: { obj: { authUrl: 'https://face.velmor.example/', bizId: 'b' } } }
  const responses: Record<string, unknown> = {
    qvGetUserInfo: { info: { id: '7' } },
    qvGetMiniProgramInfo: miniProgram,
    qvRequestApi: authResponse,
  }
  const { messages } = mockHost(responses)
  const success = vi.fn()
  qv.faceAuthCYX({ success })
  await vi.waitFor(() =>
    expect(messages.at(-1)).toMatchObject({
      actionName: 'qvOpenWindow',
      parameters: { url: authResponse.data.obj.authUrl },
    }),
  )
  expect(messages.at(-2)?.parameters).toMatchObject({ params: { userId: '7', appCode: 'c' } })

  // The simulated host looks up its responses at each call, so changing this object changes the
  // next answer. The page then becomes visible twice, but `success` may run only once.
  responses.qvRequestApi = { obj: { passed: true } }
  document.dispatchEvent(new Event('visibilitychange'))
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.waitFor(() => expect(success).toHaveBeenCalledExactlyOnceWith({ passed: true }))
  expect(messages.at(-1)?.parameters).toMatchObject({ params: { bizId: 'b' } })
})

test('face recognition fails if the host knows no mini program', async () => {
  mockHost({ qvGetUserInfo: {}, qvGetMiniProgramInfo: {} })
  expect(await promisify((success) => qv.faceAuthCYX({ success }))).toEqual({
    errMsg: '获取小程序 code 失败',
  })
})

test('on iOS, applies the font file from the host', async () => {
  mockHost({ qvInitClientFont: { data: 'AAEAAA==', type: 'WOFF2' } })
  // Has to follow `mockHost`, which sets a user agent of its own.
  vi.stubGlobal('navigator', { userAgent: 'iPhone MediaConvergenceVelmor' })
  URL.createObjectURL ??= () => 'blob:font'
  expect(await promisify((success) => qv.initClientFont({ success }))).toEqual({ status: true })
  expect(document.head.textContent).toMatch(/MyFont.*format\("woff2"\)/s)
})
