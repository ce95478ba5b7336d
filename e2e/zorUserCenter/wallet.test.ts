/*
 * Checks the wallet card and its neighbours on the personal tab under late, failed and refused
 * responses. Each test opens the tab on a simulated phone, waits for known figures and then
 * disturbs the server through `setFaults`. For races, `delayResponse` is called before the request
 * is triggered. `waitForResponse` then confirms that the server has processed it, and `release`
 * hands the outdated response to the page, whose figures must not change.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const openTab = (site: string) =>
  e2e.openPhone(`?site=${site}&user=林晓雨&open=MediaConvergenceVelmor-zorUserCenter`)
const personalTab = (page: Page) => page.frameLocator('.place iframe')
/**
 * The last screen is the one opened most recently. It is looked up at each use, so it changes as
 * windows open and close.
 */
const topWindow = (page: Page) => page.locator('.screen').last()

/** Returns the figures on the wallet card, such as the balance. */
const getFigures = (page: Page) =>
  personalTab(page).locator('.purse li button > span').allInnerTexts()

/** Switches to the first tab of the host app and back. */
async function reopenTab(page: Page) {
  // Coming back to the tab makes it load its figures again, which the tests use to trigger
  // requests.
  await page.getByRole('button', { name: '首页' }).click()
  await page.getByRole('button', { name: '我的' }).click()
}

const countRequests = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path)).length

/**
 * Lets the server process the next request for `path`, but holds back the response until `release` is called.
 */
async function delayResponse(page: Page, path: string) {
  // Replaced as soon as the promise is created, because its executor runs immediately. `release`
  // therefore calls the resolver, not this empty function.
  let allowDelivery = () => {}
  const isAllowed = new Promise<void>((resolve) => {
    allowDelivery = resolve
  })
  let delivery: Promise<void> | undefined
  let isFirst = true
  await page.route(`**/${path}`, async (route) => {
    // The route stays in place for the whole test, but holds one request. The ones after it go
    // straight to the server, so newer figures can arrive first.
    if (!isFirst) return route.continue()
    isFirst = false
    const { href, host, hostname } = new URL(route.request().url())
    // Fetched right away, so that the response reflects the state before whatever the test does
    // next. The original `host` header goes along, because the changed address no longer names the
    // host.
    const response = await route.fetch({
      url: href.replace(hostname, 'localhost'), // outside of browsers, its subdomains can't be resolved
      headers: { ...route.request().headers(), host },
    })
    // Set only after the server has responded, which is what `waitForResponse` polls for. Calling
    // `release` earlier would await nothing and return too soon.
    delivery = isAllowed.then(() => route.fulfill({ response }))
  })
  return {
    waitForResponse: () => expect.poll(() => !!delivery).toBe(true),
    async release() {
      allowDelivery()
      await delivery
      await page.waitForTimeout(200) // until the page has handled it
    },
  }
}

test('a payment lowers the balance, even if an older response arrives after it', async () => {
  const page = await openTab('umbris')
  await expect.poll(() => getFigures(page)).toEqual(['12.5', '3', '128.75'])
  const oldResponse = await delayResponse(page, 'ulapi/getUserInfo')
  await reopenTab(page)
  // The server must have read the balance before the payment, or the delayed response would
  // already contain 7.5 and prove nothing.
  await oldResponse.waitForResponse()

  // Tapped twice on purpose: the number of screens checked below must still be two, the phone's
  // own and one wallet.
  await personalTab(page).getByText('余额', { exact: true }).dblclick()
  const wallet = topWindow(page).frameLocator('iframe')
  await wallet.getByRole('button', { name: '付款 5 元' }).waitFor()
  await topWindow(page).scrollIntoViewIfNeeded() // waits until the window has slid in
  await wallet.getByRole('button', { name: '付款 5 元' }).click()
  await wallet.getByText('已付款 5 元').waitFor()
  expect(await page.locator('.screen').count(), 'one window for two taps').toBe(2)
  await topWindow(page).getByTitle('关闭').click()
  // 12.5 - 5 = 7.5, loaded after the wallet was closed. The delayed response, which says 12.5,
  // comes after that.
  await expect.poll(() => getFigures(page)).toEqual(['7.5', '3', '128.75'])
  await oldResponse.release()
  expect(await getFigures(page)).toEqual(['7.5', '3', '128.75'])
})

