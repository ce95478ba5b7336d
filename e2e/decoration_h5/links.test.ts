import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { idOf } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

const OPENS = ['openWindow', 'navigateTo', 'switchTab']

/** What the phone, or the mini program, was asked to open. */
async function opened(page: Page) {
  const calls = await page.evaluate(() =>
    (window as unknown as { phone: Phone }).phone.calls.map(({ action, parameters }) => {
      const { url = '' } = (parameters ?? {}) as { url?: string }
      return { action, url }
    }),
  )
  return calls
    .filter(({ action }) => OPENS.includes(action!))
    .map(({ action, url }) => `${action} ${decodeURIComponent(url)}`)
}

/** Taps an entry, also one on the grid's other page or under a window. */
const tap = (app: Frame | Page, label: string) =>
  app.locator('.nav-cell', { hasText: new RegExp(`^\\s*${label}\\s*$`) }).dispatchEvent('click')

const CLIENT_ONLY = '请在客户端打开'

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
])('each kind of link is opened in its way: %s', async (place, links, refusals) => {
  const open = 'MediaConvergenceVelmor-decoration_h5/index.html#/?code=links'
  const page = await stage.phone(`?${new URLSearchParams({ app: place, user: '林晓雨', open })}`)
  const app = await topWindow(page)
  for (const [label, refusal] of Object.entries(refusals)) {
    await tap(app, label)
    await app.getByText(refusal).waitFor()
  }
  for (const label of ['井号', '没有链接', '脚本']) await tap(app, label)

  const expected = Object.entries(links)
  for (const [index, [label, link]] of expected.entries()) {
    await tap(app, label)
    await expect
      .poll(async () => (await opened(page)).length, { message: label })
      .toBeGreaterThan(index)
    expect((await opened(page))[index]).toMatch(link)
  }
  expect(await opened(page)).toHaveLength(expected.length)
})

test('a browser opens one window for a tap, or goes there when it may not', async () => {
  const page = await stage.web('decoration_h5/index.html#/?code=links')
  const windows: Page[] = []
  page.on('popup', (window) => windows.push(window))
  await tap(page, '社区窗口')
  await page.getByText(CLIENT_ONLY).waitFor()

  stage.centre.trouble([{ path: '/applet/app/', kind: 'late', ms: 500 }])
  await tap(page, '微应用')
  await tap(page, '微应用')
  await expect.poll(() => windows.map((window) => window.url()).join()).toContain('/services/')
  await tap(page, '脚本')
  await page.waitForTimeout(700)
  expect(windows).toHaveLength(1)
  expect(await windows[0]!.evaluate(() => window.opener)).toBe(null) // or it could lead this page on

  await page.evaluate(() => {
    window.open = () => null
  })
  await tap(page, '带参数的网页')
  await page.waitForURL(/\?a=1&b=2#\/route&userId=$/)
})

test('a quick tap in a mini program names the reader, once the ticket has told who that is', async () => {
  stage.centre.trouble([{ path: 'loginExchangeDH', kind: 'late', ms: 1500 }])
  const reader = idOf('林晓雨')
  const route = `/?code=links&ticket=ticket-${reader}&openId=o-1`
  const open = `MediaConvergenceVelmor-decoration_h5/index.html#${route}`
  const page = await stage.phone(`?${new URLSearchParams({ app: 'weChat', open })}`)
  await tap(await topWindow(page), '带参数的网页')
  await expect.poll(() => opened(page)).toEqual([expect.stringContaining(`&userId=${reader}`)])
})

test('the newest tap wins over a slow service, and it is seen that something opens', async () => {
  const open = 'MediaConvergenceVelmor-decoration_h5/index.html#/?code=links'
  const page = await stage.phone(`?${new URLSearchParams({ app: 'weChat', open })}`)
  const app = await topWindow(page)
  const opening = app.getByText('正在打开...')
  stage.centre.trouble([{ path: '/applet/app/', kind: 'late', ms: 1500 }])
  await tap(app, '微应用')
  await opening.waitFor()
  await tap(app, '井号')
  expect(await opening.count(), 'what leads nowhere stops nothing').toBe(1)
  await app.locator('.nav-cell', { hasText: '小程序页面' }).click() // nothing lies over it
  await expect.poll(() => opened(page)).toEqual(['navigateTo /pages/search/index'])
  await opening.waitFor({ state: 'detached' })

  await page.waitForTimeout(1700)
  expect(await opened(page)).toHaveLength(1)
})

test.each([
  ['ycy', 'roduzi', 'corvel.market'],
  ['obn', 'obnroduzi', 'medran.market'],
  ['rvd', 'obnroduzi', 'o2o.rvd'],
  ['umq', 'roduzi', 'medran.market'],
  ['tvn', 'roduzi', 'medran.market'],
  ['rownel', 'roduzi', 'medran.market'],
])('one build has the links of each variant: %s', async (variant, services, shop) => {
  const { page, app } = await stage.inPhone('decoration_h5', '/?code=all', { variant })
  await app.locator('.composed-block').nth(1).getByText('更多').first().click()
  await app.getByRole('button', { name: '高山脐橙 5kg' }).first().dispatchEvent('click')
  await expect
    .poll(() => opened(page))
    .toEqual([
      expect.stringContaining(`MediaConvergenceVelmor-${services}#/pages/cyxAllServices/`),
      expect.stringContaining(`//${shop}.localhost`),
    ])
})
