/*
 * Covers both home pages, from the guest's view to the choice of an area and the news channels.
 * Each test opens a page with `openPage`, acts in it, and then reads the page, the address of a
 * newly opened window or the requests that the mock server recorded. Checks that something is
 * absent follow a wait for something that is present, because `count()` answers at once, even
 * while a page is still loading.
 */
import { expect, test } from 'vitest'
import { drag } from '../gestures.ts'
import { findTopWindow } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

const { e2e, requestsTo } = usePracticeE2e()

/**
 * An empty `user` opens the page as a guest, while leaving it out logs in 林晓雨.
 */
const openPage = (route: string, user = '林晓雨') =>
  e2e.openInPhone('Dizuzavurere/index.html/', route, { site: 'rownel', user })

test('a guest logs in on the home page, which then shows their name and a button for check-ins', async () => {
  const { page, app } = await openPage('/', '')
  // A locator is only a description, so the same one finds nothing for the guest and the tile
  // after the login.
  const checkInTile = app.getByRole('button', { name: '活动签到' })
  await app.getByRole('button', { name: '星级阵地' }).waitFor()
  expect(await checkInTile.count()).toBe(0)
  expect(await app.getByText('申请志愿者').count()).toBe(0)

  await app.getByRole('button', { name: '您好，请登录' }).click()
  await page.getByRole('button', { name: '林晓雨' }).click()
  await app.getByText('您好，林晓雨').waitFor()
  await checkInTile.click()
  await waitForWindow(page, '/my-sign-history?mode=activity')
})

test('a user who is not a volunteer sees a button to become one, unless their status failed to load', async () => {
  const { app } = await openPage('/', '王秀兰')
  await app.getByRole('button', { name: '申请志愿者' }).waitFor()

  // Set after the first page has shown its button, so only the second page lacks the status. An
  // unknown status must not be taken for "not a volunteer".
  e2e.server.setFaults([{ path: 'getCpcUserInfo', kind: 'fail' }])
  const { app: appWithoutStatus } = await openPage('/', '王秀兰')
  await appWithoutStatus.getByText('您好，王秀兰').waitFor()
  await appWithoutStatus.getByRole('listitem').first().waitFor()
  expect(await appWithoutStatus.getByText('申请志愿者').count()).toBe(0)
})

test('a user selects an area, and both the home page and new windows show the content of this area', async () => {
  const { page, app } = await openPage('/')
  await app.getByRole('tab', { name: '要闻' }).waitFor()
  await app.getByRole('button', { name: '切换地区 溯川市' }).click()
  await app.getByRole('button', { name: '北梧区' }).click()
  await app.getByRole('button', { name: '发布活动show' }).waitFor()
  // The news tabs belong to the city's page. Their absence, once the area's own button is there,
  // shows that the content was replaced and not added to.
  expect(await app.getByRole('tab').count()).toBe(0)

  await app.getByRole('button', { name: '理论宣讲' }).click()
  const listPage = await findTopWindow(page)
  // The id of the area is taken from the latest request instead of being written here, and must be
  // present before the address of the new window is compared with it.
  const { lesseeId } = requestsTo('getShowList').at(-1)!.query
  expect(lesseeId).toBeTruthy()
  // Takes what follows the last question mark, which also works when the route stands behind a
  // `#`, where `URL.search` would miss it.
  const query = new URLSearchParams(listPage.url().split('?').pop())
  expect(Object.fromEntries(query)).toMatchObject({ mode: 'category', title: '理论宣讲', lesseeId })
})

test('a user retries news that failed to load, and changes the channel with a swipe over the news', async () => {
  const countSlideRequests = () => requestsTo('wm_yaowen.carouseljson').length
  // The list of requests may already hold some from earlier tests, so the test compares counts: 3
  // before and 4 after means one request.
  const previousCount = countSlideRequests()
  e2e.server.setFaults([{ path: 'wenmingshijian.channeljson', kind: 'fail' }])
  const { app } = await openPage('/')
  await app.getByText('加载失败，请稍后重试').waitFor()
  // The fault has no `times`, so it would also fail the retry if it were not removed first.
  e2e.server.setFaults([])
  await app.getByText('点击重试').click()
  await app.getByRole('listitem').first().waitFor()

  const isFirstChannel = () => app.getByRole('tab', { name: '要闻', selected: true }).count()
  const slides = app.locator('.channel-carousel')
  await slides.locator('button').first().waitFor()
  expect(countSlideRequests() - previousCount, 'both carousels share one request').toBe(1)
  // Both drags cover the same distance, so only the place where they start decides whether the
  // channel changes.
  await drag(slides, { across: -160 })
  expect(await isFirstChannel(), 'a swipe over the slides does not change the channel').toBe(1)
  const newsItem = app.getByRole('listitem').nth(1)
  await newsItem.scrollIntoViewIfNeeded()
  await drag(newsItem, { across: -160 })
  await app.getByRole('tab', { name: '实践动态', selected: true }).waitFor()
})

test('the older home page shows how many volunteers there are, and its buttons depend on the selected area', async () => {
  const { page, app } = await openPage('/home1')
  // Accepts '1,234 志愿者' and '12志愿者' but not '0 志愿者', so a count that has not been loaded can't
  // pass as zero.
  await app.getByRole('button', { name: /^[1-9][\d,]* ?志愿者$/ }).waitFor()
  await app.getByRole('button', { name: '文明广场' }).waitFor()
  await app.getByRole('button', { name: '溯川市 ▼' }).click()
  await app.getByRole('button', { name: '北梧区' }).click()
  await app.getByRole('button', { name: '活动show' }).waitFor()
  expect(await app.getByText('文明广场').count()).toBe(0)
  await app.getByRole('button', { name: '实践站' }).click()
  await waitForWindow(page, '?tab=station')
})
