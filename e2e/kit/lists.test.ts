/*
 * Opens lists in the web playground and checks how they load, search, refresh and keep their
 * scroll position. The query in the URL decides how many rows there are, how large a page is and
 * how long a response takes, so a test can work out which row belongs to which page. Position
 * tests follow one pattern: remember the top of a row, change something, wait for two frames, and
 * compare. The last test adds a touch gesture, because a pull can't be made with `scrollBy`.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { drag } from '../gestures.ts'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

async function openList(query = '') {
  const page = await e2e.openWebPage(`playground/index.html#/pages/${query}`)
  // The tests measure and scroll at once, so a row must have been rendered before they get the
  // page.
  await page.locator('.paged-list-row').first().waitFor()
  // Turns off the browser's scroll anchoring. iPhones lack it, so the list must keep its rows in place.
  await page.addStyleTag({ content: '* { overflow-anchor: none !important }' })
  return { page, list: page.locator('.paged-list') }
}

/**
 * The frames are awaited inside the browser, so a caller can measure as soon as this resolves. A
 * distance of 0 only waits.
 */
const scrollBy = (list: Locator, distance: number) =>
  list.evaluate(async (element, top) => {
    element.scrollBy(0, top)
    // Waits for two frames: in the first, the list gets the scroll event; in the second, it has changed.
    for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame)
  }, distance)

/**
 * Gives undefined if the row has no box, for example because it isn't rendered. The comparisons in
 * the tests then fail instead of passing by accident.
 */
const getTop = async (row: Locator) => (await row.boundingBox())?.y

async function scrollToEnd(page: Page, list: Locator, text: string) {
  const end = page.getByText(text)
  // One scroll isn't enough, since every page that loads moves the end further away. The text
  // counts as reached when its top is less than 812 pixels from the top of the window.
  await expect
    .poll(async () => {
      await scrollBy(list, 2000)
      return (await end.isVisible()) && getTop(end)
    })
    .toBeLessThan(812)
  return end
}

test('a user scrolls a list page by page to its end, and retries a page that failed to load', async () => {
  const { page, list } = await openList('list?total=45&size=20&wait=20')
  await page.check('text=断网')
  const retryButton = await scrollToEnd(page, list, '加载失败，点击重试')
  expect(await page.getByText(/^20 /).count()).toBe(0)

  // The connection has to be back before the tap, or the retry would fail as well.
  await page.uncheck('text=断网')
  await retryButton.click()
  await page.getByText(/^20 /).waitFor()
  await scrollToEnd(page, list, '没有更多了')
  // With 45 rows in pages of 20, the pages hold rows 0 to 19, 20 to 39 and 40 to 44. Row 44 proves
  // that the short last page arrived too.
  await page.getByText(/^44 /).waitFor()
})

test('if a page of a list failed to load, it loads when the user scrolls to the end again', async () => {
  const { page, list } = await openList('list?total=45&size=20&wait=20')
  await page.check('text=断网')
  await scrollToEnd(page, list, '加载失败，点击重试')
  await page.uncheck('text=断网')
  // The list is already at its end, so it has to leave the end before it can reach it again. The
  // retry button isn't used.
  await scrollBy(list, -1500)
  await scrollBy(list, 1500)
  await page.getByText(/^20 /).waitFor()
})

test('late results of an earlier search never replace the results of the latest search', async () => {
  const { page } = await openList('list?wait=60')
  const searchField = page.locator('input').first()
  // The second search starts without waiting for the results of the first, so both requests can be
  // under way at once.
  await searchField.fill('雨')
  await searchField.fill('暴雨')
  await page.getByText(/^暴雨0 /).waitFor()
  await page.waitForTimeout(300)
  // The pattern is anchored at the start, so the row 暴雨0 doesn't count as 雨0.
  expect(await page.getByText(/^雨0 /).count()).toBe(0)
  expect(await page.getByText(/^暴雨0 /).count()).toBe(1)
})

test('a thousand rows of different heights keep the document small, and never jump while scrolling', async () => {
  const { page, list } = await openList('list?total=1000&size=1000')
  const rows = page.locator('.paged-list-row')
  await scrollBy(list, 40_000) // skips hundreds of rows, which are never rendered

  // Scrolls back up through rows that were skipped, whose real heights the list learns only when
  // it renders them. Twenty steps of 150 pixels cover 3000 pixels.
  for (let attempt = 0; attempt < 20; attempt++) {
    const row = page.locator('.paged-list-row').nth(8)
    const title = await row.locator('h2').textContent()
    const previousTop = await getTop(row)
    await scrollBy(list, -150)
    const newTop = await getTop(page.locator('.paged-list-row', { hasText: title! }))
    expect(Math.abs(newTop! - previousTop! - 150)).toBeLessThanOrEqual(1)
    // Of the thousand rows, fewer than 50 may be in the document at any of these steps.
    expect(await rows.count()).toBeLessThan(50)
  }
})

