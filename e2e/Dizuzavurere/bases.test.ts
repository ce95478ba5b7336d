import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { dayIn } from '../../mock/server/data/common.ts'
import { baseCases, bookings } from '../../mock/server/data/practice/bases.ts'
import { topWindow, useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()
const [lin] = accounts

const practice = (route: string, user?: string) =>
  stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })
const ownAt = ({ id }: { id: string }, day: string) =>
  bookings.filter((one) => one.baseId === id && one.userId === lin!.id && one.day === day)

async function choose(app: Frame, day: string) {
  const [year, month, date] = day.split('-').map(Number)
  const title = app.locator('.van-calendar__header', { hasText: `${year}年${month}月` })
  await app.locator('.van-calendar__day').first().waitFor()
  if (!(await title.count())) await app.locator('.van-calendar__header-action').last().click()
  await title.waitFor()
  await app.locator('.van-calendar__day', { hasText: new RegExp(`^${date}(?!\\d)`) }).click()
  await app.getByText(day, { exact: true }).waitFor()
}

test('a group books a base, which is full today, once for another day', async () => {
  const base = baseCases.busy!
  const { page, app } = await practice('/practice-base-list')
  const card = app.locator('.base-card', { hasText: base.name })
  await card.getByRole('button', { name: '预约' }).click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('practice-base-calendar')
  const form = await topWindow(page)
  const book = form.getByRole('button', { name: '提交预约' })
  await form.getByLabel('参加人数').fill('21')
  await form.getByLabel('联系人').fill('林晓雨')
  await book.click()
  await form.getByRole('alert').getByText('参加人数超过当前基地最大可预约人数').waitFor()
  await form.getByLabel('参加人数').fill('20')
  await book.click()
  await form.getByText('该日期已约满，请选择其他日期').waitFor()
  expect(ownAt(base, dayIn(0))).toEqual([])

  await choose(form, dayIn(3))
  stage.centre.trouble([{ path: 'base/bookBase', kind: 'lost', times: 1 }])
  await book.dblclick()
  await form.getByText('预约成功').waitFor()
  await expect.poll(() => topWindow(page)).toBe(app)
  expect(ownAt(base, dayIn(3)).map(({ attendNum }) => attendNum)).toEqual(['20'])
})

test('a booking that still waits is moved to another day', async () => {
  const base = baseCases.full!
  const { page, app } = await practice(`/practice-base-history?baseId=${base.id}`)
  const booking = app.locator('.booking-card').first()
  await booking.getByText(`预约时间：${dayIn(3)}`).waitFor()
  stage.centre.trouble([{ path: 'base/getBaseBookDetail', kind: 'fail', times: 1 }])
  await booking.getByRole('button', { name: '编辑' }).click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('practice-base-calendar')
  const change = await topWindow(page)
  await change.getByText('点击重试').click()
  await choose(change, dayIn(4))
  await change.getByRole('button', { name: '确认修改' }).click()
  await change.getByText('修改成功').waitFor()
  await booking.getByText(`预约时间：${dayIn(4)}`).waitFor()
  expect([3, 4].map((days) => ownAt(base, dayIn(days)).length)).toEqual([0, 1])
})

test('a booking that was refused before does not pass for the same one, sent anew', async () => {
  const [refused] = ownAt(baseCases.full!, dayIn(6))
  const { page, app } = await practice(`/practice-base-calendar?id=${refused!.baseId}`)
  await choose(app, refused!.day)
  await app.getByLabel('参加人数').fill(refused!.attendNum)
  await app.getByLabel('联系人').fill(refused!.userName)
  await app.getByLabel('预约说明').fill(refused!.description)
  stage.centre.trouble([{ path: 'base/bookBase', kind: 'fail', times: 1 }])
  await app.getByRole('button', { name: '提交预约' }).click()
  await app.getByText('预约失败').waitFor()
  await app.getByRole('button', { name: '提交预约' }).click()
  await expect.poll(() => page.locator('.screen iframe').count()).toBe(0)
  expect(ownAt(baseCases.full!, refused!.day).length).toBe(2)
})

test('who logs in finds their booking, also for a day that is over', async () => {
  const [old] = ownAt(baseCases.full!, dayIn(-1))
  const { page, app } = await practice(`/practice-base-calendar?recordId=${old!.id}&update=1`, '')
  await app.getByText('登录后可以预约实践基地').waitFor()
  await page.evaluate((name) => phone.logIn(name), lin!.name)
  await app.getByText(old!.day, { exact: true }).waitFor()
  expect(await app.getByLabel('参加人数').inputValue()).toBe(old!.attendNum)
})
