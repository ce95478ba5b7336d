/*
 * Drives the ranking and theme pages as a user would, inside the mock phone, and compares what
 * they show before and after an action. The tests share one `e2e` environment, whose server can be
 * told to fail chosen requests. Local helpers build a link, open it in the phone and hand back the
 * app's window. Expected values come partly from the mock data, such as a theme's number of posts,
 * and partly from texts read earlier in the same test. Faults therefore have to be set before the
 * step that sends the request concerned.
 */
import dayjs, { type Dayjs } from 'dayjs'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import { themesOf } from '../../mock/server/data/themes.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { linkTo } from './pages.ts'

const e2e = useE2e()

const USER_NAME = '林晓雨'

/**
 * Returns both handles because the tests need two levels: `phone` for counting screens and moving
 * the mouse, `app` for whatever lies inside the opened window. The link has its own `?` and `&`,
 * so it must be encoded to survive as one parameter.
 */
async function openInPhone(pageName: string) {
  const link = linkTo(`/pages/mediaNew/${pageName}/index?hideTopView=1&showstatusbar=0`)
  const phone = await e2e.openPhone(
    `?site=medran&user=${encodeURIComponent(USER_NAME)}&open=${encodeURIComponent(link)}`,
  )
  return { phone, app: await findTopWindow(phone) }
}

const waitForScreenCount = (phone: Page, count: number) =>
  expect.poll(() => phone.locator('.screen').count()).toBe(count)

const formatWeek = (monday: Dayjs) =>
  `${monday.format('MM-DD')}-${monday.add(6, 'day').format('MM-DD')}`

test('a user sees the ranking of media accounts for an earlier week, and for a month', async () => {
  const { app } = await openInPhone('hotList')
  const topScore = app.locator('.heat-podium li:nth-child(2) .rank-avatar-heat')
  const latestScore = await topScore.innerText()

  // dayjs counts Sunday as 0, so adding 6 modulo 7 gives the days since Monday: Wednesday (3) goes
  // back 2 days, Sunday (0) goes back 6, Monday (1) stays.
  const day = dayjs().subtract(30, 'day')
  const monday = day.subtract((day.day() + 6) % 7, 'day')
  await app.locator('.period-bar-days').click()
  // The pattern is anchored because a plain text match for day 1 would also find 10 to 19, 21 and
  // 31.
  await app
    .locator('.van-calendar__month', { hasText: day.format('YYYY年M月') })
    .locator('.van-calendar__day', { hasText: new RegExp(`^${day.date()}$`) })
    .click()
  await app.getByText('确定').click()
  await app.getByText(formatWeek(monday)).waitFor()
  // The week's label may change before its list has loaded, so the score is polled. This relies on
  // mock scores that differ between the periods.
  await expect.poll(() => topScore.innerText()).not.toBe(latestScore)
  const earlierScore = await topScore.innerText()

  await app.getByText('月榜').click()
  await expect.poll(() => topScore.innerText()).not.toBe(earlierScore)
  // Going back to weeks must restore the week chosen earlier, not the latest one, hence the
  // comparison with `earlierScore`.
  await app.getByText('周榜').click()
  await app.getByText(formatWeek(monday)).waitFor()
  await expect.poll(() => topScore.innerText()).toBe(earlierScore)
})

