/*
 * Checks the channel tabs of the news page for a guest in a browser: paging and the scroll
 * position, a late answer after a switch, and retries. Each test starts with `openNews`, which
 * chooses an edition with tabs, and the first channel loads without a tap. Faults on the mock
 * server stay in force until a test clears them, which lets a test fail the same load twice before
 * the retry succeeds.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'
import { switchEdition } from './pages.ts'

const e2e = useE2e()

/** Opens the news of an edition that shows its channels as tabs. */
async function openNews() {
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/home/index')
  await switchEdition(page, 'vandemir')
  return page
}

const getTab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true })
const getActiveTabName = (page: Page) => page.getByRole('tab', { selected: true }).innerText()
const getHeadlines = (page: Page) => page.locator('.paged-list-row .news-headline')

test('a guest who has scrolled far down a channel returns from an article to the same position', async () => {
  const page = await openNews()
  await getHeadlines(page).first().waitFor()
  expect(await getActiveTabName(page)).toBe('头条')
  await getTab(page, '民生').click()
  expect(await getActiveTabName(page)).toBe('民生')

  const list = page.locator('.paged-list')
  // Returns the page numbers asked for so far; other requests add nothing, as `flatMap` drops
  // empty arrays.
  const getRequestedPages = () =>
    e2e.server.requests.flatMap(({ path, query }) =>
      path.endsWith('/getContentList') ? Number(query.pageNum) : [],
    )
  await getHeadlines(page).first().waitFor()
  // Scrolls another 1500 pixels on each poll until page 9 or later is requested. Before the first
  // request the maximum is -Infinity, so polling simply goes on.
  await expect
    .poll(async () => {
      await list.evaluate((element) => element.scrollBy(0, 1500))
      return Math.max(...getRequestedPages())
    })
    .toBeGreaterThanOrEqual(9)
  expect(Math.min(...getRequestedPages())).toBe(5) // the published file has the first four pages

  const getScrollTop = () => list.evaluate((element) => element.scrollTop)
  // No real position is negative, so the first comparison can't succeed and at least two readings
  // are taken.
  let scrollTop = -1
  const hasStopped = async () => {
    const previousScrollTop = scrollTop
    scrollTop = await getScrollTop()
    return scrollTop === previousScrollTop
  }
  await expect.poll(hasStopped, { interval: 200 }).toBe(true) // new rows can still move the list
  // Clicks a point and not a locator, because a locator may scroll its target into view and so
  // change the position that is compared later.
  await page.mouse.click(100, 400)
  await page.locator('.page-covered').waitFor({ state: 'attached' })
  await page.goBack()
  await page.locator('.page-covered').waitFor({ state: 'detached' })
  expect(await getScrollTop()).toBe(scrollTop)
  expect(await getActiveTabName(page)).toBe('民生')
  expect(await getHeadlines(page).count()).toBeGreaterThan(3)
})

test('if a channel fails to load, a guest can read another one and retry later', async () => {
  e2e.server.setFaults([{ path: '/toutiao/list.json', kind: 'fail' }])
  const page = await openNews()
  const retryButton = page.getByText('点击重试')
  await retryButton.waitFor()
  await getTab(page, '时政').click()
  await getHeadlines(page).first().waitFor()
  // The fault is still active, so coming back has to show the retry button again and not an empty
  // list.
  await getTab(page, '头条').click()
  await retryButton.waitFor()
  e2e.server.setFaults([])
  await retryButton.click()
  await getHeadlines(page).first().waitFor()
})

test('news that load late do not appear after the guest has switched to another channel', async () => {
  const page = await openNews()
  await getHeadlines(page).first().waitFor()
  // The answer for this channel takes 700 ms, long enough for the next tap to come first.
  e2e.server.setFaults([{ path: '/minsheng/', kind: 'late', ms: 700 }])
  await getTab(page, '民生').click()
  await getTab(page, '图集').click()
  await getHeadlines(page).first().waitFor()
  const titles = await getHeadlines(page).allInnerTexts()
  // 1000 ms is longer than the delay, so the late answer has arrived by the time the titles are
  // compared.
  await page.waitForTimeout(1000) // in the meantime, more rows can be added at the end
  expect((await getHeadlines(page).allInnerTexts()).slice(0, titles.length)).toEqual(titles)
  expect(await getActiveTabName(page)).toBe('图集')
})

test('a guest can retry if the site data fails to load', async () => {
  e2e.server.setFaults([{ path: 'site.sitejson', kind: 'fail' }])
  const page = await openNews()
  await page.getByText('点击重试').waitFor()
  e2e.server.setFaults([])
  await page.getByText('点击重试').click()
  await getHeadlines(page).first().waitFor()
  // The placeholder must be gone as well, not just covered or followed by the loaded rows.
  expect(await page.locator('.channel-news-skeleton').count()).toBe(0)
})
