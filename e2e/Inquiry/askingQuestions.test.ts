/*
 * Follows questions from the form into the mock server's data, both inside the phone and in a
 * plain browser. The tests fill in the form through shared helpers, set a fault just before the
 * request that it should hit, and then look at the saved questions or the recorded requests. They
 * cover lost responses, the check of foreign phone numbers, warnings before input is lost, and
 * rankings that fail to load. In the phone a lost response is dealt with silently, while in the
 * browser the user is asked.
 */
import { expect, test } from 'vitest'
import { accounts, smsCode } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import { departments } from '../../mock/server/data/inquiry/departments.ts'
import { questionsOf } from '../../mock/server/data/inquiry/questions.ts'
import { useE2e } from '../setup.ts'
import { chooseFromPicker, fillInQuestion } from './questionForm.ts'

const e2e = useE2e()

const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))
/**
 * Reads what the server has stored, so a duplicate shows up here even if the app displays only one
 * question.
 */
const findQuestions = (title: string) =>
  questionsOf(edition).filter((question) => question.title === title)

test('a question asked from the page of a department is saved only once, even if the response is lost', async () => {
  const { page, app } = await e2e.openInPhone('Inquiry', '/pages/departments/departments')
  await app.getByRole('button', { name: '市教育局' }).click()
  await app.getByText('答复率').waitFor()
  await app.getByRole('button', { name: '我要提问' }).click()

  const submitButton = app.locator('.wide-button', { hasText: '我要提问' })
  // The agreement is checked before the fields: while it is not ticked, a tap gives only this hint
  // and no messages at the fields.
  await submitButton.click()
  await app.getByText('请勾选我已阅读并同意遵守').waitFor()
  expect(await app.locator('.form-message').count()).toBe(0)
  await app.getByText('我已阅读并同意遵守', { exact: true }).click()
  await submitButton.click()
  expect(await app.locator('.form-message').allInnerTexts()).toEqual([
    '请填写标题',
    '请填写内容',
    '请选择问题类型',
    '请选择行业分类',
    '请选择归属区域',
    '请输入姓名',
  ])

  const title = '校门口的路太窄'
  await fillInQuestion(app, title)
  await app.getByText('选择图片').click()
  // The picture chooser belongs to the phone and not to the app, hence page instead of app. The
  // taps follow one another, as each is awaited.
  for (const index of [0, 1, 2]) await page.locator('.samples button').nth(index).click()
  await page.getByText('完成').click()
  await expect.poll(() => app.getByLabel('查看图片').count()).toBe(3)

  // The server stores the question but its response never arrives. Together with the double tap
  // below, there are two ways in which a second copy could come about.
  e2e.server.setFaults([{ path: 'content/contentPost', kind: 'lost', times: 1 }])
  await submitButton.dblclick()
  await app.getByText('发布成功！').waitFor()
  // This has to be read before the form closes by itself, which the next line waits for.
  expect(await app.getByText('请选择归属区域').count(), 'the form is empty again').toBe(1)
  await submitButton.waitFor({ state: 'detached' })
  await app.getByText('答复率').waitFor()

  // Everything after the first match lands in copies, so comparing it with an empty list prints
  // the duplicates if the test fails.
  const [question, ...copies] = findQuestions(title)
  expect(copies).toEqual([])
  // The line break and the "<" must be stored as typed, neither removed nor escaped. The
  // department comes from the page where the user started, as the form was not told it.
  expect(question).toMatchObject({
    content: '第一行\n宽 < 5 米',
    departmentId: departments.find(({ name }) => name === '市教育局')!.id,
    userId: accounts[0]!.id,
  })
  expect(question!.files).toHaveLength(3)
}, 60_000)

test('a user who enters another phone number than their own has to verify it with a code', async () => {
  const { app } = await e2e.openInPhone('Inquiry', '/pages/publishQa/publishQa?classify=jiaoyu')
  // Locators search only when they are used, so the one for the code can be defined before that
  // field exists.
  const [phone, code] = [app.getByLabel('手机号'), app.getByLabel('验证码')]
  await expect.poll(() => phone.inputValue()).toBe(accounts[0]!.phone)
  expect(await code.count()).toBe(0)
  await phone.fill('13800')
  await app.getByText('发送验证码').click()
  await app.getByText('手机号码格式错误').waitFor()
  // Returning to the user's own number removes the field for the code again, since nothing has to
  // be verified.
  await phone.fill(accounts[0]!.phone)
  await code.waitFor({ state: 'detached' })

  await phone.fill(accounts[1]!.phone)
  // Two quick taps must send only one message, which the count of requests below confirms.
  await app.getByText('发送验证码').dblclick()
  await app.getByText('已发送（').waitFor()
  expect(requestsTo('content/sendSmsCode')).toHaveLength(1)
  const title = '午餐太凉了'
  await fillInQuestion(app, title)
  await app.getByText('我已阅读并同意遵守', { exact: true }).click()
  const submitButton = app.locator('.wide-button', { hasText: '我要提问' })
  await submitButton.click()
  await app.getByText('请填写验证码').waitFor()
  // The code is missing at first, then wrong, then right. The form keeps its other input
  // throughout, so only this field is filled in again.
  await code.fill('000000')
  await submitButton.click()
  await app.getByText('验证码错误').waitFor()
  await code.fill(smsCode)
  await submitButton.click()
  await app.getByText('发布成功！').waitFor()
  // The category was given only in the address of the page. Matching against an array also checks
  // its length, so exactly one question must have been saved.
  expect(findQuestions(title)).toMatchObject([{ classify: 'jiaoyu' }])
}, 60_000)

