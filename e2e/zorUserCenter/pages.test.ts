/*
 * Opens single pages of the user centre on a simulated phone, or in a plain browser page for the
 * home screen shortcut, and checks them by what they show and send. `openPage` returns the phone's
 * page along with `app`, the part to click in, so that a test can watch the windows around an app,
 * too. Faults are set before the step that should meet them, and the requests recorded by the
 * server show what was really sent.
 */
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { drag } from '../gestures.ts'
import { findTopWindow, useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const openPage = (route: string, user?: string, site = 'ferrin') =>
  e2e.openInPhone('zorUserCenter', route, { user, site })
/**
 * Includes requests that were answered with a fault, so failed saves count, too.
 */
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))

test('selected interests are saved in the order in which the page shows them', async () => {
  e2e.server.setFaults([{ path: 'saveUserTags', kind: 'expired', times: 1 }])
  const { page, app } = await openPage('/pages/about/interest-selection')
  const bubbles = app.getByRole('checkbox')
  const start = app.getByRole('button', { name: '开启溯岭红' })
  await expect.poll(() => bubbles.count()).toBe(12)
  const interests = await bubbles.allInnerTexts()

  // The second click on 2 takes it back, which leaves 5 and 0. The next line takes back 5 as well,
  // so a single interest remains, one too few to save.
  for (const index of [5, 2, 0, 2]) await bubbles.nth(index).click()
  await bubbles.nth(5).click()
  await start.click()
  await app.getByText('请至少选择2个兴趣内容').waitFor()
  await bubbles.nth(5).click()
  await start.click()
  await app.getByText('保存失败，请稍后重试').waitFor()
  // A double click, to check that the second tap doesn't save once more.
  await start.dblclick()
  await app.getByText('保存成功').waitFor()
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
  const savedInterests = requestsTo('saveUserTags').map(({ json }) => json.tag)
  // Two requests: the expired one, which this page doesn't repeat by itself, and the one of the
  // double click. Interest 0 comes first in both, although 5 was the last to be selected.
  expect(savedInterests).toEqual([
    [interests[0], interests[5]],
    [interests[0], interests[5]],
  ])
})

test('without interests to choose from, the page closes by itself', async () => {
  const link = 'MediaConvergenceVelmor-zorUserCenter#/pages/about/interest-selection'
  const page = await e2e.openPhone(`?${new URLSearchParams({ site: 'merrow', open: link })}`)
  // Makes sure that the server really sent an empty list. Otherwise a page that closed for another
  // reason would pass, too.
  await expect.poll(() => requestsTo('hotWords.json').at(-1)?.response).toEqual([])
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
})

test('a user retries towns that failed to load, and opens one in the host app', async () => {
  e2e.server.setFaults([{ path: 'xiangzhen', kind: 'fail', times: 1 }])
  const { page, app } = await openPage('/pages/town/town-list?alias=xiangzhen')
  await app.getByText('点击重试').click()
  await app.getByText('已经全部加载完毕').waitFor()

  e2e.server.setFaults([{ path: 'xiangzhen', kind: 'fail', times: 1 }])
  // Pulling the list down refreshes it. The refresh fails, but the towns loaded before must stay,
  // as the next step taps one of them.
  await drag(app.getByRole('button', { name: '柳溪镇' }), { down: 200 })
  await app.getByText('刷新失败').waitFor()
  await app.getByRole('button', { name: '柳溪镇' }).dblclick()
  await expect.poll(() => page.evaluate(() => phone.calls.at(-1)?.action)).toBe('openChannel')
  // The last call alone wouldn't reveal a second one of the same kind, so this counts them after
  // the double tap.
  const openedCount = await page.evaluate(
    () => phone.calls.filter(({ action }) => action === 'openChannel').length,
  )
  expect(openedCount).toBe(1)
})

