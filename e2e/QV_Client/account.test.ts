import type { FrameLocator, Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { accounts, newcomer, smsCode } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()
const [lin, chen, wang] = accounts as [Account, Account, Account]
type Account = (typeof accounts)[number]

/** The app in a browser, or in the phone's front window. */
type App = Page | FrameLocator

const INFO = '/pages/user-center/personal-info'
const PORTRAIT = {
  name: 'me.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1 1"/>'),
}

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))
beforeEach(() => {
  stage.centre.calls.splice(0)
})

const go = (page: Page, route: string) =>
  page.evaluate((route) => {
    location.hash = `#${route}`
  }, route)
/** Pages below the top one stay in the document. */
const top = (app: App) => app.locator('.page').last()
const field = (app: App, name: string) => top(app).getByRole('textbox', { name })
const press = (app: App, name: string) =>
  top(app).getByRole('button', { name, exact: true }).click()
const row = (app: App, name: string) => top(app).locator('.entry-row', { hasText: name })
const agree = (app: App, answer = '确定') =>
  app.getByRole('dialog').getByRole('button', { name: answer }).click()
const tell = (app: App, text: string) => app.locator('.toast', { hasText: text }).waitFor()
const portraitOf = (app: App) => row(app, '头像').locator('img[src]').getAttribute('src')

/** A page of the client in a plain browser, above a first one. */
async function browse(route: string, site = 'medran') {
  const page = await stage.web('QV_Client/index.html#/pages/vdmr/publishNotice')
  if (site !== 'medran') await page.goto(page.url().replace('medran', site))
  await page.locator('.page').waitFor()
  await go(page, route)
  return page
}

/** Fills in the login; the code of an SMS is taken where there is no password. */
async function logIn(app: App, phone: string, password = '') {
  if (password) await top(app).getByText('账号密码登录').click()
  await field(app, '手机号').fill(phone)
  if (password) await field(app, '密码').fill(password)
  else await field(app, '验证码').fill(smsCode)
  await top(app).getByText('登录即代表同意').click()
  await press(app, '登录')
}

async function openInfo(account: Account, site?: string) {
  const page = await browse(INFO, site)
  await press(page, '去登录')
  await logIn(page, account.phone)
  await row(page, account.name).waitFor()
  return page
}

async function changeName(app: App, name: string) {
  await row(app, '昵称').click()
  const input = app.getByRole('dialog').getByRole('textbox')
  await input.fill('  ')
  await agree(app, '确定')
  await tell(app, '请输入昵称')
  await input.fill(name)
  await agree(app, '确定')
  await row(app, name).waitFor()
}

async function changePhone(app: App, phone: string) {
  await row(app, '手机号').click()
  await press(app, '绑定')
  await tell(app, '请输入正确的手机号')
  await field(app, '手机号').fill('123')
  await press(app, '发送验证码')
  await tell(app, '请输入正确的手机号')
  await field(app, '手机号').fill(phone)
  await press(app, '发送验证码') // still there: none was sent
  await top(app).getByText('重新发送').waitFor()
  await field(app, '验证码').fill(smsCode)
  await top(app).getByRole('button', { name: '绑定', exact: true }).dblclick()
  await tell(app, '绑定成功')
  expect(callsOf('/changePhone')).toHaveLength(1)
  await press(app, '关闭')
  await row(app, phone.slice(-4)).waitFor()
}

async function changePassword(app: App, old: string, password: string) {
  await row(app, '修改密码').click()
  await field(app, '原密码').fill(old)
  for (const [typed, again, problem] of [
    [password, 'other123', '两次密码不一致'],
    ['abc12', 'abc12', '请输入正确的6-14位'],
  ] as const) {
    await field(app, '输入新密码').fill(typed)
    await field(app, '再次输入').fill(again)
    await press(app, '提交')
    await tell(app, problem)
  }
  await field(app, '输入新密码').fill(password)
  await field(app, '再次输入').fill(password)
  await press(app, '提交')
  await tell(app, '密码修改成功')
  expect(callsOf('/doChangePass')).toHaveLength(1)
}

test('a reader changes their account in a browser and comes back with the new password', async () => {
  const page = await openInfo(chen)
  const before = await portraitOf(page)
  await changeName(page, '老陈')
  await top(page).locator('input[type=file]').setInputFiles(PORTRAIT)
  await expect.poll(() => portraitOf(page)).not.toBe(before)
  expect(callsOf('/member/uploadFile')[0]!.form.fileType).toBe('svg')
  await row(page, '性别').click()
  await page.getByText('保密').click()
  await row(page, '保密').waitFor()
  await changePhone(page, '13900020002')

  const portrait = await portraitOf(page)
  await page.reload()
  for (const value of ['老陈', '保密', '139****0002']) await row(page, value).waitFor()
  expect(await portraitOf(page)).toBe(portrait)

  await changePassword(page, chen.password, 'chen2027')
  await expect.poll(() => page.url()).toContain('publishNotice')
  await go(page, INFO)
  await press(page, '去登录')
  await logIn(page, '13900020002', 'chen2027')
  await row(page, '老陈').waitFor()
  await press(page, '退出登录')
  await expect.poll(() => page.url()).toContain('publishNotice')
  expect(await page.evaluate(() => localStorage.getItem('user'))).toBeNull()
})

