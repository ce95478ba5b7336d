/*
 * Checks three flows of the home page inside the mock phone: selecting a place, switching days in
 * the calendar, and opening a licence as a guest. `openHome` gives a test both the page and the
 * app in it: `app` finds what the home page draws, `page` finds the windows around it. The
 * calendar test also sets faults on the mock server, right before the taps whose requests they
 * have to hit.
 */
import { expect, test } from 'vitest'
import { findTopWindow, useE2e } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'

const e2e = useE2e()

const openHome = (user?: string) =>
  e2e.openInPhone('decoration_h5', '/?code=ycy', { site: 'corvel', variant: 'ycy', user })

test('the header shows the place that the user has selected', async () => {
  const { page, app } = await openHome()
  const placeButton = app.getByRole('button', { name: '更多地址' })
  const headerImage = app.locator('.top-frame-picture')
  await placeButton.getByText('环湖步道').click()
  const picker = app.locator('.van-picker')
  await picker.getByText('云上梯田').click()
  // Going back closes the picker without the confirm button, so the tapped place has to be
  // dropped.
  await app.evaluate(() => history.back())
  await picker.waitFor({ state: 'detached' })
  expect(await placeButton.innerText(), 'the user has not confirmed it').toBe('环湖步道')

  await placeButton.click()
  await picker.getByText('云上梯田').click()
  await picker.getByRole('button', { name: '确定' }).click()
  await placeButton.getByText('云上梯田').waitFor()
  await picker.waitFor({ state: 'detached' })
  await headerImage.click()
  await waitForWindow(page, 'from=2')
})

test('the calendar shows the selected day, even if the response for another day arrives last', async () => {
  const { page, app } = await openHome()
  const findDay = (daysFromToday: number) => app.locator('.day-strip button').nth(daysFromToday)
  const entries = app.locator('.yce-calendar > :not(.yce-calendar-old) > .calendar-row')
  // The first entries must be in before the fault is set, or a request of the initial load could
  // use it up.
  await entries.nth(1).waitFor()

  // The calendar shows one entry for tomorrow, and two for the day in three days. So a single entry would
  // mean that the late response for tomorrow has replaced the newer one.
  e2e.server.setFaults([{ path: 'searchByLabel', kind: 'late', ms: 1000, times: 1 }])
  await findDay(1).click()
  await findDay(3).click()
  await entries.nth(1).waitFor()
  // The late response is held for 1000 ms, so after 1300 ms it has had its chance to replace the
  // entries.
  await page.waitForTimeout(1300)
  expect(await entries.count()).toBe(2)
  expect(await app.locator('.calendar-row-activity').count()).toBe(0)

  // The fault applies once: the first tap empties the calendar, and the second tap on the same day
  // must send a new request.
  e2e.server.setFaults([{ path: 'searchByLabel', kind: 'fail', times: 1 }])
  await findDay(1).click()
  await app.locator('.calendar-row').first().waitFor({ state: 'detached' })
  await findDay(1).click()
  await entries.first().waitFor()
})

test('a guest who opens a licence has to log in and verify their identity first', async () => {
  const { page, app } = await openHome('')
  const licenceButton = app.getByRole('button', { name: '社保卡' })
  await licenceButton.dblclick()
  await page.getByRole('button', { name: '陈志远' }).click()
  await page.getByRole('button', { name: '完成认证' }).click()
  await expect.poll(() => findTopWindow(page)).toBe(app)
  expect(
    await page.getByRole('button', { name: '完成认证' }).count(),
    'the user is asked only once',
  ).toBe(0)
  expect(e2e.server.requests.some(({ path }) => path.includes('face-auth'))).toBe(false)

  await licenceButton.click()
  await waitForWindow(page, 'licences')
})
