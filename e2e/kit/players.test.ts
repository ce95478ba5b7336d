import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()

async function open() {
  const page = await stage.web('playground/index.html#/pages/players')
  // No browser lets a page that was just opened make a sound.
  await page.getByText('频道 ready').waitFor()
  await page.getByRole('button', { name: '播放' }).first().click()
  await page.getByText('频道 playing').waitFor()
  return page
}

const tap = (page: Page, name: string) => page.getByText(name, { exact: true }).click()
const places = (page: Page) =>
  page
    .locator('video')
    .evaluateAll((all) => (all as HTMLVideoElement[]).map((film) => film.currentTime))

test('a channel gets over a stream that stops for ten seconds', async () => {
  const page = await open()
  stage.centre.trouble([{ path: '/live/', kind: 'fail' }])
  await page.getByText('频道 stalled').waitFor()
  await page.waitForTimeout(10_000)
  stage.centre.trouble([])
  await page.getByText('频道 playing').waitFor()
  const [before] = await places(page)
  await expect.poll(async () => (await places(page))[0]).toBeGreaterThan(before! + 1)
}, 60_000)

test('a film takes the whole screen, and the way back leads to the page', async () => {
  const page = await open()
  await page.getByRole('button', { name: '全屏' }).first().click()
  await expect.poll(() => page.evaluate(() => !!document.fullscreenElement)).toBe(true)
  await page.getByRole('button', { name: '退出全屏' }).click()
  await expect.poll(() => page.evaluate(() => !!document.fullscreenElement)).toBe(false)
  await page.getByRole('button', { name: '全屏' }).first().click()
  await page.getByRole('button', { name: '退出全屏' }).waitFor()
  await page.goBack()
  await expect.poll(() => page.evaluate(() => !!document.fullscreenElement)).toBe(false)
  await page.getByText('频道 playing').waitFor()
})

test('one of two players is heard, and a page above them silences both', async () => {
  const page = await open()
  await tap(page, '继续看录像')
  await page.getByText('录像 playing').waitFor()
  await page.getByText('频道 paused').waitFor()
  const [, place] = await places(page)
  expect(place, 'it goes on where it was left').toBeGreaterThan(3)

  await tap(page, '打开列表')
  const heard = () =>
    page
      .locator('video')
      .evaluateAll((all) => (all as HTMLVideoElement[]).filter((film) => !film.paused).length)
  await expect.poll(heard).toBe(0)
  await page.goBack()
  await page.getByText('录像 playing').waitFor()
  expect(await heard(), 'what the viewer had left stays silent').toBe(1)
})
