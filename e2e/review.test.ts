import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { drag } from './gestures.ts'
import { write } from './Inquiry/form.ts'
import { topWindow, useStage } from './setup.ts'

const stage = useStage()

/** An edition whose composed pages show the community. */
const site = 'rownel'
const other = '陈志远'

/** What waits under that title, on the desk that opens beside the phone. */
async function onDesk(page: Page, title: string) {
  await page.setViewportSize({ width: 1200, height: 812 })
  const opened = page.waitForEvent('popup')
  await page.getByText('审核市民写的内容').click()
  return (await opened).locator('article', { hasText: title })
}

test('a post is refused with a reason, passes when it is changed, and others read it in another app', async () => {
  const title = '江边的灯亮了'
  const { page, app } = await stage.inPhone('Circle', '/pages/personalCenter/personalCenter', {
    site,
  })
  await app.getByLabel('发布').click()
  await page.waitForTimeout(500) // the form may have a window of its own
  const form = await topWindow(page)
  await form.getByText('选择图片').click()
  await page.locator('.samples button').first().click()
  await page.getByText('完成').click()
  await form.getByLabel('标题').fill(title)
  await form.getByLabel('内容', { exact: true }).fill('今晚第一次亮。')
  await form.getByText('发布', { exact: true }).click()
  const own = app.locator('.post-item:visible', { hasText: title })
  await own.getByText('待审核').waitFor()

  const waiting = await onDesk(page, title)
  await waiting.getByLabel('理由').fill('请写明是哪一段')
  await waiting.getByText('不通过').click()
  await waiting.waitFor({ state: 'detached' })

  await drag(own, { down: 300 })
  await own.getByText('拒绝原因：请写明是哪一段').waitFor()
  await own.getByLabel('更多').click()
  await app.getByRole('button', { name: '编辑', exact: true }).click()
  await page.waitForTimeout(500)
  const change = await topWindow(page)
  await change.getByLabel('内容', { exact: true }).fill('滨江路这一段，今晚第一次亮。')
  await change.getByText('发布', { exact: true }).click()
  await own.getByText('待审核').waitFor()
  const changed = await onDesk(page, '滨江路这一段')
  await changed.getByText('通过', { exact: true }).click()
  await changed.waitFor({ state: 'detached' })

  const reader = await stage.inPhone('decoration_h5', '/?code=posts', { site, user: other })
  await reader.app.locator('.interest', { hasText: title }).first().click()
  await expect.poll(async () => (await topWindow(reader.page)).url()).toContain('postDetail')
  await (await topWindow(reader.page)).getByText('滨江路这一段').waitFor()
}, 60_000)

test('a question passes and is answered, and others read the answer', async () => {
  const title = '江边的灯几点关'
  const { page, app } = await stage.inPhone('Inquiry', '/pages/publishQa/publishQa', { site })
  await write(app, title)
  await app.getByText('我已阅读并同意遵守', { exact: true }).click()
  await app.locator('.wide-button', { hasText: '我要提问' }).click()
  await app.getByText('发布成功！').waitFor()

  const waiting = await onDesk(page, title)
  await waiting.getByText('通过', { exact: true }).click()
  await waiting.getByLabel('答复').fill('晚上十一点，雨天 <b>不开</b>')
  await waiting.getByRole('button', { name: '答复' }).click()
  await waiting.waitFor({ state: 'detached' })

  const reader = await stage.inPhone('Inquiry', '/', { site, user: other })
  await reader.app.getByRole('tab', { name: '最新回复' }).click()
  await reader.app.getByText(title).first().click()
  const question = await topWindow(reader.page)
  await question.getByText('晚上十一点，雨天 <b>不开</b>').waitFor()
}, 60_000)
