/*
 * Runs the paged list of the playground in a browser and checks loading, retrying, searching and,
 * above all, that rows stay in place while others load, grow or scroll away. `openList` opens a
 * playground page whose query sets up the list, waits for a row and turns off scroll anchoring, so
 * that the browser can't hide a jump. The tests then move with `scrollBy` or `toEnd` and compare
 * positions from `placeOf` before and after.
 */
import type { Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()

async function openList(query = '') {
  const page = await stage.web(`playground/index.html#/pages/${query}`)
  await page.locator('.paged-list-row').first().waitFor()
  // iPhones don't keep what is read in its place, so the list has to.
  await page.addStyleTag({ content: '* { overflow-anchor: none !important }' })
  return { page, list: page.locator('.paged-list') }
}

const scrollBy = (list: Locator, way: number) =>
  list.evaluate(async (element, by) => {
    element.scrollBy(0, by)
    // Two frames: one in which the scroll is heard, one in which what it changed is shown.
    for (let n = 0; n < 2; n++) await new Promise(requestAnimationFrame)
  }, way)

const placeOf = async (row: Locator) => (await row.boundingBox())?.y

async function toEnd(page: Page, list: Locator, text: string) {
  const end = page.getByText(text)
  // A page that loads pushes the end down again, so each attempt scrolls once more. While the text
  // is hidden the callback gives false, which fails the comparison and keeps the polling going.
  await expect
    .poll(async () => {
      await scrollBy(list, 2000)
      return (await end.isVisible()) && placeOf(end)
    })
    .toBeLessThan(812)
  return end
}

test('a list loads on to its end, and a page that failed is asked for again', async () => {
  const { page, list } = await openList('list?total=45&size=20&wait=20')
  await page.check('text=断网')
  const again = await toEnd(page, list, '加载失败，点击重试')
  // Rows count from 0, so with 20 to a page the first one ends at row 19, and row 20 would come
  // from the page that failed.
  expect(await page.getByText(/^20 /).count()).toBe(0)

  await page.uncheck('text=断网')
  await again.click()
  await page.getByText(/^20 /).waitFor()
  await toEnd(page, list, '没有更多了')
  await page.getByText(/^44 /).waitFor()
})

test('coming back to the end is another try', async () => {
  const { page, list } = await openList('list?total=45&size=20&wait=20')
  await page.check('text=断网')
  await toEnd(page, list, '加载失败，点击重试')
  await page.uncheck('text=断网')
  // Nothing taps the retry text here. Moving away from the end and back has to be enough.
  await scrollBy(list, -1500)
  await scrollBy(list, 1500)
  await page.getByText(/^20 /).waitFor()
})

test('the answer to an earlier question never replaces that to the latest', async () => {
  const { page } = await openList('list?wait=60')
  const asked = page.locator('input').first()
  await asked.fill('雨')
  await asked.fill('暴雨')
  await page.getByText(/^暴雨0 /).waitFor()
  // Leaves time for an answer to the first question to arrive after that to the second.
  await page.waitForTimeout(300)
  expect(await page.getByText(/^雨0 /).count()).toBe(0)
  expect(await page.getByText(/^暴雨0 /).count()).toBe(1)
})

test('a thousand rows of unequal height keep the document small and never jump', async () => {
  const { page, list } = await openList('list?total=1000&size=1000')
  const rows = page.locator('.paged-list-row')
  await scrollBy(list, 40_000) // past hundreds of rows that were never drawn

  for (let n = 0; n < 20; n++) {
    // The drawn rows change with the scroll, so a row is picked afresh each round and found again
    // by its title, not by its index.
    const row = page.locator('.paged-list-row').nth(8)
    const title = await row.locator('h2').textContent()
    const before = await placeOf(row)
    await scrollBy(list, -150)
    const after = await placeOf(page.locator('.paged-list-row', { hasText: title! }))
    // Scrolling up by 150 must move a row down by 150: from 400 to 550, give or take one pixel. A
    // row drawn above with another height than the list reckoned with would show up here as a
    // jump.
    expect(Math.abs(after! - before! - 150)).toBeLessThanOrEqual(1)
    expect(await rows.count()).toBeLessThan(50)
  }
})

test('a row above that grows late leaves what is read where it is', async () => {
  const { page, list } = await openList('list?total=100&size=100')
  await scrollBy(list, 3000)
  // A scroll by nothing just waits two more frames, so that the list has settled before it is
  // measured.
  await scrollBy(list, 0)
  const rows = page.locator('.paged-list-row')
  const read = rows.getByText(await rows.nth(12).locator('h2').innerText())
  const before = await placeOf(read)
  // The first row in the document lies above the one being read. Without a correction by the list,
  // the latter would move down by 400 pixels.
  await rows.first().evaluate((row) => {
    row.style.paddingTop = '400px'
  })
  await scrollBy(list, 0)
  expect(await placeOf(read)).toBeCloseTo(before!, 0)
})

test('where the first page has nothing to show, the next one is asked for', async () => {
  const { page } = await openList('list?from=25&wait=20')
  // Nothing scrolls in this test, as an empty page gives the user nothing to scroll. Row 25 has to
  // come by itself.
  await page.getByText(/^25 /).waitFor()
})

test('a chat takes older messages above and new ones below without moving what is read', async () => {
  const { page, list } = await openList('list-chat')
  const message = (id: number) => page.getByText(new RegExp(`^${id} `))
  const send = page.getByText('来一条新消息')
  const bottom = (await placeOf(send))!

  await send.click() // whoever stands at the newest message sees the next one
  // The newest message is the first row in the document, though it is shown lowest. Its lower edge
  // has to meet the top of the send button.
  const newest = (await page.locator('.paged-list-row').first().boundingBox())!
  expect(newest.y + newest.height).toBeCloseTo(bottom, 0)

  // With the second page there is room to scroll.
  await expect.poll(() => list.evaluate((element) => element.scrollHeight)).toBeGreaterThan(2000)
  await scrollBy(list, -900)
  const before = await placeOf(message(15))
  // Clicking inside the page sends 60 messages in one go, without the scrolling or waiting that a
  // click through the locator could add.
  await send.evaluate((button: HTMLElement) => {
    for (let n = 0; n < 60; n++) button.click()
  })
  await message(35).waitFor({ state: 'attached' })
  expect(Math.abs((await placeOf(message(15)))! - before!)).toBeLessThanOrEqual(1)

  await page.click('text=回到最新')
  // One message sent earlier and 60 sent here make 61, which takes the ids from 1001 to 1061.
  await expect.poll(() => placeOf(message(1061))).toBeGreaterThan(600)
  await page.getByText('回到最新').waitFor({ state: 'detached' })
})

test.each([
  ['', ''],
  [' on an old web view', 'delete window.ResizeObserver'],
])('every tab is found where it was left%s', async (_, script) => {
  const { page } = await openList('list-tabs')
  // The script runs only on loads that follow, hence the reload. It has to remove ResizeObserver
  // before the code of the page looks for it.
  await page.addInitScript(script)
  await page.reload()
  const scroller = page.locator('.page')
  const place = () => scroller.evaluate((element) => element.scrollTop)
  await page.getByText(/^最新 19 /).waitFor({ state: 'attached' })
  await scrollBy(scroller, 600)

  await page.click('text=最热')
  const first = page.getByText(/^最热 0 /)
  await first.waitFor()
  const tabs = (await page.locator('.tabs').boundingBox())!
  // A tab opened for the first time shows its first row 16 pixels below the tab bar, rather than
  // taking over the 600 pixels of the other tab.
  expect(await placeOf(first)).toBeCloseTo(tabs.y + tabs.height + 16, 0)
  await scrollBy(scroller, 300)
  const left = await place()

  await page.click('text=最新')
  await expect.poll(place).toBe(600)
  await page.waitForTimeout(300) // nobody changes his mind faster
  await page.click('text=最热')
  await expect.poll(place).toBe(left)
})
