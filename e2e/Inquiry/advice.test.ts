/*
 * Checks the advice map, the statistics and the expert search of the Inquiry app in the simulated
 * phone. Links may open a second window, which is found by a part of its address, while tabs and
 * filters work within the same page.
 */
import { expect, test } from 'vitest'
import { useE2e } from '../setup.ts'
import { waitForWindow } from '../waitForWindow.ts'

const e2e = useE2e()

test('a tap on a district on the map opens the topics of this district', async () => {
  const { page, app } = await e2e.openInPhone('Inquiry', '/pages/advice/index')
  await app.getByRole('link', { name: '岚石县' }).click()
  const topics = await waitForWindow(page, 'collectActivity')
  await topics.getByRole('tab', { name: '岚石县', selected: true }).waitFor()
  await topics.locator('.collect-item').first().waitFor()
})

test('if one statistic fails to load, its tab does not show the data of the other statistic', async () => {
  const { app } = await e2e.openInPhone('Inquiry', '/pages/adviceChart/adviceChart')
  await app.getByText('交通出行').waitFor()
  // Set after the first statistic has loaded, so only the request of the second tab fails.
  e2e.server.setFaults([{ path: '/voxapi/custom/statByAccepter', kind: 'fail', times: 1 }])
  await app.getByRole('tab', { name: '建言活跃度' }).click()
  await app.getByText('点击重试').click()
  await app.getByText('云汐县').waitFor()
  // Counted after the other statistic's own data has appeared, when leftovers of the first one
  // would be mixed with it.
  expect(await app.getByText('交通出行').count()).toBe(0)
  await app.getByRole('tab', { name: '热点领域' }).click()
  await app.getByText('交通出行').waitFor()
})

test('a user finds experts by keyword and team, and unsafe markup in their descriptions has no effect', async () => {
  const { page, app } = await e2e.openInPhone('Inquiry', '/pages/expert/expert')
  const unsafeDescription = app.getByText('策划过四条乡村旅游线路').first()
  await unsafeDescription.waitFor()
  // The description is on the page by now, so an inline style that fixes an element over the page
  // would be found here if it had been kept.
  expect(await app.locator('[style*="fixed"]').count()).toBe(0)

  await app.getByPlaceholder('搜索').fill('周砚秋')
  await app.getByRole('button', { name: '全部' }).click()
  await app.getByRole('button', { name: '民生专家' }).click()
  await app.getByText('暂无内容').waitFor()
  // The second tap on the same team takes it out of the filter again. The keyword stays, so the
  // next team is combined with it.
  await app.getByRole('button', { name: '民生专家' }).click()
  await app.getByRole('button', { name: '经济建设' }).click()
  await app.getByRole('button', { name: '周砚秋' }).click()
  const expertPage = await waitForWindow(page, 'user-detail')
  await expertPage.getByRole('heading', { name: '周砚秋' }).waitFor()
})
