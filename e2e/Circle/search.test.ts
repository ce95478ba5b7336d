import { expect, test } from 'vitest'
import { useStage } from '../setup.ts'

const stage = useStage()

test('one search finds posts, topics and people, and the next one keeps the tab', async () => {
  const { app } = await stage.inPhone('Circle', '/pages/search/search')
  const field = app.getByRole('searchbox')
  await field.press('Enter')
  await app.getByText('请输入关键字搜索').waitFor()

  await field.fill('江边')
  await field.press('Enter')
  await app.locator('.notes-card').first().waitFor()
  await app.getByRole('tab', { name: '用户' }).click()
  await app.locator('.follow-row:visible', { hasText: '江边散步的人' }).waitFor()

  await field.fill('老城')
  await field.press('Enter')
  const person = app.locator('.follow-row:visible', { hasText: '老城根儿' })
  await person.waitFor()
  await person.getByRole('button', { name: '已关注' }).click()
  await app.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await person.getByRole('button', { name: '关注', exact: true }).waitFor()
})

test('a late answer to the former search changes nothing', async () => {
  stage.centre.trouble([{ path: 'getIndexContentList', kind: 'late', ms: 3000, times: 1 }])
  const { app } = await stage.inPhone('Circle', '/pages/search/search')
  const field = app.getByRole('searchbox')
  for (const words of ['江边', '不可能有的词']) {
    await field.fill(words)
    await field.press('Enter')
  }
  await app.getByText('没有找到相关内容').first().waitFor()
  await app.waitForTimeout(3500)
  expect(await app.locator('.notes-card').count()).toBe(0)
})
