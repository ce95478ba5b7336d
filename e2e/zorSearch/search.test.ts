/*
 * Tests the search of the host app, whose tabs show a mini-app in a frame. The input field and the
 * tabs belong to the phone's page, while the results are inside the frame, so the helpers switch
 * between `page` and `searchFrame`. Most tests start with `openSearch`, change the keywords or the
 * tab, and wait for texts in the frame. Faults of the mock server and a silent host app produce
 * the slow and failing cases; the last test runs without the phone.
 */
import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

/** Locates the mini-app in the selected tab of the host app's search. */
const searchFrame = (page: Page) => page.frameLocator('.tabbed:not([hidden]) .pane.chosen iframe')
/**
 * `first()` is needed because a text can occur several times, and Playwright rejects a locator
 * that matches more than one element when it waits.
 */
const waitForText = (page: Page, text: string) =>
  searchFrame(page).getByText(text).first().waitFor()
const selectTab = (page: Page, tab: string) => page.locator('.tab', { hasText: tab }).click()
const enterKeywords = (page: Page, keywords: string) => page.fill('input[type=search]', keywords)

/**
 * `settings` is a query string for the phone, including the question mark, e.g. `?site=lurmos`.
 * With empty keywords the search opens with an empty field.
 */
async function openSearch(keywords = '', settings = '') {
  const page = await e2e.openPhone(settings)
  await page.click('text=搜索新闻、服务和商品')
  await enterKeywords(page, keywords)
  return page
}

test('each tab shows results for the keywords, and new results when the user changes them', async () => {
  const page = await openSearch()
  for (const [keywords, service, online, inStore] of [
    ['茶', '名茶溯源查询', '桂花乌龙茶包', '早茶点心拼盘'],
    ['花', '赏花地图', '鲜花包月', '花海梯田观光车'],
  ] as const) {
    // The second round changes the keywords while the tab with goods in stores is still selected,
    // so each round has to return to the first tab.
    await enterKeywords(page, keywords)
    await selectTab(page, '综合')
    for (const text of [service, online, inStore]) await waitForText(page, text)
    await selectTab(page, '应用服务')
    await waitForText(page, service)
    await selectTab(page, '电商商品')
    await waitForText(page, online)
    await selectTab(page, '到店商品')
    await waitForText(page, inStore)
  }
  expect(e2e.server.rejectedRequests()).toEqual([])
})

test('a tap on a result opens its page', async () => {
  const page = await openSearch()
  // A locator is evaluated anew at each use. `last()` therefore means the window that is on top at
  // that moment, also after others were opened or closed.
  const topWindow = page.locator('.screen').last()
  const clickBack = () => topWindow.locator('[title=返回]').click()

  const news = searchFrame(page).locator('.hot-news-item').first()
  // The title must be read before the tap, because it is compared with the heading of the page
  // that opens.
  const title = await news.locator('.one-line').innerText()
  await news.click()
  await topWindow.getByRole('heading', { name: title }).waitFor()
  await clickBack()

  await enterKeywords(page, '茶')
  await searchFrame(page).getByText('名茶溯源查询').click()
  await topWindow.getByRole('heading', { name: '名茶溯源查询' }).waitFor()
  await clickBack()

  for (const [section, goods] of [
    ['电商商品', '桂花乌龙茶包 20 袋'],
    ['到店商品', '早茶点心拼盘'],
  ] as const) {
    await selectTab(page, '综合')
    // A tap on the heading of a section in the combined results switches the phone to the tab of
    // the same name, which the next line checks.
    await searchFrame(page).getByText(section).click()
    expect(await page.innerText('.results .tab.chosen')).toBe(section)
    await searchFrame(page).getByText(goods, { exact: true }).click()
    await topWindow.frameLocator('iframe').getByRole('heading', { name: goods }).waitFor()
    // Reads the errors while the window of the goods is still open, so that a failure points to
    // the section that caused it.
    await page.evaluate(() => phone.errors).then((errors) => expect(errors).toEqual([]))
    // The window has either a back or a close button, and the selector accepts both.
    await topWindow.locator('[title=返回], [title=关闭]').click()
  }
})

test('the frame with all results is always as high as its content', async () => {
  const page = await openSearch('茶')
  const getFrameHeight = () =>
    page.locator('.results .chosen iframe').evaluate((frame) => frame.clientHeight)
  const container = searchFrame(page).locator('#homeContainer')
  // The result is the content's height minus the frame's. A positive number means that content is
  // cut off, a negative one that there is a gap below it.
  const getOverflow = async () =>
    (await container.evaluate((element) => element.clientHeight)) - (await getFrameHeight())

  // Waits for the goods in stores, so that `fullHeight` is not measured before this section
  // exists.
  await searchFrame(page).locator('.shop-container').waitFor()
  await expect.poll(getOverflow).toBe(0)
  const fullHeight = await getFrameHeight()
  // The heights go from full to smaller, to 0 without results, and back to full. This covers
  // shrinking as well as growing, and the last step shows that the same keywords lead to the same
  // height again.
  await enterKeywords(page, '地铁')
  await expect.poll(getFrameHeight).toBeLessThan(fullHeight)
  await expect.poll(getOverflow).toBe(0)
  await enterKeywords(page, '没有这样的东西')
  await expect.poll(getFrameHeight).toBe(0)
  await enterKeywords(page, '茶')
  await expect.poll(getFrameHeight).toBe(fullHeight)
})

