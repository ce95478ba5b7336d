/*
 * Opens video pages against the mock server, either inside the simulated host app or directly in a
 * browser, and checks what a user can see, play and reach there. The two open helpers hide that
 * difference: one returns the host page and the app's frame, the other a plain page after a switch
 * of edition. Tests set faults on the shared server before the action that is to meet them, and
 * read its request log to learn what a page has asked for.
 */
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import { listItemsOf } from '../../mock/server/data/channelLists.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { linkTo, switchEdition } from './pages.ts'

const e2e = useE2e()

/**
 * The link has a query of its own, so it must be encoded, or its `&` would end the `open`
 * parameter. Callers need both results: the app's content is in the frame, but players and
 * headings of the host are in the page around it.
 */
async function openInPhone(site: string, route: string) {
  const link = linkTo(`/pages/${route}?hideTopView=1&showstatusbar=0`)
  const page = await e2e.openPhone(`?site=${site}&open=${encodeURIComponent(link)}`)
  return { page, app: await findTopWindow(page) }
}

async function openInBrowser(site: string, route: string) {
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/search/search')
  await switchEdition(page, site, `/pages/${route}`)
  return page
}

/**
 * Takes the expected videos from the mock data and not from the page. Works only for a site and
 * channel which that data knows.
 */
const videosOf = (site: string, channel: string) =>
  listItemsOf(
    editions.find(({ subdomain }) => subdomain === site)!,
    channel,
  )!

const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.includes(path))

test.each([
  { route: 'app/pelsor/lumo-video', site: 'pelsor', channel: 'LumoShiPin' },
  { route: 'channel/video3_4', site: 'pvtr', channel: 'ysp' },
])('a tap on a video in $route plays it in a player with all videos', async (testCase) => {
  const { route, site, channel } = testCase
  const { page, app } = await openInPhone(site, route)
  const { data } = videosOf(site, channel)[4]!
  // The data may hold quotes as HTML entities, while `hasText` compares with the rendered
  // characters. An empty short title falls back to the full one.
  const title = String(data.shorttitle || data.title)
    .replace(/&ldquo;/g, '“')
    .replace(/&rdquo;/g, '”')
  await app.locator('button', { hasText: title }).first().click()
  // Indexes start at 0, so this needs at least 40 videos. They only have to be attached, as those
  // outside the visible part of the strip need not be loaded.
  await page.locator('.short-videos video').nth(39).waitFor({ state: 'attached' })
  // Measures the scroll position in screens: 2400 px in a strip 600 px high gives 4. In the middle
  // of a scroll the result is a fraction, so the poll goes on until the strip rests.
  const getVisibleIndex = () =>
    page.locator('.short-videos .strip').evaluate((strip) => strip.scrollTop / strip.clientHeight)
  await expect.poll(getVisibleIndex).toBe(4)
  await expect
    .poll(() =>
      page
        .locator('.short-videos video')
        .nth(4)
        .evaluate((video) => !(video as HTMLVideoElement).paused),
    )
    .toBe(true)
})

test('in a browser, a guest can scroll through the videos of a channel, but not open them', async () => {
  const page = await openInBrowser('pelsor', 'app/video-channel')
  await page.locator('.video-card').first().waitFor()
  expect(await page.locator('.video-columns button').count()).toBe(0)
  const list = page.locator('.video-columns')
  await list.evaluate((element) => {
    element.scrollTop = element.scrollHeight
  })
  // One jump to the end must lead as far as the fifth page. Query values are strings, hence '5'.
  await expect
    .poll(() => requestsTo('getContentList').map(({ query }) => query.pageNum))
    .toContain('5')
})

test('videos appear without their play counts if those do not load', async () => {
  // The cards must not wait for the request for the counts, which gets no usable answer here.
  e2e.server.setFaults([{ path: 'getStatisticsCountBatch', kind: 'silent' }])
  const page = await openInBrowser('pvtr', 'channel/video3_4')
  await page.locator('.upright-text').first().waitFor()
  expect(await page.getByText('次播放').count()).toBe(0)
})

test('a guest switches between full, empty and failing channels of the video tab', async () => {
  const page = await openInBrowser('brastel', 'video/index')
  const getTab = (name: string) => page.getByRole('tab', { name })
  const firstRowVideos = page.locator('.channel-videos-row').first().locator('button')
  await firstRowVideos.first().waitFor()
  expect(await firstRowVideos.count()).toBe(1)

  // The first channel answers only after the second has been chosen, so its videos arrive when
  // another tab is open.
  e2e.server.setFaults([{ path: 'hangpai/list.json', kind: 'late', ms: 500 }])
  await getTab('航拍').click()
  await getTab('预告').click()
  await page.getByText('暂无内容').waitFor()
  // Longer than the delay of 500 ms. Without this wait, the count of 0 would say nothing about the
  // late answer.
  await page.waitForTimeout(700)
  expect(await firstRowVideos.count()).toBe(0)

  // Only one request fails, so the tap on retry gets the list.
  e2e.server.setFaults([{ path: 'xiaopian/list.json', kind: 'fail', times: 1 }])
  await getTab('小片').click()
  await page.getByText('点击重试').click()
  await firstRowVideos.first().waitFor()
  expect(await firstRowVideos.count()).toBe(2)
  await firstRowVideos.nth(1).click()
  await page.waitForURL(/short-video/)
})

test('a guest gets from the video tab to the other tabs of the bottom bar', async () => {
  const page = await openInBrowser('brastel', 'video/index')
  await page.locator('.tab', { hasText: '集团报' }).click()
  await page.waitForURL(/newspaper\/index/)
  await page.goBack()
  await page.locator('.tab', { hasText: '首页' }).click()
  await page.waitForURL(/pages\/index\/index/)
})

test('a column whose news fail to load is still shown, and a tap on it opens it in the host app', async () => {
  e2e.server.setFaults([{ path: 'shengsheng/list.json', kind: 'fail' }])
  const { page, app } = await openInPhone('pelsor', 'app/pelsor/civox/index')
  const columns = app.locator('.civox section')
  // Once a later column has its items, an empty first column is a result and not just a page that
  // is still loading.
  await columns.nth(3).locator('.civox-item').nth(1).waitFor()
  expect(await columns.first().locator('.civox-item').count()).toBe(0)
  await columns.first().locator('.civox-banner').click()
  await page.getByRole('heading', { name: '频道' }).waitFor()
})
