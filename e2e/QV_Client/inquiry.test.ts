import { readFileSync } from 'node:fs'
import type { FrameLocator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts, smsCode } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { questionsOf } from '../../mock/server/data/inquiry/vandemir.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const address = (route: string) =>
  encodeURIComponent(`MediaConvergenceVelmor-QV_Client#/pages/vdmr/${route}`)
const user = encodeURIComponent(accounts[0]!.name)

const inPhone = (page: Page) => page.frameLocator('.screen:last-child iframe')
const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

const film = readFileSync(new URL('../../mock/server/videos/river.webm', import.meta.url))
const picture = (name: string) => ({ name, mimeType: 'image/png', buffer: Buffer.from(name) })

/** Fills in what a question needs. */
async function fillIn(app: Page | FrameLocator) {
  await app.getByLabel('真实姓名').fill('林晓雨')
  await app.getByLabel('联系方式').fill('0599-1234567')
  for (const [label, choice] of [
    ['诉求类型', '求助'],
    ['受理单位', '市交通局'],
    ['所在区域', '开发区'],
  ]) {
    await app.getByRole('button', { name: label }).click()
    const picker = app.locator('.van-popup', { hasText: choice })
    await picker.getByText(choice!, { exact: true }).click()
    await picker.getByText('确定').click()
    await picker.waitFor({ state: 'hidden' })
  }
  await app.getByLabel('问题标题').fill('路灯<b>不亮</b> & 井盖松动')
  await app.getByLabel('问题描述').fill('第一行\n第二行')
}

test('a reader asks a department and finds the question among their own', async () => {
  const query = `?site=vandemir&user=${user}&open=`
  const page = await stage.phone(query + address('publishNotice'))
  const app = inPhone(page)
  await app.getByText('去提问').click()

  const submit = app.getByRole('button', { name: '提交' })
  await submit.click()
  await app.getByText('请勾选我已阅读并同意遵守').waitFor()
  expect(await app.getByText('请填写真实姓名').count()).toBe(0)
  await app.getByLabel('我已阅读并同意遵守').check()
  await submit.click()
  expect(await app.locator('.form-message').allInnerTexts()).toEqual([
    '请填写真实姓名',
    '请填写联系方式',
    '请选择类型',
    '请选择受理单位',
    '请选择区域',
    '请填写标题',
    '请填写内容',
  ])

  await fillIn(app)
  await app.getByLabel('选择图片').setInputFiles(['1.png', '2.jpg'].map(picture))
  const files = app.locator('.upload-tile img')
  await expect.poll(() => files.count()).toBe(2)

  // A keyboard's own button ends the writing, not the form.
  await app.getByLabel('问题标题').press('Enter')

  // The notice covers the form, which is found again as it was.
  await app.getByText('《群“言”直达站提问须知》').click()
  await app.getByText('去提问').click()
  expect(await app.getByLabel('问题描述').inputValue()).toBe('第一行\n第二行')

  stage.centre.trouble([{ path: '/contentPost', kind: 'lost', times: 1 }]) // looked up, not sent again
  await submit.click({ clickCount: 2, delay: 20 })
  await app.getByText('发布成功！').waitFor()
  await page.locator('.screen:last-child iframe').waitFor({ state: 'detached' })
  const posts = callsOf('/content/contentPost')
  expect(posts).toHaveLength(1)
  const uploaded = callsOf('/public/uploadFile').map(
    ({ answer }) => (answer as { data: { annexId: string } }).data.annexId,
  )
  expect(posts[0]!.form).toMatchObject({
    annexIds: uploaded.join(','),
    fileType: '0',
    departmentName: '市交通局',
    areaCode: '350740',
    anonymous: 'true',
  })

  await page.goto(new URL(query + address('mine-inquiry'), page.url()).href)
  const own = inPhone(page).locator('.own-question').first()
  expect(await own.innerText()).toContain('审核中')
  await own.click()
  await inPhone(page).getByText('路灯<b>不亮</b> & 井盖松动').last().waitFor()
  expect(await inPhone(page).locator('.question-text').innerText()).toBe('第一行\n第二行')
}, 60_000)

