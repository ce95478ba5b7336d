/*
 * Clicks entries of link grids and checks which address each one opens in the host app, WeChat,
 * Alipay and a plain browser. In the phone, `clickEntry` triggers a link and `getOpenedUrls` reads
 * the result from the log `phone.calls`, which keeps growing during a test, so the order of clicks
 * decides which record belongs to which link. A browser has no such log; there the test watches
 * pop-ups and the URL of the page itself. Several tests delay a response and then wait longer than
 * the delay, to prove that nothing opens afterwards.
 */
import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accountIdOf } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { findTopWindow, useE2e } from '../setup.ts'

const e2e = useE2e()

/**
 * Calls with other actions are left out, so they cannot shift the indexes and counts that the
 * tests rely on.
 */
const OPEN_ACTIONS = ['openWindow', 'navigateTo', 'switchTab']

/**
 * Returns the URLs that the page has opened, each after the called method, as in `openWindow innerModule:4`.
 */
async function getOpenedUrls(page: Page) {
  const calls = await page.evaluate(() =>
    (window as unknown as { phone: Phone }).phone.calls.map(({ action, parameters }) => {
      // Some calls may have no parameters or no URL; they get an empty string, which keeps
      // `decodeURIComponent` from turning `undefined` into text.
      const { url = '' } = (parameters ?? {}) as { url?: string }
      return { action, url }
    }),
  )
  // Decodes once, so `%3Fa%3D1` is compared as `?a=1`. A bare `%` would make this throw: the
  // expected `rate=100%` can only come from a URL that contains `100%25`.
  return calls
    .filter(({ action }) => OPEN_ACTIONS.includes(action!))
    .map(({ action, url }) => `${action} ${decodeURIComponent(url)}`)
}

/** Clicks the grid entry with this label, even if the entry is hidden or covered. */
const clickEntry = (app: Frame | Page, label: string) =>
  app.locator('.nav-cell', { hasText: new RegExp(`^\\s*${label}\\s*$`) }).dispatchEvent('click')

const CLIENT_ONLY = '请在客户端打开'

// Each row has an environment, the links that open there, and the links that show a message
// instead. The links are clicked in the order of their keys, and the patterns are matched against
// the log in the same order.
test.each<[string, Record<string, RegExp>, Record<string, string>]>([
  [
    'host',
    {
      带参数的网页: /^openWindow http.+\?a=1&b=2#\/route&userId=\w+$/,
      已带读者: /\?userId=someone$/,
      客户端模块: /^openWindow innerModule:4$/,
      社区窗口: /^openWindow MediaConvergenceVelmor-Circle#/,
    },
    {},
  ],
  [
    'weChat',
    {
      带参数的网页: /^navigateTo \/pages\/webViewDetail\/index\?url=http.+#\/route&userId=$/,
      小程序:
        /^navigateTo \/pages\/bridge\/index\?appid=\w+&path=pages\/pay\/index\?id=7&from=a=b$/,
      小程序坏路径: /&path=pages\/a\?rate=100%$/,
      微应用: /^navigateTo \/pages\/webViewDetail\/index\?url=http.+\/services\//,
      全角冒号: /^switchTab \/pages\/active\/index$/,
      小程序页面: /^navigateTo \/pages\/search\/index$/,
      本程序服务: /^navigateTo \/pages\/home\/home$/,
      其他程序服务: /^navigateTo \/pages\/bridge\/index\?appid=wx\w+&path=pages\/home\/home$/,
    },
    { 客户端模块: CLIENT_ONLY, 没有的微应用: '服务不存在', 小程序缺编号: '缺少目标小程序 appId' },
  ],
  [
    'alipay',
    {
      要登录的网页: /^navigateTo \/pages\/webViewDetail\/index\?url=http.+&isLogin=1$/,
      支付宝: /^navigateTo \/pages\/jumpOut\/jumpOut\?url=alipays:\/\//,
      切换标签: /^switchTab \/pages\/allServe\/index$/,
    },
    { 社区窗口: CLIENT_ONLY },
  ],
])('each kind of link opens correctly in: %s', async (environment, links, errorMessages) => {
  const link = 'MediaConvergenceVelmor-decoration_h5/index.html#/?code=links'
  const page = await e2e.openPhone(
    `?${new URLSearchParams({ app: environment, user: '林晓雨', open: link })}`,
  )
  const app = await findTopWindow(page)
  // These entries come first and must not open anything: an extra record would shift every index
  // below.
  for (const [label, errorMessage] of Object.entries(errorMessages)) {
    await clickEntry(app, label)
    await app.getByText(errorMessage).waitFor()
  }
  // Nothing visible happens for these entries, so there is nothing to wait for. The count at the
  // end of the test would reveal a window opened by one of them.
  for (const label of ['井号', '没有链接', '脚本']) await clickEntry(app, label)

  const expected = Object.entries(links)
  for (const [index, [label, link]] of expected.entries()) {
    await clickEntry(app, label)
    // The entry at index 2, for example, needs three records before record 2 can be compared.
    // `message` names the entry if the wait fails.
    await expect
      .poll(async () => (await getOpenedUrls(page)).length, { message: label })
      .toBeGreaterThan(index)
    expect((await getOpenedUrls(page))[index]).toMatch(link)
  }
  expect(await getOpenedUrls(page)).toHaveLength(expected.length)
})

