/*
 * Taps one element of the start page per run, inside the simulated phone, and prints the phone's
 * latest call, the toasts and the number of menus.
 */
import { test } from 'vitest'
import { topWindow, useStage } from './stage.ts'
const stage = useStage()
test.each(['.yce-wdzz button', '.yce-home-search', '.top-frame-picture', '.calendar-row', '.yce-search', '.yce-czcy-food'])('weChat %s', async (one) => {
  const open = 'MediaConvergenceVelmor-decoration_h5/index.html#/?code=ycy'
  // `open` has its own `#` and `?`, which `URLSearchParams` escapes so that they stay within this
  // one parameter.
  const page = await stage.phone(`?${new URLSearchParams({ app: 'weChat', site: 'corvel', open })}`)
  const app = await topWindow(page)
  await app.locator('.calendar-row').first().waitFor()
  await app.locator(one).first().click({ position: { x: 30, y: one.includes('picture') ? 150 : 30 }, timeout: 4000 }).catch((e) => console.log(String(e).slice(0, 300)))
  await page.waitForTimeout(500)
  console.log(one, await page.evaluate(() => JSON.stringify((window as any).phone.calls.at(-1))?.slice(0, 260)), await app.locator('.toast').allInnerTexts(), await app.locator('.function-menu').count())
})
