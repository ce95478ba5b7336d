/*
 * Follows links between mini-apps and checks how pages fit their surroundings. In the host app, a
 * linked app opens in a window of its own, so the tests wait for a window by app name, both on the
 * way there and back. The same content is also checked in a browser, where it must offer no links.
 */
import { expect, test } from 'vitest'
import { findTopWindow, useE2e } from './setup.ts'
import { waitForWindow } from './waitForWindow.ts'

const e2e = useE2e()

test.each([
  ['志愿服务', 'zorUserCenter', '/pages/index/index', 'Dizuzavurere'],
  ['街坊社区', 'zorUserCenter', '/pages/index/index', 'Circle'],
  ['互动留言', 'Dizuzavurere', '/', 'Circle'],
])(
  'a user opens %s, which is in another mini-app, and returns with the back button',
  async (linkText, app, route, openedApp) => {
    const { page, app: frame } = await e2e.openInPhone(app, route, { site: 'lurmos' })
    await frame.getByText(linkText, { exact: true }).click()
    const openedFrame = await waitForWindow(page, openedApp)
    await openedFrame.getByRole('button', { name: '返回' }).click()
    await waitForWindow(page, app)
  },
)

test('if the host app draws the title bar, the television page shows its name there and no title bar of its own', async () => {
  const link = 'MediaConvergenceVelmor-QV_Client#/pages/rownel-tv/index?channelId=13&programId=602'
  const page = await e2e.openPhone(`?${new URLSearchParams({ site: 'rownel', open: link })}`)
  await page.locator('.screen:last-child .bar').getByText('电视', { exact: true }).waitFor()
  const player = (await findTopWindow(page)).locator('.portal > *').first()
  const top = await player.evaluate((element) => element.getBoundingClientRect().top)
  // A title bar of the page's own would push the player further down than this.
  expect(top).toBeLessThan(20)
})

test('a browser shows circles and topics on a composed page, but not as links', async () => {
  const page = await e2e.openWebPage('decoration_h5/index.html#/?code=community')
  // Both kinds of card must be there before the count, because `count` does not wait and would be
  // 0 on an empty page.
  const cards = page.locator('.circle-card, .ranked-topic')
  await page.locator('.ranked-topic').first().waitFor()
  await page.locator('.circle-card').first().waitFor()
  expect(await cards.getByRole('link').count()).toBe(0)
})
