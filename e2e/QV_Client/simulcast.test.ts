/*
 * Plays videos of a news programme in the mock phone and checks which of them runs, what is shared
 * and what is saved. The tests open a route as a new window and read the state of its video
 * elements. Calls recorded by the phone supply the link or the saved position, with which the test
 * then opens the page a second time. So playing or sharing must come first, and the check of the
 * link or position after it.
 */
import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

/**
 * The inner `address` is a parameter because the function runs in the browser, where variables of
 * the test don't exist. The result is the frame itself, which stays bound to this window when
 * others open.
 */
async function open(page: Page, route: string) {
  const address = `MediaConvergenceVelmor-QV_Client#/pages/${route}`
  await page.evaluate((address) => phone.open(address), address)
  const window = await page.waitForSelector('.screen:last-child iframe')
  return (await window.contentFrame())!
}

/** Places of the videos that play: never more than one. */
const playing = (app: Frame) =>
  app
    .locator('video')
    .evaluateAll((all) =>
      (all as HTMLVideoElement[]).flatMap(({ paused }, index) => (paused ? [] : index)),
    )

const callsOf = (page: Page, action: string) =>
  page.evaluate(
    (action) =>
      phone.calls
        .filter((call) => call.action === action)
        .map(({ parameters }) => parameters as Record<string, string>),
    action,
  )

test('the evening news begin by themselves, and a report of them opens from its link', async () => {
  const page = await stage.phone()
  // Comes before the app opens, so that its countdown runs on the simulated clock.
  await page.clock.install()
  const app = await open(page, 'lian-bo/index?hideTopView=1&showstatusbar=0')
  await app.getByText('距开播还剩 00:01').waitFor()
  await app.getByRole('tab').first().click() // before a tap no browser lets a page make a sound

  // Jumps 65 seconds, past the start that the countdown announced, without really waiting.
  await page.clock.fastForward(65_000)
  await expect.poll(() => playing(app)).toEqual([0])
  await app.getByRole('tab').nth(1).click()
  await app.locator('.simulcast-tab').nth(1).locator('.player-begin').click()
  // The second video has begun and the first no longer plays, as the list holds a single place.
  await expect.poll(() => playing(app)).toEqual([1])

  await app.locator('.simulcast-row').last().click()
  // Only the title of the chosen report has a `style` attribute, which tells it from the others.
  const title = await app.locator('.fragments h3[style]').innerText()
  await expect.poll(() => playing(app)).toEqual([2])
  await app.getByRole('button', { name: '分享' }).last().click()
  // An array must match in length too, so this also proves that the tap shared once.
  await expect.poll(() => callsOf(page, 'showShareMenu')).toMatchObject([{ title }])
  const [{ link }] = (await callsOf(page, 'showShareMenu')) as [{ link: string }]

  // `stage.web` takes the part after `/h5/`: from `/h5/a#/b` it gets `a#/b`.
  const browser = await stage.web(link.split('/h5/')[1]!)
  await browser.locator('.fragments h3[style]').getByText(title).waitFor()
  expect(await browser.getByRole('button', { name: '返回' }).count()).toBe(0)
})

test('a day without the programme says so, and offers nothing to share', async () => {
  const page = await stage.phone()
  const app = await open(page, 'lian-bo/index?alias=weekly_talk&time=2020-02-03&hideTopView=1')
  await app.getByText('这一天没有节目').waitFor()
  expect(await app.getByRole('button', { name: '分享' }).count()).toBe(0)
})

test('a recording goes on where the history has it, and tells the host before its window closes', async () => {
  const page = await stage.phone()
  const days = await open(page, 'lian-bo/index?alias=weekly_talk&hideTopView=1')
  await days.locator('.simulcast-row').first().waitFor()
  await days.locator('.player-begin').click()
  // Gives the first entry of the latest saved data, or `undefined` if nothing has been saved yet.
  const lastSaved = async () => {
    const { data } = (await callsOf(page, 'saveDataByApp')).at(-1) ?? {}
    return data && JSON.parse(data)[0]
  }
  const place = (app: Frame) =>
    app.locator('video').evaluate((film: HTMLVideoElement) => film.currentTime)
  // Playing beyond 3 seconds leaves room for a saved position that lags a little but still exceeds
  // 1.
  await expect.poll(() => place(days)).toBeGreaterThan(3)
  await days.getByRole('button', { name: '返回' }).click()
  // One screen left means that the window has closed. Data read after this was sent by a page that
  // is already gone.
  await expect.poll(() => page.locator('.screen').count()).toBe(1)
  const { targetUrl, currentSecond } = await lastSaved()
  expect(currentSecond).toBeGreaterThan(1)

  // `slice(7)` cuts off `/pages/`, which `open` puts in front again. The `&` relies on the saved
  // address already having a query.
  const again = await open(page, `${targetUrl.slice(7)}&startSecond=${currentSecond}`)
  await expect.poll(() => place(again)).toBeGreaterThanOrEqual(currentSecond)
})
