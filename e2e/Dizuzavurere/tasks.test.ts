import { expect, test } from 'vitest'
import type { Frame, Page } from 'playwright-core'
import { accounts } from '../../mock/accounts.ts'
import { dayIn } from '../../mock/server/data/common.ts'
import { become } from '../../mock/server/data/practice/people.ts'
import { tasks } from '../../mock/server/data/practice/tasks.ts'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()
const [, chen, wang] = accounts

const practice = (route: string, user: string) =>
  stage.inPhone('Dizuzavurere', route, { site: 'rownel', user })

/** The window that a tap opens, once its page is there. */
async function opened(page: Page, route: string) {
  await expect.poll(async () => (await topWindow(page)).url()).toContain(route)
  return topWindow(page)
}

/** Looks for organisations by name and takes the first that is found. */
async function tick(sheet: ReturnType<Frame['getByRole']>, name: string) {
  await sheet.getByPlaceholder('搜索机构名称').fill(name)
  await sheet.getByRole('button', { name: '搜索' }).click()
  await sheet.getByText('渔沟镇').waitFor({ state: 'hidden' })
  await sheet.getByRole('checkbox', { name }).first().click()
}

test('a task reaches two organisations once, though its answer is lost', async () => {
  const title = '清明祭扫引导'
  const names = tasks[0]!.sends.slice(0, 2).map(({ orgName }) => orgName)

  const { page, app: list } = await practice('/practice-task', chen!.name)
  await list.getByRole('button', { name: '创建任务' }).click()
  const form = await opened(page, 'practice-task-create')
  await form.getByLabel('任务标题').fill(title)
  await form.getByText('请选择任务类型').click()
  await form.locator('.choice-row').first().click()
  await form.getByText('请选择截止时间').click()
  const wheels = form.getByRole('dialog', { name: '截止时间' })
  await wheels.getByText('下一步').click()
  await wheels.getByText('确认').click() // today, at this minute
  await form.getByLabel('任务简介').fill('两人一组')
  await form.getByText('选择图片').click()
  await page.getByText('JPG', { exact: true }).first().click()
  await page.getByText('完成').click()
  await form.getByLabel('查看图片').waitFor()

  const sheet = form.getByRole('dialog', { name: '请选择下发机构' })
  for (const [at, name] of names.entries()) {
    await form.getByText(at ? `已选择${at}个机构` : '请选择下发机构').click()
    await tick(sheet, name)
    await sheet.getByRole('button', { name: '确定' }).click()
  }
  await form.getByText('已选择2个机构').waitFor()
  expect(tasks.filter((task) => task.title === title)).toEqual([])

  stage.centre.trouble([{ path: 'task/createTask', kind: 'lost', times: 1 }])
  await form.getByRole('button', { name: '发布' }).click()
  await expect.poll(() => topWindow(page)).toBe(list)
  await list.getByText(title).waitFor()
  const sent = tasks.filter((task) => task.title === title)
  expect(sent).toMatchObject([{ files: [{ fileType: 1 }], sends: [{}, {}] }])
})

test('one of two organisations answers at the second try, and who gave the task reads it', async () => {
  become(wang!.id, 'station')
  const { id, title, sends } = tasks.find(({ sends, endTime }) => {
    const isOpen = endTime > dayIn(1)
    return isOpen && sends.length === 2 && !sends.some(({ feedbackList }) => feedbackList.length)
  })!
  const { page, app: list } = await practice('/practice-task', wang!.name)
  const unanswered = list.locator('.task-card', { hasText: `【待反馈】${title}` })
  await unanswered.getByRole('button').first().click()
  const task = await opened(page, id)
  await task.getByRole('button', { name: '反馈', exact: true }).click()
  const form = await opened(page, 'practice-task-feedback-create')
  await form.getByLabel('反馈标题').fill('已到岗')
  await form.getByLabel('反馈内容').fill('四个路口都有人')
  await form.getByText('选择图片').click()
  await page.getByText('JPG', { exact: true }).first().click()
  await page.getByText('完成').click()
  await form.getByLabel('查看图片').waitFor()
  stage.centre.trouble([
    { path: 'feedback/submit', kind: 'fail', times: 1 },
    { path: 'feedback/submit', kind: 'lost', times: 1 },
  ])
  await form.getByRole('button', { name: '提交' }).click()
  await form.getByText('反馈失败，请稍后重试').waitFor()
  await form.getByRole('button', { name: '提交' }).click()
  await expect.poll(() => topWindow(page)).toBe(task)
  await task.getByText('四个路口都有人').waitFor()
  expect(sends.map(({ feedbackList }) => feedbackList.length).sort()).toEqual([0, 1])
  expect(await task.getByRole('button', { name: '反馈', exact: true }).count()).toBe(0)
  await task.getByRole('button', { name: '返回' }).click()
  await list.getByText(`【已反馈】${title}`).first().waitFor()

  const { page: desk, app } = await practice(`/practice-task-detail?id=${id}`, chen!.name)
  await app.getByRole('tab', { name: '待反馈' }).click()
  await app.getByText(sends[1]!.orgName).waitFor()
  await app.getByRole('tab', { name: '已反馈' }).click()
  await app.getByRole('button', { name: '已到岗' }).click()
  const answer = await opened(desk, 'practice-task-feedback-detail')
  await answer.getByText('四个路口都有人').waitFor()
  await answer.getByLabel('查看第1张图片').waitFor()
})
