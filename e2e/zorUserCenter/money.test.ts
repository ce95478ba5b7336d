/*
 * Checks the figures on the wallet card when answers come late, fail, or are refused for an
 * expired token. The tests act on a simulated phone, while `stage.centre` records the calls to the
 * server and makes chosen paths fail. `holdAnswer` sets up the races: the server answers at once,
 * but the page gets that answer when the test lets it go. It must be set before the action that
 * sends the request, then `isHeld` confirms the answer, and `arrive` delivers it.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const open = (site: string) =>
  stage.phone(`?site=${site}&user=林晓雨&open=MediaConvergenceVelmor-zorUserCenter`)
const tab = (page: Page) => page.frameLocator('.place iframe')
/**
 * Looked up anew at each use, so the same call leads to another window once one has opened or
 * closed.
 */
const top = (page: Page) => page.locator('.screen').last()

/** What the wallet card says, figure by figure. */
const figures = (page: Page) => tab(page).locator('.purse li button > span').allInnerTexts()

/** Leaves the tab for the phone's first one, and comes back. */
async function comeBack(page: Page) {
  await page.getByRole('button', { name: '首页' }).click()
  await page.getByRole('button', { name: '我的' }).click()
}

const calls = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path)).length

/** Has the server answer once more, but keeps that from the page until it's told to. */
async function holdAnswer(page: Page, path: string) {
  // The executor of the promise runs at once, so `letGo` is the real resolver before any request
  // can come in.
  let letGo = () => {}
  const free = new Promise<void>((go) => {
    letGo = go
  })
  let arrived: Promise<void> | undefined
  let isNext = true
  await page.route(`**/${path}`, async (route) => {
    // Later requests for the path pass through, which is what lets a newer answer overtake the
    // held one.
    if (!isNext) return route.continue()
    isNext = false
    const { href, host, hostname } = new URL(route.request().url())
    // The address changes to `localhost`, but the `host` header keeps the original name, so the
    // server can still tell which host was meant.
    const response = await route.fetch({
      url: href.replace(hostname, 'localhost'), // other names are known to the browser alone
      headers: { ...route.request().headers(), host },
    })
    // By now the server has answered, so `response` holds the state of this moment. Only its
    // delivery waits for `free`.
    arrived = free.then(() => route.fulfill({ response }))
  })
  return {
    // Await this before `arrive`: as long as `arrived` is unset, `arrive` has no delivery to wait
    // for.
    isHeld: () => expect.poll(() => !!arrived).toBe(true),
    async arrive() {
      letGo()
      await arrived
      await page.waitForTimeout(200) // the page reads it
    },
  }
}

test('a payment lowers the balance, though an older answer comes later', async () => {
  const page = await open('umbris')
  await expect.poll(() => figures(page)).toEqual(['12.5', '3', '128.75'])
  const old = await holdAnswer(page, 'ulapi/getUserInfo')
  await comeBack(page)
  await old.isHeld()

  await tab(page).getByText('余额', { exact: true }).dblclick()
  const wallet = top(page).frameLocator('iframe')
  await wallet.getByRole('button', { name: '付款 5 元' }).waitFor()
  await top(page).scrollIntoViewIfNeeded() // a tap on a window that still slides in misses
  await wallet.getByRole('button', { name: '付款 5 元' }).click()
  await wallet.getByText('已付款 5 元').waitFor()
  expect(await page.locator('.screen').count(), 'one window for two taps').toBe(2)
  await top(page).getByTitle('关闭').click()
  // The balance of 12.5 less the 5 paid gives 7.5, while the first answer is still held.
  await expect.poll(() => figures(page)).toEqual(['7.5', '3', '128.75'])
  // The held answer dates from before the payment and still says 12.5. It must not replace the
  // newer 7.5.
  await old.arrive()
  expect(await figures(page)).toEqual(['7.5', '3', '128.75'])
})

