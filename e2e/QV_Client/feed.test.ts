/*
 * Drives the news page in a plain browser and checks what a reader sees when switching channels,
 * coming back from an article, or meeting failed and late answers. Each test gets its page from
 * open(), while the shared stage records requests in stage.centre.calls and takes troubles through
 * stage.centre.trouble. A trouble meant for the first load therefore has to be set before open().
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()

/** The news of an edition whose channels are tabs, in a plain browser. */
async function open() {
  const page = await stage.web('QV_Client/index.html#/pages/home/index')
  // Swaps just the first 'medran' in the address, so path and route stay as they are.
  await page.goto(page.url().replace('medran', 'vandemir'))
  return page
}

const tab = (page: Page, name: string) => page.getByRole('tab', { name, exact: true })
const activeTab = (page: Page) => page.getByRole('tab', { selected: true }).innerText()
const headlines = (page: Page) => page.locator('.paged-list-row .news-headline')

test('after five pages and an article the reader is back at the same place of the same channel', async () => {
  const page = await open()
  await headlines(page).first().waitFor()
  expect(await activeTab(page)).toBe('头条')
  await tab(page, '民生').click()
  expect(await activeTab(page)).toBe('民生')

  const list = page.locator('.paged-list')
  // Page numbers of the list requests so far; an empty array makes flatMap drop a call. Before the
  // first request Math.max() gives -Infinity, so the poll below simply goes on.
  const asked = () =>
    stage.centre.calls.flatMap(({ path, query }) =>
      path.endsWith('/getContentList') ? Number(query.pageNum) : [],
    )
  await headlines(page).first().waitFor()
  await expect
    .poll(async () => {
      await list.evaluate((element) => element.scrollBy(0, 1500))
      return Math.max(...asked())
    })
    .toBeGreaterThanOrEqual(9)
  expect(Math.min(...asked())).toBe(5) // the published file has the first four pages

  const place = () => list.evaluate((element) => element.scrollTop)
  // No scroll position is -1, so the first check counts as a move. The old value is read before
  // the assignment: 4200 then 4350 is a move, 4350 then 4350 is not, and `left` ends as the
  // resting place compared below.
  let left = -1
  const hasMoved = async () => left !== (left = await place())
  await expect.poll(hasMoved, { interval: 200 }).toBe(false) // rows that have just come are measured
  await page.mouse.click(100, 400)
  await page.locator('.page-covered').waitFor({ state: 'attached' })
  await page.goBack()
  await page.locator('.page-covered').waitFor({ state: 'detached' })
  expect(await place()).toBe(left)
  expect(await activeTab(page)).toBe('民生')
  expect(await headlines(page).count()).toBeGreaterThan(3)
})

test('where a channel fails another one can be chosen, and the first be tried again', async () => {
  stage.centre.trouble([{ path: '/toutiao/list.json', kind: 'fail' }])
  const page = await open()
  const retry = page.getByText('点击重试')
  await retry.waitFor()
  await tab(page, '时政').click()
  await headlines(page).first().waitFor()
  await tab(page, '头条').click()
  await retry.waitFor()
  // Has to come before the tap, or the new request would fail like the first.
  stage.centre.trouble([])
  await retry.click()
  await headlines(page).first().waitFor()
})

test('news that come late do not show in the channel chosen since', async () => {
  const page = await open()
  await headlines(page).first().waitFor()
  // The answer for this channel is held for 700 ms, so it comes after the next tab is chosen; the
  // wait of 1000 ms below outlasts it.
  stage.centre.trouble([{ path: '/minsheng/', kind: 'late', ms: 700 }])
  await tab(page, '民生').click()
  await tab(page, '图集').click()
  await headlines(page).first().waitFor()
  const shown = await headlines(page).allInnerTexts()
  await page.waitForTimeout(1000) // meanwhile more of the list is drawn
  expect((await headlines(page).allInnerTexts()).slice(0, shown.length)).toEqual(shown)
  expect(await activeTab(page)).toBe('图集')
})

test('without an answer of the site there is another try, and no skeleton for ever', async () => {
  stage.centre.trouble([{ path: 'site.sitejson', kind: 'fail' }])
  const page = await open()
  await page.getByText('点击重试').waitFor()
  stage.centre.trouble([])
  await page.getByText('点击重试').click()
  await headlines(page).first().waitFor()
  expect(await page.locator('.channel-news-skeleton').count()).toBe(0)
})
