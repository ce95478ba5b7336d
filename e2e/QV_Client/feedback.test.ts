/*
 * Walks through the feedback and message pages, mostly in the mock phone, which shows the
 * uppermost page in the iframe of its last .screen. openPage starts the phone with a site, a user
 * and an address; topWindow and onTop build locators that are resolved anew at each use, so one
 * `app` follows along as pages open and close. What was submitted is read from the requests
 * recorded by stage.centre, and the troubles set there decide how a submission ends.
 */
import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { idOf } from '../../mock/server/data/common.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

/**
 * The order in the accounts matters: the first one writes feedback, the second one receives the
 * notices about translations.
 */
const [reader, translator] = accounts

/**
 * The default applies to undefined, not to '', so an empty name gets through and opens the page
 * with nobody logged in.
 */
const openPage = (route: string, name = reader!.name, site = 'medran') => {
  const address = `MediaConvergenceVelmor-QV_Client#/pages/user-center/${route}?hideTopView=1`
  // The address has a '?' and a '#' of its own; encoding keeps it a single value of `open`.
  return stage.phone(
    `?site=${site}&user=${encodeURIComponent(name)}&open=${encodeURIComponent(address)}`,
  )
}

const topWindow = (page: Page) => page.frameLocator('.screen:last-child iframe')
/**
 * Pages beneath the current one stay in the document, marked as covered, and would match as well.
 */
const onTop = (page: Page) => topWindow(page).locator('.page:not(.page-covered)')
const sent = () => stage.centre.calls.filter(({ path }) => path.endsWith('/doFeedback'))

/**
 * Markup, a percent sign and a line break must all come back literally, which the comparison of
 * innerText in the detail checks.
 */
const TEXT = '第一行 <b>100%</b>\n第二行'
const FIELD = '意见反馈与投诉内容'

const drawing = new URL('../../mapps/QV_Client/public/static/icons/ic_no_chat.svg', import.meta.url)
const picture = (name: string) => ({
  name,
  mimeType: 'image/svg+xml',
  buffer: readFileSync(drawing),
})

test('feedback with three pictures stands in the list, whole in its detail', async () => {
  const page = await openPage('feedback-list')
  const app = onTop(page)
  await app.getByLabel('写意见反馈').click()
  await app.getByRole('radio', { name: '个人信息保护投诉' }).click()

  const submit = app.getByRole('button', { name: '提交' })
  // Spaces and a line break count as no text: a message appears and no request goes out.
  await app.getByLabel(FIELD).fill(' \n ')
  await submit.click()
  await topWindow(page).getByRole('alert').getByText('请输入意见反馈').waitFor()
  expect(sent()).toEqual([])

  await app.getByLabel(FIELD).fill(TEXT)
  const add = app.getByLabel('添加图片')
  for (const name of ['a.svg', 'b.svg', 'c.svg']) await add.setInputFiles(picture(name))
  // The input goes away with the third picture, which shows that three is the limit and that all
  // of them were taken.
  await add.waitFor({ state: 'detached' })
  // Taking out the second picture brings the input back, so the form ends with a, c and d.
  await app.getByLabel('删除第2张图片').click()
  await add.setInputFiles(picture('d.svg'))
  // Two clicks 20 ms apart stand for an impatient double tap; the check for a single request below
  // depends on them.
  await submit.click({ clickCount: 2, delay: 20 })
  await topWindow(page).getByText('提交成功，感谢您的参与').waitFor()

  const row = app.locator('.feedback-row').first()
  await row.getByText('第一行').click()
  await app.getByText('请耐心等待回复').waitFor()
  expect(await app.locator('.feedback-text').innerText()).toBe(TEXT)
  await expect.poll(() => app.locator('.picture-grid img').count()).toBe(3)
  expect(sent()).toHaveLength(1)
  expect(sent()[0]!.form.type).toBe('2')

  await app.getByLabel('查看第2张图片').click()
  await topWindow(page).getByText('2 / 3').waitFor()
})

test('a refusal leaves the form as it was; a lost answer is looked up', async () => {
  const page = await openPage('feedback')
  const app = onTop(page)
  await app.getByLabel(FIELD).fill(TEXT)
  await app.getByLabel('添加图片').setInputFiles(picture('a.svg'))
  const submit = app.getByRole('button', { name: '提交' })

  // The refused submission must leave both text and picture in the form, since the next step
  // submits them again without filling anything in.
  stage.centre.trouble([{ path: '/doFeedback', kind: 'expired' }])
  await submit.click()
  await topWindow(page).getByText('登录已过期').waitFor()
  expect(await app.getByLabel(FIELD).inputValue()).toBe(TEXT)
  expect(await app.locator('.chosen-pictures img').count()).toBe(1)

  // Requests of the refused attempt may be in the record too, so the difference is what counts.
  const before = sent().length
  stage.centre.trouble([{ path: '/doFeedback', kind: 'lost' }])
  await submit.click()
  // Success is reported although the answer was lost and one request was sent, so the page must
  // learn the outcome without submitting twice.
  await topWindow(page).getByText('提交成功，感谢您的参与').waitFor()
  await page.locator('.screen:last-child iframe').waitFor({ state: 'detached' })
  expect(sent().length - before).toBe(1)
})

