/*
 * Tests the mock phone from both sides: as a user who presses its buttons, and as a mini-app that
 * calls the host app over the bridge. `openLink` starts the phone with a mini-app, `findTopFrame`
 * gives the frame of the uppermost window, and `getResponse` sends a call from that frame and
 * waits for the result. Some tests also reach into the phone through its global `phone`, or change
 * data on the mock server with `requestServer`. A frame belongs to one window, so tests look it up
 * again after they open a window or reload.
 */
import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../mock/accounts.ts'
import { editions } from '../mock/editions.ts'
import type { Phone } from '../mock/phone/main.ts'
import { mediaAccountsOf } from '../mock/server/data/mediaAccounts.ts'
import { signatureOf } from '../mock/server/signature.ts'
import { useE2e } from './setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const PLAYGROUND = 'MediaConvergenceVelmor-playground'
/**
 * The link is encoded because it can have a `#` and a query of its own, which must not end or
 * extend the phone's query. `settings` is added as it is, so it has to start with `&` and be
 * encoded already.
 */
const openLink = (link: string, settings = '') =>
  e2e.openPhone(`?open=${encodeURIComponent(link)}${settings}`)

/** Waits until the mini-app in the top window has rendered, and returns the frame of the window. */
async function findTopFrame(page: Page): Promise<Frame> {
  const iframe = await page.waitForSelector('.screen:last-child iframe')
  const frame = (await iframe.contentFrame())!
  // Any element in `#app` will do. An empty `#app` means that the mini-app hasn't rendered yet.
  await frame.waitForSelector('#app *')
  return frame
}

interface WindowWithBridge {
  qvAppJSBridge: { JSCallNative(text: string): void }
}

/** Sends a message to the host app, as mini-apps do. */
const sendMessage = (frame: Frame, text: string) =>
  frame.evaluate(
    (text) => (window as never as WindowWithBridge).qvAppJSBridge.JSCallNative(text),
    text,
  )
/** Calls a method of the host app without waiting for a response. */
const callMethod = (frame: Frame, actionName: string) =>
  sendMessage(frame, JSON.stringify({ actionName, parameters: {} }))

/** Calls a method of the host app and returns its response. */
async function getResponse(frame: Frame, actionName: string, parameters = {}) {
  // The result object stays in the page, and the test only holds a handle to it. That way the
  // callback can fill it later, while `waitForFunction` watches the same object.
  const resultHandle = await frame.evaluateHandle(() => {
    const result: { value?: unknown } = {}
    // The name `answer` has to match `callbackActionName` in the message below. `nativeCallJS`
    // doesn't check which call a response belongs to, so calls from one frame must be made one
    // after another.
    const qvWebJSBridge = {
      actionCallback: { answer: () => {} },
      nativeCallJS: (call: { parameters: unknown }) => {
        result.value = call.parameters
      },
    }
    // Replaces the bridge object of the page itself, and must happen before the message is sent,
    // or the response could arrive before anything listens for it.
    Object.assign(window, { qvWebJSBridge })
    return result
  })
  await sendMessage(frame, JSON.stringify({ actionName, parameters, callbackActionName: 'answer' }))
  // An empty response `{}` is truthy, so it ends the wait as well. Without any response this times
  // out and fails the test.
  await frame.waitForFunction(({ value }) => value, resultHandle)
  return (await resultHandle.jsonValue()).value
}

