/*
 * Tests the ways between mini-apps and how their pages look in different surroundings. In the
 * phone, opening another app changes which window is on top, so the tests look up the top window
 * again whenever they need it. The others check a page under the phone's own bar and a composed
 * page in a browser.
 */
import { expect, test } from 'vitest'
import { topWindow, useStage } from './setup.ts'

const stage = useStage()

test.each([
  ['志愿服务', 'zorUserCenter', '/pages/index/index', 'Dizuzavurere'],
  ['街坊社区', 'zorUserCenter', '/pages/index/index', 'Circle'],
  ['互动留言', 'Dizuzavurere', '/', 'Circle'],
])('who opened %s comes back', async (name, app, route, opened) => {
  const { page, app: from } = await stage.inPhone(app, route, { site: 'lurmos' })
  await from.getByText(name, { exact: true }).click()
  // The name of the app is part of the window's URL, which shows which app is on top.
  await expect.poll(async () => (await topWindow(page)).url()).toContain(opened)
  await (await topWindow(page)).getByRole('button', { name: '返回' }).click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain(app)
})

test('under the bar that the phone draws, television has its name and no second bar', async () => {
  const open = 'MediaConvergenceVelmor-QV_Client#/pages/rownel-tv/index?channelId=13&programId=602'
  // The link contains `#`, `?` and `&`. `URLSearchParams` encodes them, so that `programId` stays
  // part of `open`.
  const page = await stage.phone(`?${new URLSearchParams({ site: 'rownel', open })}`)
  await page.locator('.screen:last-child .bar').getByText('电视', { exact: true }).waitFor()
  const player = (await topWindow(page)).locator('.portal > *').first()
  // The distance is measured from the top of the frame, so a second bar above the player would
  // increase it.
  const top = await player.evaluate((element) => element.getBoundingClientRect().top)
  expect(top).toBeLessThan(20)
})

test('in a browser what the community has stands on a composed page, but is no link', async () => {
  const page = await stage.web('decoration_h5/index.html#/?code=community')
  const cards = page.locator('.circle-card, .ranked-topic')
  // `count()` does not wait. Without these two waits, the test would also pass on a page that has
  // no cards yet.
  await page.locator('.ranked-topic').first().waitFor()
  await page.locator('.circle-card').first().waitFor()
  expect(await cards.getByRole('link').count()).toBe(0)
})