test('if a row above the visible ones grows, the visible rows stay in place', async () => {
  const { page, list } = await openList('list?total=100&size=100')
  await scrollBy(list, 3000)
  await scrollBy(list, 0)
  const rows = page.locator('.paged-list-row')
  // Finds the row by its title, because its index can change when rows above are added or removed.
  const visibleRow = rows.getByText(await rows.nth(12).locator('h2').innerText())
  const previousTop = await getTop(visibleRow)
  await rows.first().evaluate((row) => {
    row.style.paddingTop = '400px'
  })
  await scrollBy(list, 0)
  // With 0 digits, the two positions may differ by less than half a pixel.
  expect(await getTop(visibleRow)).toBeCloseTo(previousTop!, 0)
})

test('if the first page of a list has no rows to show, the next page loads', async () => {
  const { page } = await openList('list?from=25&wait=20')
  await page.getByText(/^25 /).waitFor()
})

test('a chat adds older messages above and new ones below without moving the visible messages', async () => {
  const { page, list } = await openList('list-chat')
  const message = (id: number) => page.getByText(new RegExp(`^${id} `))
  const sendButton = page.getByText('来一条新消息')
  const listBottom = (await getTop(sendButton))!

  await sendButton.click() // the list is at its end, so it scrolls to the new message
  // The rows of a chat are in reverse order in the document: the first is the newest message, at
  // the bottom of the list.
  const newest = (await page.locator('.paged-list-row').first().boundingBox())!
  expect(newest.y + newest.height).toBeCloseTo(listBottom, 0)

  // The list is only long enough to scroll after the second page has loaded.
  await expect.poll(() => list.evaluate((element) => element.scrollHeight)).toBeGreaterThan(2000)
  // Moves away from the newest message. From here on, new messages must no longer scroll the list.
  await scrollBy(list, -900)
  const previousTop = await getTop(message(15))
  await sendButton.evaluate((button: HTMLElement) => {
    for (let message = 0; message < 60; message++) button.click()
  })
  await message(35).waitFor({ state: 'attached' })
  expect(Math.abs((await getTop(message(15)))! - previousTop!)).toBeLessThanOrEqual(1)

  await page.click('text=回到最新')
  // The newest message must end up in the lower part of the window, below 600 pixels. The button
  // that led there then disappears.
  await expect.poll(() => getTop(message(1061))).toBeGreaterThan(600)
  await page.getByText('回到最新').waitFor({ state: 'detached' })
})

test.each([
  ['', ''],
  [' on an old web view', 'delete window.ResizeObserver'],
])('each tab keeps its scroll position%s', async (_, script) => {
  const { page } = await openList('list-tabs')
  // An init script doesn't affect the page that is already open, so the reload is what applies it.
  // In the first case the script is empty and the reload changes nothing.
  await page.addInitScript(script)
  await page.reload()
  const scroller = page.locator('.page')
  const getScrollPosition = () => scroller.evaluate((element) => element.scrollTop)
  await page.getByText(/^最新 19 /).waitFor({ state: 'attached' })
  await scrollBy(scroller, 600)

  await page.click('text=最热')
  const firstRow = page.getByText(/^最热 0 /)
  await firstRow.waitFor()
  const tabs = (await page.locator('.tabs').boundingBox())!
  expect(await getTop(firstRow)).toBeCloseTo(tabs.y + tabs.height + 16, 0)
  await scrollBy(scroller, 300)
  // Read from the page instead of being assumed to be 300, because the tab may not have started at
  // 0.
  const secondTabPosition = await getScrollPosition()

  await page.click('text=最新')
  await expect.poll(getScrollPosition).toBe(600)
  await page.waitForTimeout(300) // users don't switch faster
  await page.click('text=最热')
  await expect.poll(getScrollPosition).toBe(secondTabPosition)
})

test('pulling down refreshes the list of the selected tab, not that of a hidden one', async () => {
  const { page, list } = await openList('list-tabs')
  await page.click('text=最热')
  await page.getByText(/^最热 0 /).waitFor()
  // The tab was just opened and is at its top, so a drag of 300 pixels downwards is a pull and not
  // a scroll.
  await drag(page.getByText(/^最热 0 /), { down: 300 })
  const getLoadCounts = () =>
    list.evaluateAll((lists) => lists.map((element) => element.getAttribute('data-load-count')))
  // Both lists are in the document, in the order of their tabs. The hidden one has loaded once;
  // the selected one loaded when it was opened and again after the pull.
  await expect.poll(getLoadCounts).toEqual(['1', '2'])
})
