/*
 * Covers the live stream channel: booking a planned stream as a guest, a stream that cannot be
 * opened, the carousel with its title, and recovery after a failed load. Tests about login and
 * windows run in the simulated phone, where each `.screen` is a window, while the others open the
 * web client directly and can intercept its requests.
 */
import { expect, test } from 'vitest'
import { drag } from '../gestures.ts'
import { useE2e } from '../setup.ts'
import { linkTo, topPage, topWindow } from './pages.ts'

const e2e = useE2e()

test('a guest who books a live stream logs in first, and later finds it booked', async () => {
  const link = encodeURIComponent(linkTo('/pages/live/live-channel'))
  const page = await e2e.openPhone(`?site=medran&open=${link}`)
  const app = topWindow(page)
  await app.getByAltText('直播预告').click()

  // Role names match by substring, so 预约 also finds 已预约. The locator therefore still points to the
  // second button after its text has changed.
  const bookingButton = app.getByRole('button', { name: '预约' }).nth(1)
  await bookingButton.click()
  await page.getByText('选择一个账号登录').waitFor()
  await page.locator('.screen').getByText('林晓雨').click()
  await expect.poll(() => bookingButton.innerText()).toBe('已预约')
  // Exactly one match shows that the booking did not mark the neighbouring streams as well.
  expect(await app.getByText('已预约').count()).toBe(1)

  // Closing and reopening the preview shows that the booking outlasts the page on which it was
  // made.
  await app.getByLabel('返回').click()
  await app.getByAltText('直播预告').click()
  await expect.poll(() => bookingButton.innerText()).toBe('已预约')
  await app.locator('.planned-live').nth(1).getByRole('button').first().click()
  await expect.poll(() => page.locator('.screen').count()).toBe(4)
})

test('a user is told if a live stream cannot be opened', async () => {
  const { page, app } = await e2e.openInPhone('QV_Client', '/pages/live/live-channel')
  await app.getByText('防汛演练').click()
  await app.getByText('这场直播暂时无法打开').waitFor()
  expect(await page.locator('.screen').count()).toBe(2)
})

test('the title below the carousel belongs to the visible live stream, even after a refresh with fewer live streams', async () => {
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/live/live-channel')
  const currentStreams = topPage(page).locator('.live-living')
  const carousel = currentStreams.locator('.van-swipe')
  const title = currentStreams.locator('> p')
  await title.waitFor()
  const secondTitle = await carousel.getByRole('button').nth(1).getAttribute('aria-label')
  // If both titles were equal, the check after the swipe would pass without any movement.
  expect(await title.innerText()).not.toBe(secondTitle)
  await drag(carousel, { across: -150 })
  await expect.poll(() => title.innerText()).toBe(secondTitle)

  // The carousel now stands on its second stream, a position that a list of one no longer has. The
  // title must follow to the remaining stream.
  const list = [{ id: 1, title: '只剩这一场', liveState: 2 }]
  await page.route(/getLiveList.*liveState=2/, (route) =>
    route.fulfill({ json: { status: 200, list } }),
  )
  await drag(carousel, { down: 200 }) // pull to refresh
  await expect.poll(() => title.innerText()).toBe('只剩这一场')
  await currentStreams.getByText('共1场').click()
  await topPage(page).locator('.live-list-item', { hasText: '只剩这一场' }).waitFor()
  await page.goBack()
  await title.waitFor()
})

test('if the live streams fail to load, a user sees only the heading of the replays, and can retry', async () => {
  // Set before the page opens, so that the first load fails. Without `times`, the fault lasts
  // until the list of faults is emptied below.
  e2e.server.setFaults([{ path: '/liveapi/', kind: 'fail' }])
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/live/live-channel')
  const retryButton = page.getByText('点击重试')
  await retryButton.waitFor()
  expect(await page.getByRole('heading').allInnerTexts()).toEqual(['直播回放'])
  e2e.server.setFaults([])
  await retryButton.click()
  await page.getByRole('heading', { name: '正在直播' }).waitFor()
  await page.locator('.live-pair').first().waitFor()
})
