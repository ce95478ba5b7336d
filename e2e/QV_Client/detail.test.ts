/*
 * Tests the detail pages for pictures, short films and audio in a plain browser. What they should
 * show is read from the same simulated archive that supplies the ids: `recordsOf` gives the
 * records of a channel, and `open` puts an id into the route. `callsOf` then tells which server
 * was asked and how often, while `trouble` makes an answer late or lets it fail. Playback is
 * checked on the media element itself, through its source and its current time.
 */
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import { contentsOf } from '../../mock/server/data/archive.ts'
import { mediaContentsOf } from '../../mock/server/data/mediaContents.ts'
import { drag } from '../gestures.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
/**
 * The playlist test uses the fourth record of its channel, so fewer than four would break it.
 */
const recordsOf = (channel: string) => contentsOf(site, channel, 5).map(({ record }) => record)

const open = (page: string, id: string, contentType = 0) =>
  stage.web(`QV_Client/index.html#/pages/news-detail/${page}?id=${id}&contentType=${contentType}`)

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

test('each picture of a set has its number and its words', async () => {
  const [set] = recordsOf('tuji')
  const page = await open('picture', set!.id)
  const count = page.locator('.album-count')
  // The words are the paragraph directly behind the count.
  const words = page.locator('.album-count + p')
  expect(await count.innerText()).toBe(`1/${set!.data.pics}`)
  const first = await words.innerText()
  // A trial click only waits until the element is visible, at rest and not covered, and doesn't
  // click.
  await page.locator('.album-pictures').click({ trial: true }) // it takes touches from now on
  // The finger moves from 330 to 60, thus to the left, which brings the next picture: `1/…`
  // becomes `2/…`.
  await drag(page.locator('body'), { from: { x: 330, y: 300 }, across: -270 })
  await expect.poll(() => count.innerText()).toBe(`2/${set!.data.pics}`)
  expect(await words.innerText()).not.toBe(first)
})

test('a film comes from the server of its kind, and a tap stops it and lets it go on', async () => {
  const clip = recordsOf('xiaoshipin')[0]!
  const snapshot = mediaContentsOf(site).find(({ contentType }) => contentType === 13)!
  for (const [id, contentType, path] of [
    [clip.id, 4, '/contentapi/api/content/getContentDetail'],
    [snapshot.id, 13, '/mpapi/api/mp/content/getContentDetailV2'],
  ] as const) {
    const page = await open('short-video', id, contentType)
    // State 4 means that enough is loaded to play on. Until there is a video, the expression is
    // undefined, and the wait continues.
    await page.waitForFunction(() => document.querySelector('video')?.readyState === 4)
    // Whether it starts by itself is up to the browser.
    const plays = await page.$eval('video', (film: HTMLVideoElement) => !film.paused)
    // The label says what a tap will do. A film that already plays is stopped and started, and one
    // at rest is started first, so both ways end with it playing.
    for (const offered of plays ? ['暂停', '播放'] : ['播放', '暂停', '播放']) {
      await page.getByLabel(offered, { exact: true }).click()
    }
    await page.getByLabel('暂停').waitFor()
    await expect
      .poll(() => page.$eval('video', (film: HTMLVideoElement) => film.currentTime))
      .toBeGreaterThan(0)
    const { query, form } = callsOf(path).at(-1)!
    // The two servers needn't get the id in the same place, so it may be in the query or in the
    // form.
    expect([query.id, form.contentId]).toContain(id)
  }
})

test('a listener goes through the playlist, and one audio plays', async () => {
  const [first, , third, fourth] = recordsOf('tingwen')
  const page = await open('audio', first!.id)
  const title = page.locator('.audio-title')
  const source = () => page.$eval('audio', (audio: HTMLAudioElement) => audio.src)
  await expect.poll(source).toContain(first!.id)

  // The answer for the second comes after that for the third.
  stage.centre.trouble([{ path: '/getContentDetail', kind: 'late', ms: 1500, times: 1 }])
  await page.getByLabel('下一条').click()
  await page.getByLabel('下一条').click()
  await page.getByLabel('暂停').waitFor()
  expect(await source()).toContain(third!.id)
  // Longer than the delay of 1500 ms, so the late answer is in by now, and it must not replace the
  // title of the third audio.
  await page.waitForTimeout(2000)
  expect(await title.innerText()).toBe(third!.data.title)

  await page.getByText('列表').click()
  await page.locator('.playlist').getByText(fourth!.data.title, { exact: true }).click()
  await page.locator('.playlist').waitFor({ state: 'hidden' })
  await expect.poll(source).toContain(fourth!.id)

  const slider = page.getByLabel('播放进度')
  await slider.fill('80')
  // The duration is in milliseconds. With 61500, for example, the length is 61 seconds, and 80
  // percent of it, rounded down, is 48.
  const length = Math.floor(fourth!.data.duration! / 1000)
  const place = () => page.$eval('audio', (audio: HTMLAudioElement) => audio.currentTime)
  expect(await place()).toBeGreaterThanOrEqual(Math.floor(length * 0.8))
  await expect.poll(() => page.getByLabel('播放', { exact: true }).count()).toBe(1) // it has ended
  const text = page.locator('.seek-bar time')
  // At the end, the elapsed time has to equal the total, and the player must not move on to
  // another audio.
  expect(await text.first().innerText()).toBe(await text.last().innerText())
  expect(await source()).toContain(fourth!.id)
})

test('a double tap praises once, and the next one takes it back', async () => {
  const page = await open('audio', recordsOf('tingwen')[0]!.id)
  const praise = page.locator('.audio-actions [aria-pressed]')
  // A text that isn't a number counts as 0.
  const count = async () => Number(await praise.innerText()) || 0
  const before = await count()
  // Both taps together may add one to the count and send one request.
  await praise.dblclick()
  await expect.poll(count).toBe(before + 1)
  await expect.poll(() => callsOf('/addPraise').length).toBe(1)
  await page.waitForTimeout(300) // sooner it would belong to the double tap
  await praise.click()
  await expect.poll(count).toBe(before)
  await expect.poll(() => callsOf('/delPraise')).toHaveLength(1)
})

test('who has no playlist gets another one with the play button', async () => {
  // Only the first request for the playlist fails, so the one that follows the tap on the play
  // button succeeds.
  stage.centre.trouble([{ path: '/getAudioListBySort', kind: 'fail', times: 1 }])
  const page = await open('audio', recordsOf('tingwen')[0]!.id)
  await page.getByLabel('播放', { exact: true }).click()
  await page.getByLabel('暂停').waitFor()
})