test('a failed search can be retried, and shows no results for earlier keywords', async () => {
  const page = await openSearch('茶')
  await searchFrame(page).locator('.online-container').waitFor()
  // Only the request for goods fails. The services for the new keywords still arrive, and their
  // text shows that the new search has been rendered before the goods are counted.
  e2e.server.setFaults([{ path: 'findGoods', kind: 'fail' }])
  await enterKeywords(page, '花')
  await waitForText(page, '赏花地图')
  expect(await searchFrame(page).locator('.goods-item').count()).toBe(0)

  await selectTab(page, '电商商品')
  await waitForText(page, '加载失败')
  // From here on the server works again, but the handler below intercepts the next request.
  e2e.server.setFaults([])
  // Covers a second kind of failure: the HTTP status is 200, and only the `code` in the body
  // reports the error.
  const respondOverloaded = (route: Route) =>
    route.fulfill({
      json: { code: 503 },
      headers: {
        'access-control-allow-origin': route.request().headers().origin!,
        'access-control-allow-credentials': 'true',
      },
    })
  // With `times: 1` the first retry fails and the second one reaches the server.
  await page.route('**/findGoods*', respondOverloaded, { times: 1 })
  await searchFrame(page).getByText('点击重试').click()
  await waitForText(page, '加载失败')
  await searchFrame(page).getByText('点击重试').click()
  await waitForText(page, '鲜花包月')
})

test('a skeleton is shown while the server is slow', async () => {
  // Must be set before the search opens, because the news are requested without any keywords.
  e2e.server.setFaults([{ path: 'ss_xw', kind: 'late', ms: 1500 }])
  const page = await openSearch()
  await searchFrame(page).locator('.skeleton-hot-news').waitFor()
  await searchFrame(page).locator('.hot-news-item').first().waitFor()
  expect(await searchFrame(page).locator('.hot-news-item').count()).toBe(10)
})

test.each([
  ['热点新闻', 'by itself', '', '.hot-news-item'],
  ['应用服务', 'after a retry', '茶', '.service-item'],
])(
  'if the host app does not respond, the tab "%s" offers a retry after a while. When the host responds again, it loads %s',
  async (tab, whenLoaded, keywords, row) => {
    const page = await e2e.openPhone('?silent=1')
    // The fake clock has to be installed before the search opens, so that the timers started there
    // follow it.
    await page.clock.install()
    await page.click('text=搜索新闻、服务和商品')
    await enterKeywords(page, keywords)
    await selectTab(page, tab)
    await searchFrame(page).locator('.skeleton').waitFor()
    // Skips ten seconds of the page's time, so the test does not really wait for the app to give
    // up.
    await page.clock.fastForward(10_000)
    await searchFrame(page).getByText('点击重试').waitFor()

    // `dispatchEvent` sends the click without checking that the switch is visible or within reach.
    await page.locator('[name=silent]').first().dispatchEvent('click')
    // The news appear without any action, while the services need a tap on the retry button.
    if (whenLoaded === 'after a retry') await searchFrame(page).getByText('点击重试').click()
    await searchFrame(page).locator(row).first().waitFor()
  },
)

test('an edition with its own market shows goods from there', async () => {
  const page = await openSearch('茶', '?site=lurmos')
  await searchFrame(page).locator('.goods-item').first().waitFor()
  const markets = e2e.server.requests
    .filter(({ path }) => path.endsWith('/findGoodsByGroupId'))
    .map(({ edition: site }) => site?.subdomain)
  // Looks at the last two requests only. The set merges equal names, and without any such request
  // it is empty, which fails the test.
  expect(new Set(markets.slice(-2))).toEqual(new Set(['lurmos']))
})

test('in an ordinary browser all results are shown, and goods open in a new window', async () => {
  const page = await e2e.openWebPage('zorSearch/index.html#/pages/index/index?pageType=0')
  await page.locator('.hot-news-item').first().waitFor()

  await page.goto(page.url().replace('pageType=0', 'pageType=4&keywords=%E8%8C%B6'))
  // The two URLs differ only after the `#`, so `goto` does not load the document again. The reload
  // makes the app start with the new parameters.
  await page.reload()
  // The wait for the popup starts before the click, because a window that opens earlier would be
  // missed.
  const [goods] = await Promise.all([
    page.waitForEvent('popup'),
    page.locator('.goods-item').first().click(),
  ])
  expect(goods.url()).toContain('/e-commerce/goods/goodsDetail/index?merchantId=')
})
