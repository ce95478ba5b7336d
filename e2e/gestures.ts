import type { Locator } from 'playwright-core'

interface DragOptions {
  /** Where the gesture starts, in pixels from the element's top left corner. By default its centre. */
  from?: { x: number; y: number }
  /** Distance to the right, in pixels. */
  across?: number
  /** Distance downwards, in pixels. */
  down?: number
}

/** Moves a finger over the screen, starting on an element. */
export async function drag(element: Locator, { from, across = 0, down = 0 }: DragOptions) {
  const page = element.page()
  await page.waitForTimeout(300) // a new window of the mock phone slides in for 280 ms
  const box = (await element.boundingBox())!
  const x = box.x + (from?.x ?? box.width / 2)
  const y = box.y + (from?.y ?? box.height / 2)
  const session = await page.context().newCDPSession(page)
  await session.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints: [{ x, y }] })
  for (let step = 1; step <= 8; step++) {
    const touchPoints = [{ x: x + (across * step) / 8, y: y + (down * step) / 8 }]
    await session.send('Input.dispatchTouchEvent', { type: 'touchMove', touchPoints })
  }
  await session.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] })
  await session.detach()
}
