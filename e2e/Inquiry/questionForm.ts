/*
 * Drives the question form by its visible labels: text goes straight into the fields, and choices
 * go through popups that are confirmed one at a time.
 */
import type { Frame, Page } from 'playwright-core'

export async function chooseFromPicker(app: Frame | Page, label: string, choice: string) {
  await app.getByRole('button', { name: label }).click()
  const picker = app.locator('.van-popup', { hasText: label })
  await picker.getByText(choice, { exact: true }).click()
  await picker.getByText('确定').click()
  // The next choice starts only once this popup is gone, so it can't cover the next button.
  await picker.waitFor({ state: 'hidden' })
}

/** Fills in the required fields of a question to the departments. */
export async function fillInQuestion(app: Frame | Page, title: string) {
  await app.getByLabel('标题', { exact: true }).fill(title)
  await app.getByLabel('问题描述').fill('第一行\n宽 < 5 米')
  await chooseFromPicker(app, '问题类型', '投诉')
  await chooseFromPicker(app, '行业分类', '教育')
  await chooseFromPicker(app, '归属区域', '云汐县')
  await app.getByLabel('姓名').fill('林晓雨')
}
