/*
 * Follows applications between the people who send them and those who review them: volunteers,
 * team members and participants of an activity. Pages of different users can be open at the same
 * time, and they meet in the mock server's arrays, which the tests both read and change. Small
 * helpers work the pickers and dialogs. Lost responses are combined with request or record counts
 * to show that a decision or an application goes through once. The order of steps matters, because
 * a review moves a record from one tab to another.
 */
import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { exampleActivities } from '../../mock/server/data/practice/activities.ts'
import { applications, teamApplications } from '../../mock/server/data/practice/applications.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

declare const phone: Phone // a global variable in the browser

const { e2e, openPractice, requestsTo } = usePracticeE2e()
const [, manager, applicant] = accounts

/**
 * A function and not a constant, because the filter has to run again after the server has added or
 * changed a record.
 */
const findApplications = () => applications.filter(({ userId }) => userId === applicant!.id)

async function selectOption(app: Frame, placeholder: string, option: string) {
  await app.getByRole('button', { name: placeholder }).click()
  await app.getByRole('dialog').getByRole('button', { name: option, exact: true }).click()
}

/** Selects the first option of a picker with several levels and confirms it, without choosing a lower level. */
async function selectFirstOption(app: Frame, placeholder: string) {
  await app.getByRole('button', { name: placeholder }).click()
  await app.getByRole('dialog').locator('.choice-row').first().click()
  await app.getByRole('dialog').getByRole('button', { name: '确认' }).click()
}

async function clickDialogButton(app: Frame, buttonName: string) {
  await app.locator('.van-dialog').getByRole('button', { name: buttonName }).click()
}

