/*
 * Plays the user and the page at once: it presses the phone's keys and, from within an iframe,
 * talks to the host app. `open` starts the phone, `topPage` finds the frame of the window on top,
 * and `tell`, `send` and `ask` pass texts over the bridge, of which only `ask` waits for an
 * answer. `askCentre` goes to the mock media centre directly, to compare what it knows with what
 * the phone says. What the phone itself recorded is read from its global `phone`.
 */
import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../mock/accounts.ts'
import { editions } from '../mock/editions.ts'
import type { Phone } from '../mock/phone/main.ts'
import { mediaAccountsOf } from '../mock/server/data/mediaAccounts.ts'
import { signatureOf } from '../mock/server/signature.ts'
import { useStage } from './setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const TRIAL = 'MediaConvergenceVelmor-playground'
/**
 * Encoded, so that the `#` and `?` of the address stay inside `open`. What comes in `more` is
 * appended unchanged and therefore begins with `&`.
 */
const open = (address: string, more = '') =>
  stage.phone(`?open=${encodeURIComponent(address)}${more}`)

/** The page in the window on top. */
async function topPage(page: Page): Promise<Frame> {
  // The last `.screen` is the window on top, so the result changes as soon as another window opens
  // or closes.
  const frame = await page.waitForSelector('.screen:last-child iframe')
  const found = (await frame.contentFrame())!
  await found.waitForSelector('#app *')
  return found
}

interface Bridged {
  qvAppJSBridge: { JSCallNative(text: string): void }
}

/** Sends a text to the host app as a page does. */
const tell = (frame: Frame, text: string) =>
  frame.evaluate((text) => (window as never as Bridged).qvAppJSBridge.JSCallNative(text), text)
/**
 * For calls whose effect shows on the screen, such as a window that closes.
 */
const send = (frame: Frame, actionName: string) =>
  tell(frame, JSON.stringify({ actionName, parameters: {} }))

/** Asks the host app and waits for the answer. */
async function ask(frame: Frame, actionName: string, parameters = {}) {
  // Runs before the message goes out, so the callback is in place however fast the answer comes.
  // The object is kept in the page, where the host app's call fills in `value`.
  const answer = await frame.evaluateHandle(() => {
    const answer: { value?: unknown } = {}
    const qvWebJSBridge = {
      actionCallback: { answer: () => {} },
      // Takes the parameters of whatever call arrives, without looking at its name. Two questions
      // at the same time in one frame would mix up their answers.
      nativeCallJS: (call: { parameters: unknown }) => {
        answer.value = call.parameters
      },
    }
    Object.assign(window, { qvWebJSBridge })
    return answer
  })
  await tell(frame, JSON.stringify({ actionName, parameters, callbackActionName: 'answer' }))
  // Waits for any truthy value. `{}` is one, so an empty answer is told apart from none.
  await frame.waitForFunction(({ value }) => value, answer)
  return (await answer.jsonValue()).value
}

test('a window covers the one below, and leaves it as it was', async () => {
  const page = await open(`${TRIAL}#/?hideTopView=1&showstatusbar=0`)
  const below = await topPage(page)
  await below.fill('textarea', '写了一半')
  await below.click('text=打开列表')
  await below.getByText('第 2 页').waitFor()
  // Records every change from here on in the page's own memory. It also proves that the document
  // lives on: after a reload the handle could no longer be read.
  const seen = await below.evaluateHandle(() => {
    const states: string[] = []
    document.addEventListener('visibilitychange', () => states.push(document.visibilityState))
    return states
  })

  await page.evaluate((address) => phone.open(address), TRIAL)
  const above = await topPage(page)
  expect(above).not.toBe(below)
  await above.click('text=打开列表')
  await above.getByText('第 2 页').waitFor()
  // Covered once, and moving around in the upper window adds nothing.
  expect(await seen.jsonValue()).toEqual(['hidden'])

  await page.click('[title=返回]') // goes back within the page first
  await above.click('text=打开列表')
  await above.getByText('第 2 页').waitFor()
  // Sent while the upper window shows its second page, so a whole window goes at once, whatever
  // its history holds.
  await send(above, 'qvCloseWindow')
  await page.waitForFunction(() => document.querySelectorAll('iframe').length === 1)
  expect(await seen.jsonValue()).toEqual(['hidden', 'visible'])

  // What the other window opened doesn't stand in this one's way back.
  await below.evaluate(() => history.back())
  expect(await below.inputValue('textarea:visible')).toBe('写了一半')
})

