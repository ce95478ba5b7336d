import type { Page, Request } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { membersOf } from '../../mock/server/data/members.ts'
import { useStage } from '../setup.ts'

declare const phone: Phone // in the browser

const stage = useStage()

const addressOf = (name: string) =>
  `MediaConvergenceVelmor-QV_Client#/pages/user-center/${name}?hideTopView=1&showstatusbar=0`

/** A page of the user centre in the phone of the reference news. */
const open = (name: string, user = '', site = 'pvtr') =>
  stage.phone(`?site=${site}&user=${user}&open=${encodeURIComponent(addressOf(name))}`)

/** Opens it anew, in a window of its own. */
const reopen = (page: Page, name: string) =>
  page.evaluate((address) => {
    phone.goHome()
    phone.open(address)
  }, addressOf(name))

const top = (page: Page) => page.locator('.screen').last()
const view = (page: Page) => top(page).frameLocator('iframe')
const topAddress = (page: Page) => top(page).locator('iframe').getAttribute('src')

/** The values that the host was last told by a method. */
const told = (page: Page, action: string) =>
  page.evaluate(
    (action) =>
      phone.calls
        .filter((call) => call.action === action)
        .map(({ parameters }) => Object.values(parameters)[0] as number),
    action,
  )

const [first, second, third] = accounts.map(({ name }) => name)

test('what is switched reaches the host and outlives the page', async () => {
  const page = await open('setting')
  const change = (name: string) => view(page).getByRole('switch', { name }).click()
  const states = () =>
    view(page)
      .getByRole('switch')
      .evaluateAll((all) => all.map((one) => (one as HTMLInputElement).checked))
  await expect.poll(states).toEqual([true, false, true, false])

  for (const name of ['推送设置', '小窗播放', '夜间模式']) await change(name)
  expect(await told(page, 'pushSwitch')).toEqual([0, 2])
  expect(await told(page, 'videoSmallWindow')).toEqual([2])
  expect(await told(page, 'darkMode')).toEqual([1])
  await view(page).getByText('36.8M').click()
  await view(page).getByText('清理完成').waitFor()
  await view(page).getByText('0.0M').waitFor()

  await reopen(page, 'setting')
  await expect.poll(states).toEqual([false, false, false, true])
})

test('a text size applies when the finger lets go, and the smallest one is a choice, too', async () => {
  const page = await open('fonSize-setup')
  const slider = view(page).getByRole('slider')
  const preview = view(page).getByText('看本地新闻')
  const size = () => preview.evaluate((text) => getComputedStyle(text).fontSize)
  await expect.poll(size).toBe('16px')

  await slider.click({ trial: true }) // a page that has just come takes no tap yet
  const { x, y, width, height } = (await slider.boundingBox())!
  await page.mouse.move(x + 12 + (width - 24) / 3, y + height / 2)
  await page.mouse.down()
  await page.mouse.move(x + width, y + height / 2, { steps: 5 })
  expect(await size()).toBe('16px')
  await page.mouse.up()
  await expect.poll(size).toBe('20px')
  for (let taps = 0; taps < 2; taps++) await view(page).getByRole('button', { name: '小' }).click()
  expect(await told(page, 'setFontSize')).toEqual([4, 1, 1])

  await reopen(page, 'fonSize-setup')
  await expect.poll(size).toBe('14px')
  expect(await slider.inputValue()).toBe('0')
})

test('a browser keeps the choices, and says what needs the app', async () => {
  const page = await stage.web('QV_Client/index.html#/pages/user-center/setting')
  const push = page.getByRole('switch', { name: '推送设置' })
  for (const row of [push, page.getByText('清理缓存'), page.getByText('个人信息下载')]) {
    await row.click()
    await page.locator('.toast', { hasText: '请在客户端内使用此功能' }).waitFor()
    await page.locator('.toast').evaluate((toast) => toast.remove())
  }
  expect(await push.isChecked()).toBe(false)
  await page.getByRole('switch', { name: '小窗播放' }).click()
  await page.reload()
  expect(await page.getByRole('switch', { name: '小窗播放' }).isChecked()).toBe(false)
})

test('the centre belongs to whoever is logged in', async () => {
  const page = await open('fenora')
  const points = view(page).getByText(/^积分\s*\d+\s*分$/)
  const badge = view(page).getByAltText('译员')
  await view(page).getByText('登录后查看积分').waitFor()
  expect(await view(page).getByText('译员中心').count()).toBe(0)

  await page.evaluate((name) => phone.logIn(name), second)
  await badge.waitFor()
  const before = await points.innerText()

  // What was asked about the former reader is answered after what was asked about the next one.
  const isAboutFormer = (request: Request) =>
    request.url().endsWith('/interpreterOrNot') && request.postData()!.includes(accounts[1]!.phone)
  let release = () => {}
  const held = new Promise<void>((go) => {
    release = go
  })
  await page.route('**/interpreterOrNot', async (route) => {
    if (isAboutFormer(route.request())) await held
    await route.continue()
  })
  await view(page).getByText('译员认证').click()
  await page.evaluate((name) => phone.logIn(name), third)
  await view(page).getByText(third!).waitFor()
  await expect.poll(() => points.innerText()).not.toBe(before)
  const late = page.waitForResponse((response) => isAboutFormer(response.request()))
  release()
  await (await late).finished()
  await view(page).getByText('译员认证').click()
  await view(page).getByText('您的译员信息还在审核中').waitFor()
  expect(await badge.count()).toBe(0)
  await view(page).getByRole('button', { name: '确定' }).click()

  await page.evaluate((name) => phone.logIn(name), second)
  await badge.waitFor()
  await view(page).getByText('我的任务').click()
  await expect.poll(() => topAddress(page)).toContain('/myTasks/myTasks?')
})

test('points and translators ask for a phone that is missing', async () => {
  const site = editions.find(({ host }) => host === 'pvtr-second')!
  const reader = membersOf(site).find(({ username }) => username === first)!
  reader.phone = ''
  const page = await open('fenora', first, site.host)
  await view(page).getByText('译员认证').click()
  await view(page).getByText('快去绑定手机号吧').waitFor()
  await view(page).getByRole('button', { name: '确定' }).click()
  await view(page).getByText('积分明细').click()
  await expect.poll(() => topAddress(page)).toContain('/pages/user-center/bind-phone')
})
