/*
 * Tests the video of a live room: what it shows before, during and after the stream, when it
 * plays, and which controls a viewer has. The test acts as the producer through `getDesk` and as
 * the viewer through the page. Before it sends live messages it usually polls `countClients`, so
 * that the page is connected and can receive them. `startVideo` may tap the play button, so where
 * a video has to continue by itself the tests poll `isPlaying` instead. Sources are compared by
 * the `src` of the video element.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'
import {
  DEFAULT_ROOM,
  linkToRoom,
  LOCKED_ROOM,
  NO_VIDEO_ROOM,
  PAUSED_ROOM,
  PORTRAIT_ROOM,
  REPLAY_ROOM,
  TRAILER_ROOM,
  UPCOMING_ROOM,
} from './rooms.ts'

const e2e = useE2e()

/** A point on the video where there is no button. */
const VIDEO_CORNER = { x: 60, y: 60 }

const openInBrowser = (liveId: number, userAgent?: string) =>
  e2e.openWebPage(`LIVE/index.html#/pages/index/index?liveId=${liveId}`, {
    locale: 'zh-CN',
    userAgent,
  })

/**
 * Turns true once playback is requested, even while the video is still loading. It tells whether
 * the page wants to play, not whether a picture is visible.
 */
const isPlaying = (page: Page) =>
  page.$eval('.live-picture video', (video: HTMLVideoElement) => !video.paused)

/** Waits until the video plays. Taps the play button if the video doesn't start by itself. */
const startVideo = (page: Page) =>
  expect
    .poll(async () => {
      // Names match by substring unless `exact` is set, so 播放 would also find 播放语音 and 播放视频 on the
      // same page.
      const button = page.getByRole('button', { name: '播放', exact: true }).first()
      // The button may disappear after the check. The short timeout and the empty `catch` turn
      // that into another round instead of a failed test.
      if (await button.isVisible()) await button.click({ timeout: 500 }).catch(() => {})
      return isPlaying(page)
    })
    .toBe(true)

/** Taps a button on the video. A playing video hides its buttons, so this function taps the video first. */
async function tapVideoButton(page: Pick<Page, 'getByRole' | 'locator'>, name: string) {
  const button = page.getByRole('button', { name })
  await expect
    .poll(async () => {
      // Taps only if the button is hidden, because a tap isn't needed once it shows.
      if (!(await button.isVisible())) {
        await page.locator('.live-picture').click({ position: VIDEO_CORNER })
      }
      return button.isVisible()
    })
    .toBe(true)
  // Clicked once, after the poll, so that a slow reaction can't lead to a second click.
  await button.click()
}

test('a viewer who is early sees the live stream start, pause, resume and end, and then its replay', async () => {
  const desk = e2e.liveRooms.getDesk(UPCOMING_ROOM)
  const page = await openInBrowser(UPCOMING_ROOM)
  await page.getByText('预告', { exact: true }).waitFor()
  await page.getByText('直播时间').waitFor()
  await expect.poll(desk.countClients).toBe(1)

  // The page hears of the start before there is a video, so it has to keep trying until the stream
  // is there.
  desk.startStream(4) // the video becomes available 4 s after the message that the live stream has started
  await page.getByText('直播时间').waitFor({ state: 'detached' })
  await startVideo(page)
  desk.pauseVideo()
  await page.getByText('直播暂停').waitFor()
  expect(await isPlaying(page)).toBe(false)
  desk.resumeVideo()
  // Polls without a tap, because the viewer didn't pause the video and shouldn't have to start it
  // again.
  await expect.poll(() => isPlaying(page)).toBe(true)

  // The title belongs to a replay. Without one, the page says 直播已结束, as for `PAUSED_ROOM` below.
  desk.endStream('稻田音乐会全程')
  await page.getByText('回放', { exact: true }).waitFor()
  await page.getByLabel('播放进度').waitFor()
})

