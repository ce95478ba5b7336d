/*
 * Drives the account pages of QV_Client from end to end: logging in and out, editing the profile,
 * changing or resetting a password and merging accounts. The tests use either a plain browser page
 * or the app window inside the mock phone, and the helpers accept both. Most helpers act on the
 * page opened last, since covered pages stay in the document and may hold fields with the same
 * names. The longer helpers also try invalid input before the valid one, so a test that calls them
 * covers the refusals too. What was really sent is read from the request list of the mock server,
 * which is emptied before each test.
 */
import { beforeEach, expect, test } from 'vitest'
import { accounts, newcomer, smsCode } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { useE2e } from '../setup.ts'
import { linkTo, openRoute, switchEdition, topWindow, type App } from './pages.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()
/**
 * The cast has no effect at run time. It gives the three names the type `Account` without
 * `undefined`, so the mock data must hold at least three accounts.
 */
const [lin, chen, wang] = accounts as [Account, Account, Account]
type Account = (typeof accounts)[number]

const PROFILE_ROUTE = '/pages/user-center/personal-info'
/**
 * Built in memory, so no file on disk is needed. The extension in `name` matches the `fileType` of
 * 'svg' that the first test expects in the upload.
 */
const AVATAR_FILE = {
  name: 'me.svg',
  mimeType: 'image/svg+xml',
  buffer: Buffer.from('<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 1 1"/>'),
}

/**
 * Filters the list at the time of the call, so call it again after further actions. Only the end
 * of the path has to match.
 */
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))
beforeEach(() => {
  // Empties the array in place, so every reference to it sees the change. The exact counts
  // expected below, such as one '/changePhone', rely on a list without earlier requests.
  e2e.server.requests.splice(0)
})

/** Locates the page that was opened last. The pages that it covers stay in the document. */
const lastPage = (app: App) => app.locator('.page').last()
/**
 * A name given this way matches part of a label, so '再次输入' is enough for a longer one. If two
 * fields on the page match, filling fails instead of picking one.
 */
const getField = (app: App, name: string) => lastPage(app).getByRole('textbox', { name })
/**
 * Without `exact`, '登录' would also match a button named '去登录' or '退出登录'.
 */
const tapButton = (app: App, name: string) =>
  lastPage(app).getByRole('button', { name, exact: true }).click()
const getRow = (app: App, text: string) => lastPage(app).locator('.menu-row', { hasText: text })
/**
 * Searches the whole app and not just the last page, so it doesn't matter where in the document
 * the dialog is placed.
 */
const tapDialogButton = (app: App, name = '确定') =>
  app.getByRole('dialog').getByRole('button', { name }).click()
const waitForToast = (app: App, text: string) => app.locator('.toast', { hasText: text }).waitFor()
/**
 * The selector asks for a `src` attribute, so this waits until the row has an image with an
 * address.
 */
const getAvatarUrl = (app: App) => getRow(app, '头像').locator('img[src]').getAttribute('src')

/** Opens a route in a browser, on top of another page to which the user can return. */
async function openInBrowser(route: string, site = 'medran') {
  // This page lies beneath the route. Tests recognise the return to it by 'publishNotice' in the
  // URL.
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/vdmr/publishNotice')
  // The edition changes before the route is opened, so the page under test starts out in the right
  // one.
  if (site !== 'medran') await switchEdition(page, site)
  await page.locator('.page').waitFor()
  await openRoute(page, route)
  return page
}

/** Logs in on the login page. Without a password, uses a code sent by SMS. */
async function logIn(app: App, phoneNumber: string, password = '') {
  // The password field belongs to the other form, so that form has to be chosen before anything is
  // filled in.
  if (password) await lastPage(app).getByText('账号密码登录').click()
  await getField(app, '手机号').fill(phoneNumber)
  if (password) await getField(app, '密码').fill(password)
  else await getField(app, '验证码').fill(smsCode)
  await lastPage(app).getByText('登录即代表同意').click()
  await tapButton(app, '登录')
}

