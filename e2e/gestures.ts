import type { Locator } from 'playwright-core'

interface Way {
  /** Where in the place the finger comes down, in place of its middle. */
  from?: { x: number; y: number }
  /** Pixels to the right. */
  across?: number
  /** Pixels downwards. */
  down?: number
}

/** Draws a finger over the screen. */
export async function drag(place: Locator, { from, across = 0, down = 0 }: Way) {
  const page = place.page()
  await page.waitForTimeout(300) // a page that has just come takes no touch
  const box = (await place.boundingBox())!
  const x = box.x + (from?.x ?? box.width / 2)
  const y = box.y + (from?.y ?? box.height / 2)
  const finger = await page.context().newCDPSession(page)
  await finger.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] })
  for (let step = 1; step <= 8; step++) {
    const touchPoints = [{ x: x + (across * step) / 8, y: y + (down * step) / 8 }]
    await finger.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints })
  }
  await finger.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await finger.detach()
}
