/*
 * Follows guests through the login by SMS code, password and WeChat, and through web pages shown
 * inside the app that may need a login. Most tests start through `openInBrowser`, which puts the
 * tested route on top of another page, so that `waitForReturn` can check where the user ends up.
 * The others use a new tab without history. Requests logged by the mock server show what was sent
 * and how often, and injected faults delay or break single responses.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { miniProgramUserAgent, miniProgramScript } from '../../mock/weChat.ts'
import { useE2e } from '../setup.ts'
import { openRoute, switchEdition } from './pages.ts'

const e2e = useE2e()

const LOGIN_ROUTE = '/pages/login/login'
/** Returns the route that shows a web page inside the app. */
const webPageRoute = (url: string) => `/pages/web/web?url=${encodeURIComponent(url)}`

/**
 * Compares the end of the path, so `/doMLogin` does not also count requests to `/doMLoginOrRegis`.
 * The result is a snapshot; call it again to see later requests.
 */
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.endsWith(path))

beforeEach(() => {
  // Empties the log in place, because the tests compare exact counts and earlier requests would
  // distort them.
  e2e.server.requests.splice(0)
})

/** Opens a route on top of another page, in an edition that has its own terms of use. */
async function openInBrowser(route: string, options = {}) {
  const page = await e2e.openWebPage('QV_Client/index.html', options)
  await switchEdition(page, 'vandemir', '/pages/vdmr/publishNotice')
  await page.locator('.page').waitFor()
  await openRoute(page, route)
  return page
}

const waitForToast = (page: Page, text: string) =>
  page.locator('.toast', { hasText: text }).waitFor()
/**
 * The exact name keeps out buttons whose names merely contain 登录, such as 手机号快捷登录.
 */
const getLoginButton = (page: Page) => page.getByRole('button', { name: '登录', exact: true })
const getField = (page: Page, name: string) => page.getByRole('textbox', { name })
const acceptTerms = (page: Page) => page.getByText('登录即代表同意').click()

/** Returns the name of the logged-in user, or `undefined` for a guest. */
const getUserName = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('user') ?? '{}').data?.username)

/** Waits until the top page has closed and the user is back on the page `route`. */
async function waitForReturn(page: Page, route = '/pages/vdmr/publishNotice') {
  // The address may carry a query after the route, so it is only searched for the route. The count
  // of pages then shows that the page on top has really gone.
  await expect.poll(() => page.url()).toContain(`#${route}`)
  await expect.poll(() => page.locator('.page').count()).toBe(1)
}

test('a guest logs in with an SMS code, returns to the previous page and stays logged in', async () => {
  const page = await openInBrowser(LOGIN_ROUTE)
  // Replaces the page's timers before the countdown starts, so the test can move through it
  // without waiting a minute.
  await page.clock.install()
  await page.getByText('发送验证码').click()
  await waitForToast(page, '请输入正确的手机号')
  // Typed with a country code, a space and hyphens; the request below must carry the bare 11
  // digits.
  await getField(page, '手机号').fill('+86 138-0001-0001')
  // The double click must lead to a single request, which the comparison with a list of one number
  // checks.
  await page.getByText('发送验证码').dblclick()
  await waitForToast(page, '发送成功')
  expect(requestsTo('/sendAuthCode').map(({ form }) => form.phone)).toEqual(['13800010001'])
  // The countdown starts at 60 seconds, so 40 are left after 20.
  await page.clock.runFor(20_000)
  await page.getByText('重新发送（40s）').waitFor()
  // `fastForward` fires due timers at most once, unlike `runFor`. A countdown that subtracted one
  // second per tick would still show about 39, so it has to be worked out from the clock.
  await page.clock.fastForward(41_000) // as if the app had been in the background, where timers stop
  await page.getByText('发送验证码').waitFor()

  await getField(page, '验证码').fill('654321')
  await getLoginButton(page).click()
  await waitForToast(page, '请阅读并勾选隐私协议和用户条款')
  // Without accepted terms, the login must stop before anything is sent.
  expect(requestsTo('/doMLoginOrRegis')).toEqual([])
  await acceptTerms(page)
  await getLoginButton(page).click()
  await waitForToast(page, '验证码错误')

  await getField(page, '验证码').fill('123456')
  // Impatient taps, during the request and after its success, must not send it again. The expected
  // total of two is the attempt with the wrong code plus this one.
  for (let taps = 0; taps < 3; taps++) await getLoginButton(page).click()
  await waitForToast(page, '登录成功')
  await getLoginButton(page).click()
  expect(requestsTo('/doMLoginOrRegis')).toHaveLength(2)
  await page.clock.runFor(1200)
  await waitForReturn(page)
  // A reload discards what the app held in memory, so the name must come from storage.
  await page.reload()
  expect(await getUserName(page)).toBe('林晓雨')
})