test('a viewer who was disconnected when the live stream started sees it after reconnecting', async () => {
  const desk = e2e.liveRooms.getDesk(TRAILER_ROOM)
  const page = await openInBrowser(TRAILER_ROOM)
  await page.getByText('直播时间').waitFor()
  await expect.poll(desk.countClients).toBe(1)
  // Refuses new connections before the old one is cut. In the other order the page could be back
  // before the stream starts.
  e2e.liveRooms.setSocketFault('refuse')
  desk.disconnectClients()
  desk.startStream()
  // Gives the message time to arrive in case the connection still works. The start time must still
  // be there afterwards.
  await page.waitForTimeout(500)
  await page.getByText('直播时间').waitFor()
  // Allows connections again. Nothing is sent from here on, so the page has to find out by itself
  // what it missed.
  e2e.liveRooms.setSocketFault()
  await page.getByText('直播时间').waitFor({ state: 'detached' })
  await startVideo(page)
})

test('a viewer who was disconnected when the live stream ended sees its final number of likes', async () => {
  const desk = e2e.liveRooms.getDesk(PAUSED_ROOM)
  const page = await openInBrowser(PAUSED_ROOM)
  await page.getByText('直播暂停').waitFor()
  await expect.poll(desk.countClients).toBe(1)
  e2e.liveRooms.setSocketFault('refuse')
  desk.disconnectClients()
  // Set while the viewer is disconnected. The number can't come from a live message, only from
  // what the page loads later.
  desk.setLikeCount(6377)
  desk.endStream()
  e2e.liveRooms.setSocketFault()
  await page.getByText('直播已结束').waitFor()
  await page.getByText('6377').first().waitFor()
})

test('in WeChat a viewer starts the video with a tap, and it keeps playing, or stays paused, when another video replaces it', async () => {
  const desk = e2e.liveRooms.getDesk(DEFAULT_ROOM)
  const page = await openInBrowser(
    DEFAULT_ROOM,
    'Mozilla/5.0 (Linux; Android 14) Mobile MicroMessenger/8.0.49',
  )
  const getSource = () => page.$eval('.live-picture video', (video: HTMLVideoElement) => video.src)
  const waitUntilPlaying = () => expect.poll(() => isPlaying(page)).toBe(true)
  const listItem = (name: string) => page.getByRole('dialog').getByRole('button', { name })
  await expect.poll(desk.countClients).toBe(1)
  // Absence needs time to prove: an earlier check would miss a video that starts by itself after a
  // moment.
  await page.waitForTimeout(1000)
  expect(await isPlaying(page)).toBe(false)
  await startVideo(page)
  await tapVideoButton(page, '更多回放')
  await listItem('客运员老赵的一天').click()
  await page.getByLabel('播放进度').waitFor()
  // After the first tap a replacement must play without another one, here for the replay and below
  // for the way back to the live stream.
  await waitUntilPlaying()
  await tapVideoButton(page, '更多回放')
  await listItem('正在直播').click()
  // Only the replay has a progress bar, so its removal shows that the live stream is back.
  await page.getByLabel('播放进度').waitFor({ state: 'detached' })
  await waitUntilPlaying()

  await tapVideoButton(page, '暂停')
  // Has to be read before the producer changes the delay, which gives the video another source.
  const sourceBefore = await getSource()
  desk.setSceneDelay(true)
  await expect.poll(getSource).not.toBe(sourceBefore)
  // Leaves the new source time to start wrongly. The viewer had paused, and the replacement has to
  // respect that.
  await page.waitForTimeout(1500)
  expect(await isPlaying(page)).toBe(false)
  await startVideo(page)
  desk.setSceneDelay(false)
  await waitUntilPlaying()
})