test('a page keeps its state while another window covers it', async () => {
  const page = await openLink(`${PLAYGROUND}#/?hideTopView=1&showstatusbar=0`)
  const lowerFrame = await findTopFrame(page)
  await lowerFrame.fill('textarea', '写了一半')
  await lowerFrame.click('text=打开列表')
  await lowerFrame.getByText('第 2 页').waitFor()
  // The listener has to be there before the second window opens, or the first 'hidden' would be
  // lost. The array lives in the document, so a reload of the lower window would also make the
  // later reads fail.
  const visibilityStates = await lowerFrame.evaluateHandle(() => {
    const states: string[] = []
    document.addEventListener('visibilitychange', () => states.push(document.visibilityState))
    return states
  })

  await page.evaluate((link) => phone.open(link), PLAYGROUND)
  const upperFrame = await findTopFrame(page)
  expect(upperFrame).not.toBe(lowerFrame)
  await upperFrame.click('text=打开列表')
  await upperFrame.getByText('第 2 页').waitFor()
  expect(await visibilityStates.jsonValue()).toEqual(['hidden'])

  await page.click('[title=返回]') // first goes back to the previous page of the window
  await upperFrame.click('text=打开列表')
  await upperFrame.getByText('第 2 页').waitFor()
  // The window closes with its second page open: closing doesn't depend on going back through its
  // pages first.
  await callMethod(upperFrame, 'qvCloseWindow')
  await page.waitForFunction(() => document.querySelectorAll('iframe').length === 1)
  expect(await visibilityStates.jsonValue()).toEqual(['hidden', 'visible'])

  // The history of this window doesn't contain the pages of the other window.
  await lowerFrame.evaluate(() => history.back())
  // `:visible` makes the read wait until the page with the textarea shows again.
  expect(await lowerFrame.inputValue('textarea:visible')).toBe('写了一半')
})

test('at every screen size the back button closes overlays first, then pages, then windows', async () => {
  for (const [width, height, system] of [
    [375, 700, 'iphone'],
    [768, 700, 'android'],
    [1280, 700, 'ipad'],
    [1920, 1080, 'iphone'],
  ] as const) {
    const page = await openLink(`${PLAYGROUND}#/pages/overlays`, `&system=${system}`)
    await page.setViewportSize({ width, height })
    const clickBack = () => page.click('.keys [title=返回]')
    const frame = await findTopFrame(page)
    // Builds up four layers: the window's first page, a panel on it, a list page opened from the
    // panel, and the login sheet over everything. The four steps back below must remove them in
    // the reverse order, and each waits for its result before the next one starts.
    await frame.click('text=打开面板')
    await frame.click('text=从面板打开列表')
    await frame.getByText('第 2 页').waitFor()
    await callMethod(frame, 'qvGoLogin')
    await page.getByText('选择一个账号登录').waitFor()

    await clickBack()
    await page.getByText('选择一个账号登录').waitFor({ state: 'detached' })
    await frame.getByText('第 2 页').waitFor()
    // Leaves the list page, and the panel from which it was opened has to be there again.
    await clickBack()
    await frame.getByText('关闭面板').waitFor()
    await clickBack()
    await frame.getByText('关闭面板').waitFor({ state: 'detached' })
    await clickBack()
    await page.locator('iframe').waitFor({ state: 'detached' })

    // Of the four sizes only 1920 with 'iphone' skips this click; 1280 with 'ipad' still needs it.
    if (width < 1000 || system === 'ipad') await page.click('.keys [title=设置]')
    await page.getByText('桑台融媒').click()
    await page.keyboard.press('Escape')
    // Playwright clicks only what nothing else covers, so this also fails if something still lies
    // over the heading after Escape.
    await page.getByRole('heading', { name: '桑台融媒' }).click()
  }
})

test("Escape and the browser's back button work like the phone's back button, also while a page has the focus", async () => {
  const page = await openLink(`${PLAYGROUND}#/pages/overlays`)
  const frame = await findTopFrame(page)
  // `goBack` waits for the browser to leave the page, but the mock phone stays open. So it may time out.
  const browserBack = () => page.goBack({ timeout: 500 }).catch(() => {})
  // Each way back gets a new window with two pages. The first step back must leave the second
  // page, and the next one must close the window, which returns to the single iframe that the
  // following round starts from.
  for (const goBack of [() => page.keyboard.press('Escape'), browserBack]) {
    await page.evaluate((link) => phone.open(link), PLAYGROUND)
    const upperFrame = await findTopFrame(page)
    expect(upperFrame).not.toBe(frame)
    // The click also moves the focus into the iframe, so Escape is then pressed within the page
    // and not in the phone around it.
    await upperFrame.click('text=打开列表')
    await upperFrame.getByText('第 2 页').waitFor()
    await goBack()
    await upperFrame.getByText('第 2 页').waitFor({ state: 'hidden' })
    await goBack()
    await page.waitForFunction(() => document.querySelectorAll('iframe').length === 1)
  }
  await frame.click('text=打开面板')
  await page.keyboard.press('Escape')
  await frame.getByText('关闭面板').waitFor({ state: 'detached' })
  await browserBack()
  await page.locator('iframe').waitFor({ state: 'detached' })
  expect(await page.locator('.home h1').isVisible()).toBe(true)
})

