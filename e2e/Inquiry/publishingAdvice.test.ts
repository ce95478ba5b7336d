/*
 * Tests the forms with which users publish advice and other content, and the list of topics that
 * leads to them. One path goes from a district's topic through the form to the stored advice, and
 * the others cover choosing a topic, leaving a half-written form, failed loading and a change of
 * user. Faults stay in force until their `times` are used up or `setFaults` replaces them, which
 * the tests use to move from failure to recovery.
 */
import type { Frame } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { adviceOf } from '../../mock/server/data/inquiry/advice.ts'
import { consultationsOf, isOpen } from '../../mock/server/data/inquiry/consultations.ts'
import { useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
const DISTRICT = '茶岭县'
/**
 * The topic contains '%', '&' and '#', which have a meaning in a URL. A missing encoding on the
 * way to the form would cut or change it.
 */
const consultation = consultationsOf(edition).find(
  ({ location, topic }) => location === DISTRICT && topic.includes('100% & #1'),
)!
/**
 * Returns all matches and not just the first, so that a second copy can be noticed.
 */
const findAdvice = (title: string) => adviceOf(edition).filter((advice) => advice.title === title)

/** Opens the picker of a form field and selects an option. */
async function selectOption(app: Frame, field: string, name: string) {
  await app.getByText(field).click()
  // Pickers of other fields may be in the document too, hence `:visible` here and for the button.
  await app.locator('.van-picker-column__item:visible', { hasText: name }).click()
  await app.locator('.van-picker__confirm:visible').click()
  // Waits until the picker has closed, as it could still cover the field that is tapped next.
  await app.locator('.van-picker').filter({ visible: true }).waitFor({ state: 'hidden' })
}

test('a user publishes advice on the topic of a district, and it is saved only once even if the response is lost', async () => {
  const route = `/pages/collectActivity/collectActivity?sub=1&area=${encodeURIComponent(DISTRICT)}`
  // Without `times` the file fails for the whole first part. The `setFaults` call further down
  // replaces this fault.
  e2e.server.setFaults([{ path: 'dict_config.json', kind: 'fail' }])
  const { app } = await e2e.openInPhone('Inquiry', route)
  await app.getByText(consultation.topic).click()
  await app.getByText('发建言').click()
  await app.getByText('提交建言').click()
  // The text is both the placeholder of the field and its error message, so the second occurrence
  // shows that the checks have run.
  await app.getByText('请选择县市').nth(1).waitFor()
  expect(await app.getByRole('alert').allInnerTexts()).toEqual([
    '请输入标题',
    '请输入建言内容',
    '请选择县市',
    '请选择领域',
  ])
  // The topic was passed on from the list, so it is filled in and missing from the error messages
  // above.
  expect(await app.locator('.collect-row-value').innerText()).toBe(consultation.topic)

  e2e.server.setFaults([{ path: 'content/contentPost', kind: 'lost', times: 1 }])
  await app.getByLabel('标题').fill('少跑一趟')
  await app.getByLabel('建言内容').fill('材料在网上交\n窗口只管盖章')
  await selectOption(app, '您的位置', DISTRICT)
  await selectOption(app, '涉及领域', '数字政务')
  // Combines a double click with a lost response. Either could produce a second copy.
  await app.getByText('提交建言').dblclick()
  await app.getByText('发布成功！').waitFor()
  await app.getByText('发建言').waitFor()

  // `copies` holds everything after the first match and must be empty.
  const [advice, ...copies] = findAdvice('少跑一趟')
  expect(copies).toEqual([])
  expect(advice).toMatchObject({ userId: accounts[0]!.id, activityId: consultation.id })
})

test('a topic is selected only after the user confirms it, and going back warns before the text is lost', async () => {
  // Both topics are open, and the second is searched for among the rest, so the two can't be the
  // same.
  const [firstConsultation, ...otherConsultations] = consultationsOf(edition).filter(isOpen)
  const secondConsultation = otherConsultations.find(({ topic }) => topic.startsWith('给返乡'))
  const query = new URLSearchParams({
    activityId: firstConsultation!.id,
    activityName: firstConsultation!.topic,
  })
  const { page, app } = await e2e.openInPhone(
    'Inquiry',
    `/pages/publishAdvice/publishAdvice?${query}`,
  )
  const selectedTopic = app.locator('.collect-row-value')
  const sheet = app.getByRole('dialog', { name: '关联议题' })
  const secondTopic = sheet.getByText(secondConsultation!.topic, { exact: true })

  await selectedTopic.click()
  await secondTopic.click()
  // Going back while the sheet is open closes the sheet and leaves the form in place. The topic
  // tapped before must be dropped.
  await app.evaluate(() => history.back())
  await sheet.waitFor({ state: 'hidden' })
  expect(await selectedTopic.innerText()).toBe(firstConsultation!.topic)
  await selectedTopic.click()
  await sheet.getByText('确定').click()
  expect(await selectedTopic.innerText(), 'confirmed without a tap').toBe(firstConsultation!.topic)
  await selectedTopic.click()
  await secondTopic.click()
  await sheet.getByText('确定').click()
  expect(await selectedTopic.innerText()).toBe(secondConsultation!.topic)

  await app.getByLabel('标题').fill('写到一半')
  // Now no sheet is open, so going back concerns the form itself. Both the history and the button
  // in the page must ask before the text is lost.
  await app.evaluate(() => history.back())
  await app.getByText('继续编辑').click()
  expect(await app.getByLabel('标题').inputValue()).toBe('写到一半')
  await app.getByLabel('返回').click()
  await app.getByText('离开', { exact: true }).click()
  await page.locator('.screen iframe').waitFor({ state: 'detached' })
})

test('a user retries districts that failed to load, and sees the topics of all districts, then those of one', async () => {
  e2e.server.setFaults([{ path: 'dict_config.json', kind: 'fail' }])
  const { app } = await e2e.openInPhone('Inquiry', '/pages/collectActivity/collectActivity?sub=1')
  await app.getByText('点击重试').waitFor()
  // An empty list removes the fault, so the retry gets the districts.
  e2e.server.setFaults([])
  await app.getByText('点击重试').click()
  await app.getByText('梧城区：').first().waitFor()

  const tab = app.getByRole('tab', { name: DISTRICT })
  await tab.click()
  await app.getByText(consultation.topic).waitFor()
  // The prefix names another district. It is seen in the list of all districts and must be gone in
  // the tab of this one.
  expect(await app.getByText('梧城区：').count()).toBe(0)
  await app.getByRole('searchbox').fill('没有这样的议题')
  await app.getByRole('searchbox').press('Enter')
  await app.getByText('暂无内容').waitFor()
  // Clearing the search must bring back the topics of the selected tab.
  await app.getByLabel('清空').click()
  await app.getByText(consultation.topic).waitFor()
})

test.each([
  ['/pages/publishQa/publishQa', '标题'],
  ['/pages/publishAdvice/publishAdvice', '标题'],
  ['/pages/publishPost/publishPost?plateCode=talk', '标题'],
  ['/pages/appraisal/appraisal?id=1', '评价内容'],
])(
  'in the form %s, a guest keeps their text after the login, but the next user does not see it',
  async (path, label) => {
    const { page, app } = await e2e.openInPhone('Inquiry', path, { user: '' })
    const field = app.getByLabel(label, { exact: true })
    await field.fill('写到一半')
    // Looks for the user's id in the last four calls that the phone recorded. Without this wait,
    // the field could be checked before the app has noticed the login, and the check would prove
    // nothing.
    const waitForUserId = (id: string) =>
      expect.poll(() => page.evaluate(() => JSON.stringify(phone.calls.slice(-4)))).toContain(id)
    await page.evaluate(() => phone.logIn('林晓雨'))
    await waitForUserId(accounts[0]!.id)
    // The text was written by a guest who then logged in, so it belongs to this user and is kept.
    // The next login is a real change of user and clears it.
    expect(await field.inputValue()).toBe('写到一半')
    await page.evaluate(() => phone.logIn('陈志远'))
    await expect.poll(() => field.inputValue()).toBe('')
    await app.getByLabel('返回').last().click()
    // The form closes at once, without the warning, because it is empty again.
    await page.locator('.screen iframe').waitFor({ state: 'detached' })
  },
)
