import { beforeEach, expect, test } from 'vitest'
import { accounts, smsCode } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { approvedOf } from '../../mock/server/data/inquiry/questions.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const site = editions.find(({ host }) => host === 'medran')!
const idOf = (part: string) => approvedOf(site).find(({ title }) => title.includes(part))!.id
const detailOf = (part: string) => `/pages/qaDetail/qaDetail?id=${idOf(part)}`

const [asker, other] = accounts
/** One that its asker doesn't want to be public. */
const secret = approvedOf(site).find(({ isPublic, userId }) => !isPublic && userId === asker!.id)!
const SECRET = /宅基地|邻居|官方回复/
const secretPage = `/pages/qaDetail/qaDetail?id=${secret.id}`

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
beforeEach(() => {
  stage.centre.calls.splice(0)
})

test('a private question stands in the phone for its asker, and for nobody else who reads there', async () => {
  const { page, app } = await stage.inPhone('Inquiry', secretPage, { user: other!.name })
  const gate = app.getByRole('dialog', { name: '请验证手机号' })
  const text = app.getByText('邻居砌墙')
  await gate.waitFor()
  expect(await app.content()).not.toMatch(SECRET)
  expect(await gate.getByLabel('手机号', { exact: true }).inputValue()).toBe(other!.phone)

  await page.evaluate((name) => phone.logIn(name), asker!.name)
  await text.waitFor()
  await app.getByRole('button', { name: '查看第1张图片' }).click()
  const gallery = app.locator('.van-image-preview')
  await gallery.waitFor()
  await page.evaluate(() => phone.logOut())
  await gate.getByText('去登录').waitFor()
  await gallery.waitFor({ state: 'detached' })
  expect(await app.content()).not.toMatch(SECRET)
  await app.getByRole('button', { name: '返回' }).click()
  await page.locator('.screen iframe').waitFor({ state: 'detached' })
})

test('lists and searches tell nothing of what somebody else asked in private', async () => {
  const { page, app } = await stage.inPhone('Inquiry', '/pages/search/search', {
    user: other!.name,
  })
  const search = app.getByRole('searchbox')
  await search.fill('宅基地')
  await search.press('Enter')
  await app.locator('.questions-item').first().waitFor()
  const own = approvedOf(site).filter(({ isPublic, userId }) => !isPublic && userId === other!.id)
  expect(await app.locator('.questions-item').count()).toBe(own.length)

  await page.evaluate((name) => phone.logIn(name), asker!.name)
  await expect.poll(() => search.inputValue()).toBe('')
  expect(await app.locator('.questions-item').count()).toBe(0)
  const { departmentId } = secret
  await app.evaluate((id) => {
    location.hash = `/pages/depHome/depHome?id=${id}`
  }, departmentId)
  await app.getByText('未公开的问题').first().waitFor()
  await app.getByText('关于我家宅基地').first().waitFor()
})

test('a private question tells nothing of itself on the way to another reader, who proves a phone', async () => {
  const { page, app } = await stage.inPhone('Inquiry', secretPage)
  await app.getByText('邻居砌墙').waitFor()
  await app.getByRole('button', { name: '分享' }).click()
  const card = page.locator('.card')
  expect(await card.locator('b, small').allInnerTexts()).toEqual(['问政', ''])
  expect(await card.locator('img').count()).toBe(0)
  const link = new URL(await card.locator('code').innerText())
  expect(link.hash).toContain('&hideTopView=1&showstatusbar=0')

  const web = await stage.web(`inquiry/index.html${link.hash}`)
  const gate = web.getByRole('dialog')
  await gate.waitFor()
  const shared = () => web.evaluate('JSON.stringify(window.qvMediaToolkit?.wx.shared)')
  await expect.poll(shared).toContain('"title":"问政"')
  expect(`${await web.content()}${await shared()}`).not.toMatch(/宅基地|邻居/)
  await web.keyboard.press('Escape')

  await gate.getByLabel('手机号', { exact: true }).fill('12345678901')
  await gate.getByText('发送验证码').click()
  await gate.getByText('手机号码格式错误').waitFor()
  expect(callsOf('home/sendSmsCode')).toEqual([])
  await gate.getByLabel('手机号', { exact: true }).fill(accounts[2]!.phone)
  await gate.getByText('发送验证码').dblclick()
  await gate.getByText('已发送（').waitFor()
  expect(callsOf('home/sendSmsCode')).toHaveLength(1)

  await gate.getByLabel('验证码', { exact: true }).fill('000000')
  await gate.getByRole('button', { name: '确定' }).click()
  await web.getByText('验证码错误').waitFor()
  expect(await web.getByText('邻居砌墙').count()).toBe(0)
  await gate.getByLabel('验证码', { exact: true }).fill(smsCode)
  await gate.getByRole('button', { name: '确定' }).click()
  await web.getByText('邻居砌墙').waitFor()
})