test('in a browser, a double tap opens only one window, and links open in the same window if pop-ups are blocked', async () => {
  const page = await e2e.openWebPage('decoration_h5/index.html#/?code=links')
  const popups: Page[] = []
  page.on('popup', (popup) => popups.push(popup))
  await clickEntry(page, '社区窗口')
  await page.getByText(CLIENT_ONLY).waitFor()

  // The delay keeps the first tap pending while the second one follows.
  e2e.server.setFaults([{ path: '/applet/app/', kind: 'late', ms: 500 }])
  await clickEntry(page, '微应用')
  await clickEntry(page, '微应用')
  // The URL is polled because a pop-up can exist before it has loaded its address.
  await expect.poll(() => popups.map((popup) => popup.url()).join()).toContain('/services/')
  await clickEntry(page, '脚本')
  // Longer than the delay of 500 ms, so a window from the second tap would be open by now.
  await page.waitForTimeout(700)
  expect(popups).toHaveLength(1)
  // With an `opener`, the pop-up could navigate this page to another website.
  expect(await popups[0]!.evaluate(() => window.opener)).toBe(null)

  // Browsers return `null` from `window.open` when they block a pop-up.
  await page.evaluate(() => {
    window.open = () => null
  })
  await clickEntry(page, '带参数的网页')
  await page.waitForURL(/\?a=1&b=2#\/route&userId=$/)
})

test('in a mini program, a link contains the user id even if it is tapped before the login has finished', async () => {
  // Set before the page opens, since the login may start while it loads.
  e2e.server.setFaults([{ path: 'loginExchangeDH', kind: 'late', ms: 1500 }])
  const userId = accountIdOf('林晓雨')
  const route = `/?code=links&ticket=ticket-${userId}&openId=o-1`
  const link = `MediaConvergenceVelmor-decoration_h5/index.html#${route}`
  // The link has its own `?`, `&` and `#`, so it must be encoded to stay a single parameter.
  const page = await e2e.openPhone(`?${new URLSearchParams({ app: 'weChat', open: link })}`)
  await clickEntry(await findTopWindow(page), '带参数的网页')
  // The log must hold exactly this one record. A link opened too early without the id would stay
  // in the log and fail the test.
  await expect
    .poll(() => getOpenedUrls(page))
    .toEqual([expect.stringContaining(`&userId=${userId}`)])
})

test('a user sees a message while a service opens slowly, and can open something else instead', async () => {
  const link = 'MediaConvergenceVelmor-decoration_h5/index.html#/?code=links'
  const page = await e2e.openPhone(`?${new URLSearchParams({ app: 'weChat', open: link })}`)
  const app = await findTopWindow(page)
  const openingMessage = app.getByText('正在打开...')
  e2e.server.setFaults([{ path: '/applet/app/', kind: 'late', ms: 1500 }])
  await clickEntry(app, '微应用')
  await openingMessage.waitFor()
  await clickEntry(app, '井号')
  expect(await openingMessage.count(), 'an entry without a link does not cancel it').toBe(1)
  // Unlike `dispatchEvent`, `click()` waits until the element itself would receive the click, so a
  // message on top of it would cause a timeout.
  await app.locator('.nav-cell', { hasText: '小程序页面' }).click() // the message must not cover it
  await expect.poll(() => getOpenedUrls(page)).toEqual(['navigateTo /pages/search/index'])
  await openingMessage.waitFor({ state: 'detached' })

  // The delayed response of the abandoned service arrives during this wait and must not open a
  // second page.
  await page.waitForTimeout(1700)
  expect(await getOpenedUrls(page)).toHaveLength(1)
})

test.each([
  ['ycy', 'roduzi', 'corvel.market'],
  ['obn', 'obnroduzi', 'medran.market'],
  ['rvd', 'obnroduzi', 'o2o.rvd'],
  ['umq', 'roduzi', 'medran.market'],
  ['tvn', 'roduzi', 'medran.market'],
  ['rownel', 'roduzi', 'medran.market'],
])('the variant "%s" has its own links', async (variant, services, shop) => {
  const { page, app } = await e2e.openInPhone('decoration_h5', '/?code=all', { variant })
  await app.locator('.composed-block').nth(1).getByText('更多').first().click()
  // An event is dispatched because the window opened by the previous click may already cover this
  // button.
  await app.getByRole('button', { name: '高山脐橙 5kg' }).first().dispatchEvent('click')
  await expect
    .poll(() => getOpenedUrls(page))
    .toEqual([
      expect.stringContaining(`MediaConvergenceVelmor-${services}#/pages/cyxAllServices/`),
      expect.stringContaining(`//${shop}.localhost`),
    ])
})
