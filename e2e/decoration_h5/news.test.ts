/*
 * Tests news channels, rows of videos and a list of nearby places through swipes, taps and
 * scrolling. `openChannels` prepares the tests of the tabs: it waits for the first news, so a
 * swipe or a tap never starts on an empty list. In the phone, `page` holds the log of host calls
 * and the stack of windows, while `app` is the window under test; the tests in a plain browser
 * look at pop-ups and messages instead. Where responses are delayed or fail, the order of clicks
 * and the recorded number of requests determine which request is affected.
 */
import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { drag } from '../gestures.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'

const e2e = useE2e()

const openPage = (code: string) =>
  e2e.openInPhone('decoration_h5', `/?code=${code}`, { site: 'rownel' })

const getSelectedTab = (app: Frame) => app.locator('[role=tab][aria-selected=true]').innerText()

/**
 * Opens a page with channels. `list` locates the content of the selected channel, and `news` the items in it.
 */
async function openChannels() {
  const { page, app } = await openPage('news')
  const tab = (name: string) => app.getByRole('tab', { name, exact: true })
  const list = app.locator('.tabbed-content-strip + div')
  const news = list.locator('.news-item')
  // Waiting does not scroll, so the tabs are brought into view before the test waits for the news
  // below them.
  await tab('时政').evaluate((element) => element.scrollIntoView())
  await news.first().waitFor()
  return { page, app, tab, list, news }
}

test('a swipe skips a tab that is a link, and a tap on this tab only opens the link', async () => {
  const { page, app, tab, list, news } = await openChannels()
  // A drag from x = 250 to x = 50, which moves on to the next tab.
  await drag(list, { from: { x: 250, y: 40 }, across: -200 })
  await expect.poll(() => getSelectedTab(app)).toBe('曝光台')
  await news.first().waitFor()
  // The tab '专题页' is a link without content of its own, so a swipe must not stop there.
  await drag(list, { from: { x: 250, y: 40 }, across: -200 })
  await expect.poll(() => getSelectedTab(app)).toBe('小视频')
  await list.locator('.upright-film').first().waitFor()

  await tab('专题页').click()
  await waitForWindow(page, '/special/journey.html')
  // Locators of `page` do not look into frames, so this button belongs to the phone and not to the
  // opened website.
  await page.getByTitle('返回').last().click()
  await expect.poll(() => findTopWindow(page)).toBe(app)
  expect(await getSelectedTab(app)).toBe('小视频')
})

test('a channel shows more of its news as the user scrolls, and none of another channel', async () => {
  const { page, app, tab, news } = await openChannels()
  const getListRequests = () =>
    e2e.server.requests.filter(({ path }) => path.endsWith('/getContentList'))

  // The response for the first tab arrives after the response for the second.
  e2e.server.setFaults([{ path: 'getContentList', kind: 'late', ms: 1200, times: 1 }])
  // The baseline for the later steps: the next request after it is for '曝光台', and the ones after
  // that are for '文旅'.
  const requestCount = getListRequests().length
  await tab('曝光台').click()
  // The delay applies to one request only. Waiting here makes sure that '曝光台' gets it before '文旅'
  // is requested.
  await expect.poll(() => getListRequests().length).toBe(requestCount + 1)
  await tab('文旅').click()
  await news.first().waitFor()
  const titles = await news.allInnerTexts()
  // Outlasts the delay of 1200 ms; the late news of '曝光台' must not replace the titles by then.
  await page.waitForTimeout(1300)
  expect(await news.allInnerTexts()).toEqual(titles)

  // The second page of the list fails to load once, and loads when the user scrolls to the end again.
  e2e.server.setFaults([{ path: 'getContentList', kind: 'fail', times: 1 }])
  // Skips the delayed request of '曝光台' and takes the next three: the first page of '文旅', the
  // failed second page and its retry, hence [1, 2, 2].
  const getPageNumbers = () =>
    getListRequests()
      .slice(requestCount + 1, requestCount + 4)
      .map(({ query }) => Number(query.pageNum))
  const content = app.locator('.composed-page')
  await expect
    .poll(async () => {
      // Goes back to the start in each round, because staying at the end would cause no new scroll
      // event and so no retry. The short pause lets the page notice the move.
      await content.evaluate((element) => element.scrollIntoView({ block: 'start' }))
      await page.waitForTimeout(100)
      await content.evaluate((element) => element.scrollIntoView({ block: 'end' }))
      return news.count()
    })
    .toBeGreaterThan(titles.length)
  expect(getPageNumbers()).toEqual([1, 2, 2])
  // New items must be added after the old ones, without changing their order.
  expect((await news.allInnerTexts()).slice(0, titles.length)).toEqual(titles)
})

