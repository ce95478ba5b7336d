/*
 * Runs a portrait live room through its states, both as a plain web page and inside a mock phone
 * whose last iframe holds the room. Tests open a room by its number, change it from the server's
 * side through the room's desk or through injected trouble, and wait for the page to follow. Where
 * a desk is used, the test first waits for one connected guest, so that the change meets a page
 * that is already listening.
 */
import type { BrowserContextOptions } from 'playwright-core'
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()
const [LIVE, FILM, UPCOMING, REVIEW] = [4001, 4002, 4005, 4007]

const ANDROID = 'Mozilla/5.0 (Linux; Android 14; V2309A) AppleWebKit/537.36 Mobile Safari/537.36'
const CHINESE: BrowserContextOptions = { locale: 'zh-CN' }

const web = (liveId: number, options?: BrowserContextOptions) =>
  stage.web(`LIVE/index.html#/?liveId=${liveId}`, { ...CHINESE, ...options })

/**
 * The address is encoded because it has its own #, ? and =. Unencoded, everything from the # on
 * would become the fragment of the phone's URL and be lost to the open parameter.
 */
async function inApp(liveId: number, user = '') {
  const address = encodeURIComponent(`MediaConvergenceVelmor-LIVE#/?liveId=${liveId}`)
  const phone = await stage.phone(`?user=${user}&open=${address}`, CHINESE)
  return { phone, room: phone.frameLocator('.screen iframe').last() }
}

/**
 * A value in the JSON body wins over a form field of the same name, and Number makes a form's '1'
 * equal to a JSON 1.
 */
const bookings = () =>
  stage.centre.calls
    .filter(({ path }) => path.endsWith('/setBooking'))
    .map(({ json, form }) => Number({ ...form, ...json }.type))

test('a live is booked once, with a login on the way, and cancelled', async () => {
  const { phone, room } = await inApp(UPCOMING)
  const book = room.getByRole('button', { name: '预约直播' })
  await room.getByText('倒计时：').waitFor()
  await book.click()
  await phone.getByRole('button', { name: '林晓雨' }).click()
  await room.getByRole('button', { name: '预约成功' }).waitFor()
  expect(bookings()).toEqual([1])

  await phone.context().close()
  const again = await inApp(UPCOMING)
  await again.room.getByRole('button', { name: '预约直播' }).click()
  await again.phone.getByRole('button', { name: '林晓雨' }).click()
  const booked = again.room.getByRole('button', { name: '预约成功' })
  await booked.waitFor()

  // A refused cancellation must leave the button in its booked state, while a lost answer still
  // ends with the booking cancelled. Both requests are logged, hence the two 2s after the single 1
  // at the end.
  stage.centre.trouble([{ path: '/setBooking', kind: 'fail' }])
  await booked.click()
  await again.room.locator('.toast').waitFor()
  await booked.waitFor()
  await again.phone.waitForTimeout(300) // or it would be the same tap
  stage.centre.trouble([{ path: '/setBooking', kind: 'lost' }])
  await booked.click()
  await again.room.getByText('预约已取消').waitFor()
  await again.room.getByRole('button', { name: '预约直播' }).waitFor()
  expect(bookings(), 'who had booked it before a login keeps the booking').toEqual([1, 2, 2])
})

test('the countdown goes by the clock of the server', async () => {
  const page = await stage.web('LIVE/index.html#/?liveId=0', CHINESE)
  await page.clock.install({ time: Date.now() - 3 * 60 * 60_000 })
  // Only the part after the # changes here, which doesn't load the document again. The reload is
  // what starts the page's scripts under the clock set three hours back. A countdown by that clock
  // would be about three hours longer than the expected 23:5x.
  await page.goto(page.url().replace('liveId=0', `liveId=${UPCOMING}`))
  await page.reload()
  await page.getByText(/^倒计时：23:5/).waitFor()
})

test('an announcement runs over the picture, and is read in the details', async () => {
  const desk = stage.rooms.of(FILM)
  const page = await web(FILM)
  await expect.poll(desk.guests).toBe(1)
  desk.announce('早点券每人限领一张')
  const bar = page.getByRole('button', { name: '公告' })
  await bar.waitFor()
  await page.getByRole('button', { name: '关闭' }).first().click()
  await bar.waitFor({ state: 'detached' })

  // A new announcement has to bring back the bar, although the viewer closed it for the previous
  // one.
  desk.announce('早点券已经领完')
  await bar.click()
  const details = page.getByRole('dialog', { name: '直播详情' })
  await details.getByText('早点券已经领完').waitFor()
  desk.announce('又补了一百张早点券')
  await details.getByText('又补了一百张早点券').waitFor()
  await page.goBack()
  await details.waitFor({ state: 'hidden' })
  expect(await page.getByLabel('直播详情').first().getAttribute('aria-expanded')).toBe('false')
})

test('the keyboard lifts what is written, and the picture stays as it is', async () => {
  const page = await web(LIVE, { userAgent: `${ANDROID} MicroMessenger/8.0.49` })
  const field = page.getByRole('textbox')
  const picture = page.locator('.live-picture')
  await field.click()
  // Measured after the tap and before the shrink, so that only the smaller viewport, which plays
  // the part of the keyboard, can cause a difference.
  const before = await picture.boundingBox()
  await page.setViewportSize({ width: 375, height: 480 })
  await expect.poll(async () => (await field.boundingBox())!.y).toBeLessThan(480 - 40)
  await expect.poll(() => picture.boundingBox()).toEqual(before)
  await page.setViewportSize({ width: 375, height: 812 })
  await expect.poll(async () => (await field.boundingBox())!.y).toBeGreaterThan(700)
})

test('a mute holds for whom it is meant, until they or all may speak again', async () => {
  const desk = stage.rooms.of(LIVE)
  const { phone, room } = await inApp(LIVE, '林晓雨')
  const field = room.getByRole('textbox')
  await expect.poll(desk.guests).toBe(1)
  desk.muteAll()
  await room.getByPlaceholder('管理员已禁言').waitFor()
  desk.comment('<p>还在播吗</p>')
  await room.getByText('还在播吗').waitFor()
  expect(await field.isDisabled()).toBe(true)
  desk.muteAll(false)
  await expect.poll(() => field.isEnabled()).toBe(true)
  await phone.context().close()
})

test('who waits sees the live begin, whatever is said of its scenes, and end with recordings', async () => {
  const desk = stage.rooms.of(UPCOMING)
  const page = await web(UPCOMING)
  await page.getByText('直播时间').waitFor()
  await expect.poll(desk.guests).toBe(1)
  desk.start()
  await page.getByText('直播时间').waitFor({ state: 'detached' })
  desk.hideScene(1)
  const width = () =>
    page.$eval('.live-picture video', (video: HTMLVideoElement) => video.videoWidth)
  // videoWidth stays 0 until the metadata of the video has loaded, so a positive width shows that
  // there really is a picture.
  await expect.poll(width).toBeGreaterThan(0)
  expect(await page.getByText('马上回来').count()).toBe(0)

  desk.end('招聘会全程')
  await page.getByText('回放', { exact: true }).waitFor()
  await page.getByLabel('播放进度').waitFor()
})

test('another recording is chosen while the controls are there', async () => {
  const page = await web(REVIEW)
  await page.getByRole('button', { name: '更多回放' }).click()
  await page.getByRole('dialog').getByText('第二摊：烤串').click()
  await page.getByLabel('播放进度').waitFor()
})
