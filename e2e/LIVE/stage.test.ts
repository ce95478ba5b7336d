/*
 * Follows viewers through whole visits to live rooms: before the start, during the stream, after
 * the end and behind a password. A test opens a room in a browser or in the phone page, and
 * changes it through the desk that `stage.rooms.of` returns. Where live messages matter, it first
 * polls until the desk counts one guest, so that the page is connected when they are sent. `play`
 * and `choose` deal with controls that come and go, and `isPlaying` reads the state from the video
 * element itself.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()
/**
 * Names and ids are paired by position, so a change to one list needs the same change in the
 * other: `GREAT` is 4043, `BROKEN` is 4017.
 */
const [GREAT, UPCOMING, TRAILED, REVIEW, LOCKED, BROKEN] = [4043, 4003, 4004, 4006, 4009, 4017]
const [UPRIGHT, HALTED] = [4001, 4015]

/**
 * In pixels from the top left corner of the element that is clicked.
 */
const CORNER = { x: 60, y: 60 }

const open = (liveId: number, userAgent?: string) =>
  stage.web(`LIVE/index.html#/pages/index/index?liveId=${liveId}`, { locale: 'zh-CN', userAgent })

/**
 * `paused` turns false as soon as playback is requested, even if the video is still buffering.
 */
const isPlaying = (page: Page) =>
  page.$eval('.live-picture video', (video: HTMLVideoElement) => !video.paused)

/** Browsers leave the first play to a tap, as long as there was none. */
const play = (page: Page) =>
  expect
    .poll(async () => {
      // `exact` is needed because names match by substring otherwise, and 播放 is also part of 播放语音.
      const button = page.getByRole('button', { name: '播放', exact: true }).first()
      // The button can vanish between the check and the click. Such a click gives up after 500 ms,
      // its error is dropped, and the next round looks again.
      if (await button.isVisible()) await button.click({ timeout: 500 }).catch(() => {})
      return isPlaying(page)
    })
    .toBe(true)

/** What is offered on the picture fades while that plays, until a tap. */
async function choose(page: Pick<Page, 'getByRole' | 'locator'>, name: string) {
  const button = page.getByRole('button', { name })
  await expect
    .poll(async () => {
      // Taps the picture only while the button is out of sight, and leaves it alone once the
      // button is there.
      if (!(await button.isVisible()))
        await page.locator('.live-picture').click({ position: CORNER })
      return button.isVisible()
    })
    .toBe(true)
  // Outside the poll, so that repeated rounds can't press the button twice.
  await button.click()
}

test('who came early sees the live begin, pause, go on and end with its recording', async () => {
  const desk = stage.rooms.of(UPCOMING)
  const page = await open(UPCOMING)
  await page.getByText('预告', { exact: true }).waitFor()
  await page.getByText('直播时间').waitFor()
  await expect.poll(desk.guests).toBe(1)

  desk.start(4) // the picture comes later than the message
  await page.getByText('直播时间').waitFor({ state: 'detached' })
  await play(page)
  desk.pause()
  await page.getByText('直播暂停').waitFor()
  expect(await isPlaying(page)).toBe(false)
  desk.resume()
  // No `play` here: after a pause by the producer the picture has to go on without a tap.
  await expect.poll(() => isPlaying(page)).toBe(true)

  // With a title the end leaves a recording, so the page shows 回放 and a progress bar.
  desk.end('稻田音乐会全程')
  await page.getByText('回放', { exact: true }).waitFor()
  await page.getByLabel('播放进度').waitFor()
})

test('a live that began while the line was lost is seen, too', async () => {
  const desk = stage.rooms.of(TRAILED)
  const page = await open(TRAILED)
  await page.getByText('直播时间').waitFor()
  await expect.poll(desk.guests).toBe(1)
  // Comes before `drop`, or the page could reconnect in time to hear of the start.
  stage.rooms.trouble('refuse')
  desk.drop()
  desk.start()
  // Half a second in which the start could still get through. The start time must remain on the
  // page, which shows that the viewer really missed the message.
  await page.waitForTimeout(500)
  await page.getByText('直播时间').waitFor()
  // Without an argument this ends the trouble. The page has to catch up by itself, since the desk
  // doesn't send the start again.
  stage.rooms.trouble()
  await page.getByText('直播时间').waitFor({ state: 'detached' })
  await play(page)
})

