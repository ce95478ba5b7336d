/*
 * Exercises the channel of lives from a guest's side: booking with a login in between, a live
 * without a page, the swiped pictures with their title, and a failed load with another try. Two
 * local helpers find the uncovered page in a browser and the newest window in the simulated phone.
 * The other steps wait for visible text, because windows and lists change some time after a tap.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { drag } from '../gestures.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const onTop = (page: Page) => page.locator('.page:not(.page-covered)')
/**
 * The iframe is looked up anew at each use, so the same locator would follow to a window opened
 * later. `app` in the booking test thus means whatever window is last at that moment.
 */
const topWindow = (page: Page) => page.frameLocator('.screen:last-child iframe')

test('who books a live is asked to log in first, and finds it booked the next time', async () => {
  const address = encodeURIComponent('MediaConvergenceVelmor-QV_Client#/pages/live/live-channel')
  const page = await stage.phone(`?site=medran&open=${address}`)
  const app = topWindow(page)
  await app.getByAltText('直播预告').click()

  // The name is matched as a substring, which keeps the button findable when 预约 turns into 已预约.
  const button = app.getByRole('button', { name: '预约' }).nth(1)
  await button.click()
  await page.getByText('选择一个账号登录').waitFor()
  await page.locator('.screen').getByText('林晓雨').click()
  // The booking goes on by itself after the login; the button is not tapped a second time.
  await expect.poll(() => button.innerText()).toBe('已预约')
  expect(await app.getByText('已预约').count()).toBe(1)

  await app.getByLabel('返回').click()
  await app.getByAltText('直播预告').click()
  await expect.poll(() => button.innerText()).toBe('已预约')
  await app.locator('.planned-live').nth(1).getByRole('button').first().click()
  await expect.poll(() => page.locator('.screen').count()).toBe(4)
})

test('a live that has no page says so', async () => {
  const { page, app } = await stage.inPhone('QV_Client', '/pages/live/live-channel')
  await app.getByText('防汛演练').click()
  await app.getByText('这场直播暂时无法打开').waitFor()
  // The message appears in the window that is already open, so the count of screens must not have
  // grown.
  expect(await page.locator('.screen').count()).toBe(2)
})

test('the title below the pictures is that of the live they show, in a shorter list, too', async () => {
  const page = await stage.web('QV_Client/index.html#/pages/live/live-channel')
  const onAir = onTop(page).locator('.live-living')
  const pictures = onAir.locator('.van-swipe')
  const title = onAir.locator('> p')
  await title.waitFor()
  // The accessible name of the second picture holds its title, which allows a comparison with the
  // text below the pictures.
  const second = await pictures.getByRole('button').nth(1).getAttribute('aria-label')
  expect(await title.innerText()).not.toBe(second)
  await drag(pictures, { across: -150 })
  await expect.poll(() => title.innerText()).toBe(second)

  const list = [{ id: 1, title: '只剩这一场', liveState: 2 }]
  // Registered after the first load, so the full list is shown first and the refresh alone gets
  // the single live.
  await page.route(/getLiveList.*liveState=2/, (route) =>
    route.fulfill({ json: { status: 200, list } }),
  )
  // Dragging down by 200 pixels pulls to refresh, which triggers the intercepted request.
  await drag(pictures, { down: 200 })
  await expect.poll(() => title.innerText()).toBe('只剩这一场')
  await onAir.getByText('共1场').click()
  await onTop(page).locator('.live-list-item', { hasText: '只剩这一场' }).waitFor()
  await page.goBack()
  await title.waitFor()
})

test('without lives only the replays are headed, and a failure offers another try', async () => {
  stage.centre.trouble([{ path: '/liveapi/', kind: 'fail' }])
  const page = await stage.web('QV_Client/index.html#/pages/live/live-channel')
  const retry = page.getByText('点击重试')
  await retry.waitFor()
  // Comparing the whole list of headings also proves that 正在直播 is absent while the lives cannot be
  // loaded.
  expect(await page.getByRole('heading').allInnerTexts()).toEqual(['直播回放'])
  stage.centre.trouble([])
  await retry.click()
  await page.getByRole('heading', { name: '正在直播' }).waitFor()
  await page.locator('.live-pair').first().waitFor()
})
