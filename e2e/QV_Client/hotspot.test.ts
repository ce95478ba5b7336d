/*
 * Follows users through the recommendations, the ranking and the lists of media accounts, with and
 * without a location or a login. `openInPhone` starts a logged-in user in the mock phone, while
 * `openInBrowser` gives a guest without a phone. `getItemTypes` reduces a mixed list to plain
 * words, which are compared with `FIRST_ITEM_TYPES`. Where the screen isn't enough, the tests read
 * the log of the mock server or make its answers fail.
 */
import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import { findTopWindow, useE2e } from '../setup.ts'
import { linkTo, topPage } from './pages.ts'

const e2e = useE2e()

/**
 * Opens a page as a logged-in user.
 *
 * @param located URL parameter of the mock phone: `denied` if pages may not read the phone's location
 */
async function openInPhone(route: string, located = '1') {
  const link = linkTo(`/pages/mediaNew/${route}`)
  // `URLSearchParams` encodes the values, so a link with its own query stays in one piece.
  const query = new URLSearchParams({ user: '林晓雨', located, open: link })
  const page = await e2e.openPhone(`?${query}`)
  return findTopWindow(page)
}

const openInBrowser = (route: string) =>
  e2e.openWebPage(`QV_Client/index.html#/pages/mediaNew/${route}`)

/** Returns the types of the list items: `post`, or `accounts` for a row of recommended accounts. */
const getItemTypes = (app: Frame) =>
  app
    .locator('.layout-renderer, .recommend-list')
    .evaluateAll((elements) =>
      elements.map(({ className }) => (className.includes('recommend') ? 'accounts' : 'post')),
    )
/**
 * The row of accounts comes fourth, after three posts. The tests compare just the first five
 * items, so later ones may vary.
 */
const FIRST_ITEM_TYPES = ['post', 'post', 'post', 'accounts', 'post']

const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))

test('a user who denies access to the location still gets recommendations, and can try again', async () => {
  const app = await openInPhone('nrdl-hotspot/index', 'denied')
  await app.locator('.layout-renderer').first().waitFor()
  // The posts are already there while the location is still being sought, so the list doesn't wait
  // for it.
  await app.getByRole('status', { name: '定位中' }).waitFor()
  expect((await getItemTypes(app)).slice(0, 5)).toEqual(FIRST_ITEM_TYPES)
  await app.getByText('重新定位，').click()
  // The automatic attempt must fail without a message; just the attempt that the user starts
  // reports its failure. `count` doesn't wait, so it reads the page before the new attempt has
  // ended.
  expect(await app.getByText('定位失败').count(), 'errors of the first, automatic attempt').toBe(0)
  await app.getByRole('status', { name: '定位中' }).waitFor()
  await app.getByText('定位失败').waitFor()
})

test('a user sees nearby posts first, scrolls to the end of the list, and opens the ranking', async () => {
  const app = await openInPhone('nrdl-hotspot/index')
  await app.getByText('您当前所在').waitFor()
  await expect.poll(async () => (await getItemTypes(app)).slice(0, 5)).toEqual(FIRST_ITEM_TYPES)
  // Skips requests that were sent without a place. The first one with a `county` must ask for page
  // 1, and form values are text, hence `'1'`.
  const { form } = requestsTo('/getContentListByPosition').find(({ form }) => form.county)!
  expect(form).toMatchObject({ pageNum: '1', sortType: '2' })
  // Each round scrolls further and then looks for the end mark, because scrolling makes the list
  // load more.
  await expect
    .poll(async () => {
      await app.locator('.page').evaluate((page) => page.scrollBy(0, 5000))
      return app.getByText('已加载完毕').count()
    })
    .toBe(1)

  await app.getByRole('tab', { name: '文稿榜单' }).click()
  const firstRank = app.getByAltText('第1名')
  // The list was scrolled to its end before. The first rank must now lie below the tabs, not
  // behind them: for tabs at 44 with a height of 40, at 84 or more.
  const tabs = (await app.locator('.hot-tabs').boundingBox())!
  await expect
    .poll(async () => (await firstRank.boundingBox())!.y)
    .toBeGreaterThanOrEqual(tabs.y + tabs.height)
  await expect.poll(async () => (await getItemTypes(app)).slice(0, 5)).toEqual(FIRST_ITEM_TYPES)
})

