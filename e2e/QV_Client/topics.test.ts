/*
 * Tests topics, the cards that lead to news, videos and rankings, and what a guest sees when their
 * data are missing or malformed. The helpers first read the published list of a channel from
 * within an open page, pick an entry of the wanted kind, and build the route to it from the
 * entry's own ID and date. So tests depend on the kinds of entries in the mock data rather than on
 * fixed IDs. Results are checked on screen and in the requests that the server or the browser
 * recorded.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

/** An item in the published list of a news channel. */
interface NewsItem {
  /**
   * The entry and its `data` each have an ID: topics are opened with this one, cards with the
   * inner one.
   */
  id: string
  data: { id: string; title: string; createtime: string; ischild?: number; cardType?: number }
}

const openInBrowser = (route: string) => e2e.openWebPage(`QV_Client/index.html#/pages/${route}`)

/**
 * The fetch runs inside the page, so the path without a host is resolved against the page's own
 * server.
 */
const fetchChannelItems = (page: Page, channel: string): Promise<NewsItem[]> =>
  page.evaluate(async (path) => {
    const response = await fetch(path)
    const { list } = await response.json()
    return list
  }, `/json/channel/${channel}/list.json`)

/** Opens a topic whose articles are divided into channels, or one without channels. */
async function openTopic(hasChannels: boolean) {
  // The search page only serves as a starting point: it gives the fetch an origin, and an address
  // whose route can be exchanged.
  const page = await openInBrowser('search/search')
  const topics = await fetchChannelItems(page, 'zhuanti')
  // `ischild` may be absent; that compares as false, so such a topic counts as one without
  // channels.
  const topic = topics.find(({ data }) => (data.ischild === 1) === hasChannels)!
  const route = hasChannels ? 'topicWithChannel' : 'topic'
  // The first 10 characters are the date: "2027-01-02 08:30:00" becomes "2027-01-02".
  const query = `id=${topic.id}&date=${topic.data.createtime.slice(0, 10)}`
  await page.goto(page.url().replace(/#.*/, `#/pages/news-detail/${route}?${query}`))
  await page.getByRole('heading', { name: topic.data.title }).waitFor()
  return page
}

/** Opens the page to which a card in the news list leads. */
async function openCard(page: Page, cardType: number, route: string) {
  const items = await fetchChannelItems(page, 'toutiao')
  const { data } = items.find((item) => item.data.cardType === cardType)!
  // These characters have a meaning in addresses. Unencoded, the `&` would cut the name off after
  // "100% ".
  const name = encodeURIComponent('100% & #1')
  const query = `name=${name}&id=1&cardId=${data.id}&cardType=${cardType}`
  await page.goto(page.url().replace(/#.*/, `#/pages/${route}?${query}`))
}

/**
 * Gives undefined while there is no such request, hence the `?.` in the tests.
 */
const getLastRequest = (path: string) =>
  e2e.server.requests.filter((request) => request.path.includes(path)).at(-1)

test('a guest scrolls down a topic, which loads more articles than its published file has', async () => {
  const page = await openTopic(false)
  await page.locator('.news-list-item').first().waitFor()
  await page.locator('.paged-list').evaluate((list) => {
    list.scrollTop = list.scrollHeight
  })
  // Values in a query are text, so the page number is compared with '3' and not with 3.
  await expect.poll(() => getLastRequest('getTopicContents')?.query.pageNum).toBe('3')
})

test('a guest jumps to a channel of a topic, and opens the page with all of its news', async () => {
  const page = await openTopic(true)
  const channelButton = page.locator('.topic-channels button').nth(1)
  const name = await channelButton.innerText()
  await channelButton.click()
  const section = page.locator('.topic-channel-news', { hasText: name })
  const titleBarBox = await page.locator('.title-bar').boundingBox()
  // The position is relative to the visible area and can have fractions after scrolling, so 43.8
  // counts as 44.
  const getSectionTop = async () => Math.round((await section.boundingBox())!.y)
  // The channel must start right below the title bar, neither hidden behind it nor further down.
  // The poll allows for the time that scrolling takes.
  await expect.poll(getSectionTop).toBe(titleBarBox!.height)

  await section.getByText('更多').click()
  await page.getByRole('heading', { name }).waitFor()
  // The topic stays in the document beneath the new page, so only the last page counts. The sixth
  // item proves a full list, as `nth` starts at 0.
  await page.locator('.page:last-child .news-list-item').nth(5).waitFor()
  expect(getLastRequest('/json/topic/')?.path).toMatch(/\.json$/)
})

test.each(['topic', 'topicWithChannel'])(
  'a guest who opens a link to a topic that is gone sees the reason, and no retry (%s)',
  async (route) => {
    const page = await openInBrowser(`news-detail/${route}?id=gone&date=2027-01-02`)
    await page.getByText('专题已下线').waitFor()
    // Trying again can't bring back a topic that is gone. The message above has appeared by now,
    // so 0 is meaningful.
    expect(await page.getByText('点击重试').count()).toBe(0)
  },
)

test('a guest sees the news of a topic though the file with its channels is missing', async () => {
  const page = await openTopic(true)
  e2e.server.setFaults([{ path: '/json/topic/', kind: 'missing' }])
  // The topic was loaded before the fault was set, so it has to be requested again.
  await page.reload()
  await page.locator('.news-list-item').nth(5).waitFor()
  expect(await page.locator('.topic-channels').count()).toBe(0)
})

test('a guest retries when the server sends a web page instead of the news of a channel', async () => {
  const page = await openTopic(true)
  e2e.server.setFaults([{ path: '/json/topic/', kind: 'nonsense' }])
  await page.getByText('更多').first().click()
  const retryButton = page.getByText('点击重试')
  await retryButton.waitFor()
  // The error must be seen before the server recovers, and the server must recover before the tap.
  e2e.server.setFaults([])
  await retryButton.click()
  await page.locator('.page:last-child .news-list-item').nth(5).waitFor()
})

test('a forged link cannot show news from another server', async () => {
  const page = await openTopic(true)
  const section = page.locator('.topic-channel-news').first()
  const title = await section.locator('.news-list-item h3').first().innerText()
  await section.getByText('更多').click()
  await page.waitForURL(/jsonPath=/)
  const link = page.url()

  const foreignRequests: string[] = []
  // Stands in for the other server and answers with a valid list that any origin may read. If the
  // page did ask, it would succeed and be noticed.
  await page.route('https://far.example/**', (route) => {
    foreignRequests.push(route.request().url())
    const json = {
      dataList: [{ id: '1', contentType: 1, data: { contentType: 1, title: '远方' } }],
    }
    return route.fulfill({ json, headers: { 'access-control-allow-origin': '*' } })
  })
  const foreignUrl = encodeURIComponent('https://far.example/json/topic/1.json')
  // Exchanges only the value of `jsonPath`, up to the next `&`; `$1` puts the parameter's name
  // back.
  await page.goto(link.replace(/(jsonPath=)[^&]*/, `$1${foreignUrl}`))
  // The two addresses differ only after the `#`, which doesn't load the document again. The reload
  // makes the page start from the changed link.
  await page.reload()
  // The topic's own news still appear, so the list of foreign requests is empty although the page
  // has finished loading.
  await page.locator('.news-list-item', { hasText: title }).waitFor()
  expect(foreignRequests).toEqual([])
})

test('a card of short videos leads to a page with two videos per row, and a tap on a video opens it', async () => {
  const page = await openInBrowser('search/search')
  await openCard(page, 3, 'news/news')
  await page.getByRole('heading', { name: '100% & #1' }).waitFor()
  const [leftVideo, rightVideo] = await page.locator('.video-pair > div').all()
  await page.locator('.video-pair p').first().waitFor()
  // Equal top edges mean that the two videos stand side by side.
  expect((await leftVideo!.boundingBox())!.y).toBe((await rightVideo!.boundingBox())!.y)
  await rightVideo!.click()
  await page.waitForURL(/short-video/)
})

test('a ranking highlights the first three places, and numbers all others', async () => {
  const page = await openInBrowser('search/search')
  await openCard(page, 1, 'flash-news/bloc-rank')
  // The rank must be followed by something other than a digit, so 1 doesn't match the rows 10 to
  // 19.
  const getRow = (rank: number) =>
    page.locator('.bloc-rank-row', { hasText: RegExp(`^${rank}\\D`) })
  const getNumberColor = (rank: number) =>
    getRow(rank)
      .locator('b')
      .evaluate((element) => getComputedStyle(element).color)
  await getRow(1).waitFor()
  // Compares ranks with each other instead of naming a colour: 3 must look like 1, and 11 must
  // not.
  expect(await getNumberColor(3)).toBe(await getNumberColor(1))
  expect(await getNumberColor(11)).not.toBe(await getNumberColor(1))
  await getRow(20).scrollIntoViewIfNeeded()
  await page.getByRole('heading', { name: '快讯热榜' }).waitFor() // the title bar appears after scrolling
})