test('a reader changes their account in the phone, which logs them out with the old password', async () => {
  const module = encodeURIComponent(`MediaConvergenceVelmor-QV_Client#${INFO}?hideTopView=1`)
  const page = await stage.phone(`?user=${encodeURIComponent(lin.name)}&open=${module}`)
  const app = page.locator('.screen').last().frameLocator('iframe')
  await row(app, lin.name).waitFor()
  const before = await portraitOf(app)

  await row(app, '昵称').click()
  await app.getByRole('dialog').waitFor()
  await top(app).evaluate(() => history.back())
  await app.getByRole('dialog').waitFor({ state: 'hidden' })
  await changeName(app, '小雨')
  await row(app, '头像').click()
  await page.locator('.samples button').first().click()
  await expect.poll(() => portraitOf(app)).not.toBe(before)
  await changePhone(app, '13900020001')

  const portrait = await portraitOf(app)
  await page.reload()
  for (const value of ['小雨', '139****0001']) await row(app, value).waitFor()
  expect(await portraitOf(app)).toBe(portrait)

  await changePassword(app, lin.password, 'yu2027yu')
  await page.locator('iframe').waitFor({ state: 'detached' }) // the window has closed
  const web = await browse('/pages/login/login')
  await logIn(web, '13900020001', 'yu2027yu')
  await tell(web, '登录成功')
})

test('who came without a name and a phone gets both, and leaves neither to the next reader', async () => {
  const { page } = await stage.inPhone('QV_Client', INFO, { user: newcomer.name })
  const app = page.locator('.screen').last().frameLocator('iframe')
  await row(app, '手机号').getByText('立即绑定').waitFor()
  await changeName(app, '新来的')
  await row(app, '修改密码').click()
  await agree(app)
  await field(app, '手机号').fill('13900020009')
  await page.evaluate((name) => phone.logIn(name), wang.name)
  await top(app).getByText('修改绑定手机号').waitFor()
  expect(await field(app, '手机号').inputValue()).toBe('')

  await page.evaluate((name) => phone.logIn(name), newcomer.name)
  await top(app).getByText('绑定手机号', { exact: true }).waitFor()
  await field(app, '手机号').fill('13900020009')
  await field(app, '验证码').fill(smsCode)
  await press(app, '绑定')
  await tell(app, '绑定成功')
  await press(app, '关闭')
  await row(app, '139****0009').waitFor()
  await press(app, '退出登录')
  await page.locator('iframe').waitFor({ state: 'detached' })
})

test('a first password is set by a code, and a forgotten one replaced', async () => {
  const page = await openInfo(wang)
  stage.centre.trouble([{ path: '/sendAuthCode', kind: 'fail', times: 1 }])
  await row(page, '修改密码').click()
  await agree(page)
  await tell(page, '网络不给力')
  await agree(page)
  await top(page).getByText('重新发送').waitFor()
  await field(page, '验证码').fill(smsCode)
  await field(page, '输入新密码').fill('wang2027')
  await field(page, '再次输入').fill('wang2027')
  await press(page, '提交')
  await expect.poll(() => page.url()).toContain('publishNotice')

  await go(page, '/pages/login/login')
  await top(page).getByText('账号密码登录').click()
  await press(page, '找回密码')
  await field(page, '手机号').fill(wang.phone)
  await press(page, '下一步')
  await press(page, '发送验证码')
  await field(page, '验证码').fill(smsCode)
  await field(page, '输入密码').fill('wang_2027')
  await press(page, '提交')
  await tell(page, '请输入正确的6-14位')
  await field(page, '输入密码').fill('wang2028')
  await press(page, '提交')
  await expect.poll(() => page.url()).toContain('/pages/login/login')
  await field(page, '手机号').fill(wang.phone)
  await field(page, '密码').fill('wang2028')
  await top(page).getByText('登录即代表同意').click()
  await press(page, '登录')
  await tell(page, '登录成功')
})

test('a number of another account is taken over only by who wants it', async () => {
  const page = await openInfo(wang, 'vandemir')
  await row(page, '手机号').click()
  await field(page, '手机号').fill(chen.phone)
  await field(page, '验证码').fill(smsCode)
  await press(page, '绑定')
  await page.getByText('手机号138****0002已绑定到其他账号，是否合并当前账号').waitFor()
  await agree(page, '取消')
  await press(page, '绑定')
  expect(callsOf('/changePhone')).toEqual([])
  await agree(page)
  await tell(page, '绑定成功')
})

test('nothing that one reader typed or was asked is left to the next', async () => {
  const { page } = await stage.inPhone('QV_Client', '/pages/user-center/bind-phone', {
    user: wang.name,
    site: 'vandemir',
  })
  const app = page.locator('.screen').last().frameLocator('iframe')
  await top(app).getByText('修改绑定手机号').waitFor()
  await field(app, '手机号').fill(lin.phone)
  await press(app, '发送验证码')
  await top(app).getByText('重新发送').waitFor()
  await field(app, '验证码').fill(smsCode)
  await press(app, '绑定')
  await app.getByText('是否合并当前账号').waitFor()

  await page.evaluate((name) => phone.logIn(name), lin.name)
  await app.getByRole('dialog').waitFor({ state: 'hidden' })
  await top(app).getByRole('button', { name: '发送验证码' }).waitFor()
  for (const name of ['手机号', '验证码']) expect(await field(app, name).inputValue()).toBe('')
  expect(callsOf('/changePhone')).toEqual([])
})
