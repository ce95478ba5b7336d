/*
 * Checks the settings and user centre pages against the host app. The mock phone records the calls
 * that the pages make, and the tests compare those values with what the pages show, also after
 * they are reopened. One test uses a plain browser instead, where features of the host app are
 * refused. The tests about the user centre change the account or its data and watch the page
 * follow, including when a response about an earlier user comes late.
 */
import type { Page, Request } from 'playwright-core'
import { expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import { editions } from '../../mock/editions.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { usersOf } from '../../mock/server/data/users.ts'
import { useE2e } from '../setup.ts'
import { linkTo, topWindow } from './pages.ts'

declare const phone: Phone // a global variable in the browser

const e2e = useE2e()

/**
 * The page is opened by a link without the app's top view and status bar. Its parameters are
 * encoded by the callers that put it into an address, while `reopen` passes it on directly.
 */
const linkToPage = (pageName: string) =>
  linkTo(`/pages/user-center/${pageName}?hideTopView=1&showstatusbar=0`)

/** Opens a page of the user centre in the mock phone. */
const openInPhone = (pageName: string, userName = '', site = 'pvtr') =>
  e2e.openPhone(`?site=${site}&user=${userName}&open=${encodeURIComponent(linkToPage(pageName))}`)

/** Closes all windows and opens the page in a new one. */
const reopen = (page: Page, pageName: string) =>
  page.evaluate((link) => {
    phone.goHome()
    phone.open(link)
  }, linkToPage(pageName))

/**
 * Reads the address with which the phone opened the top window. The attribute doesn't follow
 * navigation inside the frame, so it shows that a new window was opened for a route.
 */
const getTopWindowUrl = (page: Page) =>
  page.locator('.screen').last().locator('iframe').getAttribute('src')

/** Returns the first parameter of each call to a method of the host app, such as `darkMode`. */
const getSentValues = (page: Page, action: string) =>
  page.evaluate(
    (methodName) =>
      phone.calls
        .filter((call) => call.action === methodName)
        .map(({ parameters }) => Object.values(parameters)[0] as number),
    action,
  )

/**
 * These names may be `undefined` for TypeScript, hence the `!` where a string is needed.
 */
const [firstUser, secondUser, thirdUser] = accounts.map(({ name }) => name)

test('changed settings are sent to the host app, and are still there when the page opens again', async () => {
  const page = await openInPhone('setting')
  // Reads the states in the order of the switches on the page. Between the two lists below the
  // first, third and fourth differ, for the three taps; the second is untouched.
  const getSwitchStates = () =>
    topWindow(page)
      .getByRole('switch')
      .evaluateAll((switches) => switches.map((input) => (input as HTMLInputElement).checked))
  await expect.poll(getSwitchStates).toEqual([true, false, true, false])

  for (const name of ['推送设置', '小窗播放', '夜间模式']) {
    await topWindow(page).getByRole('switch', { name }).click()
  }
  // One tap, but two values: the list has all `pushSwitch` calls since the phone was opened, and
  // one of them doesn't come from the tap.
  expect(await getSentValues(page, 'pushSwitch')).toEqual([0, 2])
  expect(await getSentValues(page, 'videoSmallWindow')).toEqual([2])
  expect(await getSentValues(page, 'darkMode')).toEqual([1])
  await topWindow(page).getByText('36.8M').click()
  await topWindow(page).getByText('清理完成').waitFor()
  await topWindow(page).getByText('0.0M').waitFor()

  // A new window starts without the old page's memory, so the states it shows must have been kept
  // elsewhere.
  await reopen(page, 'setting')
  await expect.poll(getSwitchStates).toEqual([false, false, false, true])
})

test('the text size changes when the user releases the slider, and a button reduces it to the smallest size', async () => {
  const page = await openInPhone('fonSize-setup')
  const slider = topWindow(page).getByRole('slider')
  const preview = topWindow(page).getByText('看本地新闻')
  // Measures the size that the browser applies to the preview, not the slider's value.
  const getFontSize = () => preview.evaluate((element) => getComputedStyle(element).fontSize)
  await expect.poll(getFontSize).toBe('16px')

  await slider.click({ trial: true }) // waits until the page accepts taps
  // The box is measured from the corner of the whole page even for an element inside a frame, and
  // the mouse uses the same coordinates.
  const { x, y, width, height } = (await slider.boundingBox())!
  // Presses at a third of the track, leaving 12 pixels at both ends. A slider 324 pixels wide
  // would be pressed 112 pixels from its left edge: 12 + 300 / 3.
  await page.mouse.move(x + 12 + (width - 24) / 3, y + height / 2)
  await page.mouse.down()
  await page.mouse.move(x + width, y + height / 2, { steps: 5 })
  // While the button is held the preview must keep its size; the new size applies on release.
  expect(await getFontSize()).toBe('16px')
  await page.mouse.up()
  await expect.poll(getFontSize).toBe('20px')
  for (let taps = 0; taps < 2; taps++) {
    await topWindow(page).getByRole('button', { name: '小' }).click()
  }
  // The release sent 4 and the two taps sent 1 each. The first tap already goes to the smallest
  // size, and the second repeats it without going lower.
  expect(await getSentValues(page, 'setFontSize')).toEqual([4, 1, 1])

  await reopen(page, 'fonSize-setup')
  await expect.poll(getFontSize).toBe('14px')
  // The locator is looked up anew, so it finds the slider in the reopened window. `0` is its
  // lowest position, matching the 14 pixels.
  expect(await slider.inputValue()).toBe('0')
})

test('in a browser, a guest can change some settings, and is told which ones need the host app', async () => {
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/user-center/setting')
  const pushSwitch = page.getByRole('switch', { name: '推送设置' })
  for (const row of [pushSwitch, page.getByText('清理缓存'), page.getByText('个人信息下载')]) {
    await row.click()
    await page.locator('.toast', { hasText: '请在客户端内使用此功能' }).waitFor()
    // Removes the message at once, or the next round could find the old one and pass without its
    // own.
    await page.locator('.toast').evaluate((toast) => toast.remove())
  }
  // The refused tap must not leave the switch on.
  expect(await pushSwitch.isChecked()).toBe(false)
  await page.getByRole('switch', { name: '小窗播放' }).click()
  // This setting works without the host app, so the change has to outlast a reload.
  await page.reload()
  expect(await page.getByRole('switch', { name: '小窗播放' }).isChecked()).toBe(false)
})

test('the user centre always shows the points and translator badge of the current user', async () => {
  const page = await openInPhone('fenora')
  // The pattern needs a number between the words, so it doesn't match the text shown before a
  // login.
  const points = topWindow(page).getByText(/^积分\s*\d+\s*分$/)
  const badge = topWindow(page).getByAltText('译员')
  await topWindow(page).getByText('登录后查看积分').waitFor()
  expect(await topWindow(page).getByText('译员中心').count()).toBe(0)

  // The login happens while the page is open, and the badge must appear without a reload.
  await page.evaluate((name) => phone.logIn(name), secondUser)
  await badge.waitFor()
  const pointsBefore = await points.innerText()

  // The response about the second user arrives only after the response about the third user.
  const isAboutSecondUser = (request: Request) =>
    request.url().endsWith('/interpreterOrNot') && request.postData()!.includes(accounts[1]!.phone)
  // Does nothing until the promise is created. Its callback runs at once, so the real function is
  // in place before a request can wait for it.
  let releaseRequest = () => {}
  const release = new Promise<void>((resolve) => {
    releaseRequest = resolve
  })
  // Holds back requests about the second user alone. Those about the third go through at once and
  // are answered first.
  await page.route('**/interpreterOrNot', async (route) => {
    if (isAboutSecondUser(route.request())) await release
    await route.continue()
  })
  // The second user is still logged in here, so this tap asks about them, and the request stays on
  // hold while the account changes.
  await topWindow(page).getByText('译员认证').click()
  await page.evaluate((name) => phone.logIn(name), thirdUser)
  await topWindow(page).getByText(thirdUser!).waitFor()
  await expect.poll(() => points.innerText()).not.toBe(pointsBefore)
  // The wait must begin before the request is released, or a quick response could be missed.
  const lateResponse = page.waitForResponse((response) => isAboutSecondUser(response.request()))
  releaseRequest()
  await (await lateResponse).finished()
  // Asks again after the late answer has come in. The page must give the third user's status, and
  // the badge of the second must not return.
  await topWindow(page).getByText('译员认证').click()
  await topWindow(page).getByText('您的译员信息还在审核中').waitFor()
  expect(await badge.count()).toBe(0)
  await topWindow(page).getByRole('button', { name: '确定' }).click()

  await page.evaluate((name) => phone.logIn(name), secondUser)
  await badge.waitFor()
  await topWindow(page).getByText('我的任务').click()
  await expect.poll(() => getTopWindowUrl(page)).toContain('/myTasks/myTasks?')
})

test('a user without a phone number is asked for one before they see points or apply as a translator', async () => {
  const site = editions.find(({ subdomain }) => subdomain === 'pvtr-second')!
  const user = usersOf(site).find(({ username }) => username === firstUser)!
  // The number is removed before the page opens, so that it is missing from the first load. The
  // change stays in the mock data of this edition; the other phone tests here use `pvtr`.
  user.phone = ''
  const page = await openInPhone('fenora', firstUser, site.subdomain)
  await topWindow(page).getByText('译员认证').click()
  await topWindow(page).getByText('快去绑定手机号吧').waitFor()
  await topWindow(page).getByRole('button', { name: '确定' }).click()
  await topWindow(page).getByText('积分明细').click()
  // Points need a phone number too, so the tap leads to the page for adding one instead of the
  // details.
  await expect.poll(() => getTopWindowUrl(page)).toContain('/pages/user-center/bind-phone')
})
