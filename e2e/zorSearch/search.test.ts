import type { Page, Route } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

/** The search view as it fills the tab that is shown. */
const view = (page: Page) => page.frameLocator('.tabbed:not([hidden]) .pane.chosen iframe')
const shows = (page: Page, text: string) => view(page).getByText(text).first().waitFor()
const choose = (page: Page, tab: string) => page.locator('.tab', { hasText: tab }).click()
const type = (page: Page, words: string) => page.fill('input[type=search]', words)

async function search(words = '', settings = '') {
  const page = await stage.phone(settings)
  await page.click('text=搜索新闻、服务和商品')
  await type(page, words)
  return page
}

test('typing fills every tab, and typing on fills it anew', async () => {
  const page = await search()
  for (const [words, service, online, inStore] of [
    ['茶', '名茶溯源查询', '桂花乌龙茶包', '早茶点心拼盘'],
    ['花', '赏花地图', '鲜花包月', '花海梯田观光车'],
  ] as const) {
    await type(page, words)
    await choose(page, '综合')
    for (const found of [service, online, inStore]) await shows(page, found)
    await choose(page, '应用服务')
    await shows(page, service)
    await choose(page, '电商商品')
    await shows(page, online)
    await choose(page, '到店商品')
    await shows(page, inStore)
  }
  expect(stage.centre.refused()).toEqual([])
})

test('a tap on a result opens what it promises', async () => {
  const page = await search()
  const opened = page.locator('.screen').last()
  const back = () => opened.locator('[title=返回]').click()

  const news = view(page).locator('.hot-news-item').first()
  const title = await news.locator('.one-line').innerText()
  await news.click()
  await opened.getByRole('heading', { name: title }).waitFor()
  await back()

  await type(page, '茶')
  await view(page).getByText('名茶溯源查询').click()
  await opened.getByRole('heading', { name: '名茶溯源查询' }).waitFor()
  await back()

  for (const [section, goods] of [
    ['电商商品', '桂花乌龙茶包 20 袋'],
    ['到店商品', '早茶点心拼盘'],
  ] as const) {
    await choose(page, '综合')
    await view(page).getByText(section).click()
    expect(await page.innerText('.results .tab.chosen')).toBe(section)
    await view(page).getByText(goods, { exact: true }).click()
    await opened.frameLocator('iframe').getByRole('heading', { name: goods }).waitFor()
    await page.evaluate(() => phone.faults).then((faults) => expect(faults).toEqual([]))
    await opened.locator('[title=返回], [title=关闭]').click()
  }
})

test('the frame of all results grows and shrinks with them', async () => {
  const page = await search('茶')
  const height = () =>
    page.locator('.results .chosen iframe').evaluate((frame) => frame.clientHeight)
  const container = view(page).locator('#homeContainer')
  const overhang = async () =>
    (await container.evaluate((element) => element.clientHeight)) - (await height())

  await view(page).locator('.shop-container').waitFor()
  await expect.poll(overhang).toBe(0)
  const much = await height()
  await type(page, '地铁')
  await expect.poll(height).toBeLessThan(much)
  await expect.poll(overhang).toBe(0)
  await type(page, '没有这样的东西')
  await expect.poll(height).toBe(0)
  await type(page, '茶')
  await expect.poll(height).toBe(much)
})

test('a failed search can be tried again, and says nothing about other keywords', async () => {
  const page = await search('茶')
  await view(page).locator('.online-container').waitFor()
  stage.centre.trouble([{ path: 'findGoods', kind: 'fail' }])
  await type(page, '花')
  await shows(page, '赏花地图')
  expect(await view(page).locator('.goods-item').count()).toBe(0)

  await choose(page, '电商商品')
  await shows(page, '加载失败')
  stage.centre.trouble([])
  const overload = (route: Route) =>
    route.fulfill({
      json: { code: 503 },
      headers: {
        'access-control-allow-origin': route.request().headers().origin!,
        'access-control-allow-credentials': 'true',
      },
    })
  await page.route('**/findGoods*', overload, { times: 1 })
  await view(page).getByText('点击重试').click()
  await shows(page, '加载失败')
  await view(page).getByText('点击重试').click()
  await shows(page, '鲜花包月')
})

test('a slow server leaves the shape of what will come', async () => {
  stage.centre.trouble([{ path: 'ss_xw', kind: 'late', ms: 1500 }])
  const page = await search()
  await view(page).locator('.skeleton-hot-news').waitFor()
  await view(page).locator('.hot-news-item').first().waitFor()
  expect(await view(page).locator('.hot-news-item').count()).toBe(10)
})

test.each([
  ['热点新闻', '', '.hot-news-item'],
  ['应用服务', '茶', '.service-item'],
])('with a silent host app, %s can be tried again after a while', async (tab, words, row) => {
  const page = await stage.phone('?silent=1')
  await page.clock.install()
  await page.click('text=搜索新闻、服务和商品')
  await type(page, words)
  await choose(page, tab)
  await view(page).locator('.skeleton').waitFor()
  await page.clock.fastForward(10_000)
  await view(page).getByText('点击重试').waitFor()

  await page.locator('[name=silent]').first().dispatchEvent('click')
  await view(page).getByText('点击重试').click()
  await view(page).locator(row).first().waitFor()
})

test('an edition with a market of its own sells from there', async () => {
  const page = await search('茶', '?site=lurmos')
  await view(page).locator('.goods-item').first().waitFor()
  const markets = stage.centre.calls
    .filter(({ path }) => path.endsWith('/findGoodsByGroupId'))
    .map(({ site }) => site?.host)
  expect(new Set(markets.slice(-2))).toEqual(new Set(['lurmos']))
})

test('outside the host app everything is shown, and goods open in a window', async () => {
  const page = await stage.web('zorSearch/index.html#/pages/index/index?pageType=0')
  await page.locator('.hot-news-item').first().waitFor()

  await page.goto(page.url().replace('pageType=0', 'pageType=4&keywords=%E8%8C%B6'))
  await page.reload()
  const [goods] = await Promise.all([
    page.waitForEvent('popup'),
    page.locator('.goods-item').first().click(),
  ])
  expect(goods.url()).toContain('/e-commerce/goods/goodsDetail/index?merchantId=')
})