test('who logs in next never sees the figures of the one before', async () => {
  const page = await open('lurmos')
  await expect.poll(() => figures(page)).toEqual(['3', '36', '128.75'])
  const late = await Promise.all(
    ['getStaticsInfo', 'coupon/myCoupon'].map((path) => holdAnswer(page, path)),
  )
  await comeBack(page)
  // Both answers must have been given for the first user before the other one logs in, or there
  // would be nothing of the former user's to arrive late.
  for (const { isHeld } of late) await isHeld()

  // All that stands there from now on.
  await tab(page)
    .locator('.user-center')
    .evaluate((root: HTMLElement) => {
      const seen: string[] = []
      const look = () => seen.push(root.innerText)
      // Figures of the wrong user might stand there for a moment and be gone before a poll looks,
      // so each batch of changes adds the whole text to the list.
      new MutationObserver(look).observe(root, {
        childList: true,
        subtree: true,
        characterData: true,
      })
      Object.assign(window, { seen })
    })
  // Without `times`, the fault lasts until `trouble` is called again.
  stage.centre.trouble([{ path: 'getStaticsInfo', kind: 'fail' }])
  await page.evaluate(() => phone.logIn('陈志远'))
  // The two figures that failed to load show dashes rather than the 36 and 128.75 of the user
  // before.
  await expect.poll(() => figures(page)).toEqual(['0', '--', '--'])
  for (const { arrive } of late) await arrive()
  expect(await figures(page)).toEqual(['0', '--', '--'])

  stage.centre.trouble([])
  await comeBack(page)
  await expect.poll(() => figures(page)).toEqual(['0', '0', '12.5'])
  const seen = await tab(page)
    .locator('.user-center')
    .evaluate(() => (window as unknown as { seen: string[] }).seen)
  // 128.75 and 36 belong to the first user, while the second has 0, 0 and 12.5. The word
  // boundaries keep a 36 inside a longer number from counting.
  const mixed = seen.filter((text) => text.includes('陈志远') && /128\.|\b36\b/.test(text))
  expect(mixed).toEqual([])

  await page.evaluate(() => phone.logOut())
  await tab(page).getByText('登录/注册').waitFor()
  expect(await figures(page)).toEqual([])
})

test('who comes without a network has all of the tab at the next try', async () => {
  stage.centre.trouble([{ path: '', kind: 'fail' }])
  const page = await open('lurmos')
  const retry = tab(page).getByText('点击重试')
  await retry.waitFor()
  const portrait = () => tab(page).locator('.portrait img').getAttribute('src')
  // Without an answer the tab shows a portrait from its static folder. After the retry, the
  // address must be another one.
  await expect.poll(portrait).toContain('/static/avatar/')
  expect(await figures(page)).toEqual(['--', '--', '--'])

  stage.centre.trouble([])
  await retry.click()
  await expect.poll(() => figures(page)).toEqual(['3', '36', '128.75'])
  await tab(page).locator('.sign-in').waitFor()
  await tab(page).getByText('我的订单').waitFor()
  expect(await portrait()).not.toContain('/static/avatar/')
})

test('expired tokens are renewed unnoticed, and not for ever', async () => {
  const page = await open('lurmos')
  await expect.poll(() => figures(page)).toEqual(['3', '36', '128.75'])
  const [tokens, loads] = [calls('getLoginToken'), calls('myCoupon')]
  stage.centre.trouble([{ path: 'myCoupon', kind: 'expired', times: 1 }])
  await comeBack(page)
  await expect.poll(() => calls('getLoginToken')).toBe(tokens + 3)
  // Two more loads: the one refused as expired and its repetition with a new token.
  await expect.poll(() => calls('myCoupon')).toBe(loads + 2)
  expect(await figures(page)).toEqual(['3', '36', '128.75'])
  const paled = tab(page).locator('.purse-old')
  expect(await paled.count()).toBe(0)

  stage.centre.trouble([{ path: 'myCoupon', kind: 'expired' }])
  await comeBack(page)
  await expect.poll(() => paled.count()).toBe(3)
  // Two loads came from the visit before, so this one adds three and then gives up. The figures
  // stay, but are marked as old.
  expect(calls('myCoupon')).toBe(loads + 5)
  expect(await figures(page)).toEqual(['3', '36', '128.75'])
  stage.centre.trouble([])
  await comeBack(page)
  await expect.poll(() => paled.count()).toBe(0)
})
