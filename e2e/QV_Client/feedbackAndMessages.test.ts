/*
 * Tests how users write feedback and read messages, in the mock phone and, for one article, in a
 * plain browser. openInPhone builds the start address from a page, a user and a site; getTopPage
 * then locates whichever page is visible in the top window, so the same locator stays useful while
 * a test moves from list to form to detail. The requests and faults live on e2e.server, where a
 * fault stays in force until it is replaced, unless it is limited otherwise. Tests that need
 * another user either open a new phone or call phone.logIn inside the running one.
 */
import { readFileSync } from 'node:fs'
import type { Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { hashId } from '../../mock/server/data/common.ts'
import { useE2e } from '../setup.ts'
import { linkTo, topPage, topWindow } from './pages.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

/**
 * Taken by position: the first account owns the feedback, the second one is the recipient of the
 * translation messages.
 */
const [user, translator] = accounts

/**
 * Passing '' opens the page for a guest, because a default parameter replaces undefined and not an
 * empty string.
 */
const openInPhone = (pageName: string, userName = user!.name, site = 'medran') => {
  const link = linkTo(`/pages/user-center/${pageName}?hideTopView=1`)
  // The link contains '?' and '#', which would end or split the query if it were not encoded.
  return e2e.openPhone(
    `?site=${site}&user=${encodeURIComponent(userName)}&open=${encodeURIComponent(link)}`,
  )
}

/** Locates the visible page in the top window of the phone. */
const getTopPage = (phonePage: Page) => topPage(topWindow(phonePage))
/**
 * Filters the recorded requests at each call, so a result is a snapshot; call it again after an
 * action.
 */
const getFeedbackRequests = () =>
  e2e.server.requests.filter(({ path }) => path.endsWith('/doFeedback'))

/**
 * Chosen so that unescaped HTML or a lost line break would change the text shown in the detail
 * page.
 */
const TEXT = '第一行 <b>100%</b>\n第二行'
const TEXT_LABEL = '意见反馈与投诉内容'

const imagePath = new URL(
  '../../mapps/QV_Client/public/static/icons/ic_no_chat.svg',
  import.meta.url,
)
const createImageFile = (name: string) => ({
  name,
  mimeType: 'image/svg+xml',
  buffer: readFileSync(imagePath),
})

test('a user sends feedback with three images, and finds it in the list of their feedback', async () => {
  const page = await openInPhone('feedback-list')
  const app = getTopPage(page)
  await app.getByLabel('写意见反馈').click()
  await app.getByRole('radio', { name: '个人信息保护投诉' }).click()

  const submitButton = app.getByRole('button', { name: '提交' })
  // Text made of whitespace must be refused in the page itself, which is why no request may exist
  // afterwards.
  await app.getByLabel(TEXT_LABEL).fill(' \n ')
  await submitButton.click()
  await topWindow(page).getByRole('alert').getByText('请输入意见反馈').waitFor()
  expect(getFeedbackRequests()).toEqual([])

  await app.getByLabel(TEXT_LABEL).fill(TEXT)
  const fileInput = app.getByLabel('添加图片')
  // Each image goes in with a separate call, as if the user had opened the file picker three
  // times.
  for (const name of ['a.svg', 'b.svg', 'c.svg']) {
    await fileInput.setInputFiles(createImageFile(name))
  }
  // Waiting for the input to disappear proves that the third image has been accepted before one is
  // deleted.
  await fileInput.waitFor({ state: 'detached' })
  await app.getByLabel('删除第2张图片').click()
  // Works because the deletion makes room again: from a, b, c the form goes to a, c and then a, c,
  // d.
  await fileInput.setInputFiles(createImageFile('d.svg'))
  // The second click follows after 20 ms and must not create a second feedback; the length of the
  // request list is checked once the detail is open.
  await submitButton.click({ clickCount: 2, delay: 20 })
  await topWindow(page).getByText('提交成功，感谢您的参与').waitFor()

  await app.locator('.feedback-row').first().getByText('第一行').click()
  await app.getByText('请耐心等待回复').waitFor()
  expect(await app.locator('.feedback-text').innerText()).toBe(TEXT)
  // Polls because the images may appear later than the text that was awaited above.
  await expect.poll(() => app.locator('.picture-grid img').count()).toBe(3)
  expect(getFeedbackRequests()).toHaveLength(1)
  // The form value comes from the radio button chosen at the start, so this fails if the choice is
  // not sent.
  expect(getFeedbackRequests()[0]!.form.type).toBe('2')

  await app.getByLabel('查看第2张图片').click()
  await topWindow(page).getByText('2 / 3').waitFor()
})

test('the feedback form keeps its content if the server rejects the feedback, and closes if only the response was lost', async () => {
  const page = await openInPhone('feedback')
  const app = getTopPage(page)
  await app.getByLabel(TEXT_LABEL).fill(TEXT)
  await app.getByLabel('添加图片').setInputFiles(createImageFile('a.svg'))
  const submitButton = app.getByRole('button', { name: '提交' })

  // With this fault the user is told that the login has expired, and the form must survive for
  // another attempt.
  e2e.server.setFaults([{ path: '/doFeedback', kind: 'expired' }])
  await submitButton.click()
  await topWindow(page).getByText('登录已过期').waitFor()
  expect(await app.getByLabel(TEXT_LABEL).inputValue()).toBe(TEXT)
  expect(await app.locator('.chosen-pictures img').count()).toBe(1)

  // Taken after the rejected attempt, so that the final difference covers just the second
  // submission.
  const countBefore = getFeedbackRequests().length
  e2e.server.setFaults([{ path: '/doFeedback', kind: 'lost' }])
  await submitButton.click()
  await topWindow(page).getByText('提交成功，感谢您的参与').waitFor()
  // The form closes its own window after success; a form that stayed open would invite sending the
  // same feedback again.
  await page.locator('.screen:last-child iframe').waitFor({ state: 'detached' })
  expect(getFeedbackRequests().length - countBefore).toBe(1)
})

test('a user who goes back before sending the feedback is asked for confirmation', async () => {
  const page = await openInPhone('feedback')
  const app = getTopPage(page)
  const tapDialogButton = (name: string) =>
    topWindow(page).getByRole('dialog').getByRole('button', { name }).click()
  await app.getByLabel('添加图片').setInputFiles(createImageFile('a.svg'))
  // Runs in the window of the form, so it acts like the browser's or system's way back and not
  // like the button of the page.
  await app.getByLabel(TEXT_LABEL).evaluate(() => history.back())
  await tapDialogButton('继续编辑')
  // Leaves the form with text and no image, the opposite of the first round, so both kinds of
  // content are covered.
  await app.getByLabel('删除第1张图片').click()
  await app.getByLabel(TEXT_LABEL).fill(TEXT)
  // Clicks twice within one script, which leaves no time to render between them. The following tap
  // needs exactly one matching button, so a second dialog would make it fail.
  await app.getByLabel('返回').evaluate((button: HTMLElement) => {
    button.click()
    button.click()
  })
  await tapDialogButton('继续编辑')
  expect(await app.getByLabel(TEXT_LABEL).inputValue()).toBe(TEXT)
  await app.getByLabel('返回').click()
  await tapDialogButton('离开')
  await page.locator('.screen:last-child iframe').waitFor({ state: 'detached' })
})

test('a user reads the reply to their feedback; a guest is asked to log in before they can write feedback', async () => {
  const page = await openInPhone('feedback-list')
  await getTopPage(page).locator('.feedback-row', { hasText: '已回复' }).first().click()
  await getTopPage(page).getByText('回复内容：').waitFor()
  await getTopPage(page).locator('.feedback-reply .user-text').waitFor()

  const guestPage = await openInPhone('feedback', '')
  await getTopPage(guestPage).getByText('去登录').waitFor()
  // The login prompt is awaited first; counting earlier could give 0 merely because nothing had
  // been rendered.
  expect(await getTopPage(guestPage).getByLabel(TEXT_LABEL).count()).toBe(0)
})

test('a translator opens a new task from a message', async () => {
  const page = await openInPhone('message', translator!.name, 'pvtr')
  const app = getTopPage(page)
  await app.getByText('翻译提醒').click()
  await app.locator('.message-row', { hasText: '新任务' }).first().click()
  await app.getByText('待翻译').waitFor()
  await app.getByText('立即查看 >').click()
  await expect.poll(() => page.locator('.screen').count()).toBe(3)
})

test('in a browser, a guest opens an article from a message', async () => {
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/user-center/message')
  const message = topPage(page).locator('.message-row').first()
  // The title has to be read while the list is still on top; after the click topPage resolves to
  // the article.
  const title = await message.locator('span').innerText()
  await message.click()
  await topPage(page).getByRole('heading', { name: title }).waitFor()
})

test('only the recipient can read a message about a translation, and it has no button if its link is a script', async () => {
  // hashId turns the name of a mock message into its id, so the test opens a known message without
  // going through the list.
  const route = `/pages/user-center/translate-push-detail?msgId=${hashId('notice/新任务/0')}`
  const { page } = await e2e.openInPhone('QV_Client', route, { user: '', site: 'pvtr' })
  const app = getTopPage(page)
  const logIn = (name: string) => page.evaluate((userName) => phone.logIn(userName), name)
  await app.getByText('登录后可以查看翻译提醒').waitFor()
  await logIn(user!.name)
  await app.getByText('消息不存在').waitFor()

  // Registered before the translator logs in, so that the login's request gets this response. It
  // replaces the one of the server and must therefore name the allowed origin itself, which
  // browsers require for requests with credentials.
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
  // A URL parser removes the line break, which makes the link a script; the message text is shown,
  // but nothing to tap.
  expect(await app.getByText('立即查看').count()).toBe(0)
})

test('the next user of the phone sees their own push messages instead of those of the previous user', async () => {
  const page = await openInPhone('message')
  const rows = getTopPage(page).locator('.paged-list-row')
  // More than five rows first: otherwise the final count of 5 could already be true of the
  // previous user's list.
  await expect.poll(() => rows.count()).toBeGreaterThan(5)
  await page.evaluate((name) => phone.logIn(name), translator!.name)
  await expect.poll(() => rows.count()).toBe(5) // all messages of this user
})