/** Opens the profile page in a browser and logs in with `account`. */
async function openProfile(account: Account, site?: string) {
  const page = await openInBrowser(PROFILE_ROUTE, site)
  await tapButton(page, '去登录')
  await logIn(page, account.phone)
  // The row with the name shows that the login has finished and the profile has loaded. Later
  // steps depend on both.
  await getRow(page, account.name).waitFor()
  return page
}

/**
 * Submits a name of two spaces first, which must be refused while the dialog stays open, because
 * the real name then goes into the same input. The final wait shows that the new name has reached
 * the profile.
 */
async function changeName(app: App, name: string) {
  await getRow(app, '昵称').click()
  const input = app.getByRole('dialog').getByRole('textbox')
  await input.fill('  ')
  await tapDialogButton(app, '确定')
  await waitForToast(app, '请输入昵称')
  await input.fill(name)
  await tapDialogButton(app, '确定')
  await getRow(app, name).waitFor()
}

/**
 * Starts on the profile page and ends there. Tries an empty number, then one that is too short,
 * then `phoneNumber`. As it expects a single '/changePhone' request in the whole list, a second
 * call in the same test would fail unless the list were emptied in between.
 */
async function changePhoneNumber(app: App, phoneNumber: string) {
  await getRow(app, '手机号').click()
  await tapButton(app, '绑定')
  await waitForToast(app, '请输入正确的手机号')
  await getField(app, '手机号').fill('123')
  await tapButton(app, '发送验证码')
  await waitForToast(app, '请输入正确的手机号')
  await getField(app, '手机号').fill(phoneNumber)
  await tapButton(app, '发送验证码') // still enabled, as no code was sent to the invalid number
  // This text replaces the label of the button once a code has been sent, so the code is filled in
  // only after that.
  await lastPage(app).getByText('重新发送').waitFor()
  await getField(app, '验证码').fill(smsCode)
  // The second click of the pair must not send the change again; the count below checks this.
  await lastPage(app).getByRole('button', { name: '绑定', exact: true }).dblclick()
  await waitForToast(app, '绑定成功')
  expect(requestsTo('/changePhone')).toHaveLength(1)
  await tapButton(app, '关闭')
  // The profile masks the middle of the number: '13900020002' appears as '139****0002', so only
  // the last four digits, '0002', are looked up.
  await getRow(app, phoneNumber.slice(-4)).waitFor()
}

async function changePassword(app: App, oldPassword: string, newPassword: string) {
  await getRow(app, '修改密码').click()
  await getField(app, '原密码').fill(oldPassword)
  // The first pair differs. The second pair is equal but has 5 characters, one fewer than the
  // minimum of 6, so each error is provoked on its own.
  for (const [password, repeatedPassword, errorText] of [
    [newPassword, 'other123', '两次密码不一致'],
    ['abc12', 'abc12', '请输入正确的6-14位'],
  ] as const) {
    await getField(app, '输入新密码').fill(password)
    await getField(app, '再次输入').fill(repeatedPassword)
    await tapButton(app, '提交')
    await waitForToast(app, errorText)
  }
  await getField(app, '输入新密码').fill(newPassword)
  await getField(app, '再次输入').fill(newPassword)
  await tapButton(app, '提交')
  await waitForToast(app, '密码修改成功')
  // One request in total means that neither refused attempt reached the server.
  expect(requestsTo('/doChangePass')).toHaveLength(1)
}

test('in a browser, a user changes their profile and logs in again with the new password', async () => {
  const page = await openProfile(chen)
  const avatarBefore = await getAvatarUrl(page)
  await changeName(page, '老陈')
  await lastPage(page).locator('input[type=file]').setInputFiles(AVATAR_FILE)
  // The upload takes time, so the address is polled until it differs from the one read before.
  await expect.poll(() => getAvatarUrl(page)).not.toBe(avatarBefore)
  expect(requestsTo('/member/uploadFile')[0]!.form.fileType).toBe('svg')
  await getRow(page, '性别').click()
  await page.getByText('保密').click()
  await getRow(page, '保密').waitFor()
  await changePhoneNumber(page, '13900020002')

  const newAvatar = await getAvatarUrl(page)
  // A reload discards what the page held in memory, so the values checked next must have been
  // saved.
  await page.reload()
  for (const value of ['老陈', '保密', '139****0002']) await getRow(page, value).waitFor()
  expect(await getAvatarUrl(page)).toBe(newAvatar)

  await changePassword(page, chen.password, 'chen2027')
  // After the change the app leaves the profile for the page beneath. The user is logged out as
  // well, which is why '去登录' is tapped again below.
  await expect.poll(() => page.url()).toContain('publishNotice')
  await openRoute(page, PROFILE_ROUTE)
  await tapButton(page, '去登录')
  await logIn(page, '13900020002', 'chen2027')
  await getRow(page, '老陈').waitFor()
  await tapButton(page, '退出登录')
  await expect.poll(() => page.url()).toContain('publishNotice')
  expect(await page.evaluate(() => localStorage.getItem('user'))).toBeNull()
})

