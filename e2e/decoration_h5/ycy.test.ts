/*
 * Checks one home page: the place at its top, its calendar and its licences. Every test starts
 * with openHome and differs in the user it passes. The steps depend on their order: a choice
 * counts only after it is confirmed, an answer only for the day that is chosen last, and a licence
 * opens only after login and proof.
 */
import { expect, test } from 'vitest'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

const openHome = (user?: string) =>
  stage.inPhone('decoration_h5', '/?code=ycy', { site: 'corvel', variant: 'ycy', user })

test('the top shows the place that its reader chose', async () => {
  const { page, app } = await openHome()
  const place = app.getByRole('button', { name: '更多地址' })
  const picture = app.locator('.top-frame-picture')
  await place.getByText('环湖步道').click()
  const picker = app.locator('.van-picker')
  await picker.getByText('云上梯田').click()
  // Going back closes the picker without confirming, so the choice made in it must be dropped.
  await app.evaluate(() => history.back())
  await picker.waitFor({ state: 'detached' })
  expect(await place.innerText(), 'nothing was confirmed').toBe('环湖步道')

  await place.click()
  await picker.getByText('云上梯田').click()
  await picker.getByRole('button', { name: '确定' }).click()
  await place.getByText('云上梯田').waitFor()
  await picker.waitFor({ state: 'detached' })
  await picture.click()
  // The picture's link goes with the place, so a tap after the change must open the one for the
  // new place.
  await expect.poll(async () => (await topWindow(page)).url()).toContain('from=2')
})

test('the calendar shows the chosen day, whichever answer comes last', async () => {
  const { page, app } = await openHome()
  const day = (ahead: number) => app.locator('.day-strip button').nth(ahead)
  // Rows in a part marked as old are left out, so the count covers the calendar of the chosen day
  // alone.
  const entries = app.locator('.yce-calendar > :not(.yce-calendar-old) > .calendar-row')
  await entries.nth(1).waitFor()

  // One piece of news on the next day, and what communities do; only news on the fourth.
  stage.centre.trouble([{ path: 'searchByLabel', kind: 'late', ms: 1000, times: 1 }])
  await day(1).click()
  await day(3).click()
  await entries.nth(1).waitFor()
  // The delayed answer arrives after 1000 ms, within this wait. If it replaced the newer one,
  // there would be a single piece of news and rows of activities.
  await page.waitForTimeout(1300)
  expect(await entries.count()).toBe(2)
  expect(await app.locator('.calendar-row-activity').count()).toBe(0)

  stage.centre.trouble([{ path: 'searchByLabel', kind: 'fail', times: 1 }])
  await day(1).click()
  // After the failed request the old rows must go, as they belong to another day.
  await app.locator('.calendar-row').first().waitFor({ state: 'detached' })
  // A tap on the day that is already chosen has to ask again, since this is the way to recover
  // from the failure.
  await day(1).click()
  await entries.first().waitFor()
})

test('a licence asks for the login, then for a proof, and opens', async () => {
  const { page, app } = await openHome('')
  const licence = app.getByRole('button', { name: '社保卡' })
  // Two quick taps must lead to one login and one proof, which the count further down confirms.
  await licence.dblclick()
  await page.getByRole('button', { name: '陈志远' }).click()
  await page.getByRole('button', { name: '完成认证' }).click()
  await expect.poll(() => topWindow(page)).toBe(app)
  expect(await page.getByRole('button', { name: '完成认证' }).count(), 'asked once').toBe(0)
  expect(stage.centre.calls.some(({ path }) => path.includes('face-auth'))).toBe(false)

  // With login and proof done, one more tap opens the licence directly.
  await licence.click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('licences')
})