test('a guest logs in with a password, which is sent as a hash, and can retry after a network error', async () => {
  const page = await openInBrowser(LOGIN_ROUTE)
  await page.getByText('账号密码登录').click()
  await getField(page, '手机号').fill('13800010001')
  // A password input has no textbox role, so `getField` cannot find it. The exact label avoids the
  // button 显示密码, which contains the same word.
  const passwordField = page.getByLabel('密码', { exact: true })
  await passwordField.fill('xiaoyu88')
  expect(await passwordField.getAttribute('type')).toBe('password')
  await page.getByLabel('显示密码').click()
  expect(await passwordField.getAttribute('type')).toBe('text')
  await acceptTerms(page)
  // Fails one request only, so the first Enter shows the network error and the second one logs in.
  e2e.server.setFaults([{ path: '/doMLogin', kind: 'fail', times: 1 }])
  await passwordField.press('Enter')
  await waitForToast(page, '网络不给力')
  await passwordField.press('Enter')
  await waitForReturn(page)
  // The last request is the successful retry. 32 hexadecimal digits cannot be the typed password,
  // which has eight characters.
  expect(requestsTo('/doMLogin').at(-1)!.form.password).toMatch(/^[0-9a-f]{32}$/)
})

test('a guest who goes back before the response to the login arrives is not logged in', async () => {
  const page = await openInBrowser(LOGIN_ROUTE)
  await getField(page, '手机号').fill('13800010001')
  await getField(page, '验证码').fill('123456')
  await acceptTerms(page)
  // The response comes 1.5 seconds after the request, which leaves time to go back first.
  e2e.server.setFaults([{ path: '/doMLoginOrRegis', kind: 'late', ms: 1500 }])
  await getLoginButton(page).click()
  // The covered page stays in the document, so the last back button is the one on top.
  await page.getByLabel('返回').last().click()
  await waitForReturn(page)
  await page.waitForTimeout(3000) // until the response has arrived and could have had an effect
  expect(page.url()).toContain('/pages/vdmr/publishNotice')
  expect(await getUserName(page)).toBeUndefined()
})

/** Opens a route in a new tab, which has no previous page to return to. */
async function openInNewTab(route: string) {
  const opener = await e2e.openWebPage('QV_Client/index.html#/pages/search/search')
  // Starts waiting before the tab is opened, since the event could otherwise be missed. The
  // address is just a fragment, so it resolves against the opener's URL and loads the same app on
  // another route.
  const newTab = opener.waitForEvent('popup')
  await opener.evaluate((url) => {
    window.open(url)
  }, `#${route}`)
  return newTab
}

test('the back button of a page that was opened from a link leads to the start page', async () => {
  const page = await openInNewTab('/pages/news/news?alias=toutiao&name=x')
  await page.locator('.news-list-item').first().waitFor()
  await openRoute(page, LOGIN_ROUTE)
  await getField(page, '手机号').waitFor()
  // The first step back closes the login. The second leaves the news page, which has nothing
  // before it in this tab, so the app has to go to the start page itself.
  for (const route of ['/pages/news/news', '/']) {
    await page.getByLabel('返回').last().click()
    await waitForReturn(page, route)
  }
})

test('after a login on a page that was opened from a link, a guest gets to the start page', async () => {
  const page = await openInNewTab(LOGIN_ROUTE)
  await getField(page, '手机号').fill('13800010002')
  await getField(page, '验证码').fill('123456')
  await page.getByText('《用户条款》').click()
  await waitForToast(page, '暂时无法查看') // this edition has no terms of use
  await acceptTerms(page)
  await getLoginButton(page).click()
  await waitForReturn(page, '/')
})

/** Returns the URL of another subdomain of the mock server, such as `activity`. */
const serverUrl = (page: Page, subdomain: string) =>
  new URL(page.url()).origin.replace(/\/\/[^:]+/, `//${subdomain}.localhost`)

