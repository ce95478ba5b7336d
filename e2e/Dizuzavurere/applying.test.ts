/*
 * Takes the review of applications through the browser from both sides, with a stage that supplies
 * the phone and a mock centre that answers the calls. `practice` opens a route for a given
 * account; the small helpers fill pickers and answer dialogs. Assertions look at the pages, at the
 * calls the centre has received and at its arrays, which the tests also edit to put a record in
 * the wanted state. Trouble is announced to the centre before the click that it should affect.
 */
import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { cases } from '../../mock/server/data/practice/activities.ts'
import { applications, joinings } from '../../mock/server/data/practice/applications.ts'
import { topWindow, useStage } from '../setup.ts'

declare const phone: Phone

const stage = useStage()
const [, manager, applicant] = accounts

/**
 * Compares the end of the path, so `examineEnter` also counts a call to a longer path that ends
 * with it.
 */
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
const practice = (route: string, user: string) =>
  stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })
/**
 * Filters again at each call, so a record that the centre has just added is included.
 */
const own = () => applications.filter(({ userId }) => userId === applicant!.id)

async function choose(app: Frame, placeholder: string, choice: string) {
  await app.getByRole('button', { name: placeholder }).click()
  // `exact` keeps a short choice from matching a longer one that contains it.
  await app.getByRole('dialog').getByRole('button', { name: choice, exact: true }).click()
}

/** Takes the first choice of a sheet in which people may stop at every level. */
async function chooseFirst(app: Frame, placeholder: string) {
  await app.getByRole('button', { name: placeholder }).click()
  await app.getByRole('dialog').locator('.choice-row').first().click()
  await app.getByRole('dialog').getByRole('button', { name: '确认' }).click()
}

async function answer(app: Frame, yes: string) {
  // Limits the search to the dialog, as a button with the same label may exist on the page behind
  // it.
  await app.locator('.van-dialog').getByRole('button', { name: yes }).click()
}