test('in the host app, a user changes their profile and can then log in with the new password', async () => {
  // The link has a query of its own. Encoding keeps its `?` and `=` from mixing with the
  // parameters of the phone's URL.
  const link = encodeURIComponent(linkTo(`${PROFILE_ROUTE}?hideTopView=1`))
  const page = await e2e.openPhone(`?user=${encodeURIComponent(lin.name)}&open=${link}`)
  const app = topWindow(page)
  await getRow(app, lin.name).waitFor()
  const avatarBefore = await getAvatarUrl(app)

  await getRow(app, '昵称').click()
  await app.getByRole('dialog').waitFor()
  // Going back while the dialog is open must close only the dialog. The profile has to remain, as
  // `changeName` goes on with its rows.
  await lastPage(app).evaluate(() => history.back())
  await app.getByRole('dialog').waitFor({ state: 'hidden' })
  await changeName(app, '小雨')
  await getRow(app, '头像').click()
  // The sample pictures belong to the phone around the app, hence `page` and not `app`.
  await page.locator('.samples button').first().click()
  await expect.poll(() => getAvatarUrl(app)).not.toBe(avatarBefore)
  await changePhoneNumber(app, '13900020001')

  const newAvatar = await getAvatarUrl(app)
  await page.reload()
  for (const value of ['小雨', '139****0001']) await getRow(app, value).waitFor()
  expect(await getAvatarUrl(app)).toBe(newAvatar)

  await changePassword(app, lin.password, 'yu2027yu')
  await page.locator('iframe').waitFor({ state: 'detached' }) // the window has closed
  // A separate browser page shares no state with the phone's window, so this login shows that the
  // server has the new number and password.
  const browserPage = await openInBrowser('/pages/login/login')
  await logIn(browserPage, '13900020001', 'yu2027yu')
  await waitForToast(browserPage, '登录成功')
})

test('a new user sets a name and a phone number, and no other user sees what they typed', async () => {
  const { page } = await e2e.openInPhone('QV_Client', PROFILE_ROUTE, { user: newcomer.name })
  const app = topWindow(page)
  await getRow(app, '手机号').getByText('立即绑定').waitFor()
  await changeName(app, '新来的')
  await getRow(app, '修改密码').click()
  // The newcomer has no phone number yet, so confirming this dialog leads to the form for binding
  // one instead of a password form.
  await tapDialogButton(app)
  await getField(app, '手机号').fill('13900020009')
  // Switches the user while the form is filled in. The heading changes because this account
  // already has a number, and the typed digits must be gone.
  await page.evaluate((name) => phone.logIn(name), wang.name)
  await lastPage(app).getByText('修改绑定手机号').waitFor()
  expect(await getField(app, '手机号').inputValue()).toBe('')

  await page.evaluate((name) => phone.logIn(name), newcomer.name)
  // `exact` matters here: '修改绑定手机号', the heading for the previous user, contains the same words
  // and would match too early.
  await lastPage(app).getByText('绑定手机号', { exact: true }).waitFor()
  await getField(app, '手机号').fill('13900020009')
  await getField(app, '验证码').fill(smsCode)
  await tapButton(app, '绑定')
  await waitForToast(app, '绑定成功')
  await tapButton(app, '关闭')
  await getRow(app, '139****0009').waitFor()
  await tapButton(app, '退出登录')
  await page.locator('iframe').waitFor({ state: 'detached' })
})

