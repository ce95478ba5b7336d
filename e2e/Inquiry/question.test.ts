/*
 * Tests the page of a single question, above all that a private question stays hidden from others
 * in dialogs, lists, searches and shared links. Further tests cover the display of pasted text,
 * the rating of a reply, and links and attachments. The app runs either inside the phone or as a
 * plain web page, because the two open links and files in different ways. Some tests edit a
 * question in the mock data before or during the visit, and the page shows the change after it
 * loads the question again.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts, smsCode } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { approvedQuestionsOf } from '../../mock/server/data/inquiry/questions.ts'
import { useE2e } from '../setup.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

const edition = editions.find(({ subdomain }) => subdomain === 'medran')!
/**
 * Throws if no approved question has this text in its title, so a changed title in the mock data
 * shows up at once.
 */
const questionIdOf = (titlePart: string) =>
  approvedQuestionsOf(edition).find(({ title }) => title.includes(titlePart))!.id
const questionRoute = (titlePart: string) =>
  `/pages/qaDetail/qaDetail?id=${questionIdOf(titlePart)}`

const [asker, otherUser] = accounts
/** A question that its author doesn't want to be public. */
const privateQuestion = approvedQuestionsOf(edition).find(
  ({ isPublic, userId }) => !isPublic && userId === asker!.id,
)!
/**
 * Any one of these fragments in the page counts as a leak, whether it comes from the title, the
 * text or the reply.
 */
const PRIVATE_TEXT = /宅基地|邻居|官方回复/
const privateRoute = `/pages/qaDetail/qaDetail?id=${privateQuestion.id}`

const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))
beforeEach(() => {
  e2e.server.requests.splice(0)
})

test('a private question is shown only to its author', async () => {
  const { page, app } = await e2e.openInPhone('Inquiry', privateRoute, { user: otherUser!.name })
  const phoneDialog = app.getByRole('dialog', { name: '请验证手机号' })
  const text = app.getByText('邻居砌墙')
  await phoneDialog.waitFor()
  // `content()` returns the whole HTML, so text that is present but invisible is found as well.
  expect(await app.content()).not.toMatch(PRIVATE_TEXT)
  expect(await phoneDialog.getByLabel('手机号', { exact: true }).inputValue()).toBe(
    otherUser!.phone,
  )

  await page.evaluate((name) => phone.logIn(name), asker!.name)
  await text.waitFor()
  await app.getByRole('button', { name: '查看第1张图片' }).click()
  const gallery = app.locator('.van-image-preview')
  await gallery.waitFor()
  // Logs out while an image of the question is open in full size. The gallery lies over the page
  // and has to disappear too, not just the text.
  await page.evaluate(() => phone.logOut())
  await phoneDialog.getByText('去登录').waitFor()
  await gallery.waitFor({ state: 'detached' })
  expect(await app.content()).not.toMatch(PRIVATE_TEXT)
  await app.getByRole('button', { name: '返回' }).click()
  await page.locator('.screen iframe').waitFor({ state: 'detached' })
})

test('lists and searches reveal no private questions of other users', async () => {
  const { page, app } = await e2e.openInPhone('Inquiry', '/pages/search/search', {
    user: otherUser!.name,
  })
  const searchField = app.getByRole('searchbox')
  await searchField.fill('宅基地')
  await searchField.press('Enter')
  await app.locator('.questions-item').first().waitFor()
  const ownPrivateQuestions = approvedQuestionsOf(edition).filter(
    ({ isPublic, userId }) => !isPublic && userId === otherUser!.id,
  )
  // The search may find just the user's own private questions. The number fits as long as these
  // contain the search words and no public question does.
  expect(await app.locator('.questions-item').count()).toBe(ownPrivateQuestions.length)

  await page.evaluate((name) => phone.logIn(name), asker!.name)
  await expect.poll(() => searchField.inputValue()).toBe('')
  expect(await app.locator('.questions-item').count()).toBe(0)
  const { departmentId } = privateQuestion
  // Changes the route inside the running app instead of opening it again, so the state from before
  // the login would still be there if the app had kept it.
  await app.evaluate((id) => {
    location.hash = `/pages/depHome/depHome?id=${id}`
  }, departmentId)
  await app.getByText('未公开的问题').first().waitFor()
  await app.getByText('关于我家宅基地').first().waitFor()
})

