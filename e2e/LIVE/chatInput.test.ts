/*
 * Drives the chat area of a live room in a browser and checks it from two sides: what the viewer
 * sees, and which requests the mock server logged. All tests but the WeChat one open the room in
 * an iframe of a mock phone. The log and the faults live on the server, outside the page. Tests
 * that count requests therefore note the length of the log before they act and look only at what
 * came after, and a test that caused a failure sets an empty fault list before it expects a
 * comment to get through.
 */
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { settings } from '../../mock/settings.ts'
import { weChatBrowserUserAgent, weChatBrowserScript } from '../../mock/weChat.ts'
import { useE2e } from '../setup.ts'
import { linkToRoom, PORTRAIT_ROOM } from './rooms.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()
/** Site id of an edition whose host app has its own input field for comments. */
const NATIVE_INPUT_SITE_ID = settings.VITE_MEDIA_ID_FARUNE
const CHINESE = { locale: 'zh-CN' }

const createLink = (siteId = '') => linkToRoom(PORTRAIT_ROOM, `&siteId=${siteId}`)

/**
 * The link contains an `&` of its own, so it is encoded; otherwise the phone's query would end
 * `open` there and lose the site id. `room` looks up the iframe of the last screen anew at each
 * use, so it also finds a room that is opened later.
 */
async function openInPhone(siteId?: string) {
  const link = encodeURIComponent(createLink(siteId))
  const phone = await e2e.openPhone(`?user=林晓雨&open=${link}`, CHINESE)
  const room = phone.frameLocator('.screen:last-child iframe')
  return { phone, room, chat: room.locator('.vertical-chat-room') }
}

/** Returns the parameters of all requests to a path. */
const requestsTo = (path: string) =>
  e2e.server.requests
    .filter((request) => request.path.endsWith(path))
    .map(({ json, form }) => ({ ...form, ...json }) as Record<string, unknown>)

test('a comment stays in the input field until it is sent, and appears exactly as typed', async () => {
  const { phone: page, room, chat } = await openInPhone()
  const field = room.getByRole('textbox')
  const text = '3<b>5</b> & "糖葫芦"'
  await field.fill(text)
  e2e.server.setFaults([{ path: '/liveCommon/send', kind: 'fail' }])
  await room.getByRole('button', { name: '发送' }).click()
  await room.locator('.toast').waitFor()
  // The text is read only after the field accepts input again, when the failed attempt is over.
  await expect.poll(() => field.isEditable()).toBe(true)
  expect(await field.inputValue()).toBe(text)
  await room.getByRole('button', { name: '返回' }).click()
  // The callback runs in the browser, where `phone` is the mock phone's global. It can't see
  // variables of the test, so the link is passed in as an argument. `field` then resolves to the
  // input of the newly opened room.
  await page.evaluate((link) => phone.open(link), createLink())
  expect(await field.inputValue()).toBe(text)

  e2e.server.setFaults([])
  await field.focus()
  // On some phones, a tap on the button closes the keyboard first, and the click event follows later.
  await room.getByRole('button', { name: '发送' }).evaluate((button: HTMLElement) => {
    // The click follows 80 ms after the keyboard event, and only if the button is still in the
    // document. A page that removes the button as soon as the keyboard closes would never send the
    // comment, and the wait for its text would time out.
    document.dispatchEvent(new Event('KeyboardDown'))
    setTimeout(() => button.isConnected && button.click(), 80)
  })
  await chat.getByText(text).waitFor()
  await expect.poll(() => field.inputValue()).toBe('')
  await room.getByRole('button', { name: '更多' }).waitFor()
  await field.press('Enter')
  await room.getByText('消息不能为空').waitFor()
})

test('likes float up over the video, and several quick likes are sent in one request', async () => {
  const { room } = await openInPhone()
  const likeButton = room.getByRole('button', { name: '点赞' })
  const countBefore = requestsTo('/setPraise').length
  for (let tap = 0; tap < 5; tap++) await likeButton.click()
  const isAnimationVisible = () =>
    room.locator('.live-picture canvas').evaluate((canvas: HTMLCanvasElement) => {
      const { data } = canvas.getContext('2d')!.getImageData(0, 0, canvas.width, canvas.height)
      // The data holds four bytes per pixel. A cleared canvas consists of zeros, so a single byte
      // other than zero means that something is drawn.
      return data.some(Boolean)
    })
  await expect.poll(isAnimationVisible).toBe(true)
  await expect.poll(() => requestsTo('/setPraise').slice(countBefore)).toHaveLength(1)
  // One request must carry the whole sum: five taps give one new entry in the log, with `num` 5.
  expect(Number(requestsTo('/setPraise').at(-1)!.num)).toBe(5)
  await expect.poll(() => likeButton.innerText()).toMatch(/\d/)
  await expect.poll(isAnimationVisible).toBe(false)
})

