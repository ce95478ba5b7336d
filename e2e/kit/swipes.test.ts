/*
 * Checks which swipes change the slide of a carousel and which are left to something else. Most
 * steps swipe with `drag` and compare the text of `.log`, where '0' and '1' follow the current
 * slide. The two-finger test goes through a DevTools session instead, since it controls each touch
 * and the time between touches, and it reads the slide's position on the screen. Within a test the
 * order matters: every check starts from the slide that the previous step left.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { drag } from '../gestures.ts'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

const swipeToNext = (element: Locator) => drag(element, { from: { x: 300, y: 20 }, across: -220 })
const swipeToPrevious = (element: Locator) => drag(element, { from: { x: 60, y: 20 }, across: 220 })

test('a swipe changes the slide, unless it starts on an element that uses swipes itself', async () => {
  const page = await e2e.openWebPage('playground/index.html#/pages/sideways')
  const getLog = () => page.locator('.log').innerText()
  const findElement = (selector: string) =>
    page.locator(`.swipe-row-item:nth-child(2) > ${selector}`)
  const text = findElement('.text')

  await swipeToNext(page.getByText('第一张'))
  await expect.poll(getLog).toBe('1')

  // These swipes start on the second slide, so '1' means that it is still the current one.
  for (const selector of ['.scroll-row', 'input', '.map']) {
    await swipeToNext(findElement(selector))
    expect(await getLog(), selector).toBe('1')
  }
  // The loop swiped this row to the left. Back at 0 it has nothing to scroll to the right, which
  // is the case that the next swipe needs.
  await findElement('.scroll-row').evaluate((row) => {
    row.scrollLeft = 0
  })
  await swipeToPrevious(findElement('.scroll-row'))
  await expect.poll(getLog).toBe('0') // the row was at its start, so the slides moved
  await swipeToNext(page.getByText('第一张'))
  await expect.poll(getLog).toBe('1')

  await text.evaluate((element) => getSelection()!.selectAllChildren(element))
  await swipeToNext(text)
  expect(await getLog(), 'selected text').toBe('1')
  await page.evaluate(() => getSelection()!.empty())

  await findElement('.video').evaluate((element) => element.requestFullscreen())
  await swipeToNext(findElement('.video'))
  await drag(findElement('.video'), { from: { x: 180, y: 100 }, down: 400 })
  expect(await getLog(), 'a full-screen video moves nothing behind it').toBe('1')
})

test('a swipe on a carousel with a single slide moves the container of the carousel', async () => {
  const page = await e2e.openWebPage('playground/index.html#/pages/sideways')
  const getLog = () => page.locator('.log').innerText()
  for (const [index, name] of ['唯一一张', '唯一一幅'].entries()) {
    await drag(page.getByText(name), { from: { x: 300, y: 5 }, across: -220 })
    // The text grows with each swipe: '0翻页' after the first name, '0翻页翻页' after the second.
    await expect.poll(getLog, { message: name }).toBe(`0${'翻页'.repeat(index + 1)}`)
  }
})

test('two fingers move no slides, and a quick swipe can be short', async () => {
  const page = await e2e.openWebPage('playground/index.html#/pages/sideways')
  const getFirstSlideLeft = async () => (await page.getByText('第一张').boundingBox())!.x
  await page.waitForTimeout(300) // new pages ignore touches for a moment
  const session = await page.context().newCDPSession(page)
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...positions: number[]) =>
    session.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: positions.map((x, id) => ({ x, y: 90, id })),
    })
  await touch('touchStart', 300)
  await touch('touchMove', 240)
  // The first finger stays at 240 with id 0, and the second lands at 100 with id 1. The 60 pixels
  // already swiped must be undone, so the slide returns to 0.
  await touch('touchStart', 240, 100)
  await touch('touchEnd')
  await expect.poll(getFirstSlideLeft).toBe(0)

  await touch('touchStart', 300)
  await page.waitForTimeout(250)
  await touch('touchMove', 150)
  await touch('touchEnd')
  await expect.poll(getFirstSlideLeft).toBe(-375)
})