test('a page gets the user who has logged in, and the one who logs in after them', async () => {
  const page = await openLink(PLAYGROUND)
  const frame = await findTopFrame(page)
  // Nobody has logged in yet, and with `goLogin: false` the response is simply empty.
  expect(await getResponse(frame, 'qvGetUserInfo', { goLogin: false })).toEqual({})

  await page.evaluate(() => phone.logIn('林晓雨'))
  expect(await getResponse(frame, 'qvGetUserInfo')).toMatchObject({ info: { username: '林晓雨' } })

  // Not awaited here, because it resolves only after the login. The event fires twice: when the
  // login covers the page, `document.hidden` is true and nothing happens; when the page shows
  // again, the promise resolves.
  const becomesVisible = frame.evaluate(
    () =>
      new Promise<void>((resolve) =>
        document.addEventListener('visibilitychange', () => document.hidden || resolve()),
      ),
  )
  await callMethod(frame, 'qvGoLogin')
  await page.click('text=陈志远')
  await becomesVisible
  expect(await getResponse(frame, 'qvGetUserInfo')).toMatchObject({ info: { username: '陈志远' } })

  await page.reload()
  // The reload destroyed the old frame, so it can't be used any more.
  const reloadedFrame = await findTopFrame(page)
  expect(await reloadedFrame.evaluate(() => navigator.userAgent)).toContain(' userId/')
})

const edition = editions[0]!

/** Sends a signed request to the mock server, as a mini-app does, and returns the response. */
function requestServer(page: Page, path: string, parameters: object) {
  // The signature covers all fields, including the site and the time, so both have to be added
  // before it is calculated. The signature itself is not among the signed fields.
  const fields = { ...parameters, siteId: edition.siteId, currentTimeMillis: String(Date.now()) }
  const body = { ...fields, signature: signatureOf(fields, edition.clientSign) }
  // The request is sent by the browser, from the phone's page. Only plain values can be passed
  // into it, so the form travels as a string and becomes `URLSearchParams` again there, which
  // makes `fetch` send it as a form.
  return page.evaluate(
    async ([url, body]) =>
      (await fetch(url, { method: 'POST', body: new URLSearchParams(body) })).json(),
    [
      `http://${edition.subdomain}.localhost:${new URL(page.url()).port}${path}`,
      String(new URLSearchParams(body)),
    ] as const,
  )
}

test("if a user's name or followed media accounts change on the server, they change in the host app, and the other way round", async () => {
  const { id: userId, name } = accounts[1]!
  const mediaId = mediaAccountsOf(edition)[1]!.id
  const page = await openLink(PLAYGROUND, `&user=${encodeURIComponent(name)}`)
  const frame = await findTopFrame(page)
  expect(await getResponse(frame, 'qvGetUserInfo')).toMatchObject({ info: { username: name } })

  await requestServer(page, '/memberapi/api/member/updateInfo', { userId, username: '志远在路上' })
  const newUserInfo = { info: { username: '志远在路上' } }
  // This call comes first, as it has to bring the new name from the server; the next one shows
  // that the host app has kept it.
  expect(await getResponse(frame, 'qvUpdateUserInfo')).toMatchObject(newUserInfo)
  expect(await getResponse(frame, 'qvGetUserInfo')).toMatchObject(newUserInfo)

  const getFollowState = () => getResponse(frame, 'qvGetSubscribeState', { mediaId })
  expect(await getFollowState()).toEqual({ isSubscribe: 0 })
  // Follows in the host app and then looks on the server. The lines below go the other way: they
  // unfollow on the server and look in the host app.
  await getResponse(frame, 'qvUpdateSubscribeState', { mediaId, isSubscribe: 1 })
  const { list } = await requestServer(page, '/mpapi/api/mp/media/getUserSubScribeMediaList', {
    userId,
  })
  expect(list).toContain(mediaId)
  await requestServer(page, '/mpapi/api/mp/media/delSubscribe', { userId, mediaId })
  expect(await getFollowState()).toEqual({ isSubscribe: 0 })
})

