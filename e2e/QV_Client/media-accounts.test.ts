/*
 * Follows readers through the media accounts: following one in the list, searching, reading what
 * accounts publish, and recovering from missing or failed data. `topWindow` picks the newest
 * window of the simulated phone, `onTop` the uncovered page within a browser. `callsOf` reads the
 * mock server's log to check which calls were made, and how often.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { followedBy, mediaAccountsOf } from '../../mock/server/data/mediaAccounts.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const lin = accounts[0]!
const READER = encodeURIComponent(lin.name)

const topWindow = (page: Page) => page.frameLocator('.screen:last-child iframe')
const onTop = (page: Page) => page.locator('.page:not(.page-covered)')

/**
 * Filters the log at the time of the call, so a result kept in a variable does not grow with later
 * calls.
 */
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

test('an account followed in the list of all is followed on its page and in the feed', async () => {
  const address = encodeURIComponent('MediaConvergenceVelmor-QV_Client#/pages/media/media-channel')
  const page = await stage.phone(`?user=${READER}&open=${address}`)
  await topWindow(page).getByText('更多订阅').click()
  await expect.poll(() => page.locator('.screen').count()).toBe(3)

  const app = topWindow(page)
  const row = (name: string) => app.locator('.account-row', { hasText: name })
  await row('云岭交警').getByText('订阅').click()
  await row('云岭交警').getByText('已订阅').waitFor()
  await app.getByText('街坊生活').click()
  // Waits for a row of the newly chosen group before counting. On a list still loading, the count
  // of zero would hold for the wrong reason.
  await row('花花世界').getByText('订阅').waitFor()
  expect(await row('晓雨的厨房').getByText('订阅').count()).toBe(0) // her own

  await app.getByText('政务号').click()
  // Taps the name within the row, not the button beside it, to open the page of the account.
  await row('云岭交警').getByText('云岭交警').click()
  await app.locator('.account-head').getByText('已订阅').waitFor()
  await app.locator('.news-list-item').first().waitFor()
  // The list lies covered below the account's page and may have a back button too, so the search
  // is limited to the uncovered page.
  await app.locator('.page:not(.page-covered)').getByLabel('返回').click()
  await row('云岭交警').waitFor()
  // This time the list itself is left, which closes its window and takes the screens from three
  // back to two.
  await app.getByLabel('返回').click()

  await expect.poll(() => page.locator('.screen').count()).toBe(2)
  await topWindow(page).getByText('关注', { exact: true }).click()
  await topWindow(page).locator('.news-subscribe-header', { hasText: '云岭交警' }).first().waitFor()
})

test('the tap of a guest goes on after the login, and counts though its answer is lost', async () => {
  const site = editions.find(({ host }) => host === 'medran')!
  // Asked again after the tap, so it has to be the set that the server changes, not a copy.
  const follows = followedBy(site, lin.id)
  // The account must not be followed yet, or the checks after the tap would hold from the start.
  const other = mediaAccountsOf(site).find(
    ({ id, groupCode }) => groupCode === 'city' && !follows.has(id),
  )!
  const { page, app } = await stage.inPhone('QV_Client', '/pages/media-account/more', { user: '' })
  // The pattern fits both 订阅 and 已订阅, so the button is still found once its text has changed.
  const button = app.locator('.account-row', { hasText: other.name }).getByText(/订阅$/)
  stage.centre.trouble([{ path: '/addSubscribe', kind: 'lost', times: 1 }])
  // Counts are compared as a difference, so calls logged earlier do not matter. A difference of
  // one shows that the lost answer did not lead to a second call.
  const before = callsOf('/addSubscribe').length
  await button.click()
  await page.getByRole('button', { name: lin.name }).click()
  await expect.poll(() => button.innerText()).toBe('已订阅')
  await expect.poll(() => follows.has(other.id)).toBe(true)
  expect(callsOf('/addSubscribe').length - before).toBe(1)
})

test('accounts are searched among all, or among those of a card', async () => {
  const page = await stage.web('QV_Client/index.html#/pages/media-account/search')
  const field = page.getByPlaceholder('请输入搜索的关键词')
  // An empty search must end in a hint and must not reach the server.
  await page.getByRole('button', { name: '搜索' }).click()
  await page.getByText('请输入关键词搜索').waitFor()
  expect(callsOf('/getMediaList')).toEqual([])

  await field.fill('云岭')
  await field.press('Enter')
  await page.getByText('云岭交警').waitFor()

  // Appends to the route after the `#`, so the browser keeps the document. The former page may
  // remain covered, hence `onTop` from here on.
  await page.goto(`${page.url()}?sortId=card`)
  await onTop(page).getByText('记者方远').waitFor()
  await onTop(page).getByPlaceholder('请输入搜索的关键词').fill('云岭')
  await onTop(page).getByRole('button', { name: '搜索' }).click()
  // The journalist's row disappears when the results replace the full card, so the checks that
  // follow look at the results.
  await onTop(page).getByText('记者方远').waitFor({ state: 'detached' })
  await onTop(page).getByText('云岭气象').waitFor()
  expect(await onTop(page).getByText('云岭交警').count()).toBe(0) // not on the card
  const { styleCardId, pageSize } = callsOf('/getMpInfo').at(-1)!.form
  expect([styleCardId, pageSize]).toEqual(['card', '15'])
})

test('in a browser, films and articles of accounts open, and back leads where one was', async () => {
  const page = await stage.web('QV_Client/index.html#/pages/media-account/index')
  const film = onTop(page).locator('.news-list-item', { has: page.locator('.news-item-video') })
  await film.locator('h3').first().click()
  await onTop(page).getByLabel('播放视频').waitFor()
  await onTop(page).getByText('热门评论').waitFor()
  await onTop(page).getByLabel('返回').click()

  await onTop(page).getByRole('button', { name: '云岭气象' }).click()
  const list = page.locator('.account-panel .paged-list')
  const place = () => list.evaluate((list) => list.scrollTop)
  const title = await list.locator('h3').nth(4).innerText()
  await list.evaluate((list) => {
    list.scrollTop = 300
  })
  await list.getByText(title).click()
  // Opening the article covers the list without removing it, so its position can still be read.
  await onTop(page).getByRole('heading', { name: title }).waitFor()
  // Read after the tap, because Playwright may scroll the title into view first. The position can
  // therefore differ from the 300 set above.
  const left = await place()
  expect(left).toBeGreaterThan(0)
  await onTop(page).getByLabel('返回').click()
  await onTop(page).getByText('粉丝').waitFor()
  expect(await place()).toBe(left)
})

test('an account that is no more says so, and one that failed comes at another try', async () => {
  const page = await stage.web('QV_Client/index.html#/pages/media-account/detail?id=unknown')
  await page.getByText('该账号不存在或已停用').waitFor()

  stage.centre.trouble([{ path: '/getGroupListByCode', kind: 'fail', times: 1 }])
  // Swaps the whole route, from `#/pages/media-account/detail?id=unknown` to
  // `#/pages/media-account/more`. The fault is set beforehand, so it hits the first load of the
  // groups.
  await page.goto(page.url().replace(/#.*/, '#/pages/media-account/more'))
  await onTop(page).getByText('点击重试').click()
  await onTop(page).getByText('云岭交警').waitFor()
})
