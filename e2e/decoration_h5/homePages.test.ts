/*
 * Walks through home pages of `decoration_h5` as a user of a simulated phone would, and checks
 * what the screen shows and what the page asks of the host app. `openInPhone` returns two handles:
 * `page` is the phone, whose `phone.calls` logs the calls to the host, and `app` is the window
 * with the home page. Pickers and lists open as further windows above `app`, so a test knows that
 * the user is back once `findTopWindow(page)` is `app` again. Faults for the shared `e2e.server`
 * have to be set before the step whose requests they should hit.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'

const e2e = useE2e()

/** Returns all calls of the page to the host app, as JSON. */
const getHostCalls = (page: Page) =>
  page.evaluate(() => JSON.stringify((window as unknown as { phone: Phone }).phone.calls))

/** Waits for the window with the place picker, selects a nearby place and confirms it. */
async function pickPlace(page: Page, name: string) {
  const picker = await waitForWindow(page, 'chooseAddress')
  // `hasText` also matches part of a text, so several rows can match; without `first()` the click
  // would then fail.
  await picker.locator('.choose-address-places .location-row', { hasText: name }).first().click()
  await picker.getByRole('button', { name: '确定' }).click()
}

test.each([
  ['rvd', '.rvd-top-address'],
  ['rvdCloud', '.rvd-top2-address'],
])(
  'the home page "%s" shows the place that its user has picked, and remembers it',
  async (code, selector) => {
    const options = { site: 'talvyn', variant: 'rvd', user: '王秀兰' }
    const { page, app } = await e2e.openInPhone('decoration_h5', `/?code=${code}`, options)
    const addressButton = app.locator(selector)
    await addressButton.getByText('云上县').waitFor()
    // The picker is confirmed only once below. If the double click opened two pickers, the second
    // would stay on top and the check for `app` would time out.
    await addressButton.dblclick()
    await pickPlace(page, '市民服务中心')
    await expect.poll(() => findTopWindow(page)).toBe(app)
    await addressButton.getByText('市民服务中心').waitFor()
    // `localStorage` holds strings, so the flag is compared with 'false', not with the boolean.
    expect(await app.evaluate(() => localStorage.getItem('isChooseAddress'))).toBe('false')

    // The back button of the phone closes the menu, not the page.
    const menu = app.locator('.function-menu')
    await menu.getByRole('button', { name: '更多' }).click()
    await menu.getByText('扫一扫').waitFor()
    await app.evaluate(() => history.back())
    await menu.getByText('扫一扫').waitFor({ state: 'detached' })
    await menu.getByRole('button', { name: '更多' }).click()
    await menu.getByText('社区').click()
    // One frame is the home page, the other is the window that the menu entry has opened.
    await expect.poll(() => page.locator('.screen iframe').count()).toBe(2)
  },
)

test('the next user of the phone does not see what was recommended to the previous one', async () => {
  const options = { site: 'talvyn', variant: 'rvd' }
  const { page, app } = await e2e.openInPhone('decoration_h5', '/?code=rvd', options)
  const panel = app.getByRole('dialog', { name: '为您推荐' })
  await panel.waitFor()
  // The panel must have been visible before this, because waiting for `hidden` also succeeds for
  // an element that never existed.
  await page.evaluate(() => (window as unknown as { phone: Phone }).phone.logOut())
  await panel.waitFor({ state: 'hidden' })
})

// The last column is searched for in the JSON of all calls, so it may be the name of an action or
// a part of a URL.
test.each([
  ['umq', 'rownel', '.umq-top-end button', 'innerModule:10'],
  ['tvn', 'rownel', '.zw-nav button:last-child', 'openMiniProgram'],
  ['rownel', 'rownel', '.service-grid li:last-child button', 'openMiniProgram'],
])(
  'the home page "%s" opens functions of the host app',
  async (variant, site, selector, expectedCall) => {
    // The buttons must work even if images fail to load and the server sends `null` for some functions.
    e2e.server.setFaults([
      { path: '/json/carousel/', kind: 'fail' },
      { path: '/json/channel/', kind: 'nulls' },
    ])
    const { page, app } = await e2e.openInPhone('decoration_h5', `/?code=${variant}`, {
      site,
      variant,
    })
    await app.locator('.function-grid').getByText('实名认证').waitFor()
    await app.locator(selector).click()
    await expect.poll(() => getHostCalls(page)).toContain(expectedCall)
  },
)

test('the home page shows the hot activities of the selected day, even if the response for another day arrives last', async () => {
  const options = { site: 'corvel', variant: 'ycy' }
  const { app } = await e2e.openInPhone('decoration_h5', '/?code=ycy', options)
  const rows = app.locator('.calendar-row')
  const days = app.locator('.day-strip button')
  await expect.poll(() => rows.count()).toBe(2)

  // With `times: 1`, only the next matching request is delayed, which has to be the one for the
  // day clicked first.
  e2e.server.setFaults([{ path: 'searchByLabel', kind: 'late', ms: 1500, times: 1 }])
  const { length: requestCount } = e2e.server.requests
  await days.nth(3).click()
  // The second day is clicked only after this request has reached the server; otherwise the delay
  // could hit the wrong day.
  await expect
    .poll(() =>
      e2e.server.requests.slice(requestCount).some(({ path }) => path.includes('searchByLabel')),
    )
    .toBe(true)
  await days.nth(1).click()
  await expect.poll(() => rows.count()).toBe(1)
  // 1600 ms outlast the delay of 1500 ms, so the late response has arrived before the rows are
  // counted again. Polling would not do here, as it would pass at once.
  await app.waitForTimeout(1600)
  expect(await rows.count()).toBe(1)
})

test('the hot activities of a home page lead to the list of all activities, and back', async () => {
  const options = { site: 'orbeln', variant: 'obn' }
  const { page, app } = await e2e.openInPhone('decoration_h5', '/?code=obn', options)
  await app.getByRole('button', { name: '更多' }).first().click()
  const listPage = await waitForWindow(page, 'channelId=')
  await listPage.getByRole('heading', { name: '热门活动' }).waitFor()
  // Matches only if the list has at least ten children.
  await listPage.locator('.hot-activities > :nth-child(10)').waitFor()
  await listPage.getByRole('button', { name: '返回' }).click()
  await expect.poll(() => findTopWindow(page)).toBe(app)
})