test('at every size the phone leads back: what lies over a page closes, then pages, then windows', async () => {
  for (const [width, height, system] of [
    [375, 700, 'iphone'],
    [768, 700, 'android'],
    [1280, 700, 'ipad'],
    [1920, 1080, 'iphone'],
  ] as const) {
    // Each round opens a new phone, so nothing is left over from the size before.
    const page = await open(`${TRIAL}#/pages/overlays`, `&system=${system}`)
    await page.setViewportSize({ width, height })
    const back = () => page.click('.keys [title=返回]')
    const frame = await topPage(page)
    await frame.click('text=打开面板')
    await frame.click('text=从面板打开列表')
    await frame.getByText('第 2 页').waitFor()
    // The login is now the fourth layer, over the list, the panel and the first page. Each step
    // back may take away just one of them, which is why the checks look both for what has gone and
    // for what is still there.
    await send(frame, 'qvGoLogin')
    await page.getByText('选择一个账号登录').waitFor()

    await back()
    await page.getByText('选择一个账号登录').waitFor({ state: 'detached' })
    await frame.getByText('第 2 页').waitFor()
    await back()
    await frame.getByText('关闭面板').waitFor()
    await back()
    await frame.getByText('关闭面板').waitFor({ state: 'detached' })
    // Only the first page is left in the window, so this step closes the window itself.
    await back()
    await page.locator('iframe').waitFor({ state: 'detached' })

    // True for 375, 768 and the 'ipad' at 1280. At 1920 the name below has to be within reach
    // without the key.
    if (width < 1000 || system === 'ipad') await page.click('.keys [title=设置]')
    await page.getByText('桑台融媒').click()
    await page.keyboard.press('Escape')
    // A click and not just a look: Playwright waits until nothing covers the heading.
    await page.getByRole('heading', { name: '桑台融媒' }).click()
  }
})

test("Escape and the browser's back do what the phone's own key does, also from within a page", async () => {
  const page = await open(`${TRIAL}#/pages/overlays`)
  const frame = await topPage(page)
  const browserBack = () => page.goBack({ timeout: 500 }).catch(() => {}) // the phone stays where it is
  // The window from the start stays below in both rounds. A round opens a second one, goes back
  // from its list and then out of it, so the count of iframes returns to 1.
  for (const back of [() => page.keyboard.press('Escape'), browserBack]) {
    await page.evaluate((address) => phone.open(address), TRIAL)
    const above = await topPage(page)
    expect(above).not.toBe(frame)
    await above.click('text=打开列表')
    await above.getByText('第 2 页').waitFor()
    await back()
    // Waits for the first step to finish, so that the second can't arrive while the list is still
    // closing.
    await above.getByText('第 2 页').waitFor({ state: 'hidden' })
    await back()
    await page.waitForFunction(() => document.querySelectorAll('iframe').length === 1)
  }
  await frame.click('text=打开面板')
  await page.keyboard.press('Escape')
  await frame.getByText('关闭面板').waitFor({ state: 'detached' })
  // No panel and no further page is open now, so this closes the last window and leads to the home
  // screen.
  await browserBack()
  await page.locator('iframe').waitFor({ state: 'detached' })
  expect(await page.locator('.home h1').isVisible()).toBe(true)
})

test('a page learns who logged in, and who took their place', async () => {
  const page = await open(TRIAL)
  const frame = await topPage(page)
  expect(await ask(frame, 'qvGetUserInfo', { goLogin: false })).toEqual({})

  await page.evaluate(() => phone.logIn('林晓雨'))
  expect(await ask(frame, 'qvGetUserInfo')).toMatchObject({ info: { username: '林晓雨' } })

  // Set up before the login opens, as a promise that is awaited later. Being covered fires the
  // event too, but then `document.hidden` is true and `shown` isn't called.
  const shownAgain = frame.evaluate(
    () =>
      new Promise<void>((shown) =>
        document.addEventListener('visibilitychange', () => document.hidden || shown()),
      ),
  )
  await send(frame, 'qvGoLogin')
  await page.click('text=陈志远')
  // Asks only after the page is back in view, when the change of user is complete.
  await shownAgain
  expect(await ask(frame, 'qvGetUserInfo')).toMatchObject({ info: { username: '陈志远' } })

  await page.reload()
  const again = await topPage(page)
  expect(await again.evaluate(() => navigator.userAgent)).toContain(' userId/')
})

const site = editions[0]!

/** Asks the media centre as a page of its own would, in somebody's name. */
function askCentre(page: Page, path: string, asked: object) {
  const fields = { ...asked, siteId: site.siteId, currentTimeMillis: String(Date.now()) }
  // Signs the fields as they are sent, time included. Any field added after this line would not be
  // covered by the signature.
  const body = { ...fields, signature: signatureOf(fields, site.clientSign) }
  // `fetch` runs in the browser, and the port is the one from which the phone itself was loaded.
  // The form crosses over as a string, because a `URLSearchParams` object wouldn't survive the way
  // into the page.
  return page.evaluate(
    async ([url, body]) =>
      (await fetch(url, { method: 'POST', body: new URLSearchParams(body) })).json(),
    [
      `http://${site.host}.localhost:${new URL(page.url()).port}${path}`,
      String(new URLSearchParams(body)),
    ] as const,
  )
}

