/*
 * Follows a question from the form to the answer in the `vandemir` edition: filling in, uploading,
 * sending, and who may read it. Users with an account start in the mock phone through
 * `createPhoneQuery`, while guests use a browser page that begins without a login. `fillInForm`
 * completes the form for both. The request log shows how often and with what content a question
 * was sent, and faults or replaced responses imitate a bad connection.
 */
import { readFileSync } from 'node:fs'
import type { FrameLocator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts, smsCode } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { questionsOf } from '../../mock/server/data/inquiry/vandemir.ts'
import { useE2e } from '../setup.ts'
import { linkTo, openRoute, switchEdition, topPage, topWindow } from './pages.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

/**
 * An empty `userName` starts the phone without a login. The link is encoded as a whole because its
 * route may have a query of its own.
 */
const createPhoneQuery = (route: string, userName = accounts[0]!.name) =>
  `?site=vandemir&user=${encodeURIComponent(userName)}` +
  `&open=${encodeURIComponent(linkTo(`/pages/vdmr/${route}`))}`

const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))

const videoData = readFileSync(new URL('../../mock/server/videos/river.webm', import.meta.url))
/**
 * The content is just the name as bytes, not a picture that could be decoded. Even `2.jpg` is
 * declared as PNG.
 */
const createImageFile = (name: string) => ({
  name,
  mimeType: 'image/png',
  buffer: Buffer.from(name),
})

/** Fills in all required fields of a question. */
async function fillInForm(app: Page | FrameLocator) {
  await app.getByLabel('真实姓名').fill('林晓雨')
  await app.getByLabel('联系方式').fill('0599-1234567')
  for (const [label, choice] of [
    ['诉求类型', '求助'],
    ['受理单位', '市交通局'],
    ['所在区域', '开发区'],
  ]) {
    await app.getByRole('button', { name: label }).click()
    // Each field has its own popup, which is recognised by the choice that it offers.
    const picker = app.locator('.van-popup', { hasText: choice })
    await picker.getByText(choice!, { exact: true }).click()
    await picker.getByText('确定').click()
    // A picker that is still closing could cover the button of the next field.
    await picker.waitFor({ state: 'hidden' })
  }
  // The markup and the line break are there on purpose: both must come back unchanged when the
  // question is read.
  await app.getByLabel('问题标题').fill('路灯<b>不亮</b> & 井盖松动')
  await app.getByLabel('问题描述').fill('第一行\n第二行')
}