test('a live video that the producer resumes stays paused until the viewer has stopped a voice comment', async () => {
  const desk = e2e.liveRooms.getDesk(PORTRAIT_ROOM)
  const page = await openInBrowser(PORTRAIT_ROOM)
  // An AMR frame holds 20 ms, and one that starts with `<` is 32 bytes long. 200 frames make 6400
  // bytes, or 4 s, the same as `resourceLength` below.
  const fourSeconds = Buffer.alloc(32 * 200, '<')
  const recording = Buffer.concat([Buffer.from('#!AMR\n'), fourSeconds])
  // Serves the recording from the test. It comes from another origin than the page, so the header
  // has to allow access.
  await page.route('**/voice.amr', (route) =>
    route.fulfill({ body: recording, headers: { 'access-control-allow-origin': '*' } }),
  )
  await expect.poll(desk.countClients).toBe(1)
  desk.addComment({
    content: '',
    resourceType: 2,
    resourceLength: 4,
    resourceUrl: 'https://stream.velmor.example/voice.amr',
  })
  await startVideo(page)
  await page.getByRole('button', { name: '播放语音' }).last().click()
  await expect.poll(() => isPlaying(page)).toBe(false)
  desk.pauseVideo()
  await page.getByText('直播暂停').waitFor()
  desk.resumeVideo()
  // The notice disappears when the resume has arrived. Without this wait the video would still be
  // paused by the producer, and the next check would prove nothing.
  await page.getByText('直播暂停').waitFor({ state: 'detached' })
  const stopButton = page.getByRole('button', { name: '停止语音' })
  // One value for the voice and one for the video: the voice goes on, and the resume alone didn't
  // start the video over it.
  expect([await stopButton.count(), await isPlaying(page)]).toEqual([1, false])
  await stopButton.click()
  await expect.poll(() => isPlaying(page)).toBe(true)
})

test('the live video continues after a viewer has closed the video of a comment, or left the tab with that of a report', async () => {
  const desk = e2e.liveRooms.getDesk(DEFAULT_ROOM)
  const page = await openInBrowser(DEFAULT_ROOM)
  await expect.poll(desk.countClients).toBe(1)
  // The report is written first, because the comment below reuses the path of its video.
  const report = desk.writeReport('站台录像', { media: ['video'] })
  desk.addComment({ content: '', resourceType: 3, resourceUrl: report.resources[0]!.path })
  await startVideo(page)
  await page.getByRole('button', { name: '播放视频' }).last().click()
  await expect.poll(() => isPlaying(page)).toBe(false)
  // The video of the comment closes with a step back, and the viewer stays in the room.
  await page.goBack()
  await expect.poll(() => isPlaying(page)).toBe(true)

  await page.getByRole('tab', { name: '图文' }).click()
  await page.getByRole('button', { name: '播放视频' }).first().click()
  await expect.poll(() => isPlaying(page)).toBe(false)
  // Leaving the tab has to stop the report's video. It is not closed first, so the live video must
  // notice the change of tab.
  await page.getByRole('tab', { name: '聊天' }).click()
  await expect.poll(() => isPlaying(page)).toBe(true)
  // Removes the report from the shared room again.
  desk.deleteReport(report.id)
})

test('in the host app a viewer watches the video in full screen until they go back', async () => {
  const link = encodeURIComponent(linkToRoom(DEFAULT_ROOM))
  const phone = await e2e.openPhone(`?open=${link}`, { locale: 'zh-CN' })
  // The last screen is the one on top, so this finds the room even if there are other screens
  // below it.
  const room = phone.frameLocator('.screen:last-child iframe')
  const video = room.locator('.live-picture')
  // An invisible video has no box and counts as 0 px high. The limit of 700 px tells the full
  // screen from the normal size.
  const isFullScreen = async () => ((await video.boundingBox())?.height ?? 0) > 700
  await tapVideoButton(room, '全屏')
  await expect.poll(isFullScreen).toBe(true)

  e2e.liveRooms.getDesk(DEFAULT_ROOM).addComment('<p>欢迎回家</p>')
  await room.locator('.flying-comments').getByText('欢迎回家').waitFor()
  // Goes back in the phone page, not in the room's frame, as the phone's own back button concerns
  // the outer page.
  await phone.evaluate(() => history.back())
  await expect.poll(isFullScreen).toBe(false)
})

