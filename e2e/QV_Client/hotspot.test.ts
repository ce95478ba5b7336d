import type { Frame, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()

const READER = '林晓雨'

/** A page in the phone of a reader. */
async function open(route: string, located = '1') {
  const address = `MediaConvergenceVelmor-QV_Client#/pages/mediaNew/${route}`
  const query = new URLSearchParams({ user: READER, located, open: address })
  const page = await stage.phone(`?${query}`)
  const window = await page.waitForSelector('.screen:last-child iframe')
  return (await window.contentFrame())!
}

const openWeb = (route: string) => stage.web(`QV_Client/index.html#/pages/mediaNew/${route}`)

/** Posts and the row of accounts, in the order in which they stand. */
const orderOf = (app: Page | Frame) =>
  app
    .locator('.layout-renderer, .recommend-list')
    .evaluateAll((all) =>
      all.map(({ className }) => (className.includes('recommend') ? 'accounts' : 'post')),
    )
const BEGINNING = ['post', 'post', 'post', 'accounts', 'post']

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

test('who refuses the location still gets recommendations, and may try again', async () => {
  const page = await open('nrdl-hotspot/index', 'denied')
  await page.locator('.layout-renderer').first().waitFor()
  await page.getByRole('status', { name: '定位中' }).waitFor()
  expect((await orderOf(page)).slice(0, 5)).toEqual(BEGINNING)
  await page.getByText('重新定位，').click()
  expect(await page.getByText('定位失败').count(), 'nobody had asked').toBe(0)
  await page.getByRole('status', { name: '定位中' }).waitFor()
  await page.getByText('定位失败').waitFor()
})

test('what is near stands first, and the list comes to its end', async () => {
  const app = await open('nrdl-hotspot/index')
  await app.getByText('您当前所在').waitFor()
  await expect.poll(async () => (await orderOf(app)).slice(0, 5)).toEqual(BEGINNING)
  const { form } = callsOf('/getContentListByPosition').find(({ form }) => form.county)!
  expect(form).toMatchObject({ pageNum: '1', sortType: '2' })
  await expect
    .poll(async () => {
      await app.locator('.page').evaluate((page) => page.scrollBy(0, 5000))
      return app.getByText('已加载完毕').count()
    })
    .toBe(1)

  await app.getByRole('tab', { name: '文稿榜单' }).click()
  const first = app.getByAltText('第1名')
  const tabs = (await app.locator('.hot-tabs').boundingBox())!
  await expect
    .poll(async () => (await first.boundingBox())!.y)
    .toBeGreaterThanOrEqual(tabs.y + tabs.height)
  await expect.poll(async () => (await orderOf(app)).slice(0, 5)).toEqual(BEGINNING)
})

test('from what is hot to the accounts, where a new one shows among those that are followed', async () => {
  const app = await open('hotspot/index')
  await app.locator('.recommend-list-more').click()
  const followed = app.locator('.followed-accounts .rank-avatar')
  await followed.first().waitFor()
  const before = await followed.count()

  await app.getByRole('tab', { name: '矩阵' }).click()
  await app.getByText('街坊生活').click()
  const account = app
    .locator('.matrix-list .rank-avatar', { hasText: /关注\s*$/ })
    .filter({ hasNotText: '已关注' })
    .first()
  const name = await account.locator('p').first().innerText()
  await account.locator('.follow-button').click()
  await app.locator('.matrix-list .rank-avatar', { hasText: name }).getByText('已关注').waitFor()

  await app.getByRole('tab', { name: '关注' }).click()
  await followed.filter({ hasText: name }).waitFor()
  expect(await followed.count()).toBe(before + 1)
  await app.locator('.page:not(.page-covered) [aria-label=返回]').click()
  await app.locator('.hotspot').waitFor()
})

test('a guest who logs in to see the followed accounts stays there, also without any', async () => {
  const route = '/pages/mediaNew/moreAttention/index?isTop=true'
  const { page, app } = await stage.inPhone('QV_Client', route, { user: '' })
  await app.getByRole('tab', { name: '关注' }).click()
  await app.getByText('去登录').click()
  await page.locator('.person', { hasText: '王秀兰' }).click()
  await app.getByText('关注媒体号，这里会有它们的新内容').waitFor()
  expect(await app.getByRole('tab', { name: '关注' }).getAttribute('aria-selected')).toBe('true')
})

test('who follows nobody begins with all accounts, once; a failure leaves the way back', async () => {
  const route = '/pages/mediaNew/moreAttention/index?isTop=true'
  const { app } = await stage.inPhone('QV_Client', route, { user: '王秀兰' })
  await app.locator('.matrix-list').waitFor()
  await app.getByRole('tab', { name: '关注' }).click()
  await app.getByText('关注媒体号，这里会有它们的新内容').waitFor()
  expect(await app.getByRole('tab', { name: '关注' }).getAttribute('aria-selected')).toBe('true')

  const page = await openWeb('moreAttention/index?isTop=true')
  await page.locator('.matrix-list').waitFor()
  await page.getByRole('tab', { name: '关注' }).click()
  await page.getByText('登录后可以查看关注的账号').waitFor()

  stage.centre.trouble([{ path: '/mpapi/', kind: 'fail' }])
  await page.reload()
  await page.getByText('加载失败').waitFor()
  expect(await page.getByLabel('返回').count()).toBe(1)
  stage.centre.trouble([])
  await page.getByText('点击重试').click()
  await page.locator('.matrix-list').waitFor()
})