test('a user follows a media account, and then finds it in the list of accounts that they follow', async () => {
  const app = await openInPhone('hotspot/index')
  await app.locator('.recommend-list-more').click()
  const followedAccounts = app.locator('.followed-accounts .rank-avatar')
  await followedAccounts.first().waitFor()
  // Counted after the first account has appeared, because `count` doesn't wait. The user must
  // therefore follow somebody already.
  const countBefore = await followedAccounts.count()

  await app.getByRole('tab', { name: '矩阵' }).click()
  await app.getByText('街坊生活').click()
  // Text that ends in `关注` also includes `已关注`, so the filter takes out accounts that are followed
  // already.
  const account = app
    .locator('.matrix-list .rank-avatar', { hasText: /关注\s*$/ })
    .filter({ hasNotText: '已关注' })
    .first()
  // A locator is evaluated anew at each use. After the tap, `account` would point to the next
  // account that isn't followed, so the name is kept to find this one again.
  const name = await account.locator('p').first().innerText()
  await account.locator('.follow-button').click()
  await app.locator('.matrix-list .rank-avatar', { hasText: name }).getByText('已关注').waitFor()

  await app.getByRole('tab', { name: '关注' }).click()
  await followedAccounts.filter({ hasText: name }).waitFor()
  expect(await followedAccounts.count()).toBe(countBefore + 1)
  // Limited to the page on top, as pages beneath it may have a back button too.
  await topPage(app).locator('[aria-label=返回]').click()
  await app.locator('.hotspot').waitFor()
})

test('a guest who logs in to see the accounts they follow stays on that tab, even if there are none', async () => {
  const route = '/pages/mediaNew/moreAttention/index?isTop=true'
  const { page, app } = await e2e.openInPhone('QV_Client', route, { user: '' })
  await app.getByRole('tab', { name: '关注' }).click()
  await app.getByText('去登录').click()
  // The choice of a person belongs to the phone, so it is made in `page` and not in the frame of
  // the app.
  await page.locator('.person', { hasText: '王秀兰' }).click()
  // This user follows nobody, so the tab shows its empty text. It must stay selected even so.
  await app.getByText('关注媒体号，这里会有它们的新内容').waitFor()
  expect(await app.getByRole('tab', { name: '关注' }).getAttribute('aria-selected')).toBe('true')
})

test('a user who follows nobody sees all accounts first, and a guest can retry if the accounts fail to load', async () => {
  const route = '/pages/mediaNew/moreAttention/index?isTop=true'
  const { app } = await e2e.openInPhone('QV_Client', route, { user: '王秀兰' })
  await app.locator('.matrix-list').waitFor()
  // The app began with the list of all accounts. Once the user picks this tab, it must stay there
  // although it is empty.
  await app.getByRole('tab', { name: '关注' }).click()
  await app.getByText('关注媒体号，这里会有它们的新内容').waitFor()
  expect(await app.getByRole('tab', { name: '关注' }).getAttribute('aria-selected')).toBe('true')

  const page = await openInBrowser('moreAttention/index?isTop=true')
  await page.locator('.matrix-list').waitFor()
  await page.getByRole('tab', { name: '关注' }).click()
  await page.getByText('登录后可以查看关注的账号').waitFor()

  // Without `times`, the requests keep failing until the faults are cleared, so the reload is sure
  // to end in the error.
  e2e.server.setFaults([{ path: '/mpapi/', kind: 'fail' }])
  await page.reload()
  await page.getByText('加载失败').waitFor()
  // The back button must remain on the error page, or the user couldn't leave it.
  expect(await page.getByLabel('返回').count()).toBe(1)
  e2e.server.setFaults([])
  await page.getByText('点击重试').click()
  await page.locator('.matrix-list').waitFor()
})
