/*
 * Checks the ranking of accounts and the pages of a theme, as a logged-in reader in the mock
 * phone. `open` starts a page and returns the phone together with the frame of its topmost screen.
 * Opening an account adds a screen and going back removes it, so `screens` tells when such a move
 * is complete. Expected values come from the mock data or from what the page showed earlier in the
 * same test, and `stage.centre.trouble` makes chosen requests fail.
 */
import dayjs, { type Dayjs } from 'dayjs'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { editions } from '../../mock/editions.ts'
import { themesOf } from '../../mock/server/data/themes.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const READER = '林晓雨'

async function open(page: string) {
  const route = `/pages/mediaNew/${page}/index?hideTopView=1&showstatusbar=0`
  const address = `MediaConvergenceVelmor-QV_Client#${route}`
  const phone = await stage.phone(
    `?site=medran&user=${encodeURIComponent(READER)}&open=${encodeURIComponent(address)}`,
  )
  // The phone has another screen beneath this one, so the last one has to be picked.
  const window = await phone.waitForSelector('.screen:last-child iframe')
  return { phone, app: (await window.contentFrame())! }
}

const screens = (phone: Page, count: number) =>
  expect.poll(() => phone.locator('.screen').count()).toBe(count)

/**
 * Gives the label of a week, both ends included: a Monday `06-03` becomes `06-03-06-09`.
 */
const daysFrom = (monday: Dayjs) =>
  `${monday.format('MM-DD')}-${monday.add(6, 'day').format('MM-DD')}`

test('the hottest accounts of the week in which a chosen day lies, and of a month', async () => {
  const { app } = await open('hotList')
  // The heat in one fixed place of the podium serves as a fingerprint of the period shown.
  const first = app.locator('.heat-podium li:nth-child(2) .rank-avatar-heat')
  const latest = await first.innerText()

  const day = dayjs().subtract(30, 'day')
  // `day()` is 0 for Sunday, so a Sunday goes back (0 + 6) % 7 = 6 days, a Wednesday 2 and a
  // Monday none.
  const monday = day.subtract((day.day() + 6) % 7, 'day')
  await app.locator('.period-bar-days').click()
  // The same day numbers occur in each month, so the month is found first. The anchors keep day 3
  // from matching 13 or 30.
  await app
    .locator('.van-calendar__month', { hasText: day.format('YYYY年M月') })
    .locator('.van-calendar__day', { hasText: new RegExp(`^${day.date()}$`) })
    .click()
  await app.getByText('确定').click()
  await app.getByText(daysFrom(monday)).waitFor()
  // The label of the week may change before the figures arrive, so the heat is polled separately.
  await expect.poll(() => first.innerText()).not.toBe(latest)
  const earlier = await first.innerText()

  await app.getByText('月榜').click()
  await expect.poll(() => first.innerText()).not.toBe(earlier)
  // Going back to weeks must restore the chosen week, not the latest one.
  await app.getByText('周榜').click()
  await app.getByText(daysFrom(monday)).waitFor()
  await expect.poll(() => first.innerText()).toBe(earlier)
})

test('an account that is followed in the ranking is followed on its own page, and the other way round', async () => {
  const { phone, app } = await open('hotList')
  const row = app.locator('.heat-row').first()
  const name = await row.locator('h3').innerText()
  const button = app.locator('.custom-cell', { hasText: name }).locator('.follow-button')
  // `关注` is also part of `已关注`, so this waits for the label in either state. The test works from
  // both, as it compares with the label found at the start.
  await expect.poll(() => button.innerText()).toContain('关注')
  const was = await button.innerText()
  await button.click()
  await expect.poll(() => button.innerText()).not.toBe(was)

  await row.getByRole('button').click()
  await screens(phone, 3)
  const page = phone.locator('.screen').last()
  await page.getByText(name).waitFor()
  const follows = page.locator('.primary')
  expect((await follows.innerText()).trim()).toBe((await button.innerText()).trim())
  // This tap undoes the first one, so the ranking must show its initial label again after the
  // return.
  await follows.click()
  await page.getByTitle('返回').click()
  await screens(phone, 2)
  await expect.poll(() => button.innerText()).toBe(was)
})

test('all that was written about a theme, though a page of it fails at first', async () => {
  const site = editions.find(({ host }) => host === 'medran')!
  // The description must be long enough to be cut off, or there would be no `更多` to tap. The list
  // needs further pages to load, yet an end that scrolling reaches soon.
  const theme = themesOf(site).find(
    ({ num, description }) => num > 20 && num < 40 && description.length > 45,
  )!
  const { phone, app } = await open('hotTheme')
  await app.getByText(theme.title).click()
  await app.getByText(`${theme.num}帖子热议中...`).waitFor()
  await app.getByText('更多').click()
  await app.getByText(theme.description).waitFor()
  await app.getByText('收起').click()

  const rows = app.locator('.paged-list-row')
  // Wheel events go to the element under the mouse, so the mouse has to be over the list.
  await rows.first().hover()
  // Set once the first rows are there, so the failure hits a later page of the list.
  stage.centre.trouble([{ path: '/getHotContentList', kind: 'fail', times: 1 }])
  // Each round scrolls, taps the retry if it is shown, and reads the position of the last row. A
  // theme with 24 posts is complete when that position is `24`.
  await expect
    .poll(async () => {
      await phone.mouse.wheel(0, 2000)
      const retry = app.getByText('加载失败，点击重试')
      if (await retry.isVisible()) await retry.click()
      return rows.last().getAttribute('aria-posinset')
    })
    .toBe(`${theme.num}`)
  await app.getByText('已加载完毕').waitFor()

  await app.getByLabel('返回').last().click()
  await app.getByAltText('热门主题').waitFor()
  await app.evaluate(() => {
    location.hash = '#/pages/mediaNew/hotThemeDetail/index?id=over'
  })
  await app.getByText('该主题不存在或已结束').waitFor()
  // Covered pages are left out, so a heading on a page beneath doesn't count.
  expect(await app.locator('.page:not(.page-covered) .theme-head').count()).toBe(0)
})

test('a theme that is refused says why in no place of its title, and opens at another try', async () => {
  const site = editions.find(({ host }) => host === 'medran')!
  const { id, title } = themesOf(site)[0]!
  // Without `times`, the refusal lasts until the list of troubles is emptied below.
  stage.centre.trouble([{ path: '/getTopicDetail', kind: 'expired' }])
  const route = `/pages/mediaNew/hotThemeDetail/index?id=${id}`
  const { app } = await stage.inPhone('QV_Client', route)
  await app.getByRole('alert').getByText('登录已过期').waitFor()
  expect(await app.getByRole('heading', { name: '登录已过期' }).count()).toBe(0)
  // Just the details are refused, so the posts of the theme must load all the same.
  await app.locator('.theme-posts .paged-list-row').first().waitFor()
  stage.centre.trouble([])
  await app.getByText('点击重试').click()
  await app.getByRole('heading', { name: title }).waitFor()
})