test('a user sends a question to a department and finds it in the list of their questions', async () => {
  const page = await e2e.openPhone(createPhoneQuery('publishNotice'))
  const app = topWindow(page)
  await app.getByText('去提问').click()

  const submitButton = app.getByRole('button', { name: '提交' })
  // The form is still empty and the box isn't ticked. The consent is checked first, so no message
  // about a field may appear yet.
  await submitButton.click()
  await app.getByText('请勾选我已阅读并同意遵守').waitFor()
  expect(await app.getByText('请填写真实姓名').count()).toBe(0)
  await app.getByLabel('我已阅读并同意遵守').check()
  await submitButton.click()
  // The comparison is exact: each of the seven required fields must report, in the order of the
  // form.
  expect(await app.locator('.form-message').allInnerTexts()).toEqual([
    '请填写真实姓名',
    '请填写联系方式',
    '请选择类型',
    '请选择受理单位',
    '请选择区域',
    '请填写标题',
    '请填写内容',
  ])

  await fillInForm(app)
  await app.getByLabel('选择图片').setInputFiles(['1.png', '2.jpg'].map(createImageFile))
  await expect.poll(() => app.locator('.upload-tile img').count()).toBe(2)

  // The Enter key of the phone's keyboard must not submit the form.
  await app.getByLabel('问题标题').press('Enter')

  // The form keeps its content while the user reads the notice again.
  await app.getByText('《群“言”直达站提问须知》').click()
  await app.getByText('去提问').click()
  expect(await app.getByLabel('问题描述').inputValue()).toBe('第一行\n第二行')

  // If the response is lost, the page checks whether the question has arrived before sending it again.
  e2e.server.setFaults([{ path: '/contentPost', kind: 'lost', times: 1 }])
  // A quick double tap, combined with the lost response, gives two occasions to send the question
  // twice. The single request counted below rules out both, and the Enter key above as well.
  await submitButton.click({ clickCount: 2, delay: 20 })
  await app.getByText('发布成功！').waitFor()
  // The form closes its screen by itself after the success message.
  await page.locator('.screen:last-child iframe').waitFor({ state: 'detached' })
  const postRequests = requestsTo('/content/contentPost')
  expect(postRequests).toHaveLength(1)
  // The ids that the server gave to the two images, in the order of the uploads. The question must
  // name them in this order, joined by a comma.
  const imageIds = requestsTo('/public/uploadFile').map(
    ({ response }) => (response as { data: { annexId: string } }).data.annexId,
  )
  // The department is sent by its name, but the area `开发区` as a code. The values are text, even
  // `'true'`.
  expect(postRequests[0]!.form).toMatchObject({
    annexIds: imageIds.join(','),
    fileType: '0',
    departmentName: '市交通局',
    areaCode: '350740',
    anonymous: 'true',
  })

  // Resolving a bare query against the current address keeps the phone's path and replaces its
  // parameters. `app` still works afterwards, as it is looked up anew at each use.
  await page.goto(new URL(createPhoneQuery('mine-inquiry'), page.url()).href)
  const ownQuestion = app.locator('.own-question').first()
  expect(await ownQuestion.innerText()).toContain('审核中')
  await ownQuestion.click()
  // The title must show its tags and `&` as typed, not as bold text.
  await app.getByText('路灯<b>不亮</b> & 井盖松动').last().waitFor()
  expect(await app.locator('.question-text').innerText()).toBe('第一行\n第二行')
}, 60_000)

test('a guest who sends a question is asked to log in, and it is sent after the login', async () => {
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/vdmr/publishNotice')
  await switchEdition(page, 'vandemir')
  await page.getByText('去提问').click()
  await fillInForm(page)
  await page.getByLabel('我已阅读并同意遵守').check()
  // Taken before the first attempt, so that the difference below covers both attempts.
  const countBefore = requestsTo('/content/contentPost').length
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByText('请先登录').waitFor()
  // The form stays open beneath the login page, so the fields are looked up on the top page.
  const loginPage = topPage(page)
  await loginPage.getByRole('textbox', { name: '手机号' }).fill(accounts[0]!.phone)
  await loginPage.getByRole('textbox', { name: '验证码' }).fill(smsCode)
  await loginPage.getByText('登录即代表同意').click()
  await loginPage.getByRole('button', { name: '登录', exact: true }).click()
  await page.getByText('发布成功！').waitFor()
  // The first request was made without a login, the second followed the login by itself: the test
  // taps the submit button just once.
  expect(requestsTo('/content/contentPost').length - countBefore).toBe(2)
})

test('the back button first closes an open picker, and then asks before the form is lost', async () => {
  // Another page is opened first, so that the form has an entry in the history to go back to.
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/vdmr/mine-inquiry')
  await openRoute(page, '/pages/vdmr/publishQa')
  await page.getByLabel('问题标题').fill('路灯不亮')
  await page.getByRole('button', { name: '诉求类型' }).click()
  const picker = page.locator('.van-popup')
  await picker.waitFor()
  await page.goBack()
  await picker.waitFor({ state: 'hidden' })
  // The first step back must close just the picker and leave the form and its content in place.
  expect(await page.getByLabel('问题标题').inputValue()).toBe('路灯不亮')
  await page.goBack()
  await page.getByRole('button', { name: '离开' }).click()
  await page.getByLabel('问题标题').waitFor({ state: 'detached' })
})

