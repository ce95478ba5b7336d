/*
 * Checks writing, liking and speaking in a live room, for viewers in the app, in a browser and in
 * WeChat. Each test acts on the page like a viewer and then compares what is shown with the calls
 * the mock server received. That record also contains calls answered with a failure and may reach
 * back to earlier tests, so tests that count remember its length first. Faults stay in force until
 * another list replaces them, which is why an empty list comes before each second attempt.
 */
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { settings } from '../../mock/settings.ts'
import { weChatBrowserAgent, weChatBrowserScript } from '../../mock/weChat.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()
const ROOM = 4001
/** An edition whose app has a field of its own for comments. */
const FARUNE = settings.VITE_MEDIA_ID_FARUNE
const CHINESE = { locale: 'zh-CN' }

const addressOf = (siteId = '') => `MediaConvergenceVelmor-LIVE#/?liveId=${ROOM}&siteId=${siteId}`

/**
 * The room's address goes into `open` encoded, because its `#` and `&` would otherwise be read as
 * parts of the phone's own address. The frame is searched for at each use, so the same locators
 * work on whichever screen is last at the time.
 */
async function inApp(siteId?: string) {
  const open = encodeURIComponent(addressOf(siteId))
  const phone = await stage.phone(`?user=林晓雨&open=${open}`, CHINESE)
  const room = phone.frameLocator('.screen:last-child iframe')
  return { phone, room, chat: room.locator('.vertical-chat-room') }
}

/**
 * Merges the form fields and the JSON body of a call, so tests needn't know which one was used. If
 * both have a field, the JSON value wins; a missing body adds nothing.
 */
const asked = (path: string) =>
  stage.centre.calls
    .filter((call) => call.path.endsWith(path))
    .map(({ json, form }) => ({ ...form, ...json }) as Record<string, unknown>)

test('what is typed stays until the room has it, and shows as it was typed', async () => {
  const { phone: page, room, chat } = await inApp()
  const field = room.getByRole('textbox')
  // Markup, an ampersand and quotes show whether the text is escaped on its way: the chat has to
  // display the tags as characters, not as bold type.
  const words = '3<b>5</b> & "糖葫芦"'
  await field.fill(words)
  stage.centre.trouble([{ path: '/liveCommon/send', kind: 'fail' }])
  await room.getByRole('button', { name: '发送' }).click()
  await room.locator('.toast').waitFor()
  await expect.poll(() => field.isEditable()).toBe(true)
  expect(await field.inputValue()).toBe(words)
  await room.getByRole('button', { name: '返回' }).click()
  // Leaving and reopening the room creates a new screen, so the text must have been kept outside
  // the old input field. Here `phone` is the browser's global, which is why the test's own page is
  // called `page`.
  await page.evaluate((address) => phone.open(address), addressOf())
  expect(await field.inputValue()).toBe(words)

  stage.centre.trouble([])
  await field.focus()
  // On some phones the keyboard goes before the tap that closed it arrives.
  await room.getByRole('button', { name: '发送' }).evaluate((button: HTMLElement) => {
    document.dispatchEvent(new Event('KeyboardDown'))
    // If the page took the button away when the keyboard closes, the tap would hit nothing. The
    // check for `isConnected` reproduces that, and the comment would then never appear.
    setTimeout(() => button.isConnected && button.click(), 80)
  })
  await chat.getByText(words).waitFor()
  await expect.poll(() => field.inputValue()).toBe('')
  await room.getByRole('button', { name: '更多' }).waitFor()
  // The field is empty after sending, so Enter must bring up the hint instead of an empty comment.
  await field.press('Enter')
  await room.getByText('消息不能为空').waitFor()
})

test('likes float up over the picture, and are counted together', async () => {
  const { room } = await inApp()
  const like = room.getByRole('button', { name: '点赞' })
  const before = asked('/setPraise').length
  // The taps follow each other without a pause, so that they fall into one batch: five taps, one
  // call, `num` 5.
  for (let tap = 0; tap < 5; tap++) await like.click()
  const isDrawn = () =>
    room.locator('.live-picture canvas').evaluate((canvas: HTMLCanvasElement) => {
      const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
      // Any byte other than zero counts as drawn. When the last like has faded, the canvas must be
      // blank again, which the final check waits for.
      return data.some(Boolean)
    })
  await expect.poll(isDrawn).toBe(true)
  await expect.poll(() => asked('/setPraise').slice(before)).toHaveLength(1)
  expect(Number(asked('/setPraise').at(-1)!.num)).toBe(5)
  await expect.poll(() => like.innerText()).toMatch(/\d/)
  await expect.poll(isDrawn).toBe(false)
})

