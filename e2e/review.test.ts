/*
 * Plays a writer, a reviewer and a second reader against the mock server, following what is
 * submitted from the form to somebody else's phone. Both tests send content under a fixed title,
 * decide on it through `findSubmission`, and then open another phone as `OTHER_USER` in the same
 * edition. Each stage waits for visible proof of the one before, so the order of the steps
 * matters.
 */
import type { Page } from 'playwright-core'
import { test } from 'vitest'
import { drag } from './gestures.ts'
import { fillInQuestion } from './Inquiry/questionForm.ts'
import { findTopWindow, useE2e } from './setup.ts'
import { waitForWindow } from './waitForWindow.ts'

const e2e = useE2e()

/** An edition whose composed pages show the community. */
const SITE = 'rownel'
const OTHER_USER = '陈志远'

/** Opens the mock server's review page beside the phone. Returns the submission that contains `title`. */
async function findSubmission(page: Page, title: string) {
  await page.setViewportSize({ width: 1200, height: 812 })
  // The wait starts before the click and is awaited after it, because a popup that opened before
  // anyone listened would be missed.
  const reviewPage = page.waitForEvent('popup')
  await page.getByText('审核市民写的内容').click()
  // The locator searches anew at each action. `hasText` matches any part of an article's text, so
  // the title should be unique among the submissions.
  return (await reviewPage).locator('article', { hasText: title })
}

test('a post is rejected with a reason, approved after a correction, and then shown to another user in another mini-app', async () => {
  const title = '江边的灯亮了'
  const { page, app } = await e2e.openInPhone('Circle', '/pages/personalCenter/personalCenter', {
    site: SITE,
  })
  await app.getByLabel('发布').click()
  await page.waitForTimeout(500) // the form may have a window of its own
  const form = await findTopWindow(page)
  await form.getByText('选择图片').click()
  await page.locator('.samples button').first().click()
  await page.getByText('完成').click()
  await form.getByLabel('标题').fill(title)
  await form.getByLabel('内容', { exact: true }).fill('今晚第一次亮。')
  await form.getByText('发布', { exact: true }).click()
  // The correction changes only the content and not the title, so this locator finds the post
  // before and after it.
  const ownPost = app.locator('.post-item:visible', { hasText: title })
  await ownPost.getByText('待审核').waitFor()

  const submission = await findSubmission(page, title)
  await submission.getByLabel('理由').fill('请写明是哪一段')
  await submission.getByText('不通过').click()
  await submission.waitFor({ state: 'detached' })

  await drag(ownPost, { down: 300 })
  await ownPost.getByText('拒绝原因：请写明是哪一段').waitFor()
  await ownPost.getByLabel('更多').click()
  await app.getByRole('button', { name: '编辑', exact: true }).click()
  await page.waitForTimeout(500)
  const editForm = await findTopWindow(page)
  await editForm.getByLabel('内容', { exact: true }).fill('滨江路这一段，今晚第一次亮。')
  await editForm.getByText('发布', { exact: true }).click()
  await ownPost.getByText('待审核').waitFor()
  // Only the corrected content contains this text, so the rejected version cannot be matched by
  // mistake.
  const correctedSubmission = await findSubmission(page, '滨江路这一段')
  // Without `exact`, this would also match the reject button, since 不通过 contains 通过.
  await correctedSubmission.getByText('通过', { exact: true }).click()
  await correctedSubmission.waitFor({ state: 'detached' })

  const otherPhone = await e2e.openInPhone('decoration_h5', '/?code=posts', {
    site: SITE,
    user: OTHER_USER,
  })
  await otherPhone.app.locator('.interest', { hasText: title }).first().click()
  const postPage = await waitForWindow(otherPhone.page, 'postDetail')
  await postPage.getByText('滨江路这一段').waitFor()
}, 60_000)

test('a question is approved and answered, and other users can read the answer', async () => {
  const title = '江边的灯几点关'
  const { page, app } = await e2e.openInPhone('Inquiry', '/pages/publishQa/publishQa', {
    site: SITE,
  })
  await fillInQuestion(app, title)
  await app.getByText('我已阅读并同意遵守', { exact: true }).click()
  await app.locator('.wide-button', { hasText: '我要提问' }).click()
  await app.getByText('发布成功！').waitFor()

  const submission = await findSubmission(page, title)
  await submission.getByText('通过', { exact: true }).click()
  // The tags are part of the test. If the answer were rendered as HTML, the literal `<b>` would
  // vanish from the text and the last wait would time out.
  await submission.getByLabel('答复').fill('晚上十一点，雨天 <b>不开</b>')
  await submission.getByRole('button', { name: '答复' }).click()
  await submission.waitFor({ state: 'detached' })

  const otherPhone = await e2e.openInPhone('Inquiry', '/', { site: SITE, user: OTHER_USER })
  await otherPhone.app.getByRole('tab', { name: '最新回复' }).click()
  await otherPhone.app.getByText(title).first().click()
  const questionPage = await findTopWindow(otherPhone.page)
  await questionPage.getByText('晚上十一点，雨天 <b>不开</b>').waitFor()
}, 60_000)
