/*
 * Checks media accounts as a user or guest meets them: following, searching, opening their videos
 * and articles, and the messages for a missing account or a failed list. Tests that need a login
 * run in the simulated phone, the rest in a plain browser page. What the user sees is compared
 * with the mock server's data and its log of requests.
 */
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { followedAccountIds, mediaAccountsOf } from '../../mock/server/data/mediaAccounts.ts'
import { useE2e } from '../setup.ts'
import { linkTo, topPage, topWindow } from './pages.ts'

const e2e = useE2e()

const user = accounts[0]!

/**
 * Matches the end of the path and returns a new array per call, so counts have to be taken again
 * after an action.
 */
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))

test('a user follows a media account in the list, and then sees it on its page and in their feed', async () => {
  const link = encodeURIComponent(linkTo('/pages/media/media-channel'))
  const page = await e2e.openPhone(`?user=${encodeURIComponent(user.name)}&open=${link}`)
  await topWindow(page).getByText('更多订阅').click()
  // Following the link opens a third screen. `topWindow` must not be used for the list before
  // that, or it would find the channel below.
  await expect.poll(() => page.locator('.screen').count()).toBe(3)

  const app = topWindow(page)
  // Finds a row by text contained in it, so a name that is part of another one would match both
  // rows.
  const getRow = (name: string) => app.locator('.account-row', { hasText: name })
  await getRow('云岭交警').getByText('订阅').click()
  await getRow('云岭交警').getByText('已订阅').waitFor()
  await app.getByText('街坊生活').click()
  await getRow('花花世界').getByText('订阅').waitFor()
  // The row of the user's own account has no follow button. The wait for 花花世界 comes first, since
  // an unloaded list would also give zero.
  expect(await getRow('晓雨的厨房').getByText('订阅').count()).toBe(0) // the user's own account

  await app.getByText('政务号').click()
  await getRow('云岭交警').getByText('云岭交警').click()
  await app.locator('.account-head').getByText('已订阅').waitFor()
  await app.locator('.news-list-item').first().waitFor()
  // Closes only the account's page; the next tap on 返回 closes the window with the list.
  await topPage(app).getByLabel('返回').click()
  await getRow('云岭交警').waitFor()
  await app.getByLabel('返回').click()

  await expect.poll(() => page.locator('.screen').count()).toBe(2)
  // An exact match is needed, as other texts in the channel may contain 关注.
  await topWindow(page).getByText('关注', { exact: true }).click()
  await topWindow(page).locator('.news-subscribe-header', { hasText: '云岭交警' }).first().waitFor()
})

test('a guest who follows a media account logs in first, and follows it even if the response is lost', async () => {
  const site = editions.find(({ subdomain }) => subdomain === 'medran')!
  // The test polls this set again at the end, so it relies on the server adding to the same set
  // when a request to follow arrives.
  const followedIds = followedAccountIds(site, user.id)
  // Picks an account that the user does not follow yet, in the group `city`. With a followed one,
  // the test could pass without the tap having any effect.
  const account = mediaAccountsOf(site).find(
    ({ id, groupCode }) => groupCode === 'city' && !followedIds.has(id),
  )!
  const { page, app } = await e2e.openInPhone('QV_Client', '/pages/media-account/more', {
    user: '',
  })
  // Anchored at the end only, so the locator fits the button before and after following: 订阅, then
  // 已订阅.
  const followButton = app.locator('.account-row', { hasText: account.name }).getByText(/订阅$/)
  // Loses the response to one request. The button must still end as 已订阅, and the server must have
  // stored the change.
  e2e.server.setFaults([{ path: '/addSubscribe', kind: 'lost', times: 1 }])
  const countBefore = requestsTo('/addSubscribe').length
  await followButton.click()
  // The tap on the follow button is not repeated after the login; the app has to carry it out
  // itself.
  await page.getByRole('button', { name: user.name }).click()
  await expect.poll(() => followButton.innerText()).toBe('已订阅')
  await expect.poll(() => followedIds.has(account.id)).toBe(true)
  // With three earlier requests, for example, the log must now hold four. Five would mean that the
  // app had sent it twice.
  expect(requestsTo('/addSubscribe').length - countBefore).toBe(1)
})