test('a name or a follow that is new at the media centre is new in the phone, and the reverse', async () => {
  const { id: userId, name } = accounts[1]!
  const mediaId = mediaAccountsOf(site)[1]!.id
  // `name` is the second account's, the same one whose `userId` is changed at the media centre
  // below.
  const page = await open(TRIAL, `&user=${encodeURIComponent(name)}`)
  const frame = await topPage(page)
  expect(await ask(frame, 'qvGetUserInfo')).toMatchObject({ info: { username: name } })

  await askCentre(page, '/memberapi/api/member/updateInfo', { userId, username: '志远在路上' })
  const renamed = { info: { username: '志远在路上' } }
  // The first question makes the phone take over the new name; the second must then give the same.
  expect(await ask(frame, 'qvUpdateUserInfo')).toMatchObject(renamed)
  expect(await ask(frame, 'qvGetUserInfo')).toMatchObject(renamed)

  const state = () => ask(frame, 'qvGetSubscribeState', { mediaId })
  expect(await state()).toEqual({ isSubscribe: 0 })
  // Each side changes the follow once and the other side is asked: followed in the phone, it is in
  // the centre's list; removed at the centre, it is 0 in the phone.
  await ask(frame, 'qvUpdateSubscribeState', { mediaId, isSubscribe: 1 })
  const { list } = await askCentre(page, '/mpapi/api/mp/media/getUserSubScribeMediaList', {
    userId,
  })
  expect(list).toContain(mediaId)
  await askCentre(page, '/mpapi/api/mp/media/delSubscribe', { userId, mediaId })
  expect(await state()).toEqual({ isSubscribe: 0 })
})

test('a host app can miss what a page asks first, and answer the second time', async () => {
  const page = await open(TRIAL, '&silent=first')
  const frame = await topPage(page)
  const count = () => page.evaluate(() => phone.calls.filter(({ answer }) => answer).length)
  // Taken before the two questions, so that only their answers make the difference.
  const before = await count()
  // Uses `tell`, as `ask` would wait for an answer that is not meant to come.
  await tell(
    frame,
    JSON.stringify({ actionName: 'qvGetLocation', parameters: {}, callbackActionName: 'a' }),
  )
  expect(await ask(frame, 'qvGetLocation')).toMatchObject({ latitude: expect.any(Number) })
  expect(await count()).toBe(before + 1)
})

test('a film is chosen, sent and given another cover; a cancelled picker gives nothing', async () => {
  const page = await open(TRIAL)
  const frame = await topPage(page)
  const choose = async (actionName: string, parameters: object, tile: string) => {
    // Only starts the question. The answer depends on the click that follows, so it is awaited by
    // the caller, after the choice.
    const answer = ask(frame, actionName, parameters)
    // A text picks the first sample that contains it; an empty one closes the sheet, which is the
    // cancelled case.
    if (tile) await page.locator('.samples button', { hasText: tile }).first().click()
    else await page.click('.sheet [title=关闭]')
    return answer as Promise<{ path: string }>
  }
  expect(await choose('qvChooseVideo', {}, '')).toEqual({})
  const film = await choose('qvChooseVideo', {}, 'MP4')
  expect(film).toMatchObject({ fileType: 'mp4', cover: expect.stringMatching(/\.jpg$/) })
  expect(await choose('qvChooseVideo', {}, 'AVI')).toMatchObject({ fileType: 'avi' })

  // Sends the film chosen above to a path that doesn't exist. The page must hear of the failure as
  // an answer with status 500, not wait forever.
  const upload = { url: '/memberapi/api/member/nowhere', name: 'file', files: [film.path] }
  expect(await ask(frame, 'qvUploadFile', upload)).toMatchObject({ status: 500 })

  const videoPath = `http://${site.host}.localhost:${new URL(page.url()).port}/native/films/river.mp4`
  const cover = { coverPath: expect.stringMatching(/\.jpg$/) }
  // `toEqual` allows no other field beside `coverPath`.
  expect(await choose('qvGetVideoCoverImage', { videoPath }, 'JPG')).toEqual(cover)
})

test('what no host app understands gets no answer, and stands in the log', async () => {
  const page = await open(TRIAL)
  const frame = await topPage(page)
  // Each text breaks one rule: it isn't JSON, isn't an object, names a method without `qv`, has a
  // list as parameters, or has none.
  const messages = [
    '{',
    '[]',
    '{"actionName":"getSystemInfo","parameters":{},"callbackActionName":"answer"}',
    '{"actionName":"qvGetSystemInfo","parameters":[],"callbackActionName":"answer"}',
    '{"actionName":"qvGetSystemInfo","callbackActionName":"answer"}',
  ]
  for (const message of messages) await tell(frame, message)
  // Also waits for the phone: by the time this is answered, the five texts sent before it have
  // been dealt with.
  expect(await ask(frame, 'qvGetSystemInfo')).toMatchObject({ appStatusBarHeight: 44 })
  const { calls, faults } = await page.evaluate(() => ({
    calls: phone.calls.length,
    faults: phone.faults.length,
  }))
  // One call and five faults: a text that isn't understood counts as a fault and not as a call.
  expect({ calls, faults }).toEqual({ calls: 1, faults: messages.length })
  await page.goto('about:blank') // these faults were meant: they end with their phone
})