test('whoever missed the end with the line reads what the live came to', async () => {
  const desk = stage.rooms.of(HALTED)
  const page = await open(HALTED)
  await page.getByText('直播暂停').waitFor()
  await expect.poll(desk.guests).toBe(1)
  stage.rooms.trouble('refuse')
  desk.drop()
  // Changed while nobody is connected, so the page can know 6377 only from what it loads after the
  // line is back.
  desk.setPraises(6377)
  desk.end()
  stage.rooms.trouble()
  await page.getByText('直播已结束').waitFor()
  await page.getByText('6377').first().waitFor()
})

test('in WeChat one tap starts the picture, and only the viewer stops it', async () => {
  const desk = stage.rooms.of(GREAT)
  // `MicroMessenger` is how the browser inside WeChat identifies itself.
  const page = await open(GREAT, 'Mozilla/5.0 (Linux; Android 14) Mobile MicroMessenger/8.0.49')
  const source = () => page.$eval('.live-picture video', (video: HTMLVideoElement) => video.src)
  const isOn = () => expect.poll(() => isPlaying(page)).toBe(true)
  const row = (name: string) => page.getByRole('dialog').getByRole('button', { name })
  await expect.poll(desk.guests).toBe(1)
  // Proves that nothing starts by itself. A check right after loading would also pass if the video
  // started a moment later.
  await page.waitForTimeout(1000)
  expect(await isPlaying(page)).toBe(false)
  await play(page)
  await choose(page, '更多回放')
  await row('客运员老赵的一天').click()
  await page.getByLabel('播放进度').waitFor()
  // From the first tap on, `isOn` is used instead of `play`: another source must start without a
  // further tap.
  await isOn()
  await choose(page, '更多回放')
  await row('正在直播').click()
  await page.getByLabel('播放进度').waitFor({ state: 'detached' })
  await isOn()

  await choose(page, '暂停')
  // Read before the delay is set, as the change of source is the sign that the message has
  // arrived.
  const before = await source()
  desk.setDelay(true)
  await expect.poll(source).not.toBe(before)
  // Time in which the new source could start by mistake. The viewer paused the old one, so this
  // one must stay paused too.
  await page.waitForTimeout(1500)
  expect(await isPlaying(page)).toBe(false)
  await play(page)
  desk.setDelay(false)
  await isOn()
})

test('a picture that the producer lets go on waits for the voice that is heard', async () => {
  const desk = stage.rooms.of(UPRIGHT)
  const page = await open(UPRIGHT)
  // An AMR file is a short header followed by frames of 20 ms. A frame that begins with `<` has 32
  // bytes, so 200 frames last 200 × 20 ms = 4 s.
  const voice = Buffer.concat([Buffer.from('#!AMR\n'), Buffer.alloc(32 * 200, '<')]) // four seconds
  // Answers the request within the test. The header permits the page to read a file from another
  // origin.
  await page.route('**/voice.amr', (route) =>
    route.fulfill({ body: voice, headers: { 'access-control-allow-origin': '*' } }),
  )
  await expect.poll(desk.guests).toBe(1)
  desk.comment({
    content: '',
    resourceType: 2,
    resourceLength: 4,
    resourceUrl: 'https://stream.velmor.example/voice.amr',
  })
  await play(page)
  await page.getByRole('button', { name: '播放语音' }).last().click()
  await expect.poll(() => isPlaying(page)).toBe(false)
  desk.pause()
  await page.getByText('直播暂停').waitFor()
  desk.resume()
  // Waits until the resume has reached the page. Otherwise the next check would only see the
  // producer's pause.
  await page.getByText('直播暂停').waitFor({ state: 'detached' })
  const stop = page.getByRole('button', { name: '停止语音' })
  // Compared as a pair: the voice can still be stopped, and the picture is still paused although
  // the producer let it go on.
  expect([await stop.count(), await isPlaying(page)]).toEqual([1, false])
  await stop.click()
  await expect.poll(() => isPlaying(page)).toBe(true)
})

