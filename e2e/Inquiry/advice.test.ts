import { expect, test } from 'vitest'
import { topWindow, useStage } from '../setup.ts'

const stage = useStage()

test('a district on the map leads to its topics', async () => {
  const { page, app } = await stage.inPhone('Inquiry', '/pages/advice/index')
  await app.getByRole('link', { name: '岚石县' }).click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('collectActivity')
  const topics = await topWindow(page)
  await topics.getByRole('tab', { name: '岚石县', selected: true }).waitFor()
  await topics.locator('.collect-item').first().waitFor()
})

test('a statistic that fails does not show the other one', async () => {
  const { app } = await stage.inPhone('Inquiry', '/pages/adviceChart/adviceChart')
  await app.getByText('交通出行').waitFor()
  stage.centre.trouble([{ path: '/voxapi/custom/statByAccepter', kind: 'fail', times: 1 }])
  await app.getByRole('tab', { name: '建言活跃度' }).click()
  await app.getByText('点击重试').click()
  await app.getByText('云汐县').waitFor()
  expect(await app.getByText('交通出行').count()).toBe(0)
  await app.getByRole('tab', { name: '热点领域' }).click()
  await app.getByText('交通出行').waitFor()
})

test('experts are found by team and word, and their markup stays harmless', async () => {
  const { page, app } = await stage.inPhone('Inquiry', '/pages/expert/expert')
  const hostile = app.getByText('策划过四条乡村旅游线路').first()
  await hostile.waitFor()
  expect(await app.locator('[style*="fixed"]').count()).toBe(0)

  await app.getByPlaceholder('搜索').fill('周砚秋')
  await app.getByRole('button', { name: '全部' }).click()
  await app.getByRole('button', { name: '民生专家' }).click()
  await app.getByText('暂无内容').waitFor()
  await app.getByRole('button', { name: '民生专家' }).click()
  await app.getByRole('button', { name: '经济建设' }).click()
  await app.getByRole('button', { name: '周砚秋' }).click()
  await expect.poll(async () => (await topWindow(page)).url()).toContain('user-detail')
  await (await topWindow(page)).getByRole('heading', { name: '周砚秋' }).waitFor()
})
