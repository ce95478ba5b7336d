/*
 * Tests the lists of favourites and of read articles, the first in the phone and the second in a
 * browser. Both depend on state that outlives a page: favourites are kept by the server, which
 * `requestsTo` and `setFaults` observe and disturb, and the logged-in user is in `localStorage`.
 * The first test empties the favourites of the first user, so the history test takes its article
 * from those of the second.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts, smsCode } from '../../mock/accounts.ts'
import { useE2e } from '../setup.ts'
import { linkTo, topPage, topWindow } from './pages.ts'

const e2e = useE2e()

/** The first user has many favourites until the first test removes them. */
const [firstUser, secondUser] = accounts as [(typeof accounts)[0], (typeof accounts)[0]]
const HISTORY_ROUTE = '/pages/user-center/history'
const FAVOURITES_ROUTE = '/pages/user-center/collection'

const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))

test('a user removes all their favourites, one after the other', async () => {
  e2e.server.setFaults([{ path: '/getCollectList', kind: 'fail' }])
  const link = encodeURIComponent(linkTo(`${FAVOURITES_ROUTE}?hideTopView=1`))
  const page = await e2e.openPhone(`?user=${encodeURIComponent(firstUser.name)}&open=${link}`)
  const app = topWindow(page)
  await app.getByText('加载失败，请稍后重试').waitFor()
  // An empty list lifts the fault, which has to happen before the retry.
  e2e.server.setFaults([])
  await app.getByText('点击重试').click()
  await app.getByText('编辑', { exact: true }).click()
  const removeButtons = app.getByLabel('取消收藏')

  e2e.server.setFaults([{ path: '/deleteCollect', kind: 'fail', times: 1 }])
  const firstTitle = await app.locator('.title-row').first().innerText()
  await removeButtons.first().click()
  await app.getByText('操作失败').waitFor()
  // After a failed removal, the article must still be in its place.
  expect(await app.locator('.title-row').first().innerText()).toBe(firstTitle)

  // The total comes from the latest answer of the server, so it includes articles that the page
  // hasn't loaded yet.
  const { total } = requestsTo('/getCollectList').at(-1)!.response as { total: number }
  expect(total).toBeGreaterThan(20) // so the list has more than one page
  // Taken after the failed attempt, so that its request isn't among the ids compared below.
  const countBefore = requestsTo('/deleteCollect').length
  for (let removed = 1; removed <= total; removed++) {
    // The second click follows at once and must not hit the article that moves up into the place
    // of the removed one.
    await removeButtons.first().dblclick({ delay: 0 })
    // Waits until no button is disabled any more, so the next removal starts only when this one is
    // finished.
    await expect.poll(() => removeButtons.locator(':scope:disabled').count()).toBe(0)
  }
  await app.getByText('暂无收藏').waitFor()
  const deletedIds = requestsTo('/deleteCollect')
    .slice(countBefore)
    .map(({ form }) => form.contentIds)
  // As many different ids as there were favourites means that each one was requested for removal.
  expect(new Set(deletedIds).size).toBe(total)

  await app.getByText('自媒体').click()
  await app.locator('.title-row').first().waitFor()
  expect(await removeButtons.count()).toBe(0) // the other tab isn't in edit mode
})

async function logIn(page: Page, phone: string) {
  const visiblePage = topPage(page)
  await visiblePage.getByText('去登录').click()
  await visiblePage.getByLabel('手机号').fill(phone)
  await visiblePage.getByLabel('验证码').fill(smsCode)
  await visiblePage.getByRole('checkbox').check()
  await visiblePage.getByText('登录', { exact: true }).click()
}

/** Starts the app again, at another route. The user stays logged in. */
async function restartAt(page: Page, route: string) {
  await page.goto(page.url().replace(/#.*/, `#${route}`))
  // The step before changes only the fragment, so it takes a reload to start the app again.
  await page.reload()
}

test('in a browser, users see and clear only their own reading history', async () => {
  const page = await e2e.openWebPage(`QV_Client/index.html#${FAVOURITES_ROUTE}`)
  await logIn(page, secondUser.phone)
  const article = topPage(page).locator('.title-row').first()
  // The row contains more than the title, which is its first line.
  const [title] = (await article.innerText()).split('\n')
  await article.click()
  // The article has to be open before the restart, or it wouldn't get into the history.
  await expect.poll(() => page.url()).not.toContain(FAVOURITES_ROUTE)

  await restartAt(page, HISTORY_ROUTE)
  await page.getByText(title!).waitFor()
  await page.getByText('刚刚').waitFor()
  const storedUser = await page.evaluate(() => localStorage.getItem('user')!)

  // Logs out by removing only this entry. Whatever else is stored stays, and the next user must
  // not see the history of this one.
  await page.evaluate(() => localStorage.removeItem('user'))
  await page.reload()
  await logIn(page, firstUser.phone)
  await page.getByText('暂无阅读历史').waitFor()
  // The first user clears a history that is empty already, which must leave the entries of the
  // second user alone.
  await page.getByText('清空').click()

  // Puts the stored user back, which logs them in again without the form.
  await page.evaluate((user) => localStorage.setItem('user', user), storedUser)
  await page.reload()
  await page.getByText(title!).waitFor()
  await page.getByText('清空').click()
  await page.getByText('暂无阅读历史').waitFor()
  // After another start, the history has to be still empty, so clearing it affected more than the
  // display.
  await page.reload()
  await page.getByText('暂无阅读历史').waitFor()
})
