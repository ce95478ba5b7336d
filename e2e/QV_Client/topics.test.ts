import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()

interface Entry {
  id: string
  data: { id: string; title: string; createtime: string; ischild?: number; cardType?: number }
}

/** A page of the news client in a plain browser. */
const open = (route: string) => stage.web(`QV_Client/index.html#/pages/${route}`)

/** What a channel publishes. */
const entriesOf = (page: Page, channel: string): Promise<Entry[]> =>
  page.evaluate(
    async (path) => (await (await fetch(path)).json()).list,
    `/json/channel/${channel}/list.json`,
  )

async function openTopic(hasChannels: boolean) {
  const page = await open('search/search')
  const topics = await entriesOf(page, 'zhuanti')
  const topic = topics.find(({ data }) => (data.ischild === 1) === hasChannels)!
  const route = hasChannels ? 'topicWithChannel' : 'topic'
  const query = `id=${topic.id}&date=${topic.data.createtime.slice(0, 10)}`
  await page.goto(page.url().replace(/#.*/, `#/pages/news-detail/${route}?${query}`))
  await page.getByRole('heading', { name: topic.data.title }).waitFor()
  return page
}

async function openCard(page: Page, cardType: number, route: string) {
  const cards = await entriesOf(page, 'toutiao')
  const { data } = cards.find((entry) => entry.data.cardType === cardType)!
  const name = encodeURIComponent('100% & #1')
  const query = `name=${name}&id=1&cardId=${data.id}&cardType=${cardType}`
  await page.goto(page.url().replace(/#.*/, `#/pages/${route}?${query}`))
}

const lastCall = (path: string) =>
  stage.centre.calls.filter((call) => call.path.includes(path)).at(-1)

test('a topic goes on after its published file', async () => {
  const page = await openTopic(false)
  await page.locator('.news-list-item').first().waitFor()
  await page.locator('.paged-list').evaluate((list) => {
    list.scrollTop = list.scrollHeight
  })
  await expect.poll(() => lastCall('getTopicContents')?.query.pageNum).toBe('3')
})

test('a chip leads to its channel, and that to all of its news', async () => {
  const page = await openTopic(true)
  const chip = page.locator('.topic-channels button').nth(1)
  const name = await chip.innerText()
  await chip.click()
  const section = page.locator('.topic-channel-news', { hasText: name })
  const bar = await page.locator('.title-bar').boundingBox()
  const place = async () => Math.round((await section.boundingBox())!.y)
  await expect.poll(place).toBe(bar!.height)

  await section.getByText('更多').click()
  await page.getByRole('heading', { name }).waitFor()
  await page.locator('.page:last-child .news-list-item').nth(5).waitFor()
  expect(lastCall('/json/topic/')?.path).toMatch(/\.json$/)
})

test('a link can put nothing of others among the news of a channel', async () => {
  const page = await openTopic(true)
  const section = page.locator('.topic-channel-news').first()
  const title = await section.locator('.news-list-item h3').first().innerText()
  await section.getByText('更多').click()
  await page.waitForURL(/jsonPath=/)
  const link = page.url()

  const asked: string[] = []
  await page.route('https://far.example/**', (route) => {
    asked.push(route.request().url())
    const json = {
      dataList: [{ id: '1', contentType: 1, data: { contentType: 1, title: '远方' } }],
    }
    return route.fulfill({ json, headers: { 'access-control-allow-origin': '*' } })
  })
  const far = encodeURIComponent('https://far.example/json/topic/1.json')
  await page.goto(link.replace(/(jsonPath=)[^&]*/, `$1${far}`))
  await page.reload()
  await page.locator('.news-list-item', { hasText: title }).waitFor()
  expect(asked).toEqual([])
})

test('behind a card of short videos they stand two in a row', async () => {
  const page = await open('search/search')
  await openCard(page, 3, 'news/news')
  await page.getByRole('heading', { name: '100% & #1' }).waitFor()
  const [left, right] = await page.locator('.video-pair > div').all()
  await page.locator('.video-pair p').first().waitFor()
  expect((await left!.boundingBox())!.y).toBe((await right!.boundingBox())!.y)
  await right!.click()
  await page.waitForURL(/short-video/)
})

test('the rank counts on over its pages', async () => {
  const page = await open('search/search')
  await openCard(page, 1, 'flash-news/bloc-rank')
  const row = (rank: number) => page.locator('.bloc-rank-row', { hasText: RegExp(`^${rank}\\D`) })
  const colorOf = (rank: number) =>
    row(rank)
      .locator('b')
      .evaluate((number) => getComputedStyle(number).color)
  await row(1).waitFor()
  expect(await colorOf(3)).toBe(await colorOf(1))
  expect(await colorOf(11)).not.toBe(await colorOf(1))
  await row(20).scrollIntoViewIfNeeded()
  await page.getByRole('heading', { name: '快讯热榜' }).waitFor() // a bar, over what scrolls
})