test('a stranger reads why their question was refused, and it goes on after the login', async () => {
  const page = await stage.web('QV_Client/index.html#/pages/vdmr/publishNotice')
  await page.goto(page.url().replace('medran', 'vandemir'))
  await page.getByText('去提问').click()
  await fillIn(page)
  await page.getByLabel('我已阅读并同意遵守').check()
  const before = callsOf('/content/contentPost').length
  await page.getByRole('button', { name: '提交' }).click()
  await page.getByText('请先登录').waitFor()
  const top = page.locator('.page:not(.page-covered)')
  await top.getByRole('textbox', { name: '手机号' }).fill(accounts[0]!.phone)
  await top.getByRole('textbox', { name: '验证码' }).fill(smsCode)
  await top.getByText('登录即代表同意').click()
  await top.getByRole('button', { name: '登录', exact: true }).click()
  await page.getByText('发布成功！').waitFor()
  expect(callsOf('/content/contentPost').length - before).toBe(2)
})

test('going back closes an open list of choices, keeps the form, and asks before that is lost', async () => {
  const page = await stage.web('QV_Client/index.html#/pages/vdmr/mine-inquiry')
  await page.evaluate(() => {
    location.hash = '#/pages/vdmr/publishQa'
  })
  await page.getByLabel('问题标题').fill('路灯不亮')
  await page.getByRole('button', { name: '诉求类型' }).click()
  const choices = page.locator('.van-popup')
  await choices.waitFor()
  await page.goBack()
  await choices.waitFor({ state: 'hidden' })
  expect(await page.getByLabel('问题标题').inputValue()).toBe('路灯不亮')
  await page.goBack()
  await page.getByRole('button', { name: '离开' }).click()
  await page.getByLabel('问题标题').waitFor({ state: 'detached' })
})

test('a video goes with its cover, or after a failure with another try', async () => {
  const page = await stage.phone(`?site=vandemir&user=${user}&open=${address('publishQa')}`)
  const app = inPhone(page)
  const choose = () =>
    app
      .getByLabel('选择视频')
      .setInputFiles({ name: 'a.MOV', mimeType: 'video/quicktime', buffer: film })
  stage.centre.trouble([{ path: '/public/uploadFile', kind: 'fail', times: 1 }])
  await choose()
  await app.getByText('点击重试').click()
  await app.locator('.upload-play').waitFor()
  const sent = callsOf('/public/uploadFile').slice(-3)
  expect(sent.map(({ form }) => form.fileType)).toEqual(['1', '1', '0'])

  await app.getByRole('button', { name: '删除' }).click()
  await app.getByText('确定要删除该视频吗？').waitFor()
  await app.getByText('确认').click()
  await app.getByLabel('选择图片').setInputFiles([picture('a.Jpg')])
  await app.getByText('图片大小或格式不正确').waitFor()
})

test('markup in a reply cannot run, and a failed question can be asked for again', async () => {
  const page = await stage.web('QV_Client/index.html#/pages/vdmr/mine-inquiry')
  await page.getByText('登录后可以查看自己的提问').waitFor()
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
            replyContent: '<img src="x" onerror="window.struck = true"><b>已修复</b>',
          },
        },
      },
    }),
  )
  await page.route('**/questionDetails?*', (route) => route.abort(), { times: 1 })
  await page.evaluate(() => {
    location.hash = '#/pages/vdmr/questionDetail?id=1'
  })
  await page.getByText('点击重试').click()
  await page.locator('.reply-box b', { hasText: '已修复' }).waitFor()
  await page.getByText('<i>原文</i>').waitFor()
  expect(await page.evaluate(() => 'struck' in window)).toBe(false)
})

test('a question that is still under review is shown to who asked it, and to nobody else', async () => {
  const [asker, other] = accounts
  const site = editions.find(({ host }) => host === 'vandemir')!
  const { id, title } = questionsOf(site).find(
    ({ userId, reviewStatus }) => userId === asker!.id && reviewStatus === 0,
  )!
  const page = await stage.phone(`?site=vandemir&user=&open=${address(`questionDetail?id=${id}`)}`)
  const app = inPhone(page)
  const logIn = (name: string) => page.evaluate((next) => phone.logIn(next), name)
  await app.getByText('登录后可以查看自己的提问').waitFor()
  expect(await app.getByText(title).count()).toBe(0)
  await logIn(asker!.name)
  await app.getByText(title).waitFor()
  await logIn(other!.name)
  await app.getByText('问题尚未公开').waitFor()
  expect(await app.getByText(title).count()).toBe(0)
})
