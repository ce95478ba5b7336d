/*
 * Checks the tops of several home pages: the address that the reader can change, the menu, the
 * entries that call the phone, and the hot activities. The tests go back and forth between the
 * page and windows above it, and use topWindow to find the one in front. When a window closes, the
 * same frame as before must be on top. What the phone was told is read as one JSON text, while the
 * requests come from the log of the centre.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

/** What the page had the phone do. */
const callsOf = (page: Page) =>
  page.evaluate(() => JSON.stringify((window as unknown as { phone: Phone }).phone.calls))

/** Takes a place near the reader in the picker on top, and comes back. */
async function pick(page: Page, name: string) {
  // The picker needs time to open. Until its address shows, topWindow would still return the page
  // below.
  await expect.poll(async () => (await topWindow(page)).url()).toContain('chooseAddress')
  const picker = await topWindow(page)
  await picker.locator('.choose-address-places .place-row', { hasText: name }).first().click()
  await picker.getByRole('button', { name: '确定' }).click()
}

test.each([
  ['rvd', '.rvd-top-address'],
  ['rvdCloud', '.rvd-top2-address'],
])('%s names the place that its reader picked, and keeps it', async (code, line) => {
  // The reader is logged in and the site is fixed, so the address starts from a known place.
  const as = { site: 'talvyn', variant: 'rvd', user: '王秀兰' }
  const { page, app } = await stage.inPhone('decoration_h5', `/?code=${code}`, as)
  const address = app.locator(line)
  await address.getByText('云上县').waitFor()
  // Two quick taps must open one picker only. A second one would still lie on top after the first
  // is confirmed, and the check for app below would fail.
  await address.dblclick()
  await pick(page, '市民服务中心')
  await expect.poll(() => topWindow(page)).toBe(app)
  await address.getByText('市民服务中心').waitFor()
  expect(await app.evaluate(() => localStorage.getItem('isChooseAddress'))).toBe('false')

  // The phone's back closes the menu, not the page.
  const menu = app.locator('.function-menu')
  await menu.getByRole('button', { name: '更多' }).click()
  await menu.getByText('扫一扫').waitFor()
  await app.evaluate(() => history.back())
  // The menu has to be gone before it is opened again, or the next click could hit the one that is
  // closing.
  await menu.getByText('扫一扫').waitFor({ state: 'detached' })
  await menu.getByRole('button', { name: '更多' }).click()
  await menu.getByText('社区').click()
  // The chosen entry opens in a second frame, and the page keeps its own. Had the back step closed
  // the page, there would be fewer.
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(2)
})

test.each([
  ['umq', 'rownel', '.umq-top-end button', 'innerModule:10'],
  ['tvn', 'rownel', '.zw-nav button:last-child', 'openMiniProgram'],
  ['rownel', 'rownel', '.service-grid li:last-child button', 'openMiniProgram'],
])('the home of %s opens what the phone has', async (variant, site, entry, told) => {
  // Its picture is lost, and its functions have gaps.
  stage.centre.trouble([
    { path: '/json/carousel/', kind: 'fail' },
    { path: '/json/channel/', kind: 'nulls' },
  ])
  const { page, app } = await stage.inPhone('decoration_h5', `/?code=${variant}`, { site, variant })
  // The grid must be drawn although its data has gaps and the picture failed.
  await app.locator('.function-grid').getByText('实名认证').waitFor()
  await app.locator(entry).click()
  // The expected text may be the name of an action or part of its parameters, as the search covers
  // the whole record.
  await expect.poll(() => callsOf(page)).toContain(told)
})

test('hot activities are those of the chosen day, whichever answer comes last', async () => {
  const as = { site: 'corvel', variant: 'ycy' }
  const { app } = await stage.inPhone('decoration_h5', '/?code=ycy', as)
  const rows = app.locator('.calendar-row')
  const days = app.locator('.day-strip button')
  await expect.poll(() => rows.count()).toBe(2)

  stage.centre.trouble([{ path: 'searchByLabel', kind: 'late', ms: 1500, times: 1 }])
  // Only calls from here on count, since the first day has already sent requests to the same path.
  const { length } = stage.centre.calls
  await days.nth(3).click()
  // The request of the fourth day must be on its way before another day is tapped, so that it is
  // the one that gets the delay.
  await expect
    .poll(() => stage.centre.calls.slice(length).some(({ path }) => path.includes('searchByLabel')))
    .toBe(true)
  await days.nth(1).click()
  await expect.poll(() => rows.count()).toBe(1)
  // The late answer needs 1500 ms. After that the count is read once, without a poll, because a
  // row that was added wrongly must not be waited away.
  await app.waitForTimeout(1600)
  expect(await rows.count()).toBe(1)
})

test('the hot activities of a home page lead to all of them, and back', async () => {
  const as = { site: 'orbeln', variant: 'obn' }
  const { page, app } = await stage.inPhone('decoration_h5', '/?code=obn', as)
  await app.getByRole('button', { name: '更多' }).first().click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('channelId=')
  const all = await topWindow(page)
  await all.getByRole('heading', { name: '热门活动' }).waitFor()
  // A tenth child shows that the full list is there, not just the short choice on the home page.
  await all.locator('.hot-activities > :nth-child(10)').waitFor()
  await all.getByRole('button', { name: '返回' }).click()
  await expect.poll(() => topWindow(page)).toBe(app)
})