test('a guest searches all media accounts, or only those on a card of the news list', async () => {
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/media-account/search')
  const searchField = page.getByPlaceholder('请输入搜索的关键词')
  await page.getByRole('button', { name: '搜索' }).click()
  await page.getByText('请输入关键词搜索').waitFor()
  // Searching without a keyword shows a hint and sends no request.
  expect(requestsTo('/getMediaList')).toEqual([])

  await searchField.fill('云岭')
  await searchField.press('Enter')
  await page.getByText('云岭交警').waitFor()

  // Only the part after the `#` changes, so no new document is loaded and the first search page
  // can still lie below. Lookups are therefore limited to the top page.
  await page.goto(`${page.url()}?sortId=card`)
  await topPage(page).getByText('记者方远').waitFor()
  await topPage(page).getByPlaceholder('请输入搜索的关键词').fill('云岭')
  await topPage(page).getByRole('button', { name: '搜索' }).click()
  // 记者方远 is on the card but does not match the keyword. Once it has gone, the list shows the
  // results, and the absence of 云岭交警 means something.
  await topPage(page).getByText('记者方远').waitFor({ state: 'detached' })
  await topPage(page).getByText('云岭气象').waitFor()
  expect(await topPage(page).getByText('云岭交警').count()).toBe(0) // not on the card
  // Form values arrive as text, so the page size is compared with `'15'`. The last request is the
  // one made by the search.
  const { styleCardId, pageSize } = requestsTo('/getMpInfo').at(-1)!.form
  expect([styleCardId, pageSize]).toEqual(['card', '15'])
})

test('in a browser, a guest opens videos and articles of media accounts, and returns to the same position', async () => {
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/media-account/index')
  // `has` keeps the entries that contain a video, so the first tap cannot land on an article.
  const videos = topPage(page).locator('.news-list-item', { has: page.locator('.news-item-video') })
  await videos.locator('h3').first().click()
  await topPage(page).getByLabel('播放视频').waitFor()
  await topPage(page).getByText('热门评论').waitFor()
  await topPage(page).getByLabel('返回').click()

  await topPage(page).getByRole('button', { name: '云岭气象' }).click()
  const list = page.locator('.account-panel .paged-list')
  const getScrollTop = () => list.evaluate((element) => element.scrollTop)
  // Remembers the fifth title before scrolling, to recognise the article after it has opened.
  const title = await list.locator('h3').nth(4).innerText()
  await list.evaluate((element) => {
    element.scrollTop = 300
  })
  await list.getByText(title).click()
  await topPage(page).getByRole('heading', { name: title }).waitFor()
  // Taken after the tap, since Playwright scrolls an element into view if needed and may move the
  // list away from 300.
  const scrollTopBefore = await getScrollTop()
  // At zero, the comparison after the return would also pass for a list that had jumped to the
  // top.
  expect(scrollTopBefore).toBeGreaterThan(0)
  await topPage(page).getByLabel('返回').click()
  await topPage(page).getByText('粉丝').waitFor()
  expect(await getScrollTop()).toBe(scrollTopBefore)
})

test('a guest is told if a media account does not exist, and can retry if the list fails to load', async () => {
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/media-account/detail?id=unknown')
  await page.getByText('该账号不存在或已停用').waitFor()

  e2e.server.setFaults([{ path: '/getGroupListByCode', kind: 'fail', times: 1 }])
  // Everything from the `#` on is replaced, including `?id=unknown`. The single fault is used up
  // by the first load, so the retry succeeds.
  await page.goto(page.url().replace(/#.*/, '#/pages/media-account/more'))
  await topPage(page).getByText('点击重试').click()
  await topPage(page).getByText('云岭交警').waitFor()
})