test('a user who logs in never sees the figures of the previous user', async () => {
  const page = await openTab('lurmos')
  await expect.poll(() => getFigures(page)).toEqual(['3', '36', '128.75'])
  // Two services are delayed at the same time, since each of them could bring back figures of the
  // previous user.
  const delayedResponses = await Promise.all(
    ['getStaticsInfo', 'coupon/myCoupon'].map((path) => delayResponse(page, path)),
  )
  await reopenTab(page)
  for (const { waitForResponse } of delayedResponses) await waitForResponse()

  // Records every text that the tab shows from now on.
  await personalTab(page)
    .locator('.user-center')
    .evaluate((root: HTMLElement) => {
      const texts: string[] = []
      const recordText = () => texts.push(root.innerText)
      // Polling could miss a wrong figure that is visible only briefly. The observer runs after
      // each batch of changes, and keeps the full text of the tab.
      new MutationObserver(recordText).observe(root, {
        childList: true,
        subtree: true,
        characterData: true,
      })
      Object.assign(window, { texts })
    })
  e2e.server.setFaults([{ path: 'getStaticsInfo', kind: 'fail' }])
  await page.evaluate(() => phone.logIn('陈志远'))
  // Dashes stand for figures that couldn't be loaded. The old 36 and 128.75 must not fill in for
  // them, neither now nor after the release.
  await expect.poll(() => getFigures(page)).toEqual(['0', '--', '--'])
  for (const { release } of delayedResponses) await release()
  expect(await getFigures(page)).toEqual(['0', '--', '--'])

  e2e.server.setFaults([])
  await reopenTab(page)
  await expect.poll(() => getFigures(page)).toEqual(['0', '0', '12.5'])
  const texts = await personalTab(page)
    .locator('.user-center')
    .evaluate(() => (window as unknown as { texts: string[] }).texts)
  // A text is mixed if it has the new user's name along with 36 or 128., figures of the previous
  // user. The new user's own 12.5 doesn't match.
  const mixedTexts = texts.filter((text) => text.includes('陈志远') && /128\.|\b36\b/.test(text))
  expect(mixedTexts).toEqual([])

  await page.evaluate(() => phone.logOut())
  await personalTab(page).getByText('登录/注册').waitFor()
  // For a guest the card has no figures at all, not even dashes.
  expect(await getFigures(page)).toEqual([])
})

test('a user who opens the personal tab without a network sees all its content after a retry', async () => {
  e2e.server.setFaults([{ path: '', kind: 'fail' }])
  const page = await openTab('lurmos')
  const retryButton = personalTab(page).getByText('点击重试')
  await retryButton.waitFor()
  const getPortrait = () => personalTab(page).locator('.portrait img').getAttribute('src')
  await expect.poll(getPortrait).toContain('/static/avatar/')
  // The card is there even though nothing could be loaded, with dashes in place of the figures.
  expect(await getFigures(page)).toEqual(['--', '--', '--'])

  e2e.server.setFaults([])
  await retryButton.click()
  await expect.poll(() => getFigures(page)).toEqual(['3', '36', '128.75'])
  // The retry must also load the calendar and the orders, not just the figures.
  await personalTab(page).locator('.sign-in').waitFor()
  await personalTab(page).getByText('我的订单').waitFor()
  expect(await getPortrait()).not.toContain('/static/avatar/')
})

test('expired login tokens are renewed automatically, but not endlessly. If one service keeps refusing them, all the others stay', async () => {
  const page = await openTab('lurmos')
  await expect.poll(() => getFigures(page)).toEqual(['3', '36', '128.75'])
  // The requests so far are taken as a baseline, so that the checks below count only what the
  // faults cause.
  const [tokenRequestCount, couponRequestCount] = [
    countRequests('getLoginToken'),
    countRequests('myCoupon'),
  ]
  e2e.server.setFaults([{ path: 'myCoupon', kind: 'expired', times: 1 }])
  await reopenTab(page)
  await expect.poll(() => countRequests('getLoginToken')).toBe(tokenRequestCount + 3)
  // One request is refused and one repeats it with a renewed token. The user sees no sign of this:
  // nothing is marked as outdated.
  await expect.poll(() => countRequests('myCoupon')).toBe(couponRequestCount + 2)
  expect(await getFigures(page)).toEqual(['3', '36', '128.75'])
  const outdatedFigures = personalTab(page).locator('.purse-old')
  expect(await outdatedFigures.count()).toBe(0)

  e2e.server.setFaults([{ path: 'myCoupon', kind: 'expired' }])
  await reopenTab(page)
  // `innerText` fails if the locator matches several elements, so this also checks that the
  // coupons are the only figure marked as outdated.
  await expect.poll(() => outdatedFigures.innerText()).toContain('卡券')
  // Two requests were counted before, so three belong to this visit. After the third refusal the
  // page stops trying and keeps the last known figure.
  expect(countRequests('myCoupon')).toBe(couponRequestCount + 5)
  await personalTab(page).locator('.sign-in').waitFor()
  expect(await getFigures(page)).toEqual(['3', '36', '128.75'])
  e2e.server.setFaults([])
  await reopenTab(page)
  await expect.poll(() => outdatedFigures.count()).toBe(0)
})
