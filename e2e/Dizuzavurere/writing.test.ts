/*
 * Runs the forms of the Dizuzavurere app on a simulated phone and checks that nothing a reader
 * typed, or a record already held, is changed by accident. The tests import the mock server's own
 * data arrays, so they can alter a member or a record in place before or during a visit and read
 * the same object afterwards to see what a save did. Because that data outlives a single test, the
 * newcomer's phone number is cleared before each one. Faults are set on the stage before the page
 * opens, so the first requests already meet them.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts, newcomer } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { findMember } from '../../mock/server/data/members.ts'
import { activities } from '../../mock/server/data/practice/activities.ts'
import { addresses } from '../../mock/server/data/practice/addresses.ts'
import { allies } from '../../mock/server/data/practice/alliance.ts'
import { bases, bookings } from '../../mock/server/data/practice/bases.ts'
import { organisation } from '../../mock/server/data/practice/people.ts'
import { services } from '../../mock/server/data/practice/services.ts'
import { siteOf } from '../routes/route.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone

const stage = useStage()
const practice = (route: string, user: string) =>
  stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })

const OWN = '13900010009'
/**
 * Changes the member record held by the mock server, not the page. An open form learns of the
 * number only once the phone asks again, which the test triggers with a focus event and a login.
 */
function bind(number: string) {
  findMember(siteOf('rownel'), newcomer.id)!.phone = number
}
// The previous case has left OWN in the shared member record. Without this reset, the next case
// would find the phone field filled before anything was bound.
beforeEach(() => bind(''))

// Each row holds a route, the placeholder of a text field and the placeholder of the phone field
// on that form.
test.each([
  ['/wish-publish', '请输入标题', '请输入联系电话'],
  ['/alliance-apply', '请输入真实姓名', '请输入联系方式'],
  ['/volunteer-apply', '请输入真实姓名', '请输入手机号码'],
  [`/practice-base-calendar?id=${bases[0]!.id}`, '请输入预约联系人', '请输入联系电话'],
  ['/order-address-edit', '如街道、小区、门牌号', '请输入联系方式'],
])('who binds a phone while they write in %s goes on there', async (route, text, number) => {
  const { page, app } = await practice(route, newcomer.name)
  const field = app.getByPlaceholder(text)
  const phoneField = app.getByPlaceholder(number)
  await field.fill('新来的人')
  // Checking for an empty field first shows that the number seen later comes from the binding and
  // not from the initial load.
  expect(await phoneField.inputValue()).toBe('')
  bind(OWN)
  await page.evaluate((user) => {
    dispatchEvent(new Event('focus')) // the phone reads who its members are by now
    phone.logIn(user)
  }, newcomer.name)
  await expect.poll(() => phoneField.inputValue()).toBe(OWN)
  expect(await field.inputValue()).toBe('新来的人')

  // The counterpart: a different person logs in, so the text must not stay. The phone field is
  // awaited first, so the text is read only after the form has switched to the new user.
  await page.evaluate((user) => phone.logIn(user), accounts[2]!.name)
  await expect.poll(() => phoneField.inputValue()).toBe(accounts[2]!.phone)
  expect(await field.inputValue()).not.toBe('新来的人')
})

test('a wish and an application need nothing of what the platform knows of the reader', async () => {
  stage.centre.trouble([{ path: 'getCpcUserInfo', kind: 'fail' }])
  const { app } = await practice('/alliance-apply', accounts[2]!.name)
  await app.getByPlaceholder('如道路、小区、门牌号').waitFor()

  const { app: wish } = await practice('/wish-publish', accounts[2]!.name)
  await wish.getByPlaceholder('请输入标题').fill('一副老花镜')
  await wish.getByPlaceholder('请输入联系人名称').fill('王秀兰')
  await wish.getByLabel('区域').click()
  await wish.getByRole('dialog').locator('.choice-row').first().click()
  await wish.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await wish.getByPlaceholder('请输入详细地址').fill('人民路1号')
  await wish.getByLabel('内容').fill('看报用')
  await wish.getByRole('button', { name: '发布' }).click()
  await wish.locator('.van-dialog').getByRole('button', { name: '确定' }).click()
  await wish.getByText('提交成功，请等待审核').waitFor()
})

test('what was begun in a sheet is still there when it opens again', async () => {
  const { app } = await practice(
    `/order-service-detail?id=${services[0]!.id}&scene=service`,
    accounts[2]!.name,
  )
  const remarks = app.getByLabel('点单需求')
  await app.getByRole('button', { name: '我要点单' }).click()
  await remarks.fill('周六上午来')
  // Taps beside the sheet to close it. Waiting until the field is detached shows that it was
  // really removed, so the text found after reopening must have been kept outside the field.
  await app.locator('.van-overlay').click({ position: { x: 100, y: 150 } })
  await remarks.waitFor({ state: 'detached' })
  await app.getByRole('button', { name: '我要点单' }).click()
  expect(await remarks.inputValue()).toBe('周六上午来')
})

const [lin, chen] = accounts
const address = addresses.find(({ userId }) => userId === lin!.id)!
const booking = bookings.find(({ userId, state }) => userId === lin!.id && state === 1)!
const activity = activities.find((one) => one.managerId === organisation.userId && !one.state)!

/** Forms know no seconds, and pages find pictures at the played server. */
const said = (record: object) =>
  JSON.stringify({ ...record, isOld: false })
    .replace(/(\d\d:\d\d):\d\d/g, '$1')
    .replace(/https?:\/\/static[^/]+/g, '')

// Each row gives a route, a user, the label of the save button, the record behind the form and the
// fields to empty in it. The records are the objects in the server's data, not copies.
test.each<[string, string, string, object, object]>([
  [`/order-address-edit?id=${address.id}`, lin!.name, '保存', address, {}],
  [
    `/practice-base-calendar?id=${booking.baseId}&recordId=${booking.id}`,
    ...([lin!.name, '确认修改', booking, { description: '' }] as const),
  ],
  ['/alliance-apply', lin!.name, '提交', allies[0]!, {}],
  [
    `/volunteer-activity-publish?id=${activity.id}`,
    ...([chen!.name, '保存', activity, { introduce: '', post: '', address: '' }] as const),
  ],
])(
  '%s: a record with empty fields is saved as it was',
  async (route, user, save, record, empty) => {
    // Empties the fields in place before the page opens, so the form loads a record that already
    // has empty strings.
    Object.assign(record, empty)
    const before = said(record)
    stage.centre.trouble([{ path: '', kind: 'bare' }])
    const { app } = await practice(route, user)
    const button = app.getByRole('button', { name: save, exact: true })
    await button.waitFor()
    // An empty value must show as blank and not as the word for a missing one.
    expect(await app.locator('body').innerText()).not.toMatch(/null|undefined|NaN/)
    await button.click()
    // Some forms ask for confirmation and others report success at once. This waits for whichever
    // text comes first, and the dialog is then confirmed only if one is open.
    await app
      .getByText(/确定提交|是否确认|成功/)
      .first()
      .waitFor()
    const yes = app.locator('.van-dialog').getByRole('button', { name: '确定' })
    if (await yes.isVisible()) await yes.click()
    await app.getByText(/成功/).waitFor()
    // Reads the same object again after the save. A field that the form dropped, or replaced with
    // a default, would make the two strings differ.
    expect(said(record)).toBe(before)
  },
)
