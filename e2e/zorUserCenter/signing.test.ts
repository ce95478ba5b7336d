/*
 * Checks the sign-in calendar on the personal tab: signing today with one tap, and showing the
 * days of whoever is logged in. A tap opens a further window in which the signing takes place, and
 * the tests go back from it to see whether the calendar has caught up. `titleOf` gives the count
 * in the heading, which is compared before and after.
 */
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const [reader, other, regular] = accounts.map(({ name }) => name)

const open = (site: string, user = reader) =>
  stage.phone(
    `?${new URLSearchParams({ site, user: user!, open: 'MediaConvergenceVelmor-zorUserCenter' })}`,
  )
const tab = (page: Page) => page.frameLocator('.place iframe')
const top = (page: Page) => page.locator('.screen').last()
const goBack = (page: Page) => top(page).locator('[title=返回]').click()

const titleOf = async (page: Page) => {
  const text = await tab(page).locator('.sign-in h2').innerText()
  // Takes the first run of digits in the heading, and throws if there is none, so the calendar
  // must have loaded before.
  return Number(/\d+/.exec(text)![0])
}

test('a day is signed by one tap, and shows', async () => {
  const page = await open('umbris')
  const calendar = tab(page).locator('.sign-in')
  const today = calendar.getByRole('button', { name: '今天' })
  // Today's reward shows that the calendar is filled, so the count read next is a real one.
  await today.getByText('+5').waitFor()
  const before = await titleOf(page)

  await calendar.getByRole('button', { name: '签到', exact: true }).dblclick()
  await top(page).frameLocator('iframe').getByText('签到成功').waitFor()
  await goBack(page)
  await calendar.getByRole('button', { name: '已签到' }).waitFor()
  // Exactly one more, even though the button was tapped twice.
  expect(await titleOf(page)).toBe(before + 1)
  expect(await today.locator('.icon').count()).toBe(1)

  await calendar.getByRole('button', { name: '已签到' }).click()
  const counter = top(page).frameLocator('iframe')
  await counter.getByText('累计签到').waitFor()
  expect(await counter.getByRole('status').innerText(), 'nothing is signed again').toBe('')
  await goBack(page)
  await calendar.getByRole('button', { name: '更多签到活动' }).click()
  await top(page).frameLocator('iframe').getByText('迎新春签到').waitFor()
})

test('the calendar is that of whoever reads, with blanks among the days, too', async () => {
  // Blank values among the days must not keep the calendar from showing.
  stage.centre.trouble([{ path: 'getSimpleInfoById', kind: 'nulls' }])
  const page = await open('lurmos', regular)
  const calendar = tab(page).locator('.sign-in')
  await calendar.getByRole('button', { name: '已签到' }).waitFor()
  expect(await titleOf(page)).toBeGreaterThan(0)

  // The delay leaves 1.5 seconds in which the calendar of the former user has to disappear. With a
  // quick response, the gap could be too short to notice.
  stage.centre.trouble([{ path: 'getSimpleInfoById', kind: 'late', ms: 1500 }])
  await page.evaluate((name) => phone.logIn(name), other)
  await calendar.waitFor({ state: 'detached' })
  await calendar.getByRole('button', { name: '签到', exact: true }).waitFor()
  expect(await titleOf(page)).toBe(0)
})