test('a shared private question reveals nothing until the recipient has verified a phone number', async () => {
  const { page, app } = await e2e.openInPhone('Inquiry', privateRoute)
  await app.getByText('邻居砌墙').waitFor()
  await app.getByRole('button', { name: '分享' }).click()
  const card = page.locator('.card')
  // The share card carries a general title, an empty description and no image, as it is seen by
  // people who may not read the question.
  expect(await card.locator('b, small').allInnerTexts()).toEqual(['问政', ''])
  expect(await card.locator('img').count()).toBe(0)
  const link = new URL(await card.locator('code').innerText())
  expect(link.hash).toContain('&hideTopView=1&showstatusbar=0')

  // Only the hash of the link is used, as the page is served by the test environment and not from
  // the address on the card.
  const browserPage = await e2e.openWebPage(`inquiry/index.html${link.hash}`)
  const phoneDialog = browserPage.getByRole('dialog')
  await phoneDialog.waitFor()
  // A string is passed so that the type checker doesn't demand a declaration for this global. The
  // `?.` gives undefined until the object exists, and the poll goes on.
  const getShareCard = () =>
    browserPage.evaluate('JSON.stringify(window.qvMediaToolkit?.wx.shared)')
  await expect.poll(getShareCard).toContain('"title":"问政"')
  expect(`${await browserPage.content()}${await getShareCard()}`).not.toMatch(/宅基地|邻居/)
  // The dialog must not be closed this way. The steps below go on using it.
  await browserPage.keyboard.press('Escape')

  // Eleven digits, but not a valid mobile number. The app has to refuse it by itself, without a
  // request to the server.
  await phoneDialog.getByLabel('手机号', { exact: true }).fill('12345678901')
  await phoneDialog.getByText('发送验证码').click()
  await phoneDialog.getByText('手机号码格式错误').waitFor()
  expect(requestsTo('home/sendSmsCode')).toEqual([])
  await phoneDialog.getByLabel('手机号', { exact: true }).fill(accounts[2]!.phone)
  await phoneDialog.getByText('发送验证码').dblclick()
  await phoneDialog.getByText('已发送（').waitFor()
  // The double click must send one message and not two.
  expect(requestsTo('home/sendSmsCode')).toHaveLength(1)

  await phoneDialog.getByLabel('验证码', { exact: true }).fill('000000')
  await phoneDialog.getByRole('button', { name: '确定' }).click()
  await browserPage.getByText('验证码错误').waitFor()
  // After a wrong code the question must still be missing from the page.
  expect(await browserPage.getByText('邻居砌墙').count()).toBe(0)
  await phoneDialog.getByLabel('验证码', { exact: true }).fill(smsCode)
  await phoneDialog.getByRole('button', { name: '确定' }).click()
  await browserPage.getByText('邻居砌墙').waitFor()
})

// Each row holds a part of the title, a description for the name of the test, and then the lines
// expected on the page.
test.each([
  [
    '中学食堂',
    'text pasted from a document keeps its lines',
    '孩子说同一份菜每天价格不一样',
    '希望学校每周公示。',
    '红烧肉 周一 8 元 周五 12 元',
    '炒青菜 周一 3 元 周五 5 元',
  ],
  [
    '物业费',
    'plain text is kept, and markup that could change the page is removed',
    '去年每平方米 x<y，今年涨了三成：',
    '1. 没有公示',
    '2. 没有开会',
    '中奖了',
    '请 尽快 答复。',
  ],
])('in the question about %s, %s', async (titlePart, _, ...lines) => {
  const { app } = await e2e.openInPhone('Inquiry', questionRoute(titlePart!))
  const text = await app.locator('.asked-question .user-text').innerText()
  // Splits at line breaks together with the white space around them, so 'a \n\n b' gives 'a' and
  // 'b'. Spaces inside a line are still compared.
  expect(text.split(/\s*\n\s*/)).toEqual(lines)
})