test('the mock host app can ignore the first call of a method and respond to the second', async () => {
  const page = await openLink(PLAYGROUND, '&silent=first')
  const frame = await findTopFrame(page)
  const countResponses = () =>
    page.evaluate(() => phone.calls.filter(({ response }) => response).length)
  // The test compares with this count, so calls that the page itself made before don't matter.
  const previousCount = await countResponses()
  await sendMessage(
    frame,
    JSON.stringify({ actionName: 'qvGetLocation', parameters: {}, callbackActionName: 'a' }),
  )
  expect(await getResponse(frame, 'qvGetLocation')).toMatchObject({ latitude: expect.any(Number) })
  // Two calls were made, but only the second may have a response.
  expect(await countResponses()).toBe(previousCount + 1)
})

test('a page lets the user choose a video, uploads it and gets another cover; a cancelled picker returns no file', async () => {
  const page = await openLink(PLAYGROUND)
  const frame = await findTopFrame(page)
  const chooseFile = async (actionName: string, parameters: object, fileType: string) => {
    // Not awaited yet: the response comes only after the click below, so waiting here would block
    // the test until it times out.
    const response = getResponse(frame, actionName, parameters)
    // An empty `fileType` stands for a user who closes the sheet without choosing anything.
    if (fileType) await page.locator('.samples button', { hasText: fileType }).first().click()
    else await page.click('.sheet [title=关闭]')
    return response as Promise<{ path: string }>
  }
  expect(await chooseFile('qvChooseVideo', {}, '')).toEqual({})
  const video = await chooseFile('qvChooseVideo', {}, 'MP4')
  expect(video).toMatchObject({ fileType: 'mp4', cover: expect.stringMatching(/\.jpg$/) })
  expect(await chooseFile('qvChooseVideo', {}, 'AVI')).toMatchObject({ fileType: 'avi' })

  const upload = { url: '/memberapi/api/member/nowhere', name: 'file', files: [video.path] }
  // The server has nothing at this path, but a failed upload must still get a response, with the
  // status in it.
  expect(await getResponse(frame, 'qvUploadFile', upload)).toMatchObject({ status: 500 })

  const videoPath = `http://${edition.subdomain}.localhost:${new URL(page.url()).port}/native/films/river.mp4`
  const cover = { coverPath: expect.stringMatching(/\.jpg$/) }
  expect(await chooseFile('qvGetVideoCoverImage', { videoPath }, 'JPG')).toEqual(cover)
})

test('the host app does not respond to invalid calls and lists them as errors', async () => {
  const page = await openLink(PLAYGROUND)
  const frame = await findTopFrame(page)
  // In order: broken JSON, JSON without a call in it, a method name without `qv`, parameters in an
  // array, and no parameters at all.
  const messages = [
    '{',
    '[]',
    '{"actionName":"getSystemInfo","parameters":{},"callbackActionName":"answer"}',
    '{"actionName":"qvGetSystemInfo","parameters":[],"callbackActionName":"answer"}',
    '{"actionName":"qvGetSystemInfo","callbackActionName":"answer"}',
  ]
  for (const message of messages) await sendMessage(frame, message)
  // A valid call after the five invalid ones shows that the host app still works.
  expect(await getResponse(frame, 'qvGetSystemInfo')).toMatchObject({ appStatusBarHeight: 44 })
  const { callCount, errorCount } = await page.evaluate(() => ({
    callCount: phone.calls.length,
    errorCount: phone.errors.length,
  }))
  // Only the valid call counts as a call; the other five must all be among the errors.
  expect({ callCount, errorCount }).toEqual({ callCount: 1, errorCount: messages.length })
  await page.goto('about:blank') // removes the mock phone, or its expected errors would fail the test
})
