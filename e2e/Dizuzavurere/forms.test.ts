/*
 * Fills in the forms of the app as a user would and checks that input survives logins, status
 * changes, closed sheets and failed requests. Tests change the mock server's records directly,
 * then trigger a reload in the page with `phone.logIn`, and read the fields again. The last group
 * works the other way round: it saves unchanged forms and compares the server's record before and
 * after. Records are shared objects, so a change made by one test is visible to those that follow.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts, newcomer } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { findUser } from '../../mock/server/data/users.ts'
import { activities } from '../../mock/server/data/practice/activities.ts'
import { addresses } from '../../mock/server/data/practice/addresses.ts'
import { allianceMembers, setMembership } from '../../mock/server/data/practice/alliance.ts'
import { bases, bookings } from '../../mock/server/data/practice/bases.ts'
import { organisation, setRoles } from '../../mock/server/data/practice/people.ts'
import { services } from '../../mock/server/data/practice/services.ts'
import { editionOf } from '../routes/route.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

declare const phone: Phone // a global variable in the browser

const { e2e, openPractice } = usePracticeE2e()
const NEW_PHONE = '13900010009'
/**
 * Writes to the server's record of the newcomer; an open page learns of it only when it loads the
 * user again.
 */
function setPhone(number: string) {
  findUser(editionOf('rownel'), newcomer.id)!.phone = number
}
// The first group leaves `NEW_PHONE` in the record. Without this reset, its next case would find
// the phone field filled in where it expects an empty one.
beforeEach(() => setPhone(''))

test.each([
  ['/wish-publish', '请输入标题', '请输入联系电话'],
  ['/alliance-apply', '请输入真实姓名', '请输入联系方式'],
  ['/volunteer-apply', '请输入真实姓名', '请输入手机号码'],
  [`/practice-base-calendar?id=${bases[0]!.id}`, '请输入预约联系人', '请输入联系电话'],
  ['/order-address-edit', '如街道、小区、门牌号', '请输入联系方式'],
])(
  'a user who adds a phone number to their account while they fill in %s keeps their input',
  async (route, namePlaceholder, phonePlaceholder) => {
    const { page, app } = await openPractice(route, newcomer.name)
    const nameField = app.getByPlaceholder(namePlaceholder)
    const phoneField = app.getByPlaceholder(phonePlaceholder)
    await nameField.fill('新来的人')
    expect(await phoneField.inputValue()).toBe('')
    // The order matters: the server's record changes first, the focus event then makes the phone
    // load it, and the login passes it on to the page. The phone field goes from '' to 13900010009
    // while the name that was typed stays.
    setPhone(NEW_PHONE)
    await page.evaluate((user) => {
      dispatchEvent(new Event('focus')) // makes the mock phone load its accounts again
      phone.logIn(user)
    }, newcomer.name)
    await expect.poll(() => phoneField.inputValue()).toBe(NEW_PHONE)
    expect(await nameField.inputValue()).toBe('新来的人')

    // A login of the same user keeps the input, but a different user must not inherit it: the
    // phone number becomes theirs and the typed name disappears.
    await page.evaluate((user) => phone.logIn(user), accounts[2]!.name)
    await expect.poll(() => phoneField.inputValue()).toBe(accounts[2]!.phone)
    expect(await nameField.inputValue()).not.toBe('新来的人')
  },
)

// The second column holds functions, so that the user is accepted in the middle of the test, after
// the form has been opened and filled in, and not when this table is built.
test.each([
  ['/volunteer-apply', () => setRoles(accounts[2]!.id, 'volunteer'), '志愿者信息'],
  ['/alliance-apply', () => setMembership(accounts[2]!.id, 2), '更新资料'],
])(
  'a user who is accepted while they fill in %s keeps their input until they want to see the record',
  async (route, accept, title) => {
    const { page, app } = await openPractice(route, accounts[2]!.name)
    const nameField = app.getByPlaceholder('请输入真实姓名')
    await nameField.fill('王大妈')
    accept()
    await page.evaluate((user) => phone.logIn(user), accounts[2]!.name) // the status is loaded again
    await app.getByRole('button', { name: '查看' }).waitFor()
    // The button '查看' proves that the new status has arrived, so the name is checked at the moment
    // when the form could have been replaced. The record appears only after the tap.
    expect(await nameField.inputValue()).toBe('王大妈')
    await app.getByRole('button', { name: '查看' }).click()
    await app.getByRole('heading', { name: title }).waitFor()
  },
)