test.each([
  [
    '中学食堂',
    'what was copied out of a document shows its words',
    '孩子说同一份菜每天价格不一样',
    '希望学校每周公示。',
    '红烧肉 周一 8 元 周五 12 元',
    '炒青菜 周一 3 元 周五 5 元',
  ],
  [
    '物业费',
    'what was typed stays, and what would change the page goes',

    '去年每平方米 x<y，今年涨了三成：',
    '1. 没有公示',
    '2. 没有开会',
    '中奖了',
    '请 尽快 答复。',
  ],
])('of the question about %s, %s', async (part, _, ...lines) => {
  const { app } = await stage.inPhone('Inquiry', detailOf(part!))
  const text = await app.locator('.asked-question .written-text').innerText()
  expect(text.split(/\s*\n\s*/)).toEqual(lines)
})

test('a reply is rated once by its asker, and the question below is there anew', async () => {
  const question = approvedOf(site).find(({ reply, userId }) => reply && userId === asker!.id)!
  const { app } = await stage.inPhone('Inquiry', `/pages/qaDetail/qaDetail?id=${question.id}`)
  await app.getByText('去评价').click()
  await app.getByRole('radio', { name: '非常差' }).click()
  await app.getByLabel('评价内容').fill('还没有解决')

  const submit = app.getByRole('button', { name: '提交' })
  stage.centre.trouble([{ path: 'content/evaluate', kind: 'fail', times: 1 }])
  await submit.click()
  await app.locator('.toast').waitFor()
  await expect.poll(() => submit.getAttribute('aria-busy')).toBe('false')
  question.visitNum = 4000
  stage.centre.trouble([{ path: 'content/evaluate', kind: 'lost', times: 1 }])
  await submit.dblclick()
  await app.getByText('评价成功').waitFor()
  await submit.click({ timeout: 1000 }).catch(() => {}) // a slow machine has left the page by now
  await submit.waitFor({ state: 'detached' })
  await app.getByText('4.0k').waitFor()
  expect(await app.getByText('去评价').count()).toBe(0)
  const rated = callsOf('content/evaluate').map(({ form }) => form)
  expect(rated).toHaveLength(2)
  expect(rated[1]).toMatchObject({ satisfaction: '1', evaluateContent: '还没有解决' })
})

test('in a browser, a file of a reply opens beside the question', async () => {
  const page = await stage.web(`inquiry/index.html#${detailOf('第二小学')}`)
  await page.context().route('**/*.pdf', (route) => route.fulfill({ body: 'plan' }))
  await page.getByText('附件：').waitFor()
  expect(await page.locator('.official-reply-file').allInnerTexts()).toEqual(['学区划分方案.pdf'])
  const [file] = await Promise.all([
    page.waitForEvent('popup'),
    page.getByText('学区划分方案.pdf').click(),
  ])
  expect(file.url()).toMatch(/\.pdf$/)
})

test('a reply that is only a file is there with it, and says nothing else', async () => {
  const question = approvedOf(site).find(({ reply }) => reply && !reply.replyContent)!
  const { app } = await stage.inPhone('Inquiry', `/pages/qaDetail/qaDetail?id=${question.id}`)
  const reply = app.locator('.official-reply')
  await reply.waitFor()
  const words = (await reply.innerText()).split(/\s+/).filter(Boolean)
  expect(words).toEqual(['官方回复', '附件：', '灵活就业参保指南.pdf'])
})
