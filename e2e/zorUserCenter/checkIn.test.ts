/*
 * Tests daily check-ins in the calendar of the personal tab. The tab is a frame in the phone's
 * page, and checking in opens a further window above it, so the tests use `personalTab` for the
 * calendar and `topWindow` for that window. After going back they expect the calendar to have
 * updated without a reload. Day counts are compared with earlier ones, because the title depends
 * on the edition.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

/**
 * The order of `accounts` matters: the tests expect that the first two users have not checked in
 * today and that the third has.
 */
const [userName, otherUserName, checkedInUserName] = accounts.map(({ name }) => name)

const openTab = (site: string, user = userName) =>
  e2e.openPhone(
    `?${new URLSearchParams({ site, user: user!, open: 'MediaConvergenceVelmor-zorUserCenter' })}`,
  )
const personalTab = (page: Page) => page.frameLocator('.place iframe')
const topWindow = (page: Page) => page.locator('.screen').last()
const clickBack = (page: Page) => topWindow(page).locator('[title=返回]').click()

/**
 * Returns the number of days in the title of the calendar: check-ins this week, this month or on consecutive
 * days, depending on the edition.
 */
const getDayCount = async (page: Page) => {
  const text = await personalTab(page).locator('.sign-in h2').innerText()
  // Takes the first number in the title, e.g. 3 if the title contains "3". A title without a
  // number makes the test fail here.
  return Number(/\d+/.exec(text)![0])
}

test('a user checks in with one tap, and the calendar shows it', async () => {
  const page = await openTab('umbris')
  const calendar = personalTab(page).locator('.sign-in')
  const today = calendar.getByRole('button', { name: '今天' })
  // The points appear once the calendar has loaded, so the count on the next line is not read too
  // early.
  await today.getByText('+5').waitFor()
  const previousDayCount = await getDayCount(page)

  // The double click checks that a second tap has no effect: the count may rise by 1 only. `exact`
  // is needed because the names of the other buttons also contain 签到.
  await calendar.getByRole('button', { name: '签到', exact: true }).dblclick()
  await topWindow(page).frameLocator('iframe').getByText('签到成功').waitFor()
  await clickBack(page)
  await calendar.getByRole('button', { name: '已签到' }).waitFor()
  expect(await getDayCount(page)).toBe(previousDayCount + 1)
  expect(await today.locator('.icon').count()).toBe(1)

  await calendar.getByRole('button', { name: '已签到' }).click()
  const checkInPage = topWindow(page).frameLocator('iframe')
  await checkInPage.getByText('累计签到').waitFor()
  // The text is read after the page has loaded. An empty status means that opening the page again
  // did not trigger another check-in.
  expect(await checkInPage.getByRole('status').innerText(), 'does not check in again').toBe('')
  await clickBack(page)
  await calendar.getByRole('button', { name: '更多签到活动' }).click()
  await topWindow(page).frameLocator('iframe').getByText('迎新春签到').waitFor()
})

test('the calendar shows the check-ins of the logged-in user, even if the server sends `null` for some days', async () => {
  e2e.server.setFaults([{ path: 'getSimpleInfoById', kind: 'nulls' }])
  const page = await openTab('lurmos', checkedInUserName)
  const calendar = personalTab(page).locator('.sign-in')
  await calendar.getByRole('button', { name: '已签到' }).waitFor()
  expect(await getDayCount(page)).toBeGreaterThan(0)

  // The delay keeps the new user's data away long enough to observe that the calendar of the
  // previous user disappears at once.
  e2e.server.setFaults([{ path: 'getSimpleInfoById', kind: 'late', ms: 1500 }])
  await page.evaluate((name) => phone.logIn(name), otherUserName)
  await calendar.waitFor({ state: 'detached' })
  await calendar.getByRole('button', { name: '签到', exact: true }).waitFor()
  // The second user has no check-ins, so any other number would be left over from the previous
  // user.
  expect(await getDayCount(page)).toBe(0)
})