test("in the app the picture takes the whole screen until the phone's back", async () => {
  const link = `MediaConvergenceVelmor-LIVE#/?liveId=${GREAT}`
  const phone = await stage.phone(`?open=${encodeURIComponent(link)}`, { locale: 'zh-CN' })
  const room = phone.frameLocator('.screen:last-child iframe')
  const picture = room.locator('.live-picture')
  // `boundingBox` gives null for an invisible element, which counts as height 0 and so as not
  // whole.
  const isWhole = async () => ((await picture.boundingBox())?.height ?? 0) > 700
  await choose(room, '全屏')
  await expect.poll(isWhole).toBe(true)

  stage.rooms.of(GREAT).comment('<p>欢迎回家</p>')
  await room.locator('.flying-comments').getByText('欢迎回家').waitFor()
  await phone.evaluate(() => history.back())
  await expect.poll(isWhole).toBe(false)
})

test('viewers stay with the venue that they chose until it is hidden', async () => {
  const desk = stage.rooms.of(GREAT)
  const page = await open(GREAT)
  const venue = (name: string) => page.getByRole('dialog').getByRole('button', { name })
  await choose(page, '分会场')
  await venue('城东服务区').click()
  await expect.poll(desk.guests).toBe(1)

  // `reverse` works in place, so the copy keeps the desk's own list as it is. The chosen venue is
  // now at another position, and a page that remembered only the position would show the wrong
  // one.
  desk.setScenes([...desk.room.scenes].reverse())
  await play(page)
  await choose(page, '分会场')
  expect(await venue('城东服务区').getAttribute('aria-current')).toBe('true')
  await page.keyboard.press('Escape')

  desk.hideScene(2)
  await page.getByText('精彩内容 马上回来～').waitFor()
  await choose(page, '分会场')
  await venue('主会场').click()
  await page.getByText('精彩内容 马上回来～').waitFor({ state: 'detached' })
})

test('nothing of a closed room is seen or loaded before its password', async () => {
  const desk = stage.rooms.of(LOCKED)
  // The list of calls keeps growing, so only those after this point belong to this visit.
  const before = stage.centre.calls.length
  const page = await open(LOCKED)
  await expect.poll(desk.guests).toBe(1)
  desk.pause()
  desk.resume()
  desk.end('培训录像')
  // `attached` is enough, as the label needs to be in the page but not visible.
  await page.getByText('回放', { exact: true }).waitFor({ state: 'attached' })
  await page.waitForTimeout(500)
  expect(await page.getByRole('tab').count()).toBe(0)
  // `src` is an empty string as long as no source has been set.
  expect(await page.$eval('.live-picture video', (video: HTMLVideoElement) => video.src)).toBe('')
  const asked = stage.centre.calls.slice(before).map(({ path }) => path)
  expect(asked.filter((path) => /\.(ts|m3u8|mp4)/.test(path))).toEqual([])
})

test("another recording is chosen from the drawer, which the phone's back closes", async () => {
  const page = await open(REVIEW)
  await choose(page, '更多回放')
  const second = page.getByRole('dialog').getByRole('listitem').nth(1).getByRole('button')
  await second.waitFor()
  // The back step has to close the drawer and stay in the room, where the test goes on.
  await page.goBack()
  await second.waitFor({ state: 'hidden' })
  const source = () => page.$eval('.live-picture video', (video: HTMLVideoElement) => video.src)
  const first = await source()
  await choose(page, '更多回放')
  await second.click()
  await expect.poll(source).not.toBe(first)
  await play(page)
})

test('a stream that never comes is asked for ten times, and then at a tap', async () => {
  const page = await open(BROKEN)
  const retry = page.getByLabel('重试')
  await retry.waitFor()
  await page.getByText('播放失败，请稍后重试').waitFor()
  // Moves the start of the stream to one minute ago, so that the tap on 重试 finds a picture.
  stage.rooms.of(BROKEN).room.streamsFrom = Date.now() - 60_000
  await retry.click()
  await play(page)
})