test('the author of a question rates the reply only once, and the question is then loaded again', async () => {
  const question = approvedQuestionsOf(edition).find(
    ({ reply, userId }) => reply && userId === asker!.id,
  )!
  const { app } = await e2e.openInPhone('Inquiry', `/pages/qaDetail/qaDetail?id=${question.id}`)
  await app.getByText('去评价').click()
  await app.getByRole('radio', { name: '非常差' }).click()
  await app.getByLabel('评价内容').fill('还没有解决')

  const submitButton = app.getByRole('button', { name: '提交' })
  e2e.server.setFaults([{ path: 'content/evaluate', kind: 'fail', times: 1 }])
  await submitButton.click()
  await app.locator('.toast').waitFor()
  // The button is busy until the failed attempt has ended. A tap before that could be ignored, and
  // the next fault would not be used.
  await expect.poll(() => submitButton.getAttribute('aria-busy')).toBe('false')
  // Changed on the server while the form is open. The page can show '4.0k' only if it loads the
  // question again after the rating.
  question.visitNum = 4000
  e2e.server.setFaults([{ path: 'content/evaluate', kind: 'lost', times: 1 }])
  await submitButton.dblclick()
  await app.getByText('评价成功').waitFor()
  await submitButton.click({ timeout: 1000 }).catch(() => {}) // fails if the page has closed already
  await submitButton.waitFor({ state: 'detached' })
  await app.getByText('4.0k').waitFor()
  expect(await app.getByText('去评价').count()).toBe(0)
  const ratings = requestsTo('content/evaluate').map(({ form }) => form)
  // One request failed and one lost its response. The double click and the further tap must add
  // none.
  expect(ratings).toHaveLength(2)
  expect(ratings[1]).toMatchObject({ satisfaction: '1', evaluateContent: '还没有解决' })
})

test('in a browser, an attachment of a reply opens in a new window', async () => {
  const page = await e2e.openWebPage(`inquiry/index.html#${questionRoute('第二小学')}`)
  // Set on the context and not on the page, because the file is requested by the new window, which
  // is a page of its own.
  await page.context().route('**/*.pdf', (route) => route.fulfill({ body: 'plan' }))
  await page.getByText('附件：').waitFor()
  expect(await page.locator('.official-reply-file').allInnerTexts()).toEqual(['学区划分方案.pdf'])
  // The wait for the new window starts before the click, since the event could otherwise pass
  // unnoticed.
  const [file] = await Promise.all([
    page.waitForEvent('popup'),
    page.getByText('学区划分方案.pdf').click(),
  ])
  expect(file.url()).toMatch(/\.pdf$/)
})

test('in the phone, the host opens the links in a question and in its reply', async () => {
  const question = approvedQuestionsOf(edition).find(({ reply }) => reply?.replyContent)!
  // The question and its reply each get a link, because both texts are shown on the page. The
  // change has to come before the page opens.
  question.content = '<a href="https://static.velmor.example/a">现场情况</a>'
  question.reply!.replyContent = '<p>详见<a href="https://static.velmor.example/b">公告</a></p>'
  const { page, app } = await e2e.openInPhone(
    'Inquiry',
    `/pages/qaDetail/qaDetail?id=${question.id}`,
  )
  // Answers both addresses locally, so that the test needs no network.
  await page.context().route(/velmor.example\/[ab]$/, (route) => route.fulfill({ body: '网页' }))
  for (const name of ['现场情况', '公告']) {
    await app.getByRole('link', { name }).click()
    const screens = page.locator('.screen')
    await expect.poll(() => screens.last().innerText()).toContain('static')
    // Closes the screen that the link opened, so that the question is in front again for the next
    // link.
    await screens.last().locator('.bar button').first().click()
  }
})

test('a reply that consists only of a file shows nothing else', async () => {
  const question = approvedQuestionsOf(edition).find(({ reply }) => reply && !reply.replyContent)!
  const { app } = await e2e.openInPhone('Inquiry', `/pages/qaDetail/qaDetail?id=${question.id}`)
  const reply = app.locator('.official-reply')
  await reply.waitFor()
  // `filter(Boolean)` drops the empty strings that white space at either end leaves behind.
  const texts = (await reply.innerText()).split(/\s+/).filter(Boolean)
  // Heading, label and file name are all that remains. An empty text block or a placeholder for
  // the missing text would add words here.
  expect(texts).toEqual(['官方回复', '附件：', '灵活就业参保指南.pdf'])
})