// The last argument raises the time limit to 90 seconds, as this test opens four pages in turn.
test('a user applies to become a volunteer, is rejected, corrects the application and is accepted', async () => {
  const { app } = await openPractice('/volunteer-apply', applicant!.name)
  await app.getByPlaceholder('请输入真实姓名').fill(applicant!.name)
  // 17 characters, one short of a full number, so the form must refuse it; the value with the
  // final `x` has 18 and is accepted.
  await app.getByPlaceholder('请输入身份证号').fill('36010319620615123')
  await app.getByText('已阅读并同意').click()
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByRole('alert').getByText('请输入正确身份证号').waitFor()
  await app.getByPlaceholder('请输入身份证号').fill('36010319620615123x')
  await selectOption(app, '请选择性别', '女')
  // These pickers close as soon as a row is chosen; the ones handled by `selectFirstOption` need a
  // confirmation.
  for (const field of ['政治面貌', '最高学历', '志愿者类型']) {
    await app.getByRole('button', { name: `请选择${field}` }).click()
    await app.getByRole('dialog').locator('.choice-row').first().click()
  }
  await app.getByRole('button', { name: '请选择出生年月' }).click()
  await app.getByRole('button', { name: '确认' }).click()
  await app.getByPlaceholder('请填写个人特长').fill('剪纸')
  await selectFirstOption(app, '请选择所在区域')
  await selectFirstOption(app, '请选择申请机构')

  e2e.server.setFaults([{ path: 'vtApplyV2', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '提交' }).click()
  await clickDialogButton(app, '确定')
  await app.getByText('提交成功，请等待审核').waitFor()
  expect(findApplications().length).toBe(1)
  expect(findApplications()[0]).toMatchObject({ auditStatus: 1, skill: '剪纸' })
  // Moves the application to the manager's organisation, so that the manager can review it.
  findApplications()[0]!.orgId = applications[applications.length - 1]!.orgId

  const { app: reviewPage } = await openPractice('/volunteer-check', manager!.name)
  // A locator is looked up anew at each use, so `card` finds the applicant's card in whichever tab
  // is selected, and also after it has left and come back.
  const card = reviewPage.locator('.review-card', { hasText: applicant!.name })
  await card.getByRole('button', { name: '不通过' }).click()
  // The first submission has no text and must be refused with a request for an opinion.
  await reviewPage.getByRole('button', { name: '提交' }).click()
  await reviewPage.getByText('请输入审核意见').last().waitFor()
  await reviewPage.getByLabel('评论内容').fill('请写明特长')
  await reviewPage.getByRole('button', { name: '提交' }).click()
  await card.waitFor({ state: 'detached' })
  await reviewPage.getByRole('tab', { name: '未通过' }).click()
  await card.getByText('请写明特长').waitFor()

  const { app: correctionPage } = await openPractice('/volunteer-apply', applicant!.name)
  await correctionPage.getByRole('button', { name: '审核失败，查看审核意见' }).click()
  await correctionPage.getByText('请写明特长').waitFor()
  await clickDialogButton(correctionPage, '我知道了')
  await correctionPage.getByRole('button', { name: '修改申请' }).click()
  await correctionPage.getByPlaceholder('请填写个人特长').fill('剪纸，会教孩子')
  await correctionPage.getByRole('button', { name: '提交' }).click()
  await clickDialogButton(correctionPage, '确定')
  await expect.poll(() => findApplications()[0]?.skill).toBe('剪纸，会教孩子')
  // The correction has to change the existing record; a second one would make this 2.
  expect(findApplications().length).toBe(1)
  // The form has been sent again, so the manager's organisation is set once more before the
  // pending tab is opened.
  findApplications()[0]!.orgId = applications[applications.length - 1]!.orgId

  await reviewPage.getByRole('tab', { name: '待审核' }).click()
  // Without `exact`, the name 通过 would also match the button 不通过, which contains it.
  await card.getByRole('button', { name: '通过', exact: true }).click()
  await clickDialogButton(reviewPage, '确定')
  await card.waitFor({ state: 'detached' })
  const { app: volunteerPage } = await openPractice('/volunteer-apply', applicant!.name)
  await volunteerPage.getByText('志愿者信息').waitFor()
  await volunteerPage.getByText('剪纸，会教孩子').waitFor()
}, 90_000)

test('the leader of a team accepts an applicant only once, even if the response is lost, and removes a member', async () => {
  const { page, app } = await openPractice('/volunteer-check?mode=team', accounts[0]!.name)
  // Remembers the id, since the record can no longer be found by state 1 once it has been
  // accepted.
  const { id } = teamApplications.find(({ state }) => state === 1)!
  e2e.server.setFaults([{ path: 'vtGroupApply/audit', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '通过', exact: true }).first().click()
  await clickDialogButton(app, '确定')
  await app.getByText('操作成功').waitFor()
  expect(teamApplications.find((candidate) => candidate.id === id)!.state).toBe(2)
  expect(requestsTo('vtGroupApply/audit').length).toBe(1)

  await app.getByRole('button', { name: '移除' }).click()
  const members = await waitForWindow(page, 'remove_member')
  const secondMember = members.getByRole('checkbox').nth(1)
  const name = (await secondMember.textContent())!.trim()
  await secondMember.click()
  await members.getByRole('button', { name: '移除（1）' }).click()
  await clickDialogButton(members, '确定')
  await members.getByText('移除成功').waitFor()
  await members.getByRole('button', { name: '移除', exact: true }).waitFor()
  // The locator means whoever is second now. With members A, B and C, removing B puts C there, so
  // the old name must be gone.
  expect(await secondMember.textContent()).not.toContain(name)
})

test('a user who approves an application that somebody else has just reviewed is told so, and the dialog closes', async () => {
  const { app } = await openPractice('/volunteer-check?mode=team', accounts[0]!.name)
  const pendingApplications = teamApplications.filter(({ state }) => state === 1)
  const approveButton = app.getByRole('button', { name: '通过', exact: true })
  await approveButton.first().click()
  // Changes the server's records behind the open dialog, as if another reviewer had been faster.
  for (const application of pendingApplications) application.state = 2
  await clickDialogButton(app, '确定')
  await app.getByText('已被其他人审核').waitFor()
  await app.locator('.van-dialog').waitFor({ state: 'hidden' })
  // The array still holds the same objects, so they can be set back to pending for later tests;
  // filtering by state 1 again would not find them.
  for (const application of pendingApplications) application.state = 1
})

test('the manager of an activity rejects a participant and gives a reason', async () => {
  const activity = `mode=activity&activityId=${exampleActivities.open!.id}`
  const { page, app } = await openPractice(`/volunteer-check?${activity}`, manager!.name)
  const names = app.locator('.review-card-name')
  // Read before the rejection, because afterwards `first()` points to a different card.
  const name = (await names.first().textContent())!.trim()
  await app.getByRole('button', { name: '不通过' }).first().click()
  await app.getByLabel('评论内容').fill('100%的名额已满')
  e2e.server.setFaults([{ path: 'examineEnter', kind: 'lost', times: 1 }])
  await app.getByRole('button', { name: '提交' }).click()
  await app.getByText('操作成功').waitFor()
  expect(await names.allTextContents()).not.toContain(name)
  expect(requestsTo('examineEnter').length).toBe(1)

  await app.getByRole('tab', { name: '未通过' }).click()
  await app.locator('.review-card', { hasText: name }).getByText('100%的名额已满').click()
  const opinionPage = await waitForWindow(page, 'check-opinion')
  await opinionPage.getByText('100%的名额已满').waitFor()
})

test('when another user logs in, a half-written application disappears, and so does the warning before it is lost', async () => {
  const { page, app } = await openPractice('/volunteer-apply', manager!.name)
  const nameField = app.getByPlaceholder('请输入真实姓名')
  await nameField.fill(manager!.name)
  await app.getByRole('button', { name: '返回' }).click()
  await app.getByRole('button', { name: '继续编辑' }).waitFor()
  // Runs in the browser, where test variables do not exist, so the name is passed as an argument.
  // The question about unsaved changes is still open at this point.
  await page.evaluate((user) => phone.logIn(user), accounts[0]!.name)
  await app.getByText('志愿者信息').waitFor()
  await app.getByRole('button', { name: '继续编辑' }).waitFor({ state: 'hidden' })
  await page.evaluate((user) => phone.logIn(user), manager!.name)
  await nameField.waitFor()
  // Returning to the first account must not bring the draft back.
  expect(await nameField.inputValue()).toBe('')
})
