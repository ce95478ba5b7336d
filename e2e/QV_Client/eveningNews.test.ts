/*
 * Tests the pages for news programmes in the simulated phone, and shared links in a plain browser
 * too. `openInNewWindow` has the host app open a route and returns the frame of the new window.
 * `getPlayingVideos` tells which players run, and `getHostCalls` what the page asked of the host
 * app, such as sharing a title or saving a position. The tests take the link or the position from
 * there and open it again, so both ends of sharing and resuming are covered.
 */
import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { linkTo } from './pages.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

/**
 * `route` comes without the leading `/pages/`, which is added here.
 */
async function openInNewWindow(page: Page, route: string) {
  await page.evaluate((link) => phone.open(link), linkTo(`/pages/${route}`))
  return findTopWindow(page)
}

/** Returns the indexes of the videos that are playing. */
const getPlayingVideos = (app: Frame) =>
  app
    .locator('video')
    .evaluateAll((videos) =>
      (videos as HTMLVideoElement[]).flatMap(({ paused }, index) => (paused ? [] : index)),
    )

/** Returns the parameters of all calls to a method of the host app, such as `showShareMenu`. */
const getHostCalls = (page: Page, action: string) =>
  page.evaluate(
    (methodName) =>
      phone.calls
        .filter((call) => call.action === methodName)
        .map(({ parameters }) => parameters as Record<string, string>),
    action,
  )

test('the evening news start automatically, and a user shares a link to one report of the programme', async () => {
  const page = await e2e.openPhone()
  // The clock has to be replaced before the window opens, so that the page never sees the real
  // time.
  await page.clock.install()
  const app = await openInNewWindow(page, 'lian-bo/index?hideTopView=1&showstatusbar=0')
  await app.getByText('距开播还剩 00:01').waitFor()
  await app.getByRole('tab').first().click() // browsers play no sound before the first tap

  // The page has announced one minute, and five seconds more take it past the start.
  await page.clock.fastForward(65_000)
  await expect.poll(() => getPlayingVideos(app)).toEqual([0])
  await app.getByRole('tab').nth(1).click()
  await app.locator('.simulcast-tab').nth(1).locator('.player-start').click()
  await expect.poll(() => getPlayingVideos(app)).toEqual([1])

  await app.locator('.simulcast-row').last().click()
  // `innerText` fails if several elements match, so exactly one heading may have a `style`
  // attribute.
  const title = await app.locator('.fragments h3[style]').innerText()
  await expect.poll(() => getPlayingVideos(app)).toEqual([2])
  await app.getByRole('button', { name: '分享' }).last().click()
  await expect.poll(() => getHostCalls(page, 'showShareMenu')).toMatchObject([{ title }])
  const [{ link }] = (await getHostCalls(page, 'showShareMenu')) as [{ link: string }]

  // Only the part behind `/h5/` is used, since the test opens it on its own server.
  const browserPage = await e2e.openWebPage(link.split('/h5/')[1]!)
  await browserPage.locator('.fragments h3[style]').getByText(title).waitFor()
  // A plain browser has its own way back, so the page must not offer a button for it.
  expect(await browserPage.getByRole('button', { name: '返回' }).count()).toBe(0)

  // In the host app, the window of the link has no title bar, and so no other way back.
  const otherPhone = await e2e.openPhone(`?open=${encodeURIComponent(link)}`)
  const sharedWindow = await findTopWindow(otherPhone)
  await sharedWindow.locator('.fragments h3[style]').getByText(title).waitFor()
  await sharedWindow.getByRole('button', { name: '返回' }).click()
  await expect.poll(() => otherPhone.locator('.screen').count()).toBe(1)
})

test('a user who opens a day without a programme is told so, and sees no share button', async () => {
  const page = await e2e.openPhone()
  const app = await openInNewWindow(
    page,
    'lian-bo/index?alias=weekly_talk&time=2020-02-03&hideTopView=1',
  )
  await app.getByText('这一天没有节目').waitFor()
  // The message is on the page by now, so a missing button isn't just one that is still to come.
  expect(await app.getByRole('button', { name: '分享' }).count()).toBe(0)
})

test('a user closes a recording, and later resumes it at the same position', async () => {
  const page = await e2e.openPhone()
  const firstWindow = await openInNewWindow(page, 'lian-bo/index?alias=weekly_talk&hideTopView=1')
  await firstWindow.locator('.simulcast-row').first().waitFor()
  await firstWindow.locator('.player-start').click()
  const getCurrentTime = (app: Frame) =>
    app.locator('video').evaluate((video: HTMLVideoElement) => video.currentTime)
  await expect.poll(() => getCurrentTime(firstWindow)).toBeGreaterThan(3)
  await firstWindow.getByRole('button', { name: '返回' }).click()
  await expect.poll(() => page.locator('.screen').count()).toBe(1)
  // The last call counts, as the position may be saved several times. `data` is a JSON string with
  // an array, whose first entry is taken as this recording.
  const { data } = (await getHostCalls(page, 'saveDataByApp')).at(-1)!
  const [{ targetUrl, currentSecond }] = JSON.parse(data!)
  expect(currentSecond).toBeGreaterThan(1)

  // `openInNewWindow` adds `/pages/` again, so it is cut off: `/pages/lian-bo/index?…` becomes
  // `lian-bo/index?…`. The start position is appended with `&`, which relies on a query being
  // there already.
  const route = targetUrl.slice('/pages/'.length)
  const secondWindow = await openInNewWindow(page, `${route}&startSecond=${currentSecond}`)
  await expect.poll(() => getCurrentTime(secondWindow)).toBeGreaterThanOrEqual(currentSecond)
})

test('in the jastel edition, a user shares the news of an earlier day, and the link opens that day', async () => {
  const { page, app } = await e2e.openInPhone('QV_Client', '/pages/jastel-dianshi/index', {
    site: 'jastel',
  })
  const player = app.locator('.player-controls header')
  const days = app.locator('.date-selector button:enabled')
  // Disabled days don't count, so this is the fourth day that can be chosen.
  await days.nth(3).click()
  // The title is read only after the programme of the chosen day has loaded, or it might be
  // compared with the wrong one.
  await expect.poll(() => player.textContent()).toContain('全国联播')
  const title = await player.textContent()
  await app.getByRole('button', { name: '分享' }).click()
  const link = await page.locator('.card code').innerText()

  const browserPage = await e2e.openInBrowser(link)
  await expect.poll(() => browserPage.locator('.player-controls header').textContent()).toBe(title)
})