test('a viewer keeps seeing the scene that they selected, until the producer hides this scene', async () => {
  const desk = e2e.liveRooms.getDesk(DEFAULT_ROOM)
  const page = await openInBrowser(DEFAULT_ROOM)
  const sceneButton = (name: string) => page.getByRole('dialog').getByRole('button', { name })
  await tapVideoButton(page, '分会场')
  await sceneButton('城东服务区').click()
  await expect.poll(desk.countClients).toBe(1)

  // Copied first, because `reverse` would change the desk's own array. The order changes but not
  // the scenes, so the selection must follow the scene and not its position.
  desk.setScenes([...desk.room.scenes].reverse())
  await startVideo(page)
  await tapVideoButton(page, '分会场')
  expect(await sceneButton('城东服务区').getAttribute('aria-current')).toBe('true')
  // Closes the list, so that the video is free for the next tap.
  await page.keyboard.press('Escape')

  desk.hideScene(2)
  // The page doesn't switch to another scene by itself. The message stays until the viewer selects
  // one.
  await page.getByText('精彩内容 马上回来～').waitFor()
  await tapVideoButton(page, '分会场')
  await sceneButton('主会场').click()
  await page.getByText('精彩内容 马上回来～').waitFor({ state: 'detached' })
})

test('a room shows no tabs and loads no video before the viewer has entered its password', async () => {
  const desk = e2e.liveRooms.getDesk(LOCKED_ROOM)
  // Requests of earlier pages are in the same list, so the check below starts at this index.
  const countBefore = e2e.server.requests.length
  const page = await openInBrowser(LOCKED_ROOM)
  await expect.poll(desk.countClients).toBe(1)
  // Each of these messages would make an unlocked room do something with its video, and the last
  // one offers a replay to load.
  desk.pauseVideo()
  desk.resumeVideo()
  desk.endStream('培训录像')
  // Shows that the messages have arrived. The label may be hidden, so `attached` is all that can
  // be expected.
  await page.getByText('回放', { exact: true }).waitFor({ state: 'attached' })
  await page.waitForTimeout(500)
  expect(await page.getByRole('tab').count()).toBe(0)
  // An element without a source has an empty `src`, so this says that none was set.
  expect(await page.$eval('.live-picture video', (video: HTMLVideoElement) => video.src)).toBe('')
  const requestedPaths = e2e.server.requests.slice(countBefore).map(({ path }) => path)
  // Covers playlists, stream segments and recordings. Even a request that failed would be in the
  // list.
  expect(requestedPaths.filter((path) => /\.(ts|m3u8|mp4)/.test(path))).toEqual([])
})

test('a viewer closes the list of replays with the back button, opens it again and picks another one', async () => {
  const page = await openInBrowser(REPLAY_ROOM)
  await tapVideoButton(page, '更多回放')
  const secondReplay = page.getByRole('dialog').getByRole('listitem').nth(1).getByRole('button')
  await secondReplay.waitFor()
  await page.goBack()
  // The room itself must still be open, as the test goes on in the same page.
  await secondReplay.waitFor({ state: 'hidden' })
  const getSource = () => page.$eval('.live-picture video', (video: HTMLVideoElement) => video.src)
  const sourceBefore = await getSource()
  await tapVideoButton(page, '更多回放')
  await secondReplay.click()
  await expect.poll(getSource).not.toBe(sourceBefore)
  await startVideo(page)
})

test('after a live video failed to load, a viewer can retry with a tap', async () => {
  const page = await openInBrowser(NO_VIDEO_ROOM)
  const retryButton = page.getByLabel('重试')
  await retryButton.waitFor()
  await page.getByText('播放失败，请稍后重试').waitFor()
  // Dates the stream back by 60 s, so that it is available. Before this line a tap on 重试 would
  // find no video.
  e2e.liveRooms.getDesk(NO_VIDEO_ROOM).room.streamStartTime = Date.now() - 60_000
  await retryButton.click()
  await startVideo(page)
})
