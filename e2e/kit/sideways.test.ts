/*
 * Drags across the playground's page of slides and checks which touches move them. The first two
 * tests use `drag` and read the text of `.told`, which changes when something has moved. The last
 * one needs two fingers and exact timing, so it sends raw touch events and measures where the
 * first slide stands. Each test opens a page of its own, but the steps within a test build on the
 * slide that the step before left.
 */
import type { Locator } from 'playwright-core'
import { expect, test } from 'vitest'
import { drag } from '../gestures.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

/**
 * Ends at x 80, as 300 - 220; the way back below runs from 60 to 280.
 */
const goOn = (place: Locator) => drag(place, { from: { x: 300, y: 20 }, across: -220 })
const goBack = (place: Locator) => drag(place, { from: { x: 60, y: 20 }, across: 220 })

test('slides move under a finger, unless what it touches has a use of its own for it', async () => {
  const page = await stage.web('playground/index.html#/pages/sideways')
  const told = () => page.locator('.told').innerText()
  const on = (what: string) => page.locator(`.slide-row-item:nth-child(2) > ${what}`)
  const words = on('.words')

  await goOn(page.getByText('第一张'))
  await expect.poll(told).toBe('1')

  for (const what of ['.side-row', 'input', '.map']) {
    await goOn(on(what))
    // Nothing should change, so there is no new value to poll for.
    expect(await told(), what).toBe('1')
  }
  await on('.side-row').evaluate((row) => {
    row.scrollLeft = 0
  })
  await goBack(on('.side-row'))
  await expect.poll(told).toBe('0') // the row was at its beginning
  await goOn(page.getByText('第一张'))
  await expect.poll(told).toBe('1')

  await words.evaluate((text) => getSelection()!.selectAllChildren(text))
  await goOn(words)
  expect(await told(), 'marked words').toBe('1')
  // Otherwise the marked words, not the film, could be what holds the slides in the next check.
  await page.evaluate(() => getSelection()!.empty())

  await on('.film').evaluate((film) => film.requestFullscreen())
  await goOn(on('.film'))
  await drag(on('.film'), { from: { x: 180, y: 100 }, down: 400 })
  expect(await told(), 'a film on the whole screen moves nothing behind it').toBe('1')
})

test('a single slide leaves fingers to what it stands in', async () => {
  const page = await stage.web('playground/index.html#/pages/sideways')
  const told = () => page.locator('.told').innerText()
  for (const [place, name] of ['唯一一张', '唯一一幅'].entries()) {
    await drag(page.getByText(name), { from: { x: 300, y: 5 }, across: -220 })
    await expect.poll(told, { message: name }).toBe(`0${'翻页'.repeat(place + 1)}`)
  }
})

test('two fingers move no slides, and one that is quick needn’t go far', async () => {
  const page = await stage.web('playground/index.html#/pages/sideways')
  const left = async () => (await page.getByText('第一张').boundingBox())!.x
  await page.waitForTimeout(300) // a page that has just come takes no touch
  const fingers = await page.context().newCDPSession(page)
  // The index is the finger's id, so the first finger stays 0 when a second one joins. Without
  // places, as at `touchEnd`, no finger is left.
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...places: number[]) =>
    fingers.send('Input.dispatchTouchEvent', {
      type,
      touchPoints: places.map((x, id) => ({ x, y: 90, id })),
    })
  await touch('touchStart', 300)
  await touch('touchMove', 240)
  await touch('touchStart', 240, 100)
  await touch('touchEnd')
  await expect.poll(left).toBe(0)

  await touch('touchStart', 300)
  await page.waitForTimeout(250)
  // 150 of 375 pixels is less than half a slide, yet the slides go on by one.
  await touch('touchMove', 150)
  await touch('touchEnd')
  await expect.poll(left).toBe(-375)
})