test('in a WeChat mini program, a guest logs in with their phone number, also to the marketing site', async () => {
  const page = await openInBrowser('/pages/login/wxLogin', { userAgent: miniProgramUserAgent })
  await getField(page, '手机号').waitFor() // the form appears because the WeChat API is missing
  await page.goBack()
  // An init script takes effect from the next load on, hence the reload.
  await page.addInitScript({ content: miniProgramScript })
  await page.reload()
  await openRoute(page, webPageRoute(`${serverUrl(page, 'activity')}/fair?id=1`))

  const weChatLoginButton = page.getByRole('button', { name: '手机号快捷登录' })
  await weChatLoginButton.waitFor()
  await weChatLoginButton.click() // Playwright dismisses WeChat's request for the phone number
  expect(requestsTo('/mini/program/login')).toEqual([])

  await page.getByText('取消登录').click()
  await page.getByText('登录后才能打开这个页面').waitFor()
  await page.getByText('去登录').click()
  // Playwright dismisses dialogs as long as nobody listens for them. From here on, the request for
  // the phone number is accepted.
  page.on('dialog', (dialog) => dialog.accept())
  // Each fault strikes once, in turn: the first login fails with a toast, the second succeeds, and
  // then the ticket for the web page fails, which brings up 点击重试.
  e2e.server.setFaults([
    { path: '/loginOrRegisterForWx', kind: 'fail', times: 1 },
    { path: '/getTicketByToken', kind: 'fail', times: 1 },
  ])
  await weChatLoginButton.click()
  await waitForToast(page, '网络不给力')
  await weChatLoginButton.click()

  await page.getByText('点击重试').click()
  const frame = page.frameLocator('.web iframe')
  await frame.getByText('已登录的活动页面').waitFor()
  // The login parameters must be appended to the address without losing its own `id=1`.
  await frame.getByText(/\/fair\?id=1&wxId=\w+&appId=wx\w+$/).waitFor()
})

test('a guest sees a web page inside the app, or the reason why it cannot be opened', async () => {
  // An address with the scheme `javascript:` must be refused instead of being run.
  const page = await openInBrowser(webPageRoute('javascript:alert(1)'))
  await page.getByText('这个地址无法打开').waitFor()
  await page.goBack()
  await openRoute(page, webPageRoute(`${serverUrl(page, 'media')}/html/agreement.html`))
  await page.frameLocator('.web iframe').getByText('用户条款').waitFor()
  // This page opens for a guest without a ticket being requested.
  expect(requestsTo('/getTicketByToken')).toEqual([])

  // The first frame is the app itself, the second the embedded web page.
  const webPage = page.frames()[1]!
  await page.locator('.title-bar', { hasText: new URL(webPage.url()).host }).waitFor()
  // The web page can't replace the app, so users always see the title bar with the web page's host.
  await expect(
    webPage.evaluate(() => {
      top!.location.href = '/'
    }),
  ).rejects.toThrow('permission')

  // The web page can start downloads.
  const download = page.waitForEvent('download')
  await webPage.evaluate(() => {
    const link = document.createElement('a')
    // `Object.assign` returns the link, so it can be clicked at once. The data URL supplies the
    // file without a request.
    Object.assign(link, { href: 'data:text/plain,x', download: 'form.txt' }).click()
  })
  await download
})

test('a user who has already left a web page is not asked to log in for it', async () => {
  const page = await openInBrowser('/pages/search/search')
  await page.evaluate(() => {
    // Entries have the wrapped form that `getUserName` unpacks through `data`. They describe a
    // user whose tokens have both expired.
    const store = (key: string, data: object) =>
      localStorage.setItem(key, JSON.stringify({ type: 'object', data }))
    store('user', { id: '1' })
    store('tokenInfo', { wxId: '1', utoken: 'expired', urefreshToken: 'expired' })
  })
  await page.reload()
  // Delays the answer about the expired tokens until the user has gone back, so it arrives for a
  // page that is no longer open.
  e2e.server.setFaults([{ path: '/refreshToken', kind: 'late', ms: 1500 }])
  const rejection = page.waitForResponse(/refreshToken/)
  await openRoute(page, webPageRoute(`${serverUrl(page, 'activity')}/fair`))
  await page.getByLabel('返回').last().click()
  await rejection
  // Leaves the app a moment to react, since a check right after the response could miss a late
  // jump to the login.
  await page.waitForTimeout(200)
  expect(page.url()).toContain('/pages/search/search')
})
