/*
 * Plays through headlines, search, activity shows and article links in a browser that talks to a
 * mock server. Routes open either inside a simulated phone, where further pages stack up as
 * windows, or directly as a web page. The tests check the text that a user sees and the requests
 * that the server recorded.
 */
import { expect, test } from 'vitest'
import { listItemsOf } from '../../mock/server/data/channelLists.ts'
import { areas, practiceEdition } from '../../mock/server/data/practice/areas.ts'
import { findTopWindow } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

const { e2e, requestsTo } = usePracticeE2e()

/**
 * The default applies when the argument is left out. An empty string stays as it is and opens the
 * page as a guest.
 */
const openPage = (route: string, user = '林晓雨') =>
  e2e.openInPhone('Dizuzavurere/index.html/', route, { site: 'rownel', user })
const openWebPage = (route: string) => e2e.openWebPage(`Dizuzavurere/index.html#${route}`)
const cityId = areas[0]!.lesseeId

test('a user opens a headline in the host app, and scrolls to the last one, beyond those in the published file', async () => {
  const { page, app } = await openPage('/headline-list')
  await app
    .getByRole('heading', { name: /^\d\d月\d\d日$/ })
    .first()
    .waitFor()
  await app.locator('.article-days button').first().click()
  await page.getByText('正文', { exact: true }).waitFor()
  await page.getByRole('button', { name: '返回' }).last().click()

  const end = app.getByText('已全部加载完成')
  // `isVisible` answers at once, so the loop itself gives the page 50 ms after each scroll to load
  // more.
  while (!(await end.isVisible())) {
    await app.locator('main').evaluate((main) => main.scrollBy(0, 4000))
    await app.waitForTimeout(50)
  }
  const pages = requestsTo('getContentList').map(({ query }) => Number(query.pageNum))
  // The pages must run on from 6 without a gap or a repeat: three requests have to be [6, 7, 8].
  // An empty list would pass this too, hence the check of the length.
  expect(pages).toEqual(pages.map((_, index) => 6 + index))
  expect(pages.length).toBeGreaterThan(1)
})

test('a user finds their earlier search keywords again, even in another window and in another kind of search', async () => {
  const { page, app } = await openPage('/search?scene=home')
  const field = app.getByRole('searchbox')
  await field.fill('  ')
  await field.press('Enter')
  await app.getByText('搜索内容不能为空').waitFor()
  await field.fill('不可能有的词')
  await field.press('Enter')
  await app.getByText('暂无“不可能有的词”相关内容').waitFor()
  // The spaces have to be gone when the keyword is stored, because the history button is looked up
  // by the exact name 张.
  await field.fill(' 张 ')
  await field.press('Enter')
  await app.getByText('暂无“张”相关内容').or(app.locator('.article-card')).first().waitFor()

  // Loads the whole page anew with another scene, so the history must come from something that
  // outlasts the page.
  await page.goto(page.url().replace('home', 'volunteer'))
  const otherSearch = await findTopWindow(page)
  await otherSearch.getByRole('button', { name: '张', exact: true }).click()
  await otherSearch.getByText('x<y的小张').waitFor()
  expect(requestsTo('getVolunteerList').at(-1)?.query).toMatchObject({
    cLesseeId: cityId,
    keyword: '张',
  })
})

test('a tap on a show opens the show, and a tap on one of its images opens the gallery', async () => {
  const { page, app } = await openPage(`/show-list?lesseeId=${cityId}`)
  const show = app.locator('.show-card', { hasText: '把旧书送到山里去' }).first()
  await show.getByRole('button', { name: '查看第2张图片' }).click()
  await app.getByText('2 / 2').waitFor()
  await page.keyboard.press('Escape')
  await app.getByText('2 / 2').waitFor({ state: 'detached' })
  // `force` skips the check whether another element covers the text and would get the click
  // instead.
  await show.getByText('把旧书送到山里去').click({ force: true })
  await waitForWindow(page, '/show-detail?id=')
})

test('only organisers can publish shows, and guests are asked to log in to see their own', async () => {
  const publishButton = { name: '发布活动show' }
  const { app: organiserPage } = await openPage(`/show-list?lesseeId=${cityId}`)
  await organiserPage.getByRole('button', publishButton).waitFor()

  const { app: citizenPage } = await openPage(`/show-list?lesseeId=${cityId}`, '王秀兰')
  // Without waiting for a card, the count of 0 below could come from a list that has not loaded
  // yet.
  await citizenPage.locator('.show-card').first().waitFor()
  await expect.poll(() => citizenPage.getByRole('button', publishButton).count()).toBe(0)

  const { app: guestPage } = await openPage('/show-list?requestMode=my&userId=somebody', '')
  await guestPage.getByText('登录后可以查看我的活动show').waitFor()
  expect(requestsTo('getMyShowList')).toEqual([])
})

test('a user who opens an article from a message can read it, and finds no empty window when they go back', async () => {
  const { id, title } = listItemsOf(practiceEdition, 'wm_yaowen')![0]!.data
  const link = `MediaConvergenceVelmor-Dizuzavurere/index.html/#/detail?id=${id}&contentType=1`
  // `URLSearchParams` escapes the link. Otherwise its `&contentType=1` would become a parameter of
  // the phone page.
  const page = await e2e.openPhone(`?${new URLSearchParams({ site: 'rownel', open: link })}`)
  await page.getByRole('heading', { name: title }).waitFor()
  await page.frameLocator('iframe[title="正文"]').getByText('编辑：').waitFor()
  const windows = page.locator('.screen iframe:not([title="正文"])')
  expect(await windows.count()).toBe(1)
  await page.getByRole('button', { name: '返回' }).last().click()
  await expect.poll(() => windows.count()).toBe(0)
})

test('in a browser, an article in the list opens on its own web page, and an article from a message in QV_Client', async () => {
  const listPage = await openWebPage('/headline-list?displayMode=default')
  // The listener has to be there before the click. Awaiting it here would block, since the popup
  // comes only with the click.
  const articlePage = listPage.waitForEvent('popup')
  await listPage.locator('.article-card').first().click()
  expect((await articlePage).url()).toContain('/special/')

  const detailPage = await openWebPage('/detail?id=7&contentType=1')
  await detailPage.waitForURL(/QV_Client\/index\.html#\/pages\/news-detail\/index\?id=7/)
  const missingPage = await openWebPage('/detail?id=7')
  await missingPage.getByText('内容不存在或已下线').waitFor()
})
