/*
 * Plays a live channel and a recording on one playground page and checks how they recover, share
 * playback and use the full screen. `openPlayers` brings the channel to the state playing, from
 * which the tests start. They read the state from the text beside a player's name, and check the
 * video elements themselves where the text alone would prove too little.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

async function openPlayers() {
  const page = await e2e.openWebPage('playground/index.html#/pages/players')
  // Browsers block the sound of pages that the user hasn't touched yet, so playback needs a tap.
  await page.getByText('频道 ready').waitFor()
  await page.getByRole('button', { name: '播放' }).first().click()
  await page.getByText('频道 playing').waitFor()
  return page
}

const tap = (page: Page, name: string) => page.getByText(name, { exact: true }).click()
const getPositions = (page: Page) =>
  page
    .locator('video')
    .evaluateAll((videos) => (videos as HTMLVideoElement[]).map((video) => video.currentTime))

test('a live channel recovers after the stream was interrupted for ten seconds', async () => {
  const page = await openPlayers()
  // Without `times`, the fault goes on until the list of faults is emptied below.
  e2e.server.setFaults([{ path: '/live/', kind: 'fail' }])
  await page.getByText('频道 stalled').waitFor()
  await page.waitForTimeout(10_000)
  e2e.server.setFaults([])
  await page.getByText('频道 playing').waitFor()
  const [previousPosition] = await getPositions(page)
  // The position has to advance by more than a second, since the state could say playing while the
  // picture stands still.
  await expect
    .poll(async () => (await getPositions(page))[0])
    .toBeGreaterThan(previousPosition! + 1)
}, 60_000)

test('a video plays in full screen, and going back returns to the page', async () => {
  const page = await openPlayers()
  await page.getByRole('button', { name: '全屏' }).first().click()
  await expect.poll(() => page.evaluate(() => !!document.fullscreenElement)).toBe(true)
  await page.getByRole('button', { name: '退出全屏' }).click()
  await expect.poll(() => page.evaluate(() => !!document.fullscreenElement)).toBe(false)
  await page.getByRole('button', { name: '全屏' }).first().click()
  await page.getByRole('button', { name: '退出全屏' }).waitFor()
  // The second time, full screen ends by going back. The channel must still be there, so the step
  // may not leave the page.
  await page.goBack()
  await expect.poll(() => page.evaluate(() => !!document.fullscreenElement)).toBe(false)
  await page.getByText('频道 playing').waitFor()
})

test('only one of two players plays at a time, and both pause while another page covers them', async () => {
  const page = await openPlayers()
  await tap(page, '继续看录像')
  await page.getByText('录像 playing').waitFor()
  await page.getByText('频道 paused').waitFor()
  // The videos are in the order of the document: the channel first, then the recording.
  const [, position] = await getPositions(page)
  expect(position, 'starts at the given position').toBeGreaterThan(3)

  await tap(page, '打开列表')
  // Counts across the whole document, so it includes players on a covered page.
  const countPlaying = () =>
    page
      .locator('video')
      .evaluateAll(
        (videos) => (videos as HTMLVideoElement[]).filter((video) => !video.paused).length,
      )
  await expect.poll(countPlaying).toBe(0)
  await page.goBack()
  await page.getByText('录像 playing').waitFor()
  // Returning resumes just the recording, which was playing when the page was covered. The channel
  // had been paused earlier by the start of the recording.
  expect(await countPlaying(), 'the channel stays paused').toBe(1)
})