test('a double tap on an agreement opens only one window, and another document opens in the version of the edition', async () => {
  const { page, app } = await openPage('/pages/privacy/privacy-setting')
  await app.getByText('用户服务协议').dblclick()
  await page.getByRole('heading', { name: '用户服务协议' }).waitFor()
  await page.getByTitle('返回').last().click()
  // Going back once must lead to two screens again. If the double tap had opened two windows,
  // three would be left.
  await expect.poll(() => page.locator('.screen').count()).toBe(2)
  await app.getByText('隐私摘要').click()
  await expect
    .poll(async () => (await findTopWindow(page)).url())
    .toMatch(/privacySummary\.html\?.*&siteId=\w/)
})

test('a user can look up the news of any day since 2017', async () => {
  const { app } = await openPage('/pages/about/news-list')
  const year = new Date().getFullYear()
  await app.getByRole('button', { name: String(year) }).click()
  const calendar = app.getByRole('dialog', { name: 'Date' })
  const previousYearButton = calendar.getByRole('button', { name: 'Previous year' })
  // Goes back one year per click: from 2026 that takes 9 clicks, and in 2017 none. The button must
  // then be disabled, as no earlier year can be chosen.
  for (let yearsLeft = year - 2017; yearsLeft; yearsLeft--) await previousYearButton.click()
  expect(await previousYearButton.isDisabled()).toBe(true)
  await calendar.getByText('January').waitFor()
  await calendar.getByRole('gridcell').getByText('1', { exact: true }).first().click()
  await calendar.waitFor({ state: 'detached' })
  // January 1, 2017 was a Sunday.
  await expect.poll(() => app.locator('[aria-current=date]').innerText()).toMatch(/^1\.1\s+Sun$/)
  await app.locator('.dated-card').first().waitFor()
  expect(await app.locator('.dated-card').count()).toBeLessThan(20)

  await app.getByRole('button', { name: '2017' }).click()
  const getTop = async (text: string) => (await calendar.getByText(text).boundingBox())!.y
  // The chosen month must have scrolled to a place below the row of weekdays, not underneath or
  // above it.
  await expect.poll(async () => (await getTop('January')) > (await getTop('Sat'))).toBe(true)
})

test('a shortcut on the home screen opens web pages and apps, but no scripts', async () => {
  // `encodeURI` escapes the Chinese characters but leaves `?` and `=` as they are, so the target
  // has a query of its own within that of the guide page.
  const target = encodeURI('https://www.velmor.example/频道?id=7')
  const guidePage = await e2e.openWebPage(
    `zorUserCenter/index-desktop2.html?name=%E8%A6%81%E9%97%BB`,
  )
  await guidePage.getByText('添加到桌面', { exact: true }).waitFor()
  expect(await guidePage.title()).toBe('要闻')

  const getTargetUrl = async (outLink: string) => {
    // The name ends in a lone `%`, which can't be decoded. The page must then show it as it came
    // instead of failing. The parameters after `outLink` are expected to become part of the
    // target.
    await guidePage.goto(
      `${guidePage.url().split('?')[0]}?name=%E8%A6%81%&outLink=${outLink}&homePage=1&longCode=2`,
    )
    expect(await guidePage.title()).toBe('%E8%A6%81%')
    // The property, unlike the attribute, gives the resolved address, and an empty string for a
    // link that has no `href`.
    return guidePage.locator('#go').evaluate((link) => (link as HTMLAnchorElement).href)
  }
  expect(await getTargetUrl(target)).toBe(`${target}&homePage=1&longCode=2`)
  expect(await getTargetUrl('velmor://open?id=7')).toBe('velmor://open?id=7&homePage=1&longCode=2')
  expect(new URL(await getTargetUrl('/h5/news.html?id=7')).pathname).toBe('/h5/news.html')
  // Upper case and a leading space don't stop browsers from running such a link, so both are
  // tried.
  for (const url of ['javascript:alert(1)', '%20JavaScript:alert(1)', 'data:text/html,7']) {
    expect(await getTargetUrl(url), url).toBe('')
  }
})