test('a viewer holds a button to record a voice comment, and moves the finger up to discard it', async () => {
  const { phone, room } = await openInPhone()
  await room.getByRole('button', { name: '语音评论' }).click()
  const recordButton = room.getByRole('button', { name: '开始录音' })
  const countBefore = requestsTo('/liveCommon/send').length
  const getSentLengths = () =>
    requestsTo('/liveCommon/send')
      .slice(countBefore)
      .map(({ resourceLength }) => Number(resourceLength))

  /** Holds the record button for `duration` ms, then moves the finger up by `distance` px and lifts it. */
  async function record(duration: number, distance = 0) {
    await recordButton.hover() // waits until the button doesn't move any more
    const { x, y } = (await recordButton.boundingBox())!
    await phone.mouse.move(x + 40, y + 60)
    await phone.mouse.down()
    await room.getByText('正在录音中').waitFor()
    await phone.waitForTimeout(duration)
    // Page coordinates grow downwards, so subtracting moves the finger up. With the default
    // distance of 0 it stays where it was pressed.
    await phone.mouse.move(x + 40, y + 60 - distance)
    await phone.mouse.up()
  }
  // The first recording is dropped because the finger moves up 55 px, and the second is let go in
  // place. Two recordings thus lead to one request.
  await record(1500, 55)
  await record(2100)
  await expect.poll(getSentLengths).toHaveLength(1)
  // A hold of 2100 ms, plus the time the mouse steps take, may be reported as 2 or 3 seconds.
  expect([2, 3]).toContain(getSentLengths()[0])
  await room.getByRole('dialog', { name: '语音评论' }).waitFor({ state: 'hidden' })
})

test('viewers can comment in WeChat, but in a browser they are invited to the host app', async () => {
  const roomPath = `LIVE/index.html#/?liveId=${PORTRAIT_ROOM}`
  const browser = await e2e.openWebPage(roomPath, CHINESE)
  await browser.getByRole('button', { name: '说点什么' }).click()
  await browser.getByText('打开').first().waitFor()

  const weChat = await e2e.openWebPage('', { ...CHINESE, userAgent: weChatBrowserUserAgent })
  // An init script runs only in documents loaded after it was added. That is why an empty address
  // is opened first and the room is loaded afterwards, resolved against that page's address.
  await weChat.addInitScript(weChatBrowserScript)
  await weChat.goto(new URL(roomPath, weChat.url()).href)
  await weChat.getByRole('textbox').fill('微信里也能看')
  await weChat.keyboard.press('Enter')
  await weChat.locator('.vertical-chat-room').getByText('微信里也能看').waitFor()
})

test('in a host app with its own input field, viewers write their comments there', async () => {
  const { phone, room } = await openInPhone(NATIVE_INPUT_SITE_ID)
  const countBefore = requestsTo('/liveCommon/send').length
  const getSentTexts = () =>
    requestsTo('/liveCommon/send')
      .slice(countBefore)
      .map(({ content }) => content)
  e2e.server.setFaults([{ path: '/liveCommon/send', kind: 'fail' }])
  await room.getByRole('button', { name: '说点什么' }).click()
  await phone.getByLabel('评论').fill('早点几点卖完')
  await phone.getByRole('button', { name: '发送' }).click()
  await room.locator('.toast').waitFor()
  e2e.server.setFaults([])

  // Closing the field keeps its text and sends nothing.
  const draftButton = room.getByRole('button', { name: '早点几点卖完' })
  await draftButton.click()
  await phone.locator('.sheet').getByTitle('关闭').click()
  await phone.locator('.sheet').waitFor({ state: 'detached' })
  // A request that must not happen can't be awaited, so this leaves time for one to show up before
  // the log is checked.
  await phone.waitForTimeout(400)
  // The one entry is the attempt that failed, since the server logs failed requests too.
  expect(getSentTexts()).toHaveLength(1)
  await draftButton.click()
  await phone.getByRole('button', { name: '发送' }).click()
  // The two equal entries are the failed attempt and the repeated one, which shows that the kept
  // draft is sent unchanged.
  await expect.poll(getSentTexts).toEqual(Array(2).fill('<p>早点几点卖完</p>'))
})
