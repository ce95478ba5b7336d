/*
 * Checks what a viewer of portrait rooms sees before, during and after a live stream, from booking
 * it to choosing a replay. A room is opened either directly in a browser or inside the mock phone,
 * which is needed where a user logs in. The tests then act on two sides: they tap in the page, and
 * they change the room through its desk or set faults on the server. Changes made through a desk
 * come only after countClients has reached 1, because the page must be connected to react to them
 * live.
 */
import type { BrowserContextOptions } from 'playwright-core'
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'
import {
  linkToRoom,
  PORTRAIT_REPLAY_ROOM,
  PORTRAIT_ROOM,
  RECORDED_VIDEO_ROOM,
  UPCOMING_PORTRAIT_ROOM,
} from './rooms.ts'

const e2e = useE2e()

const ANDROID = 'Mozilla/5.0 (Linux; Android 14; V2309A) AppleWebKit/537.36 Mobile Safari/537.36'
const CHINESE: BrowserContextOptions = { locale: 'zh-CN' }

/**
 * The options are spread last, so a test can add a user agent and keep the Chinese locale, or
 * replace the locale too. The tests find elements by their Chinese labels and depend on it.
 */
const openInBrowser = (liveId: number, options?: BrowserContextOptions) =>
  e2e.openWebPage(`LIVE/index.html#/?liveId=${liveId}`, { ...CHINESE, ...options })

/**
 * Returns two handles because the login and the room live in different documents: login buttons
 * are found in the phone's page, everything of the room inside the iframe. The last iframe is the
 * screen opened most recently.
 */
async function openInPhone(liveId: number, user = '') {
  const link = encodeURIComponent(linkToRoom(liveId))
  const phone = await e2e.openPhone(`?user=${user}&open=${link}`, CHINESE)
  return { phone, room: phone.frameLocator('.screen iframe').last() }
}

/** Returns the `type` of each booking request: 1 books a live stream, 2 cancels the booking. */
const getBookingTypes = () =>
  e2e.server.requests
    .filter(({ path }) => path.endsWith('/setBooking'))
    .map(({ json, form }) => Number({ ...form, ...json }.type))

test('a guest who books a live stream logs in first, and can cancel the booking later', async () => {
  const { phone, room } = await openInPhone(UPCOMING_PORTRAIT_ROOM)
  await room.getByText('倒计时：').waitFor()
  await room.getByRole('button', { name: '预约直播' }).click()
  await phone.getByRole('button', { name: '林晓雨' }).click()
  await room.getByRole('button', { name: '预约成功' }).waitFor()
  expect(getBookingTypes()).toEqual([1])

  await phone.context().close()
  // The user has already booked the stream. The booking stays if they tap the button as a guest and log in.
  const secondVisit = await openInPhone(UPCOMING_PORTRAIT_ROOM)
  await secondVisit.room.getByRole('button', { name: '预约直播' }).click()
  await secondVisit.phone.getByRole('button', { name: '林晓雨' }).click()
  const bookedButton = secondVisit.room.getByRole('button', { name: '预约成功' })
  await bookedButton.waitFor()

  // With this fault the cancellation fails, so the page must show a toast and keep the booking.
  // The next fault loses only the response, and the page must then arrive at the cancelled state.
  e2e.server.setFaults([{ path: '/setBooking', kind: 'fail' }])
  await bookedButton.click()
  await secondVisit.room.locator('.toast').waitFor()
  await bookedButton.waitFor()
  await secondVisit.phone.waitForTimeout(300) // the button ignores a second tap within 300 ms
  e2e.server.setFaults([{ path: '/setBooking', kind: 'lost' }])
  await bookedButton.click()
  await secondVisit.room.getByText('预约已取消').waitFor()
  await secondVisit.room.getByRole('button', { name: '预约直播' }).waitFor()
  // The second visit adds no 1, which shows that logging in with an existing booking sends no
  // further booking request.
  expect(getBookingTypes()).toEqual([1, 2, 2])
})

test('the countdown to the start is right even if the clock of the phone is wrong', async () => {
  const page = await e2e.openWebPage('LIVE/index.html#/?liveId=0', CHINESE)
  // The clock is set before the room is opened, so the countdown never sees the right time. With
  // 23:55 left, a page that relied on this clock would show 26:55. The pattern accepts 23:50 to
  // 23:59, which leaves room for the time the test itself takes.
  await page.clock.install({ time: Date.now() - 3 * 60 * 60_000 })
  await page.goto(page.url().replace('liveId=0', `liveId=${UPCOMING_PORTRAIT_ROOM}`))
  await page.reload()
  await page.getByText(/^倒计时：23:5/).waitFor()
})

