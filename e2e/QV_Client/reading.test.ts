/*
 * Checks the lists of collected and read contents, through the interface and through the calls
 * that the mock server recorded. One test runs in the mock phone and removes a whole collection
 * while requests fail or are tapped twice. The other runs in a plain browser and swaps users by
 * changing `localStorage` and reloading. Both depend on the order of steps, since removed
 * collections and cleared histories are what the later checks look at.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts, smsCode } from '../../mock/accounts.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

/** The first keeps many contents until they are removed here. */
const [collector, reader] = accounts as [(typeof accounts)[0], (typeof accounts)[0]]
const HISTORY = '/pages/user-center/history'
const COLLECTION = '/pages/user-center/collection'

/**
 * The link contains `#` and `?`. Unencoded, its `#` would begin the fragment of the phone's own
 * address and cut the link off.
 */
const phoneOf = (name: string, route: string) => {
  const link = `MediaConvergenceVelmor-QV_Client#${route}?hideTopView=1`
  return stage.phone(`?user=${encodeURIComponent(name)}&open=${encodeURIComponent(link)}`)
}
const view = (page: Page) => page.frameLocator('.screen:last-child iframe')
/**
 * Pages beneath the current one remain in the document, so this locator picks the uncovered one.
 * It is looked up again at each use and so follows the user from page to page.
 */
const onTop = (page: Page) => page.locator('.page:not(.page-covered)')
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

test('collections are removed down to the last, over all pages', async () => {
  stage.centre.trouble([{ path: '/getCollectList', kind: 'fail' }])
  const page = await phoneOf(collector.name, COLLECTION)
  const app = view(page)
  await app.getByText('加载失败，请稍后重试').waitFor()
  stage.centre.trouble([])
  await app.getByText('点击重试').click()
  await app.getByText('编辑', { exact: true }).click()
  const removers = app.getByLabel('取消收藏')

  // One refused removal must leave the list as it was, so the first title is compared before and
  // after.
  stage.centre.trouble([{ path: '/deleteCollect', kind: 'fail', times: 1 }])
  const first = await app.locator('.title-row').first().innerText()
  await removers.first().click()
  await app.getByText('操作失败').waitFor()
  expect(await app.locator('.title-row').first().innerText()).toBe(first)

  // Taken from the server's latest answer, because the rows on the screen may be just a part of
  // the collection.
  const total = (callsOf('/getCollectList').at(-1)!.answer as { total: number }).total
  expect(total).toBeGreaterThan(20)
  // Remembers how many removals were sent so far, so that the check after the loop looks at the
  // loop's own requests.
  const before = callsOf('/deleteCollect').length
  for (let removed = 1; removed <= total; removed++) {
    // The second tap of the double click comes at once, while the first removal may still be
    // running. It must not remove the next content as well: the loop counts on one removal per
    // round and would run out of buttons before `total`.
    await removers.first().dblclick({ delay: 0 })
    await expect.poll(() => removers.locator(':scope:disabled').count()).toBe(0)
  }
  await app.getByText('暂无收藏').waitFor()
  const sent = callsOf('/deleteCollect').slice(before)
  // Counts distinct ids, so a content requested twice can't hide one that was never requested.
  expect(new Set(sent.map(({ form }) => form.contentIds)).size).toBe(total)

  await app.getByText('自媒体').click()
  await app.locator('.title-row').first().waitFor()
  expect(await removers.count()).toBe(0) // no longer edited
})

async function logIn(page: Page, phone: string) {
  await onTop(page).getByText('去登录').click()
  // This is the same lookup as in the line before, but after the tap it finds the login page.
  const login = onTop(page)
  await login.getByLabel('手机号').fill(phone)
  await login.getByLabel('验证码').fill(smsCode)
  await login.getByRole('checkbox').check()
  await login.getByText('登录', { exact: true }).click()
}

/** Starts anew on a page, as whoever the browser remembers. */
async function start(page: Page, route: string) {
  // A new address that differs just in its fragment doesn't reload the document, so the reload is
  // what makes the app start anew.
  await page.goto(page.url().replace(/#.*/, `#${route}`))
  await page.reload()
}

test('what was read in a browser is listed for its reader alone, until it is cleared', async () => {
  const page = await stage.web(`QV_Client/index.html#${COLLECTION}`)
  await logIn(page, reader.phone)
  const article = onTop(page).locator('.title-row').first()
  // The row's text also holds other details; its first line is the title.
  const [title] = (await article.innerText()).split('\n')
  await article.click()
  await expect.poll(() => page.url()).not.toContain(COLLECTION)

  await start(page, HISTORY)
  await page.getByText(title!).waitFor()
  await page.getByText('刚刚').waitFor()
  // Keeps the reader's stored login, so that it can be put back later without going through the
  // form.
  const remembered = await page.evaluate(() => localStorage.getItem('user')!)

  await page.evaluate(() => localStorage.removeItem('user'))
  await page.reload()
  await logIn(page, collector.phone)
  await page.getByText('暂无阅读历史').waitFor()
  // The second user clears an empty history. The reader's entry must survive this, which is
  // checked after the reader's login is restored.
  await page.getByText('清空').click()

  await page.evaluate((user) => localStorage.setItem('user', user), remembered)
  await page.reload()
  await page.getByText(title!).waitFor()
  await page.getByText('清空').click()
  await page.getByText('暂无阅读历史').waitFor()
  // Reloads to show that the history was cleared in storage too, not just on the screen.
  await page.reload()
  await page.getByText('暂无阅读历史').waitFor()
})