test('a swipe to the last video of a row only scrolls, and the next swipe opens the channel', async () => {
  const { page, app } = await openPage('films')
  const row = app.locator('.composed-block', { hasText: '小视频' }).locator('.loop-scroller')
  // Leaves 100 px to the end. With a content width of 1000 and a visible width of 375, the row is
  // set to 525 of at most 625.
  await row.evaluate((element) => {
    element.scrollLeft = element.scrollWidth - element.clientWidth - 100
  })
  const getDistanceToEnd = () =>
    row.evaluate((element) => element.scrollWidth - element.clientWidth - element.scrollLeft)
  const countOpenedChannels = () =>
    page.evaluate(() => {
      const { phone } = window as unknown as { phone: Phone }
      return phone.calls.filter(({ action }) => action === 'openChannel').length
    })
  // The drag is 250 px long but only 100 px are left to scroll. The surplus must not open the
  // channel.
  await drag(row, { from: { x: 300, y: 100 }, across: -250 })
  // `scrollLeft` can be a fraction, so the distance may not be exactly 0 at the end.
  await expect.poll(getDistanceToEnd).toBeLessThan(1)
  // Leaves time for a wrongly opened channel to show up in the log.
  await page.waitForTimeout(300)
  expect(await countOpenedChannels()).toBe(0)
  await drag(row, { from: { x: 300, y: 100 }, across: -250 })
  await expect.poll(countOpenedChannels).toBe(1)
})

test('a channel with portrait videos is shown even if an item has no data', async () => {
  const page = await e2e.openWebPage('decoration_h5/index.html#/?code=news')
  const video = { id: '1', contentType: 4, data: { id: '1', title: '湖边日出' } }
  // Registered after the page has opened, so it answers the request for the tab clicked next. The
  // first item deliberately has no `data`.
  await page.route('**/getContentList?*', (route) =>
    route.fulfill({ json: { status: 200, total: 2, list: [{ id: '2', contentType: 4 }, video] } }),
  )
  await page.getByRole('tab', { name: '小视频' }).click()
  await page.locator('.upright-film', { hasText: '湖边日出' }).first().waitFor()
  // The item without data must not leave an empty card in the wall.
  expect(await page.locator('.masonry-card').count()).toBe(1)
})

test('portrait videos play in a playlist of the host app, and a browser asks the user to open the app', async () => {
  const { page, app } = await openPage('films')
  await app.locator('.film-upright').nth(2).click()
  // Returns `undefined` until the call has been made, so it has to be polled.
  const getPlaylist = () =>
    page.evaluate(() => {
      const { phone } = window as unknown as { phone: Phone }
      return phone.calls.find(({ action }) => action === 'shortVideoPlayList')?.parameters
    })
  // `nth(2)` and `index` both count from 0, so the playlist starts at the video that was tapped.
  await expect.poll(getPlaylist).toMatchObject({ index: 2, list: expect.any(Array) })

  // These videos have pages only in the host app. Live streams also have web pages.
  const browserPage = await e2e.openWebPage('decoration_h5/index.html#/?code=films')
  await browserPage.locator('.film-upright').nth(2).click()
  await browserPage.getByText('请在客户端打开').waitFor()
  // The wait must begin before the click; otherwise the pop-up could open unnoticed.
  const [livePage] = await Promise.all([
    browserPage.waitForEvent('popup'),
    browserPage.locator('.live-card').first().click(),
  ])
  expect(livePage.url()).toContain('liveId=')
})

test('places show their distance from the place that the user has picked', async () => {
  const { page, app } = await openPage('localLife')
  const nearestPlace = app.locator('.life-circle-item').first()
  await nearestPlace.scrollIntoViewIfNeeded()
  // `[^]*` also matches line breaks, which `innerText` puts between the name and the distance.
  expect(await nearestPlace.innerText()).toMatch(/人民公园东门[^]*距离0m/)

  // Opens the picker through the phone, not through a button of the page, so the page has to learn
  // of the new place from outside.
  await page.evaluate(
    (link) => (window as unknown as { phone: Phone }).phone.open(link),
    'MediaConvergenceVelmor-decoration_h5#/pages/chooseAddress/index?hideTopView=1&showstatusbar=0',
  )
  // The window may open with a delay; taking the top window too early would return `app`.
  await expect.poll(() => findTopWindow(page)).not.toBe(app)
  const picker = await findTopWindow(page)
  await picker.getByPlaceholder('请输入要搜索的地址').fill('儿童乐园')
  await picker.locator('.address-search .location-row').first().click()
  await picker.getByRole('button', { name: '确定' }).click()
  await expect.poll(() => findTopWindow(page)).toBe(app)
  // The locator finds the first row anew each time, so this passes only when the list has been
  // sorted by the distance from the new place.
  await expect.poll(() => nearestPlace.innerText()).toMatch(/儿童乐园[^]*距离0m/)
})