test('a viewer sees an announcement over the video, and in the details of the live stream', async () => {
  const desk = e2e.liveRooms.getDesk(RECORDED_VIDEO_ROOM)
  const page = await openInBrowser(RECORDED_VIDEO_ROOM)
  await expect.poll(desk.countClients).toBe(1)
  desk.setBulletin('早点券每人限领一张')
  const bulletinButton = page.getByRole('button', { name: '公告' })
  await bulletinButton.waitFor()
  await page.getByRole('button', { name: '关闭' }).first().click()
  await bulletinButton.waitFor({ state: 'detached' })

  desk.setBulletin('早点券已经领完')
  await bulletinButton.click()
  const details = page.getByRole('dialog', { name: '直播详情' })
  await details.getByText('早点券已经领完').waitFor()
  // The dialog is still open here, so its text must change in place.
  desk.setBulletin('又补了一百张早点券')
  await details.getByText('又补了一百张早点券').waitFor()
  // Going back has to close the dialog and stay in the room, where the button that opened it must
  // no longer count as expanded.
  await page.goBack()
  await details.waitFor({ state: 'hidden' })
  expect(await page.getByLabel('直播详情').first().getAttribute('aria-expanded')).toBe('false')
})

test('the keyboard moves the input field up, but leaves the video as it is', async () => {
  const page = await openInBrowser(PORTRAIT_ROOM, { userAgent: `${ANDROID} MicroMessenger/8.0.49` })
  const field = page.getByRole('textbox')
  const video = page.locator('.live-picture')
  await field.click()
  const boxBefore = await video.boundingBox()
  await page.setViewportSize({ width: 375, height: 480 })
  // The field's top edge must be above 440, which leaves at least 40 pixels for it over the
  // simulated keyboard.
  await expect.poll(async () => (await field.boundingBox())!.y).toBeLessThan(480 - 40)
  await expect.poll(() => video.boundingBox()).toEqual(boxBefore)
  await page.setViewportSize({ width: 375, height: 812 })
  await expect.poll(async () => (await field.boundingBox())!.y).toBeGreaterThan(700)
})

test('while everybody is muted, a viewer can read new comments but not write any', async () => {
  const desk = e2e.liveRooms.getDesk(PORTRAIT_ROOM)
  const { phone, room } = await openInPhone(PORTRAIT_ROOM, '林晓雨')
  const field = room.getByRole('textbox')
  await expect.poll(desk.countClients).toBe(1)
  desk.setAllMuted()
  await room.getByPlaceholder('管理员已禁言').waitFor()
  // This comment comes from the server's side, as if from somebody else. It must appear although
  // the field is disabled.
  desk.addComment('<p>还在播吗</p>')
  await room.getByText('还在播吗').waitFor()
  expect(await field.isDisabled()).toBe(true)
  desk.setAllMuted(false)
  await expect.poll(() => field.isEnabled()).toBe(true)
  await phone.context().close()
})

test('a waiting viewer sees the live stream start and end, and then its replay', async () => {
  const desk = e2e.liveRooms.getDesk(UPCOMING_PORTRAIT_ROOM)
  const page = await openInBrowser(UPCOMING_PORTRAIT_ROOM)
  await page.getByText('直播时间').waitFor()
  await expect.poll(desk.countClients).toBe(1)
  desk.startStream()
  await page.getByText('直播时间').waitFor({ state: 'detached' })
  desk.hideScene(1) // has no effect on a portrait live stream, which has only one scene
  const getVideoWidth = () =>
    page.$eval('.live-picture video', (video: HTMLVideoElement) => video.videoWidth)
  await expect.poll(getVideoWidth).toBeGreaterThan(0)
  expect(await page.getByText('马上回来').count()).toBe(0)

  desk.endStream('招聘会全程')
  // Without exact, the text would also match longer labels that contain it, such as 更多回放.
  await page.getByText('回放', { exact: true }).waitFor()
  await page.getByLabel('播放进度').waitFor()
})

test('a viewer can switch to another replay', async () => {
  const page = await openInBrowser(PORTRAIT_REPLAY_ROOM)
  await page.getByRole('button', { name: '更多回放' }).click()
  await page.getByRole('dialog').getByText('第二摊：烤串').click()
  await page.getByLabel('播放进度').waitFor()
})