test('a user retries a failed video upload, deletes the video, and is told that an image is invalid', async () => {
  const page = await e2e.openPhone(createPhoneQuery('publishQa'))
  const app = topWindow(page)
  // Fails just the first upload, so the retry succeeds.
  e2e.server.setFaults([{ path: '/public/uploadFile', kind: 'fail', times: 1 }])
  await app
    .getByLabel('选择视频')
    .setInputFiles({ name: 'a.MOV', mimeType: 'video/quicktime', buffer: videoData })
  await app.getByText('点击重试').click()
  await app.locator('.upload-play').waitFor()
  const uploadRequests = requestsTo('/public/uploadFile').slice(-3)
  // The page has sent three uploads: the video, which failed, the video again, and its cover.
  expect(uploadRequests.map(({ form }) => form.fileType)).toEqual(['1', '1', '0'])

  await app.getByRole('button', { name: '删除' }).click()
  await app.getByText('确定要删除该视频吗？').waitFor()
  await app.getByText('确认').click()
  // Type and content are made in the same way as for the accepted `1.png` and `2.jpg`; what
  // differs is the name.
  await app.getByLabel('选择图片').setInputFiles([createImageFile('a.Jpg')])
  await app.getByText('图片大小或格式不正确').waitFor()
})

test('scripts in a reply do not run, and a guest can retry if a question fails to load', async () => {
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/vdmr/mine-inquiry')
  await page.getByText('登录后可以查看自己的提问').waitFor()
  // Answers in place of the server, so the reply can contain a script. The header lets the page
  // read the response across origins.
  await page.route('**/questionDetails?*', (route) =>
    route.fulfill({
      headers: { 'access-control-allow-origin': '*' },
      json: {
        code: 200,
        data: {
          id: '1',
          title: '问题',
          content: '<i>原文</i>',
          annexType: 0,
          replyStatus: 3,
          reply: {
            userNickName: '市水务局',
            replyContent: '<img src="x" onerror="window.hasRunScript = true"><b>已修复</b>',
          },
        },
      },
    }),
  )
  // Playwright asks the route that was added last first. This one aborts a single request and is
  // then used up, so the retry gets the answer above.
  await page.route('**/questionDetails?*', (route) => route.abort(), { times: 1 })
  await openRoute(page, '/pages/vdmr/questionDetail?id=1')
  await page.getByText('点击重试').click()
  // The reply is rendered as HTML, so its bold text must survive while the `onerror` handler must
  // not run.
  await page.locator('.reply-box b', { hasText: '已修复' }).waitFor()
  // The question itself is shown as plain text, with its tags visible.
  await page.getByText('<i>原文</i>').waitFor()
  expect(await page.evaluate(() => 'hasRunScript' in window)).toBe(false)
})

test('only the author can see a question that is still under review', async () => {
  const [author, otherUser] = accounts
  const site = editions.find(({ subdomain }) => subdomain === 'vandemir')!
  // Needs a question of the first account with review status 0, the state in which others may not
  // see it.
  const { id, title } = questionsOf(site).find(
    ({ userId, reviewStatus }) => userId === author!.id && reviewStatus === 0,
  )!
  const page = await e2e.openPhone(createPhoneQuery(`questionDetail?id=${id}`, ''))
  const app = topWindow(page)
  // Changes the user while the page stays open, so the page has to react without a reload.
  const logIn = (name: string) => page.evaluate((userName) => phone.logIn(userName), name)
  await app.getByText('登录后可以查看自己的提问').waitFor()
  expect(await app.getByText(title).count()).toBe(0)
  await logIn(author!.name)
  await app.getByText(title).waitFor()
  await logIn(otherUser!.name)
  await app.getByText('问题尚未公开').waitFor()
  // Read after the refusal has appeared, so the title that the author saw must be gone by then.
  expect(await app.getByText(title).count()).toBe(0)
})