test('in a browser, going back warns before a question is lost, and reading the rules does not discard it', async () => {
  const page = await e2e.openWebPage('inquiry/index.html#/pages/departments/departments')
  await page.getByText('市教育局').waitFor()
  // Changing the hash keeps the page of departments in the browser's history, so there is a page
  // to go back to.
  await page.evaluate(() => {
    location.hash = '#/pages/publishQa/publishQa'
  })
  const title = page.getByLabel('标题', { exact: true })
  await title.fill('路灯不亮')
  await page.getByText('《问政须知》').click()
  await page.getByText('请勿发布').waitFor()
  // This step back only closes the rules. The picker on the next line can be used only if the form
  // is still there.
  await page.goBack()
  await chooseFromPicker(page, '归属区域', '云汐县')

  await page.goBack()
  await page.getByRole('button', { name: '继续编辑' }).click()
  expect(await title.inputValue()).toBe('路灯不亮')
  await page.locator('.picker-value', { hasText: '云汐县' }).waitFor()
  // Leaving is tried a second way, with the button in the page instead of the browser's history,
  // and this time it is confirmed.
  await page.getByRole('button', { name: '返回' }).last().click()
  await page.getByRole('button', { name: '离开' }).click()
  await title.waitFor({ state: 'detached' })
  await page.getByText('市教育局').waitFor()
})

test('in a browser, the user decides whether to send a question again after the response was lost', async () => {
  const page = await e2e.openWebPage('inquiry/index.html#/pages/publishQa/publishQa')
  const title = '站台没有雨棚'
  await fillInQuestion(page, title)
  await page.getByLabel('手机号').fill(accounts[0]!.phone)
  await page.getByLabel('验证码').fill(smsCode)
  await page.getByText('我已阅读并同意遵守', { exact: true }).click()
  const submitButton = page.locator('.wide-button', { hasText: '我要提问' })
  e2e.server.setFaults([{ path: 'content/contentPost', kind: 'lost', times: 1 }])
  await submitButton.click()
  await page.getByText('没有收到答复，可能已经提交成功').waitFor()
  // The app can't tell whether the first attempt was saved, so a second tap asks before anything
  // is sent. After cancelling, the one question from the first attempt remains.
  await submitButton.click()
  await page.getByText('是否再次提交').waitFor()
  await page.getByRole('button', { name: '取消' }).click()
  expect(findQuestions(title)).toHaveLength(1)
})

test('in a browser, unsupported images are left out, and going back warns before the other images are lost', async () => {
  const page = await e2e.openWebPage('inquiry/index.html#/pages/publishQa/publishQa')
  // The listener must exist before the tap that opens the chooser, or the event could be missed.
  // The promise is therefore awaited only further down.
  const picker = page.waitForEvent('filechooser')
  await page.getByText('选择图片').click()
  // Both files claim the same type, so only the extension in the name tells them apart.
  const files = ['a.png', 'b.gif'].map((name) => ({
    name,
    mimeType: 'image/png',
    buffer: Buffer.from('picture'),
  }))
  await (await picker).setFiles(files)
  await page.getByRole('button', { name: '确认' }).click()
  // A trial click checks that the image could be clicked, and thus that no dialog covers it,
  // without opening it.
  await page.getByLabel('查看图片').click({ trial: true })
  expect(await page.getByLabel('查看图片').count()).toBe(1)
  await page.goBack()
  await page.getByRole('button', { name: '继续编辑' }).click()
  await page.getByLabel('查看图片').click({ trial: true })
})

test('a user can retry a ranking that failed to load, and it never shows the data of another period', async () => {
  const { app } = await e2e.openInPhone('Inquiry', '/pages/replyStatistics/replyStatistics?idx=2')
  await app.getByRole('cell', { name: '市教育局' }).waitFor()
  e2e.server.setFaults([{ path: 'getDepartmentCaseHandleCount', kind: 'fail', times: 1 }])
  await app.getByRole('tab', { name: '季排行' }).click()
  await app.getByText('点击重试').waitFor()
  // The rows of the first ranking must be gone while the new period has failed, or they would seem
  // to belong to it.
  expect(await app.getByRole('cell').count()).toBe(0)
  await app.getByText('点击重试').click()
  await app.getByRole('cell', { name: '市教育局' }).waitFor()
  const periods = requestsTo('getDepartmentCaseHandleCount').map(({ form }) => form.dataType)
  // The first value is from the initial load, the other two from the failed request and its retry.
  // The retry must ask for the newly chosen period, not for the one before.
  expect(periods).toEqual(['4', '2', '2'])
})
