/*
 * Drives the search page in a browser through Playwright, against the mock server. One test walks
 * through an empty, a successful and a repeated search; the other delays a response to check that
 * it cannot overwrite a newer result.
 */
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'

const e2e = useE2e()

test('a search finds posts and users, and a new search keeps the selected tab', async () => {
  const { app } = await e2e.openInPhone('Circle', '/pages/search/search')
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
  // No tab is selected again after the second search, so a visible user row shows that the tab has
  // survived.
  const userRow = app.locator('.follow-row:visible', { hasText: '老城根儿' })
  await userRow.waitFor()
  await userRow.getByRole('button', { name: '已关注' }).click()
  await app.getByRole('dialog').getByRole('button', { name: '确认' }).click()
  await userRow.getByRole('button', { name: '关注', exact: true }).waitFor()
})

test('a late response to an earlier search is ignored', async () => {
  e2e.server.setFaults([{ path: 'getIndexContentList', kind: 'late', ms: 3000, times: 1 }])
  const { app } = await e2e.openInPhone('Circle', '/pages/search/search')
  const field = app.getByRole('searchbox')
  for (const keyword of ['江边', '不可能有的词']) {
    await field.fill(keyword)
    await field.press('Enter')
  }
  await app.getByText('没有找到相关内容').first().waitFor()
  // Outlasts the 3000 ms delay, so the first response has arrived before the cards are counted.
  await app.waitForTimeout(3500)
  expect(await app.locator('.notes-card').count()).toBe(0)
})
