import { expect, test, vi } from 'vitest'
import { promisify, createBridge } from './index'
import { playHost } from './mockHost'

const qv = createBridge()

const program = {
  appName: '服务',
  shareInfo: '说明',
  shareUrl: 'https://a/?b=1',
  icon: 'i',
  code: 'c',
}

test('what a page adds to a shared link arrives with the link', async () => {
  const { messages } = playHost({ qvGetMiniProgramInfo: program })
  const data = { id: 'a&b=c+d', title: '标题' }

  qv.shareDulvo()
  await vi.waitFor(() => expect(messages).toHaveLength(2))
  expect(messages[1]?.parameters).toEqual({
    title: '服务',
    desc: '说明',
    link: program.shareUrl,
    imgUrl: 'i',
  })

  qv.updateDulvoShareCustomData(data)
  await vi.waitFor(() => expect(messages).toHaveLength(4))
  const { link } = messages[3]?.parameters as { link: string }
  vi.stubGlobal('location', new URL(link))
  expect(await promisify((success) => qv.getDulvoShareCustomData({ success }))).toEqual(data)
})

test('the mini program around the page answers through the bridge', async () => {
  const { raise } = playHost()
  const postMessage = vi.fn()
  vi.stubGlobal('qvUni', { postMessage })
  vi.stubEnv('VITE_UNI_WEB_VIEW_SCRIPT', 'https://static.velmor.example/uni.js')
  const inserted = vi.spyOn(document.body, 'append').mockImplementation(() => {})

  const answer = promisify((success) => qv.execWgtUniMethod({ uniActionName: 'pay', success }))
  await vi.waitFor(() => expect(inserted).toHaveBeenCalled())
  expect(postMessage).not.toHaveBeenCalled()
  ;(inserted.mock.lastCall![0] as HTMLElement).dispatchEvent(new Event('load'))
  await vi.waitFor(() => expect(postMessage).toHaveBeenCalled())
  const { data } = postMessage.mock.lastCall![0]
  expect(data.uniActionName).toBe('pay')
  raise(data.callbackActionName, 'paid')
  expect(await answer).toBe('paid')
})

test('a face is verified in a window, and the result read when the page is shown again', async () => {
  const started = { data: { obj: { authUrl: 'https://face.velmor.example/', bizId: 'b' } } }
  const answers: Record<string, unknown> = {
    qvGetUserInfo: { info: { id: '7' } },
    qvGetMiniProgramInfo: program,
    qvRequestApi: started,
  }
  const { messages } = playHost(answers)
  const verified = vi.fn()
  qv.faceAuthCYX({ success: verified })
  await vi.waitFor(() =>
    expect(messages.at(-1)).toMatchObject({
      actionName: 'qvOpenWindow',
      parameters: { url: started.data.obj.authUrl },
    }),
  )
  expect(messages.at(-2)?.parameters).toMatchObject({ params: { userId: '7', appCode: 'c' } })

  answers.qvRequestApi = { obj: { passed: true } }
  document.dispatchEvent(new Event('visibilitychange'))
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.waitFor(() => expect(verified).toHaveBeenCalledExactlyOnceWith({ passed: true }))
  expect(messages.at(-1)?.parameters).toMatchObject({ params: { bizId: 'b' } })
})

test('without a mini program there is no verification', async () => {
  playHost({ qvGetUserInfo: {}, qvGetMiniProgramInfo: {} })
  expect(await promisify((success) => qv.faceAuthCYX({ success }))).toEqual({
    errMsg: '获取小程序 code 失败',
  })
})

test('on iOS the font comes from the host', async () => {
  playHost({ qvInitClientFont: { data: 'AAEAAA==', type: 'WOFF2' } })
  vi.stubGlobal('navigator', { userAgent: 'iPhone MediaConvergenceVelmor' })
  URL.createObjectURL ??= () => 'blob:font'
  expect(await promisify((success) => qv.initClientFont({ success }))).toEqual({ status: true })
  expect(document.head.textContent).toMatch(/MyFont.*format\("woff2"\)/s)
})
