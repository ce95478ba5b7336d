import type { Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { weChatAgent, weChatScript } from '../../mock/weChat.ts'
import { useStage } from '../setup.ts'

const stage = useStage()

const LOGIN = '/pages/login/login'
const web = (address: string) => `/pages/web/web?url=${encodeURIComponent(address)}`

const callsOf = (path: string) => stage.centre.calls.filter((call) => call.path.endsWith(path))

beforeEach(() => {
  stage.centre.calls.splice(0)
})

/** Opens a route on top of the page that is shown. */
const go = (page: Page, route: string) =>
  page.evaluate((route) => {
    location.hash = `#${route}`
  }, route)

/** An edition with terms of its own, on a first page and the one asked for. */
async function open(route: string, options = {}) {
  const page = await stage.web('QV_Client/index.html', options)
  await page.goto(
    page.url().replace('medran', 'vandemir').replace(/#.*|$/, '#/pages/vdmr/publishNotice'),
  )
  await page.locator('.page').waitFor()
  await go(page, route)
  return page
}

const tell = (page: Page, text: string) => page.locator('.toast', { hasText: text }).waitFor()
const submit = (page: Page) => page.getByRole('button', { name: '登录', exact: true })
const field = (page: Page, name: string) => page.getByRole('textbox', { name })
const agree = (page: Page) => page.getByText('登录即代表同意').click()

const readerOf = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem('user') ?? '{}').data?.username)

/** The login is gone, and the page under it is there again. */
async function isBack(page: Page, route = '/pages/vdmr/publishNotice') {
  await expect.poll(() => page.url()).toContain(`#${route}`)
  await expect.poll(() => page.locator('.page').count()).toBe(1)
}

test('a reader logs in with a code, comes back to the page and stays logged in', async () => {
  const page = await open(LOGIN)
  await page.clock.install()
  await page.getByText('发送验证码').click()
  await tell(page, '请输入正确的手机号')
  await field(page, '手机号').fill('+86 138-0001-0001')
  await page.getByText('发送验证码').dblclick()
  await tell(page, '发送成功')
  expect(callsOf('/sendAuthCode').map(({ form }) => form.phone)).toEqual(['13800010001'])
  await page.clock.runFor(20_000)
  await page.getByText('重新发送（40s）').waitFor()
  await page.clock.fastForward(41_000) // as after a while in the background
  await page.getByText('发送验证码').waitFor()

  await field(page, '验证码').fill('654321')
  await submit(page).click()
  await tell(page, '请阅读并勾选隐私协议和用户条款')
  expect(callsOf('/doMLoginOrRegis')).toEqual([])
  await agree(page)
  await submit(page).click()
  await tell(page, '验证码错误')

  await field(page, '验证码').fill('123456')
  for (let taps = 0; taps < 3; taps++) await submit(page).click()
  await tell(page, '登录成功')
  await submit(page).click()
  expect(callsOf('/doMLoginOrRegis')).toHaveLength(2)
  await page.clock.runFor(1200)
  await isBack(page)
  await page.reload()
  expect(await readerOf(page)).toBe('林晓雨')
})

test('a password leaves as its digest, and a failing network says so', async () => {
  const page = await open(LOGIN)
  await page.getByText('账号密码登录').click()
  await field(page, '手机号').fill('13800010001')
  const password = page.getByLabel('密码', { exact: true })
  await password.fill('xiaoyu88')
  expect(await password.getAttribute('type')).toBe('password')
  await page.getByLabel('显示密码').click()
  expect(await password.getAttribute('type')).toBe('text')
  await agree(page)
  stage.centre.trouble([{ path: '/doMLogin', kind: 'fail', times: 1 }])
  await password.press('Enter')
  await tell(page, '网络不给力')
  await password.press('Enter')
  await isBack(page)
  expect(callsOf('/doMLogin').at(-1)!.form.password).toMatch(/^[0-9a-f]{32}$/)
})

test('who leaves during a login stays where they went, and nobody is logged in', async () => {
  const page = await open(LOGIN)
  await field(page, '手机号').fill('13800010001')
  await field(page, '验证码').fill('123456')
  await agree(page)
  stage.centre.trouble([{ path: '/doMLoginOrRegis', kind: 'late', ms: 1500 }])
  await submit(page).click()
  await page.getByLabel('返回').last().click()
  await isBack(page)
  await page.waitForTimeout(3000) // the answer, and the time after which the page would go back
  expect(page.url()).toContain('/pages/vdmr/publishNotice')
  expect(await readerOf(page)).toBeUndefined()
})