test('a voice is sent when the finger lets go, unless it moved away', async () => {
  const { phone, room } = await inApp()
  await room.getByRole('button', { name: '语音评论' }).click()
  const button = room.getByRole('button', { name: '开始录音' })
  const before = asked('/liveCommon/send').length
  const lengths = () =>
    asked('/liveCommon/send')
      .slice(before)
      .map(({ resourceLength }) => Number(resourceLength))

  async function hold(ms: number, up = 0) {
    // The position is measured only after `hover` has succeeded; during the opening animation the
    // coordinates would soon be out of date.
    await button.hover() // as soon as it stands still
    const { x, y } = (await button.boundingBox())!
    await phone.mouse.move(x + 40, y + 60)
    await phone.mouse.down()
    // The time is counted from the moment the page reports recording, so a slow start doesn't
    // shorten the voice.
    await room.getByText('正在录音中').waitFor()
    await phone.waitForTimeout(ms)
    // Moves up by `up` pixels before letting go. In the first call, 55 px discard the recording;
    // in the second, 0 px leave the finger on the button and the voice is sent.
    await phone.mouse.move(x + 40, y + 60 - up)
    await phone.mouse.up()
  }
  await hold(1500, 55)
  await hold(2100)
  await expect.poll(lengths).toHaveLength(1)
  // The length is in whole seconds. A hold of 2100 ms can come out as 2 or 3, depending on
  // rounding and on how long the steps around it take.
  expect([2, 3]).toContain(lengths()[0])
  await room.getByRole('dialog', { name: '语音评论' }).waitFor({ state: 'hidden' })
})

test('who can write only in the app is invited there; WeChat has its own viewers', async () => {
  const address = `LIVE/index.html#/?liveId=${ROOM}`
  const browser = await stage.web(address, CHINESE)
  await browser.getByRole('button', { name: '说点什么' }).click()
  await browser.getByText('打开').first().waitFor()

  const weChat = await stage.web('', { ...CHINESE, userAgent: weChatBrowserAgent })
  // The script takes effect from the next page load, so it is added on an empty page before the
  // room is opened.
  await weChat.addInitScript(weChatBrowserScript)
  await weChat.goto(new URL(address, weChat.url()).href)
  await weChat.getByRole('textbox').fill('微信里也能看')
  await weChat.keyboard.press('Enter')
  await weChat.locator('.vertical-chat-room').getByText('微信里也能看').waitFor()
})

test('an app with a field of its own has people write there', async () => {
  const { phone, room } = await inApp(FARUNE)
  const before = asked('/liveCommon/send').length
  const contents = () =>
    asked('/liveCommon/send')
      .slice(before)
      .map(({ content }) => content)
  // The first attempt fails on purpose: the app's field has closed by then, and the text must come
  // back as the label of the button in the room.
  stage.centre.trouble([{ path: '/liveCommon/send', kind: 'fail' }])
  await room.getByRole('button', { name: '说点什么' }).click()
  await phone.getByLabel('评论').fill('早点几点卖完')
  await phone.getByRole('button', { name: '发送' }).click()
  await room.locator('.toast').waitFor()
  stage.centre.trouble([])

  // Who only closes the field keeps what is written there, and sends nothing.
  const kept = room.getByRole('button', { name: '早点几点卖完' })
  await kept.click()
  await phone.locator('.sheet').getByTitle('关闭').click()
  await phone.locator('.sheet').waitFor({ state: 'detached' })
  // Gives a call that was sent by mistake time to arrive, so that the count of 1, the failed
  // attempt, means something.
  await phone.waitForTimeout(400)
  expect(contents()).toHaveLength(1)
  await kept.click()
  await phone.getByRole('button', { name: '发送' }).click()
  // The failed call and the successful one carry the same content, with the text wrapped in a
  // paragraph.
  await expect.poll(contents).toEqual(Array(2).fill('<p>早点几点卖完</p>'))
})
