/*
 * Books practice bases in the browser and moves, repeats and reopens bookings, with dates counted
 * from today so that the mock data fits whenever the tests run. `findBookings` reads the server's
 * records for the first account, and `selectDay` works the calendar. The tests use the same
 * records in memory: the count for a base and day depends on what the mock data contains and on
 * what earlier tests have booked.
 */
import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { dateInDays } from '../../mock/server/data/common.ts'
import { exampleBases, bookings } from '../../mock/server/data/practice/bases.ts'
import { findTopWindow } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

declare const phone: Phone // a global variable in the browser

const { e2e, openPractice } = usePracticeE2e()
const [lin] = accounts

/** Returns the bookings that the first user has made for a practice base on a day such as `2027-01-31`. */
const findBookings = ({ id }: { id: string }, day: string) =>
  bookings.filter(
    (booking) => booking.baseId === id && booking.userId === lin!.id && booking.day === day,
  )

async function selectDay(app: Frame, day: string) {
  // `2027-01-31` becomes 2027, 1 and 31. The numbers lose their leading zeros, as the calendar's
  // title reads `2027年1月`.
  const [year, month, date] = day.split('-').map(Number)
  const title = app.locator('.van-calendar__header', { hasText: `${year}年${month}月` })
  await app.locator('.van-calendar__day').first().waitFor()
  // `count()` does not wait, hence the wait above. At most one click goes forward, so the day has
  // to lie in the month shown first or in the next.
  if (!(await title.count())) await app.locator('.van-calendar__header-action').last().click()
  await title.waitFor()
  // For date 3 this matches `3` with or without a label after it, but neither `30` nor `13`.
  await app.locator('.van-calendar__day', { hasText: new RegExp(`^${date}(?!\\d)`) }).click()
  await app.getByText(day, { exact: true }).waitFor()
}

test('a user cannot book a practice base that is full today, and books it only once for another day', async () => {
  const base = exampleBases.busy!
  const { page, app } = await openPractice('/practice-base-list')
  const card = app.locator('.base-card', { hasText: base.name })
  await card.getByRole('button', { name: '预约' }).click()
  const form = await waitForWindow(page, 'practice-base-calendar')
  const submitButton = form.getByRole('button', { name: '提交预约' })
  // One above the limit: 21 is refused and 20 gets past this check.
  await form.getByLabel('参加人数').fill('21')
  await form.getByLabel('联系人').fill('林晓雨')
  await submitButton.click()
  await form.getByRole('alert').getByText('参加人数超过当前基地最大可预约人数').waitFor()
  await form.getByLabel('参加人数').fill('20')
  // No day has been chosen yet, so this tries to book today, which is full.
  await submitButton.click()
  await form.getByText('该日期已约满，请选择其他日期').waitFor()
  expect(findBookings(base, dateInDays(0))).toEqual([])

  await selectDay(form, dateInDays(3))
  e2e.server.setFaults([{ path: 'base/bookBase', kind: 'lost', times: 1 }])
  // Combines a double click with a lost response; the records must still hold a single booking for
  // 20 people.
  await submitButton.dblclick()
  await form.getByText('预约成功').waitFor()
  await expect.poll(() => findTopWindow(page)).toBe(app)
  expect(findBookings(base, dateInDays(3)).map(({ attendNum }) => attendNum)).toEqual(['20'])
})

test('a user moves a booking that waits for approval to another day', async () => {
  const base = exampleBases.detailed!
  const { page, app } = await openPractice(`/practice-base-history?baseId=${base.id}`)
  const booking = app.locator('.booking-card').first()
  await booking.getByText(`预约时间：${dateInDays(3)}`).waitFor()
  // Makes the form fail to load the booking once, so the retry has to bring it in.
  e2e.server.setFaults([{ path: 'base/getBaseBookDetail', kind: 'fail', times: 1 }])
  await booking.getByRole('button', { name: '编辑' }).click()
  const editForm = await waitForWindow(page, 'practice-base-calendar')
  await editForm.getByText('点击重试').click()
  await selectDay(editForm, dateInDays(4))
  await editForm.getByRole('button', { name: '确认修改' }).click()
  await editForm.getByText('修改成功').waitFor()
  await booking.getByText(`预约时间：${dateInDays(4)}`).waitFor()
  // Zero bookings on the old day and one on the new day: the booking was moved, not copied.
  expect([3, 4].map((days) => findBookings(base, dateInDays(days)).length)).toEqual([0, 1])
})

test('a user can send a booking again after an error, even if an earlier booking with the same data was rejected', async () => {
  const [rejectedBooking] = findBookings(exampleBases.detailed!, dateInDays(6))
  const { page, app } = await openPractice(`/practice-base-calendar?id=${rejectedBooking!.baseId}`)
  await selectDay(app, rejectedBooking!.day)
  await app.getByLabel('参加人数').fill(rejectedBooking!.attendNum)
  await app.getByLabel('联系人').fill(rejectedBooking!.userName)
  await app.getByLabel('预约说明').fill(rejectedBooking!.description)
  e2e.server.setFaults([{ path: 'base/bookBase', kind: 'fail', times: 1 }])
  await app.getByRole('button', { name: '提交预约' }).click()
  await app.getByText('预约失败').waitFor()
  await app.getByRole('button', { name: '提交预约' }).click()
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
  // The rejected booking and the new one make 2; the failed attempt must not have been stored.
  expect(findBookings(exampleBases.detailed!, rejectedBooking!.day).length).toBe(2)
})

test('a guest who logs in sees their booking, even if its day has passed', async () => {
  const [pastBooking] = findBookings(exampleBases.detailed!, dateInDays(-1))
  const { page, app } = await openPractice(
    `/practice-base-calendar?recordId=${pastBooking!.id}&update=1`,
    '',
  )
  await app.getByText('登录后可以预约实践基地').waitFor()
  // The page stays open during the login, so it has to load the booking by itself.
  await page.evaluate((name) => phone.logIn(name), lin!.name)
  await app.getByText(pastBooking!.day, { exact: true }).waitFor()
  expect(await app.getByLabel('参加人数').inputValue()).toBe(pastBooking!.attendNum)
})
