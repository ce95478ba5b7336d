/*
 * Checks the cells of the news list in the phone of the mock host app: their layouts, the state of
 * their follow buttons and what a tap opens. The rows come from the mock data of one edition.
 * `open` serves them as the channel's list, with the rows under test first, so a test can address
 * its cells by position or by selector.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { rowsOf, type Row } from '../../mock/server/data/lists.ts'
import { recommendedOf } from '../../mock/server/data/mediaAccounts.ts'
import { mediaContentsOf, toRecord } from '../../mock/server/data/mediaContents.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const site = editions.find(({ host }) => host === 'vandemir')!
/**
 * Pinned rows are left out, so the lists built below consist of ordinary ones.
 */
const front = rowsOf(site, 'toutiao')!.filter(({ isTop }) => !isTop)

/** The first content of the front page that has these fields. */
const find = (fields: object) =>
  front.find(({ data }) => Object.entries(fields).every(([key, value]) => data[key] === value))!

/** The news of the phone's first channel, in a window that shows them all at once. */
async function open(rows: Row[]) {
  // The window is 4000 pixels high so that the cells under test are present without scrolling.
  const page = await stage.phone('', { viewport: { width: 375, height: 4000 } })
  // Fills the list up to 20 rows: with 11 rows given, `slice(40, 49)` adds 9. The filler starts at
  // index 40, and `front` needs at least 60 minus the given number of rows for the sum to hold.
  const list = [...rows, ...front.slice(40, 60 - rows.length)] // whole pages
  await page.route('**/json/channel/*/list.json*', (route) => route.fulfill({ json: { list } }))
  const address = 'MediaConvergenceVelmor-QV_Client#/pages/home/index'
  const user = encodeURIComponent(accounts[0]!.name)
  const { origin } = new URL(page.url())
  // The phone is loaded a second time, now with the interception in place, so the app's first
  // request for the list already gets these rows.
  await page.goto(`${origin}/?site=vandemir&user=${user}&open=${encodeURIComponent(address)}`)
  const window = await page.waitForSelector('.screen:last-child iframe')
  const app = (await window.contentFrame())!
  await app.locator('.news-list-item').first().waitFor()
  return { page, app }
}

test('every kind of content has its layout, and headlines run nothing', async () => {
  // The order matters: the fields pick the rows in this order, and the selector at index `at` is
  // then looked up in the cell at the same position.
  const layouts: [selector: string, fields: object][] = [
    ['.one-pic-text', { contentType: 1, mListpattern: 1 }],
    ['.three-pic-text', { contentType: 1, mListpattern: 3 }],
    ['.big-pic-16-9', { contentType: 1, mListpattern: 10 }],
    ['.news-headline:first-child + .news-item-bottom', { contentType: 1, mListpattern: 4 }],
    ['.news-item-video', { contentType: 4, mListpattern: 8 }],
    ['.subscribe-paipai', { contentType: 13, mListpattern: 8 }],
    ['.bloc-hot-rank', { cardType: 1 }],
    ['.horizontal-video', { cardType: 2 }],
    ['.vertical-video', { cardType: 3 }],
    ['.subscribe-recommend', { cardType: 4 }],
    ['.card-topic-pic-text', { cardType: 5 }],
  ]
  // The bold tag should show as formatting. The image has no valid data, so its `onerror` would
  // set `window.struck` if the handler survived.
  const title = '<b>标记</b><img src="data:," onerror="window.struck = 1">'
  // Cards hold rows of their own, so the title is replaced in those too, at every depth. The short
  // title is emptied so that it can't be shown instead. Rows are copied, which leaves the shared
  // mock data as it was.
  const strike = ({ data, ...row }: Row): Row => {
    const list = data.list as Row[] | undefined
    return { ...row, data: { ...data, title, shorttitle: '', list: list?.map(strike) } }
  }
  const { app } = await open(layouts.map(([, fields]) => strike(find(fields))))
  for (const [at, [selector]] of layouts.entries()) {
    const cell = app.locator('.news-list-item').nth(at)
    await cell.locator(selector).waitFor()
    await cell.locator('b', { hasText: '标记' }).first().waitFor()
  }
  // Evaluated in the app's frame, because a handler in a headline would set the variable on that
  // window.
  expect(await app.evaluate(() => 'struck' in window)).toBe(false)
})

test('an account is followed, or no longer, wherever it stands', async () => {
  const followed = recommendedOf(site)[2]!
  // Needs an account that is also among the recommended ones, so that it appears twice: in the
  // header of a news item and in the card.
  const content = mediaContentsOf(site).find(
    ({ mediaId, mListpattern }) => mediaId === followed.id && mListpattern === 1,
  )!
  const { app } = await open([toRecord(content), find({ cardType: 4 })])
  const inHeader = app.locator('.news-subscribe-header button').first()
  const inCard = app
    .locator('.subscribe-recommend li', { hasText: followed.name })
    .locator('button')
  const both = () => Promise.all([inHeader, inCard].map((button) => button.innerText()))
  await expect.poll(both).toEqual(['已订阅', '已订阅'])
  // A double tap must count as one. If both taps counted, the account would be followed again and
  // the labels would be back at '已订阅'.
  await inHeader.dblclick()
  await expect.poll(both).toEqual(['订阅', '订阅'])
  await app.waitForTimeout(300) // sooner it would belong to the double tap
  await inCard.click()
  await expect.poll(both).toEqual(['已订阅', '已订阅'])
})

test('a tap opens the news, the account of its header, or the entry of a card', async () => {
  const news = find({ contentType: 11, mListpattern: 1 })
  const card = find({ cardType: 5 })
  const { page, app } = await open([news, card])
  const entry = (card.data.list as Row[])[1]!
  // The second entry is tapped rather than the first, which shows that a card opens the entry
  // under the finger. Index 1 is the same in the list and on the page.
  const taps: [target: Locator, opened: string][] = [
    [app.locator('.news-headline').first(), news.data.title],
    [app.locator('.card-topic-pic-text li').nth(1), entry.data.title],
  ]
  for (const [target, opened] of taps) {
    await target.click()
    const screen = page.locator('.screen:last-child', { hasText: opened })
    await screen.waitFor()
    await screen.getByTitle('返回').click()
    // The opened screen must be gone before the next round, as it lies over the list and would
    // also be the last one.
    await screen.waitFor({ state: 'detached' })
  }
  await app.locator('.news-subscribe-header').first().click()
  await expect
    .poll(() => page.locator('.screen:last-child iframe').getAttribute('src'))
    .toContain(`/pages/media-account/detail?id=${news.data.mediaId}`)
})