test('a user without a password sets one with an SMS code, and replaces it after forgetting it', async () => {
  const page = await openProfile(wang)
  // Only the first request for a code fails. The dialog stays open after the error, so the same
  // button can be tapped again and then succeeds.
  e2e.server.setFaults([{ path: '/sendAuthCode', kind: 'fail', times: 1 }])
  await getRow(page, '修改密码').click()
  await tapDialogButton(page)
  await waitForToast(page, '网络不给力')
  await tapDialogButton(page)
  await lastPage(page).getByText('重新发送').waitFor()
  await getField(page, '验证码').fill(smsCode)
  await getField(page, '输入新密码').fill('wang2027')
  await getField(page, '再次输入').fill('wang2027')
  await tapButton(page, '提交')
  await expect.poll(() => page.url()).toContain('publishNotice')

  await openRoute(page, '/pages/login/login')
  await lastPage(page).getByText('账号密码登录').click()
  await tapButton(page, '找回密码')
  await getField(page, '手机号').fill(wang.phone)
  await tapButton(page, '下一步')
  await tapButton(page, '发送验证码')
  await getField(page, '验证码').fill(smsCode)
  // With 9 characters the length is within 6 to 14, so the refusal must have another cause than
  // length. The accepted passwords in these tests contain only letters and digits, without an
  // underscore.
  await getField(page, '输入密码').fill('wang_2027')
  await tapButton(page, '提交')
  await waitForToast(page, '请输入正确的6-14位')
  await getField(page, '输入密码').fill('wang2028')
  await tapButton(page, '提交')
  await expect.poll(() => page.url()).toContain('/pages/login/login')
  // The login page was left with its password form open and still shows it. `logIn` would first
  // tap the link to that form, so its steps are written out here without that tap.
  await getField(page, '手机号').fill(wang.phone)
  await getField(page, '密码').fill('wang2028')
  await lastPage(page).getByText('登录即代表同意').click()
  await tapButton(page, '登录')
  await waitForToast(page, '登录成功')
})

test('a user who enters the phone number of another account is asked before the accounts are merged', async () => {
  const page = await openProfile(wang, 'vandemir')
  await getRow(page, '手机号').click()
  await getField(page, '手机号').fill(chen.phone)
  await getField(page, '验证码').fill(smsCode)
  await tapButton(page, '绑定')
  await page.getByText('手机号138****0002已绑定到其他账号，是否合并当前账号').waitFor()
  await tapDialogButton(page, '取消')
  // Cancelling leaves the form as it was, so a second tap brings up the question again. Up to this
  // point no change may have been sent; only the confirmation below leads to it.
  await tapButton(page, '绑定')
  expect(requestsTo('/changePhone')).toEqual([])
  await tapDialogButton(page)
  await waitForToast(page, '绑定成功')
})

test('when another user logs in, the input of the first one is cleared and their dialog closes', async () => {
  const { page } = await e2e.openInPhone('QV_Client', '/pages/user-center/bind-phone', {
    user: wang.name,
    site: 'vandemir',
  })
  const app = topWindow(page)
  await lastPage(app).getByText('修改绑定手机号').waitFor()
  await getField(app, '手机号').fill(lin.phone)
  await tapButton(app, '发送验证码')
  await lastPage(app).getByText('重新发送').waitFor()
  await getField(app, '验证码').fill(smsCode)
  await tapButton(app, '绑定')
  await app.getByText('是否合并当前账号').waitFor()

  // The question is still open when the other user logs in. It must close without an answer, or a
  // confirmation would act for the wrong account.
  await page.evaluate((name) => phone.logIn(name), lin.name)
  await app.getByRole('dialog').waitFor({ state: 'hidden' })
  // The button has its first label again, so the wait for a new code has been reset along with the
  // fields.
  await lastPage(app).getByRole('button', { name: '发送验证码' }).waitFor()
  for (const name of ['手机号', '验证码']) expect(await getField(app, name).inputValue()).toBe('')
  expect(requestsTo('/changePhone')).toEqual([])
})