test('a user can publish wishes even if their volunteer status fails to load', async () => {
  // Stays in force for the whole test, so the form has to work from opening to submission without
  // the status.
  e2e.server.setFaults([{ path: 'getCpcUserInfo', kind: 'fail' }])
  const { app: wishForm } = await openPractice('/wish-publish', accounts[2]!.name)
  await wishForm.getByPlaceholder('请输入标题').fill('一副老花镜')
  await wishForm.getByPlaceholder('请输入联系人名称').fill('王秀兰')
  await wishForm.getByLabel('区域').click()
  await wishForm.getByRole('dialog').locator('.choice-row').first().click()
  await wishForm.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await wishForm.getByPlaceholder('请输入详细地址').fill('人民路1号')
  await wishForm.getByLabel('内容').fill('看报用')
  await wishForm.getByRole('button', { name: '发布' }).click()
  await wishForm.locator('.van-dialog').getByRole('button', { name: '确定' }).click()
  await wishForm.getByText('提交成功，请等待审核').waitFor()
})

test('a user closes the sheet in which they order a service, opens it again, and finds their text', async () => {
  const { app } = await openPractice(
    `/order-service-detail?id=${services[0]!.id}&scene=service`,
    accounts[2]!.name,
  )
  const remarks = app.getByLabel('点单需求')
  await app.getByRole('button', { name: '我要点单' }).click()
  await remarks.fill('周六上午来')
  // A click goes to the centre of an element by default, where the sheet may cover the overlay;
  // this point lies near its top left corner.
  await app.locator('.van-overlay').click({ position: { x: 100, y: 150 } })
  // The field leaves the DOM together with the sheet, so the text found later must have been kept
  // elsewhere.
  await remarks.waitFor({ state: 'detached' })
  await app.getByRole('button', { name: '我要点单' }).click()
  expect(await remarks.inputValue()).toBe('周六上午来')
})

const [lin, chen] = accounts
const address = addresses.find(({ userId }) => userId === lin!.id)!
const booking = bookings.find(({ userId, state }) => userId === lin!.id && state === 1)!
/**
 * `!candidate.state` accepts 0 as well as a missing state. Like the address and the booking above,
 * this is the object in the mock data itself, not a copy.
 */
const activity = activities.find(
  (candidate) => candidate.managerId === organisation.userId && !candidate.state,
)!

/**
 * Returns a record as JSON, without the details that may change when a form saves it: seconds, the hosts of
 * image URLs and `isOld`.
 */
const serialize = (record: object) =>
  JSON.stringify({ ...record, isOld: false })
    .replace(/(\d\d:\d\d):\d\d/g, '$1')
    .replace(/https?:\/\/static[^/]+/g, '')

// Each row names the route, the user, the save button, the record behind the form, and the fields
// to be emptied before the form opens.
test.each<[string, string, string, object, object]>([
  [`/order-address-edit?id=${address.id}`, lin!.name, '保存', address, {}],
  [
    `/practice-base-calendar?id=${booking.baseId}&recordId=${booking.id}`,
    lin!.name,
    '确认修改',
    booking,
    { description: '' },
  ],
  ['/alliance-apply', lin!.name, '提交', allianceMembers[0]!, {}],
  [
    `/volunteer-activity-publish?id=${activity.id}`,
    chen!.name,
    '保存',
    activity,
    { introduce: '', post: '', address: '' },
  ],
])(
  'a user saves the form %s without any changes, and the record stays the same, even its empty fields',
  async (route, user, buttonName, record, emptyFields) => {
    // Empties the fields in the mock data before the snapshot is taken, so '' is part of what has
    // to survive. A form that drops an empty field or fills it with a default makes the comparison
    // at the end fail.
    Object.assign(record, emptyFields)
    const previousRecord = serialize(record)
    e2e.server.setFaults([{ path: '', kind: 'nullFields' }])
    const { app } = await openPractice(route, user)
    const saveButton = app.getByRole('button', { name: buttonName, exact: true })
    await saveButton.waitFor()
    // `innerText` covers labels and texts but not the values of input fields; a wrong value there
    // shows up in the comparison after saving.
    expect(await app.locator('body').innerText()).not.toMatch(/null|undefined|NaN/)
    await saveButton.click()
    // Some forms ask for confirmation first, others report success at once. `isVisible` below
    // doesn't wait, so one of the two has to be on the screen before it is called.
    await app
      .getByText(/确定提交|是否确认|成功/)
      .first()
      .waitFor()
    const confirmButton = app.locator('.van-dialog').getByRole('button', { name: '确定' })
    if (await confirmButton.isVisible()) await confirmButton.click()
    await app.getByText(/成功/).waitFor()
    // `record` is the object found in the mock data, so this compares the values after saving. A
    // time such as 09:30:15 counts as 09:30 on both sides, as a form may drop the seconds.
    expect(serialize(record)).toBe(previousRecord)
  },
)