test('a user follows or unfollows a media account in the ranking or on its own page, and both show the change', async () => {
  const { phone, app } = await openInPhone('hotList')
  const row = app.locator('.heat-row').first()
  const name = await row.locator('h3').innerText()
  const followButton = app.locator('.custom-cell', { hasText: name }).locator('.follow-button')
  // Waits for the button's text before it is remembered. The account may be followed or not at the
  // start; the test relies on the text changing with each tap.
  await expect.poll(() => followButton.innerText()).toContain('关注')
  const originalText = await followButton.innerText()
  await followButton.click()
  await expect.poll(() => followButton.innerText()).not.toBe(originalText)

  await row.getByRole('button').click()
  await waitForScreenCount(phone, 3)
  const accountScreen = phone.locator('.screen').last()
  await accountScreen.getByText(name).waitFor()
  const accountFollowButton = accountScreen.locator('.primary')
  // Both texts are trimmed because two different pages render the buttons, and white space around
  // the words doesn't matter.
  expect((await accountFollowButton.innerText()).trim()).toBe(
    (await followButton.innerText()).trim(),
  )
  await accountFollowButton.click()
  await accountScreen.getByTitle('返回').click()
  await waitForScreenCount(phone, 2)
  // Two taps, one on each page, cancel each other out, so the ranking must show the original text
  // again.
  await expect.poll(() => followButton.innerText()).toBe(originalText)
})

test('a user scrolls through all posts about a theme, and retries where loading fails', async () => {
  const site = editions.find(({ subdomain }) => subdomain === 'medran')!
  // The long description is needed for the taps on 更多 and 收起 below, and the bounded number of
  // posts keeps the scrolling short.
  const theme = themesOf(site).find(
    ({ num, description }) => num > 20 && num < 40 && description.length > 45,
  )!
  const { phone, app } = await openInPhone('hotTheme')
  await app.getByText(theme.title).click()
  await app.getByText(`${theme.num}帖子热议中...`).waitFor()
  await app.getByText('更多').click()
  await app.getByText(theme.description).waitFor()
  await app.getByText('收起').click()

  const rows = app.locator('.paged-list-row')
  // Wheel events go to whatever is under the mouse, so it must rest on the list. Waiting for a row
  // also means that the first posts have loaded before the fault is set, so the failure hits a
  // later request.
  await rows.first().hover()
  e2e.server.setFaults([{ path: '/getHotContentList', kind: 'fail', times: 1 }])
  // The polled function also acts: each attempt scrolls further, taps retry if loading has failed,
  // and reports the position of the last rendered row. With 25 posts, polling ends when that row
  // says `25`.
  await expect
    .poll(async () => {
      await phone.mouse.wheel(0, 2000)
      const retryButton = app.getByText('加载失败，点击重试')
      if (await retryButton.isVisible()) await retryButton.click()
      return rows.last().getAttribute('aria-posinset')
    })
    .toBe(`${theme.num}`)
  await app.getByText('已加载完毕').waitFor()

  await app.getByLabel('返回').last().click()
  await app.getByAltText('热门主题').waitFor()
  // Changing the hash moves the app to another route without reloading the document.
  await app.evaluate(() => {
    location.hash = '#/pages/mediaNew/hotThemeDetail/index?id=over'
  })
  await app.getByText('该主题不存在或已结束').waitFor()
  // Covered pages stay in the document, so the selector leaves them out; a header in one of them
  // would otherwise be counted.
  expect(await app.locator('.page:not(.page-covered) .theme-head').count()).toBe(0)
})

test('if the server rejects the request for a theme, a user sees the reason and can retry', async () => {
  const site = editions.find(({ subdomain }) => subdomain === 'medran')!
  const { id, title } = themesOf(site)[0]!
  // No `times` here: the rejection lasts until the faults are emptied below, just before the
  // retry.
  e2e.server.setFaults([{ path: '/getTopicDetail', kind: 'expired' }])
  const route = `/pages/mediaNew/hotThemeDetail/index?id=${id}`
  const { app } = await e2e.openInPhone('QV_Client', route)
  await app.getByRole('alert').getByText('登录已过期').waitFor()
  // The reason belongs in the alert and must not take the place of the theme's title. The posts
  // come from another request and have to appear regardless.
  expect(await app.getByRole('heading', { name: '登录已过期' }).count()).toBe(0)
  await app.locator('.theme-posts .paged-list-row').first().waitFor()
  e2e.server.setFaults([])
  await app.getByText('点击重试').click()
  await app.getByRole('heading', { name: title }).waitFor()
})