test('whoever goes back before it is sent is asked first', async () => {
  const page = await openPage('feedback')
  const app = onTop(page)
  const answer = (name: string) =>
    topWindow(page).getByRole('dialog').getByRole('button', { name }).click()
  await app.getByLabel('添加图片').setInputFiles(picture('a.svg'))
  // Goes back through the history of the window instead of the arrow on the page. At this point a
  // picture is all the form holds.
  await app.getByLabel(FIELD).evaluate(() => history.back())
  await answer('继续编辑')
  // Now text takes the place of the picture, to show that either of them alone is enough for the
  // question.
  await app.getByLabel('删除第1张图片').click()
  await app.getByLabel(FIELD).fill(TEXT)
  // Both clicks run in one go, before the page can draw a dialog. Playwright's click demands a
  // single match, so two dialogs with the same button would fail the next step.
  await app.getByLabel('返回').evaluate((arrow: HTMLElement) => [1, 2].forEach(() => arrow.click()))
  await answer('继续编辑')
  expect(await app.getByLabel(FIELD).inputValue()).toBe(TEXT)
  await app.getByLabel('返回').click()
  await answer('离开')
  await page.locator('.screen:last-child iframe').waitFor({ state: 'detached' })
})

test('an answer is read, and strangers can log in before they write', async () => {
  const page = await openPage('feedback-list')
  await onTop(page).locator('.feedback-row', { hasText: '已回复' }).first().click()
  await onTop(page).getByText('回复内容：').waitFor()
  await onTop(page).locator('.feedback-reply .written-text').waitFor()

  const stranger = await openPage('feedback', '')
  await onTop(stranger).getByText('去登录').waitFor()
  // Counted after the offer to log in has appeared, so the missing field is not just a page still
  // loading.
  expect(await onTop(stranger).getByLabel(FIELD).count()).toBe(0)
})

test('messages of both kinds open what they name', async () => {
  const page = await openPage('message', translator!.name, 'pvtr')
  const app = onTop(page)
  await app.getByText('翻译提醒').click()
  await app.locator('.message-row', { hasText: '新任务' }).first().click()
  await app.getByText('待翻译').waitFor()
  await app.getByText('立即查看 >').click()
  await expect.poll(() => page.locator('.screen').count()).toBe(3)
})

test('in a browser, a message leads to its content, whoever reads', async () => {
  const page = await stage.web('QV_Client/index.html#/pages/user-center/message')
  const top = page.locator('.page:not(.page-covered)')
  const message = top.locator('.message-row').first()
  // Read before the tap, because `top` points to the newly opened page afterwards.
  const title = await message.locator('span').innerText()
  await message.click()
  await top.getByRole('heading', { name: title }).waitFor()
})

test('a notice is for the translator who got it; one whose link is a script offers no link', async () => {
  const route = `/pages/user-center/translate-push-detail?msgId=${idOf('notice/新任务/0')}`
  // Starts logged out, then goes through a wrong user and the right one in the same window, so
  // each login has to make the page ask again.
  const { page } = await stage.inPhone('QV_Client', route, { user: '', site: 'pvtr' })
  const app = onTop(page)
  const logIn = (name: string) => page.evaluate((next) => phone.logIn(next), name)
  await app.getByText('登录后可以查看翻译提醒').waitFor()
  await logIn(reader!.name)
  await app.getByText('消息不存在').waitFor()

  // Must be in place before the translator logs in, as that login triggers the request. The answer
  // bypasses the mock server and so brings its own CORS headers; with credentials the origin has
  // to be named, a '*' is not accepted.
  await page.route('**/getMessageInfo*', (route) =>
    route.fulfill({
      headers: {
        'access-control-allow-origin': new URL(page.url()).origin,
        'access-control-allow-credentials': 'true',
      },
      json: { status: 200, obj: { content: '请查收', url: 'java\nscript:alert(1)' } },
    }),
  )
  await logIn(translator!.name)
  await app.getByText('请查收').waitFor()
  // Browsers drop line breaks when they parse a URL, so 'java\nscript:alert(1)' is still a script
  // although it does not begin with 'javascript:'.
  expect(await app.getByText('立即查看').count()).toBe(0)
})