/** A link that opens in a tab of its own. */
async function openTab(route: string) {
  const opener = await stage.web('QV_Client/index.html#/pages/search/search')
  const tab = opener.waitForEvent('popup')
  await opener.evaluate((route) => {
    window.open(`#${route}`)
  }, route)
  return tab
}

test('a shared page leads back to the start page, whatever was opened from it', async () => {
  const page = await openTab('/pages/news/news?alias=toutiao&name=x')
  await page.locator('.news-list-item').first().waitFor()
  await go(page, LOGIN)
  await field(page, '手机号').waitFor()
  for (const route of ['/pages/news/news', '/']) {
    await page.getByLabel('返回').last().click()
    await isBack(page, route)
  }
})

test('a login that was opened by its address leads to the start page', async () => {
  const page = await openTab(LOGIN)
  await field(page, '手机号').fill('13800010002')
  await field(page, '验证码').fill('123456')
  await page.getByText('《用户条款》').click()
  await tell(page, '暂时无法查看') // this edition has none
  await agree(page)
  await submit(page).click()
  await isBack(page, '/')
})

const siteOf = (page: Page, name: string) =>
  new URL(page.url()).origin.replace(/\/\/[^:]+/, `//${name}.localhost`)

test('a mini program logs in by WeChat, and the marketing site knows the reader', async () => {
  const page = await open('/pages/login/wxLogin', { userAgent: weChatAgent })
  await field(page, '手机号').waitFor() // as long as WeChat lends nothing
  await page.goBack()
  await page.addInitScript({ content: weChatScript })
  await page.reload()
  await go(page, web(`${siteOf(page, 'activity')}/fair?id=1`))

  const button = page.getByRole('button', { name: '手机号快捷登录' })
  await button.waitFor()
  await button.click() // playwright declines
  expect(callsOf('/mini/program/login')).toEqual([])

  await page.getByText('取消登录').click()
  await page.getByText('登录后才能打开这个页面').waitFor()
  await page.getByText('去登录').click()
  page.on('dialog', (dialog) => dialog.accept())
  stage.centre.trouble([
    { path: '/loginOrRegisterForWx', kind: 'fail', times: 1 },
    { path: '/getTicketByToken', kind: 'fail', times: 1 },
  ])
  await button.click()
  await tell(page, '网络不给力')
  await button.click()

  await page.getByText('点击重试').click()
  const frame = page.frameLocator('.web iframe')
  await frame.getByText('已登录的活动页面').waitFor()
  await frame.getByText(/\/fair\?id=1&wxId=\w+&appId=wx\w+$/).waitFor()
})

test('a web page is shown, or why it is not', async () => {
  const page = await open(web('javascript:alert(1)'))
  await page.getByText('这个地址无法打开').waitFor()
  await page.goBack()
  await go(page, web(`${siteOf(page, 'media')}/html/agreement.html`))
  await page.frameLocator('.web iframe').getByText('用户条款').waitFor()
  expect(callsOf('/getTicketByToken')).toEqual([])

  const [, site] = page.frames()
  await page.locator('.title-bar', { hasText: new URL(site!.url()).host }).waitFor()
  // What is named in the bar can't take the bar's place.
  await expect(
    site!.evaluate(() => {
      top!.location.href = '/'
    }),
  ).rejects.toThrow('permission')

  // All else works as in a window of its own.
  const file = page.waitForEvent('download')
  await site!.evaluate(() => {
    const link = document.createElement('a')
    Object.assign(link, { href: 'data:text/plain,x', download: 'form.txt' }).click()
  })
  await file
})

test('who has left a web page is not asked to log in for it', async () => {
  const page = await open('/pages/search/search')
  await page.evaluate(() => {
    const keep = (key: string, data: object) =>
      localStorage.setItem(key, JSON.stringify({ type: 'object', data }))
    keep('user', { id: '1' })
    keep('tokenInfo', { wxId: '1', utoken: 'over', urefreshToken: 'over' })
  })
  await page.reload()
  stage.centre.trouble([{ path: '/refreshToken', kind: 'late', ms: 1500 }])
  const refusal = page.waitForResponse(/refreshToken/)
  await go(page, web(`${siteOf(page, 'activity')}/fair`))
  await page.getByLabel('返回').last().click()
  await refusal
  await page.waitForTimeout(200)
  expect(page.url()).toContain('/pages/search/search')
})
