/*
 * Opens the detail pages of albums, short videos and recordings in a browser and compares them
 * with the records of the mock server. `recordsOf` supplies the ids and the expected texts, and
 * `openDetailPage` turns an id into an address. Playback is checked on the `video` and `audio`
 * elements themselves as well as on the buttons. Faults of the server bring responses out of order
 * or make the playlist fail.
 */
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import { contentsOfChannel } from '../../mock/server/data/channelContents.ts'
import { mediaContentsOf } from '../../mock/server/data/mediaContents.ts'
import { drag } from '../gestures.ts'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

const site = editions.find(({ subdomain }) => subdomain === 'medran')!
/**
 * The audio test relies on the order of these records: the playlist must follow it, and needs at
 * least four recordings.
 */
const recordsOf = (channel: string) =>
  contentsOfChannel(site, channel, 5).map(({ record }) => record)

const openDetailPage = (pageName: string, id: string, contentType = 0) =>
  e2e.openWebPage(
    `QV_Client/index.html#/pages/news-detail/${pageName}?id=${id}&contentType=${contentType}`,
  )

const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))

test('each image of an album has its own number and caption', async () => {
  const [album] = recordsOf('tuji')
  const page = await openDetailPage('picture', album!.id)
  const number = page.locator('.album-count')
  // The caption is the paragraph directly after the number.
  const caption = page.locator('.album-count + p')
  expect(await number.innerText()).toBe(`1/${album!.data.pics}`)
  const firstCaption = await caption.innerText()
  await page.locator('.album-pictures').click({ trial: true }) // waits until it can be swiped
  // Moves from x = 330 to x = 60, a swipe to the left that brings the next image.
  await drag(page.locator('body'), { from: { x: 330, y: 300 }, across: -270 })
  await expect.poll(() => number.innerText()).toBe(`2/${album!.data.pics}`)
  // Read once, right after the number has changed, so both must change together.
  expect(await caption.innerText()).not.toBe(firstCaption)
})

test('a guest pauses and resumes a short video, from the newsroom or from a media account', async () => {
  const newsVideo = recordsOf('xiaoshipin')[0]!
  const accountVideo = mediaContentsOf(site).find(({ contentType }) => contentType === 13)!
  // The content type decides which service is asked: 4 leads to the first path, 13 to the second.
  for (const [id, contentType, path] of [
    [newsVideo.id, 4, '/contentapi/api/content/getContentDetail'],
    [accountVideo.id, 13, '/mpapi/api/mp/content/getContentDetailV2'],
  ] as const) {
    const page = await openDetailPage('short-video', id, contentType)
    // State 4 means that enough data has arrived to play. Before that, `paused` would say little
    // about whether the video starts by itself.
    await page.waitForFunction(() => document.querySelector('video')?.readyState === 4)
    // The video is already playing, unless the browser has refused to start it automatically.
    const isPlaying = await page.$eval('video', (video: HTMLVideoElement) => !video.paused)
    // The label names what a tap will do, so `暂停` is shown during playback. Both sequences end
    // with `播放` and leave the video playing.
    for (const label of isPlaying ? ['暂停', '播放'] : ['播放', '暂停', '播放']) {
      await page.getByLabel(label, { exact: true }).click()
    }
    await page.getByLabel('暂停').waitFor()
    await expect
      .poll(() => page.$eval('video', (video: HTMLVideoElement) => video.currentTime))
      .toBeGreaterThan(0)
    // The id may be in the query or in the form, so the check accepts either.
    const { query, form } = requestsTo(path).at(-1)!
    expect([query.id, form.contentId]).toContain(id)
  }
})

test('a listener skips through the playlist, picks a recording and jumps to a later position', async () => {
  const [first, , third, fourth] = recordsOf('tingwen')
  const page = await openDetailPage('audio', first!.id)
  const title = page.locator('.audio-title')
  const getSource = () => page.$eval('audio', (audio: HTMLAudioElement) => audio.src)
  await expect.poll(getSource).toContain(first!.id)

  // Delays the response for the second recording until after the response for the third.
  e2e.server.setFaults([{ path: '/getContentDetail', kind: 'late', ms: 1500, times: 1 }])
  await page.getByLabel('下一条').click()
  await page.getByLabel('下一条').click()
  await page.getByLabel('暂停').waitFor()
  expect(await getSource()).toContain(third!.id)
  // Longer than the delay of 1500 ms, so the late response has arrived by now. It must not replace
  // the title of the third recording.
  await page.waitForTimeout(2000)
  expect(await title.innerText()).toBe(third!.data.title)

  await page.getByText('列表').click()
  await page.locator('.playlist').getByText(fourth!.data.title, { exact: true }).click()
  // The open playlist would cover the controls that are used next.
  await page.locator('.playlist').waitFor({ state: 'hidden' })
  await expect.poll(getSource).toContain(fourth!.id)

  const slider = page.getByLabel('播放进度')
  await slider.fill('80')
  // The data has milliseconds and the player seconds. For 12500 ms, this gives 12 s, and 80 % of
  // it is 9.6, so the position must be at least 9.
  const duration = Math.floor(fourth!.data.duration! / 1000)
  const getCurrentTime = () => page.$eval('audio', (audio: HTMLAudioElement) => audio.currentTime)
  expect(await getCurrentTime()).toBeGreaterThanOrEqual(Math.floor(duration * 0.8))
  await expect.poll(() => page.getByLabel('播放', { exact: true }).count()).toBe(1) // the recording has ended
  const shownTimes = page.locator('.seek-bar time')
  // At the end, the position and the total length must read the same.
  expect(await shownTimes.first().innerText()).toBe(await shownTimes.last().innerText())
  // The player must stay on the recording that has ended and not go on to the next.
  expect(await getSource()).toContain(fourth!.id)
})

test('a double tap likes a recording once, and another tap removes the like', async () => {
  const page = await openDetailPage('audio', recordsOf('tingwen')[0]!.id)
  const likeButton = page.locator('.audio-actions [aria-pressed]')
  // Text that isn't a number becomes NaN and then 0, so a button without a count is read as zero
  // likes.
  const getLikeCount = async () => Number(await likeButton.innerText()) || 0
  const countBefore = await getLikeCount()
  await likeButton.dblclick()
  await expect.poll(getLikeCount).toBe(countBefore + 1)
  // The screen could look right after a like and a removal that were both sent, so the requests
  // are counted too.
  await expect.poll(() => requestsTo('/addPraise').length).toBe(1)
  await page.waitForTimeout(300) // the button ignores a second tap within 300 ms
  await likeButton.click()
  await expect.poll(getLikeCount).toBe(countBefore)
  await expect.poll(() => requestsTo('/delPraise')).toHaveLength(1)
})

test('the play button still works if the playlist failed to load', async () => {
  // Set before the page opens, so that it hits the page's own request for the playlist.
  e2e.server.setFaults([{ path: '/getAudioListBySort', kind: 'fail', times: 1 }])
  const page = await openDetailPage('audio', recordsOf('tingwen')[0]!.id)
  // Without `exact`, the label `播放进度` of the slider would match as well.
  await page.getByLabel('播放', { exact: true }).click()
  await page.getByLabel('暂停').waitFor()
})
