/*
 * Checks the news list of the mini-app inside the mock phone: how rows look, how following an
 * account spreads over the page, and what a tap opens. The tests pick rows from the mock data with
 * `findRow` and hand them to `openNews`, which replaces the list response so that these rows come
 * first. A row's position in the array passed to `openNews` is therefore its position on the
 * screen, and the tests use it to find the row again. Windows opened by a tap belong to the phone
 * page, while the list itself is located in the frame `app`.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { listItemsOf, type ListItem } from '../../mock/server/data/channelLists.ts'
import { recommendedAccounts } from '../../mock/server/data/mediaAccounts.ts'
import { mediaContentsOf, toListItem } from '../../mock/server/data/mediaContents.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { linkTo } from './pages.ts'

const e2e = useE2e()

const site = editions.find(({ subdomain }) => subdomain === 'vandemir')!
/**
 * Top items are left out, so `findRow` can only return ordinary rows of the list.
 */
const newsRows = listItemsOf(site, 'toutiao')!.filter(({ isTop }) => !isTop)

/** Returns the first item of the news list whose data has the given values, such as `{ cardType: 5 }`. */
const findRow = (fields: object) =>
  newsRows.find(({ data }) => Object.entries(fields).every(([key, value]) => data[key] === value))!

/**
 * Opens the home page with `rows` at the top of its news list, in a window that is high enough to show them
 * all.
 */
async function openNews(rows: ListItem[]) {
  const page = await e2e.openPhone('', { viewport: { width: 375, height: 4000 } })
  // 20 rows in total fill two pages. The mini-app may leave out rows that don't fill a page.
  const list = [...rows, ...newsRows.slice(40, 60 - rows.length)]
  // The route has to be in place before the `goto` below, which loads the news list that the test
  // looks at.
  await page.route('**/json/channel/*/list.json*', (route) => route.fulfill({ json: { list } }))
  const user = encodeURIComponent(accounts[0]!.name)
  // The link contains a `#`. Unless it is encoded, the browser would cut the address there and
  // `open` would lose the route.
  const link = encodeURIComponent(linkTo('/pages/home/index'))
  const { origin } = new URL(page.url())
  await page.goto(`${origin}/?site=vandemir&user=${user}&open=${link}`)
  const app = await findTopWindow(page)
  await app.locator('.news-list-item').first().waitFor()
  return { page, app }
}

test('each type of content has its own layout, and HTML in a headline cannot run scripts', async () => {
  // The order matters: the selector at index 0 is looked up in the first row of the list, and so
  // on.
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
  // `data:,` is not an image, so loading it fails and would run the `onerror` handler if that were
  // kept.
  const title = '<b>标记</b><img src="data:," onerror="window.hasRunScript = true">'
  const withHtmlTitle = ({ data, ...row }: ListItem): ListItem => {
    // Cards hold items of their own, so the title is replaced in these too. The spreads make new
    // objects and leave the shared `newsRows` as they are for the other tests.
    const list = data.list as ListItem[] | undefined
    return { ...row, data: { ...data, title, shorttitle: '', list: list?.map(withHtmlTitle) } }
  }
  const { app } = await openNews(layouts.map(([, fields]) => withHtmlTitle(findRow(fields))))
  for (const [index, [selector]] of layouts.entries()) {
    const newsItem = app.locator('.news-list-item').nth(index)
    await newsItem.locator(selector).waitFor()
    // A real `b` element shows that the headline is rendered as HTML. If it were shown as plain
    // text, the check for scripts below would prove nothing.
    await newsItem.locator('b', { hasText: '标记' }).first().waitFor()
  }
  expect(await app.evaluate(() => 'hasRunScript' in window)).toBe(false)
})

test('a user who follows or unfollows a media account sees the change everywhere on the page', async () => {
  const followedAccount = recommendedAccounts(site)[2]!
  // The content must come from the same account that the card recommends, so that one account has
  // two buttons on the page.
  const content = mediaContentsOf(site).find(
    ({ mediaId, mListpattern }) => mediaId === followedAccount.id && mListpattern === 1,
  )!
  const { app } = await openNews([toListItem(content), findRow({ cardType: 4 })])
  const newsButton = app.locator('.news-subscribe-header button').first()
  const cardButton = app
    .locator('.subscribe-recommend li', { hasText: followedAccount.name })
    .locator('button')
  const getButtonTexts = () =>
    Promise.all([newsButton, cardButton].map((button) => button.innerText()))
  await expect.poll(getButtonTexts).toEqual(['已订阅', '已订阅'])
  // Only the first click of the two may count. If the second did too, the account would end up
  // followed again.
  await newsButton.dblclick()
  await expect.poll(getButtonTexts).toEqual(['订阅', '订阅'])
  await app.waitForTimeout(300) // the buttons ignore a second tap within 300 ms
  await cardButton.click()
  await expect.poll(getButtonTexts).toEqual(['已订阅', '已订阅'])
})

test('a tap opens an article, its media account, or an article on a card', async () => {
  const news = findRow({ contentType: 11, mListpattern: 1 })
  const card = findRow({ cardType: 5 })
  const { page, app } = await openNews([news, card])
  // Index 1 is the second article of the card, which matches `li` number 1 in the taps below.
  const cardArticle = (card.data.list as ListItem[])[1]!
  const taps: [target: Locator, openedTitle: string][] = [
    [app.locator('.news-headline').first(), news.data.title],
    [app.locator('.card-topic-pic-text li').nth(1), cardArticle.data.title],
  ]
  for (const [target, openedTitle] of taps) {
    await target.click()
    // The text of an iframe is not part of the element around it, so the title has to appear in
    // the phone's own part of the screen.
    const screen = page.locator('.screen:last-child', { hasText: openedTitle })
    await screen.waitFor()
    await screen.getByTitle('返回').click()
    // The next target lies in the window below, so the opened one must be gone before the loop
    // goes on.
    await screen.waitFor({ state: 'detached' })
  }
  await app.locator('.news-subscribe-header').first().click()
  // Until the new window is there, the last screen is still the one with the news list, so the
  // address is polled.
  await expect
    .poll(() => page.locator('.screen:last-child iframe').getAttribute('src'))
    .toContain(`/pages/media-account/detail?id=${news.data.mediaId}`)
})
