/*
 * Follows a task from its creation to the feedback on it, through the windows of the organisation
 * that sends it and of one that receives it. The imported `tasks` array is the mock server's live
 * data: tests pick their starting point from it, and read it again after a form has closed. Faults
 * cover both a request that fails and one that succeeds without an answer, and in either case the
 * data must end up with a single entry.
 */
import { expect, test } from 'vitest'
import type { Frame } from 'playwright-core'
import { accounts } from '../../mock/accounts.ts'
import { dateInDays } from '../../mock/server/data/common.ts'
import { setRoles } from '../../mock/server/data/practice/people.ts'
import { tasks } from '../../mock/server/data/practice/tasks.ts'
import { findTopWindow } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'
import { usePracticeE2e } from './usePracticeE2e.ts'

const { e2e, openPractice } = usePracticeE2e()
const [, chen, wang] = accounts

/** Searches for an organisation and selects the first result. */
async function selectOrganisation(sheet: ReturnType<Frame['getByRole']>, name: string) {
  await sheet.getByPlaceholder('搜索机构名称').fill(name)
  await sheet.getByRole('button', { name: '搜索' }).click()
  // 渔沟镇 belongs to the list before the search. Its disappearance shows that the results have
  // replaced that list, so the next line does not tick a box that is about to vanish.
  await sheet.getByText('渔沟镇').waitFor({ state: 'hidden' })
  await sheet.getByRole('checkbox', { name }).first().click()
}

test('a task is sent to two organisations only once, even if the response is lost', async () => {
  const title = '清明祭扫引导'
  // Names are taken from the recipients of an existing task, so that the search has organisations
  // to find.
  const names = tasks[0]!.recipients.slice(0, 2).map(({ orgName }) => orgName)

  const { page, app: listPage } = await openPractice('/practice-task', chen!.name)
  await listPage.getByRole('button', { name: '创建任务' }).click()
  const form = await waitForWindow(page, 'practice-task-create')
  await form.getByLabel('任务标题').fill(title)
  await form.getByText('请选择任务类型').click()
  await form.locator('.choice-row').first().click()
  await form.getByText('请选择截止时间').click()
  const datePicker = form.getByRole('dialog', { name: '截止时间' })
  await datePicker.getByText('下一步').click()
  await datePicker.getByText('确认').click() // today, at the current time
  await form.getByLabel('任务简介').fill('两人一组')
  await form.getByText('选择图片').click()
  await page.getByText('JPG', { exact: true }).first().click()
  await page.getByText('完成').click()
  await form.getByLabel('查看图片').waitFor()

  const sheet = form.getByRole('dialog', { name: '请选择下发机构' })
  for (const [index, name] of names.entries()) {
    // The label of the field changes with the selection: at index 0 it is still the prompt, at
    // index 1 it reads 已选择1个机构. The second round thus also proves that the first choice was kept.
    await form.getByText(index ? `已选择${index}个机构` : '请选择下发机构').click()
    await selectOrganisation(sheet, name)
    await sheet.getByRole('button', { name: '确定' }).click()
  }
  await form.getByText('已选择2个机构').waitFor()
  // Makes sure that no task has this title yet, so the one found after publishing must come from
  // this form.
  expect(tasks.filter((task) => task.title === title)).toEqual([])

  e2e.server.setFaults([{ path: 'task/createTask', kind: 'lost', times: 1 }])
  await form.getByRole('button', { name: '发布' }).click()
  await expect.poll(() => findTopWindow(page)).toBe(listPage)
  await listPage.getByText(title).waitFor()
  const newTasks = tasks.filter((task) => task.title === title)
  // Each `{}` matches any object, so this checks the numbers: one task with one image and two
  // recipients.
  expect(newTasks).toMatchObject([{ files: [{ fileType: 1 }], recipients: [{}, {}] }])
})

test('an organisation sends feedback on a task after a failed attempt, and the creator of the task reads it', async () => {
  setRoles(wang!.id, 'station')
  // The task must still be open and have exactly two recipients without any feedback, or the
  // counts further down would not be clear. `recipients` stays the server's own array, so feedback
  // sent later can be seen in it.
  const { id, title, recipients } = tasks.find(({ recipients, endTime }) => {
    const isOpen = endTime > dateInDays(1)
    return (
      isOpen &&
      recipients.length === 2 &&
      !recipients.some(({ feedbackList }) => feedbackList.length)
    )
  })!
  const { page, app: listPage } = await openPractice('/practice-task', wang!.name)
  const taskCard = listPage.locator('.task-card', { hasText: `【待反馈】${title}` })
  await taskCard.getByRole('button').first().click()
  const taskPage = await waitForWindow(page, id)
  await taskPage.getByRole('button', { name: '反馈', exact: true }).click()
  const form = await waitForWindow(page, 'practice-task-feedback-create')
  await form.getByLabel('反馈标题').fill('已到岗')
  await form.getByLabel('反馈内容').fill('四个路口都有人')
  await form.getByText('选择图片').click()
  await page.getByText('JPG', { exact: true }).first().click()
  await page.getByText('完成').click()
  await form.getByLabel('查看图片').waitFor()
  // Both faults are for the same path and are used up in turn. The first attempt fails with a
  // message, and the second is stored but gets no answer, after which the form must still close.
  e2e.server.setFaults([
    { path: 'feedback/submit', kind: 'fail', times: 1 },
    { path: 'feedback/submit', kind: 'lost', times: 1 },
  ])
  await form.getByRole('button', { name: '提交' }).click()
  await form.getByText('反馈失败，请稍后重试').waitFor()
  await form.getByRole('button', { name: '提交' }).click()
  await expect.poll(() => findTopWindow(page)).toBe(taskPage)
  await taskPage.getByText('四个路口都有人').waitFor()
  // Sorting makes the check independent of which recipient answered: [1, 0] and [0, 1] both become
  // [0, 1]. A duplicate would give [0, 2].
  expect(recipients.map(({ feedbackList }) => feedbackList.length).sort()).toEqual([0, 1])
  expect(await taskPage.getByRole('button', { name: '反馈', exact: true }).count()).toBe(0)
  await taskPage.getByRole('button', { name: '返回' }).click()
  await listPage.getByText(`【已反馈】${title}`).first().waitFor()

  // Opens a second phone for the creator of the task, so what appears there must have come through
  // the server. The window with the feedback has to be awaited in `managerPhone`, because it opens
  // in that phone.
  const { page: managerPhone, app } = await openPractice(
    `/practice-task-detail?id=${id}`,
    chen!.name,
  )
  await app.getByRole('tab', { name: '待反馈' }).click()
  // The second recipient is still waiting to respond, so the feedback above came from the first
  // one.
  await app.getByText(recipients[1]!.orgName).waitFor()
  await app.getByRole('tab', { name: '已反馈' }).click()
  await app.getByRole('button', { name: '已到岗' }).click()
  const feedbackPage = await waitForWindow(managerPhone, 'practice-task-feedback-detail')
  await feedbackPage.getByText('四个路口都有人').waitFor()
  await feedbackPage.getByLabel('查看第1张图片').waitFor()
})