test('somebody applies, is turned down, corrects it and becomes a volunteer', async () => {
  const { app } = await practice('/volunteer-apply', applicant!.name)
  await app.getByPlaceholder('请输入真实姓名').fill(applicant!.name)
  await app.getByPlaceholder('请输入身份证号').fill('36010319620615123')
  await app.getByText('已阅读并同意').click()
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByRole('alert').getByText('请输入正确身份证号').waitFor()
  // The final `x` completes the number from 17 to 18 characters, after which the check lets the
  // form through.
  await app.getByPlaceholder('请输入身份证号').fill('36010319620615123x')
  await choose(app, '请选择性别', '女')
  for (const what of ['政治面貌', '最高学历', '志愿者类型']) {
    await app.getByRole('button', { name: `请选择${what}` }).click()
    await app.getByRole('dialog').locator('.choice-row').first().click()
  }
  await app.getByRole('button', { name: '请选择出生年月' }).click()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByPlaceholder('请填写个人特长').fill('剪纸')
  await chooseFirst(app, '请选择所在区域')
  await chooseFirst(app, '请选择申请机构')

  stage.centre.trouble([{ path: 'vtApplyV2', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '提交' }).click()
  await answer(app, '确定')
  await app.getByText('提交成功，请等待审核').waitFor()
  // The answer was lost but the application was stored; a repeated submission would show up as a
  // second record.
  expect(own().length).toBe(1)
  expect(own()[0]).toMatchObject({ auditStatus: 1, skill: '剪纸' })
  own()[0]!.orgId = applications[applications.length - 1]!.orgId // whichever was the first

  const { app: audit } = await practice('/volunteer-check', manager!.name)
  const card = audit.locator('.review-card', { hasText: applicant!.name })
  await card.getByRole('button', { name: '不通过' }).click()
  await audit.getByRole('button', { name: '提交' }).click()
  // `last()` picks one element, because Playwright refuses to wait for a locator that matches
  // several.
  await audit.getByText('请输入审核意见').last().waitFor()
  await audit.getByLabel('评论内容').fill('请写明特长')
  await audit.getByRole('button', { name: '提交' }).click()
  // The card leaves the pending list first; otherwise the search in the next tab could still find
  // the old one.
  await card.waitFor({ state: 'detached' })
  await audit.getByRole('tab', { name: '未通过' }).click()
  await card.getByText('请写明特长').waitFor()

  const { app: again } = await practice('/volunteer-apply', applicant!.name)
  await again.getByRole('button', { name: '审核失败，查看审核意见' }).click()
  await again.getByText('请写明特长').waitFor()
  await answer(again, '我知道了')
  await again.getByRole('button', { name: '修改申请' }).click()
  await again.getByPlaceholder('请填写个人特长').fill('剪纸，会教孩子')
  await again.getByRole('button', { name: '提交' }).click()
  await answer(again, '确定')
  // No message is awaited after the correction, so the record is polled until the new text has
  // reached it.
  await expect.poll(() => own()[0]?.skill).toBe('剪纸，会教孩子')
  expect(own().length).toBe(1)
  own()[0]!.orgId = applications[applications.length - 1]!.orgId

  await audit.getByRole('tab', { name: '待审核' }).click()
  // The name has to be exact, since 不通过 contains 通过.
  await card.getByRole('button', { name: '通过', exact: true }).click()
  await answer(audit, '确定')
  await card.waitFor({ state: 'detached' })
  const { app: info } = await practice('/volunteer-apply', applicant!.name)
  await info.getByText('志愿者信息').waitFor()
  await info.getByText('剪纸，会教孩子').waitFor()
}, 90_000)

test('a decision whose answer is lost is taken once, and members leave a team', async () => {
  const { page, app } = await practice('/volunteer-check?mode=team', accounts[0]!.name)
  const { id } = joinings.find(({ state }) => state === 1)!
  stage.centre.trouble([{ path: 'vtGroupApply/audit', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '通过', exact: true }).first().click()
  await answer(app, '确定')
  await app.getByText('操作成功').waitFor()
  expect(joinings.find((one) => one.id === id)!.state).toBe(2)
  expect(callsOf('vtGroupApply/audit').length).toBe(1)

  await app.getByRole('button', { name: '移除' }).click()
  // The new window needs time to open. Taking the top window at once could return the old one, so
  // the address is awaited first.
  await expect.poll(async () => (await topWindow(page)).url()).toContain('remove_member')
  const members = await topWindow(page)
  const second = members.getByRole('checkbox').nth(1)
  const name = (await second.textContent())!.trim()
  await second.click()
  await members.getByRole('button', { name: '移除（1）' }).click()
  await answer(members, '确定')
  await members.getByText('移除成功').waitFor()
  // The label has no count when nobody is selected, which shows that the selection was cleared
  // with the removal.
  await members.getByRole('button', { name: '移除', exact: true }).waitFor()
  expect(await second.textContent()).not.toContain(name)
})

test('who comes too late to decide is told, and not asked about the next', async () => {
  const { app } = await practice('/volunteer-check?mode=team', accounts[0]!.name)
  const waiting = joinings.filter(({ state }) => state === 1)
  const pass = app.getByRole('button', { name: '通过', exact: true })
  await pass.first().click()
  // Decides the waiting requests while the dialog is open, so the click that follows comes too
  // late.
  for (const one of waiting) one.state = 2
  await answer(app, '确定')
  await app.getByText('已被其他人审核').waitFor()
  await app.locator('.van-dialog').waitFor({ state: 'hidden' })
  // Undoes the change on the same objects, so that later tests find waiting requests again.
  for (const one of waiting) one.state = 1
})

test('the manager of an activity turns down who enrolled, and says why', async () => {
  const activity = `mode=activity&activityId=${cases.open!.id}`
  const { page, app } = await practice(`/volunteer-check?${activity}`, manager!.name)
  const names = app.locator('.review-card-name')
  const name = (await names.first().textContent())!.trim()
  await app.getByRole('button', { name: '不通过' }).first().click()
  await app.getByLabel('评论内容').fill('100%的名额已满')
  stage.centre.trouble([{ path: 'examineEnter', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByText('操作成功').waitFor()
  expect(await names.allTextContents()).not.toContain(name)
  expect(callsOf('examineEnter').length).toBe(1)

  await app.getByRole('tab', { name: '未通过' }).click()
  await app.locator('.review-card', { hasText: name }).getByText('100%的名额已满').click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('check-opinion')
  await (await topWindow(page)).getByText('100%的名额已满').waitFor()
})

test('what somebody wrote goes with their account, and so does the question about it', async () => {
  const { page, app } = await practice('/volunteer-apply', manager!.name)
  const name = app.getByPlaceholder('请输入真实姓名')
  await name.fill(manager!.name)
  await app.getByRole('button', { name: '返回' }).click()
  // The question is left unanswered, so it is still on the page when the account changes.
  await app.getByRole('button', { name: '继续编辑' }).waitFor()
  await page.evaluate((user) => phone.logIn(user), accounts[0]!.name)
  await app.getByText('志愿者信息').waitFor()
  await app.getByRole('button', { name: '继续编辑' }).waitFor({ state: 'hidden' })
  await page.evaluate((user) => phone.logIn(user), manager!.name)
  await name.waitFor()
  // An empty field shows that the draft was dropped, not just hidden while the other account was
  // logged in.
  expect(await name.inputValue()).toBe('')
})
