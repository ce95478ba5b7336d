/*
 * Covers pages that work together with something outside the app: mini programs, web services,
 * payment and live stream bookings. Some tests run in the mock phone, where the host app knows the
 * user; others run in a browser, where a login ticket or a simulated WeChat takes its place. The
 * server's recorded requests show for whom bookings were loaded, so they are emptied before each
 * test. Several tests replay the same action under two conditions, such as a refused and an
 * accepted dialog, and depend on that order.
 */
import type { Page } from 'playwright-core'
import { beforeEach, expect, test } from 'vitest'
import { accounts } from '../../mock/accounts.ts'
import type { Phone } from '../../mock/phone/main.ts'
import { settings } from '../../mock/settings.ts'
import { miniProgramUserAgent, miniProgramScript } from '../../mock/weChat.ts'
import { findTopWindow, useE2e } from '../setup.ts'
import { linkTo, openRoute, topWindow } from './pages.ts'

const e2e = useE2e()

/**
 * The cast tells TypeScript that both entries exist; nothing checks this at run time, so the mock
 * needs at least two accounts.
 */
const [user, otherUser] = accounts as [(typeof accounts)[0], (typeof accounts)[0]]

beforeEach(() => {
  // Empties the array in place. Assigning a new one would leave earlier holders of the array with
  // the old entries.
  e2e.server.requests.splice(0)
})

async function openInPhone(route: string) {
  const page = await e2e.openPhone(`?site=medran&open=${encodeURIComponent(linkTo(route))}`)
  return { page, app: topWindow(page) }
}

test('a user opens a mini program, and the host app gets its name, id and path', async () => {
  const { page, app } = await openInPhone('/pages/service/miniprogram')
  await app.getByRole('button', { name: '地铁线路图' }).click()
  const programScreen = page.locator('.screen:last-child')
  // The mock's program screen prints what it received as JSON, so the fields are matched in that
  // form, quotes included.
  for (const field of [
    '"name": "地铁线路图"',
    '"miniAppId": "mini1004"',
    '"path": "pages/index/index"',
  ]) {
    await programScreen.getByText(field).waitFor()
  }
})

test('in a browser, a guest retries the list of services and opens one that is a web page', async () => {
  e2e.server.setFaults([{ path: '/serviceapi/', kind: 'fail', times: 1 }])
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/service/service')
  await page.getByText('点击重试').click()
  await page.getByRole('button', { name: '汽车客运购票' }).click()
  await page.frameLocator('.web iframe').getByText('这项服务在网页上办理').waitFor()
})

/** Hides the page and shows it again, as if the user had switched to another app for a moment. */
const switchAppBriefly = (page: Page) =>
  page.evaluate(() => {
    // The property on `document` hides the browser's own getter. It must be configurable, or the
    // second round couldn't redefine it. The page ends up visible, with one event for each change.
    for (const value of [true, false]) {
      Object.defineProperty(document, 'hidden', { value, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
  })

test('a user pays for an order in another mini program, and is then asked whether the payment is complete', async () => {
  // These values break if they are encoded or decoded once too often: a second decoding would fail
  // on the bare `%` in `100%`, and an unencoded `&from=pay` would become a parameter of its own.
  const order = { orderId: '100%', returnUrl: 'https://www.velmor.example/paid?id=1&from=pay' }
  const params = encodeURIComponent(JSON.stringify(order))
  const page = await e2e.openWebPage('QV_Client/index.html#/pages/search/search', {
    userAgent: miniProgramUserAgent,
  })
  // An init script runs only in documents loaded after it is added. The page is already open, so
  // it has to be reloaded to get the simulated WeChat.
  await page.addInitScript({ content: miniProgramScript })
  await page.reload()
  const openPaymentPage = () => openRoute(page, `/pages/zeb_home/pay/index?params=${params}`)
  await openPaymentPage()

  const confirmation = page.getByText('是否支付完成？')
  const buyButton = page.getByRole('button', { name: '去购买' })
  // WeChat asks in a dialog whether the other mini program may be opened.
  let dialogText = ''
  let acceptsDialogs = false
  // Once a page has a dialog listener, Playwright leaves the dialog open until the listener
  // answers it, and the page waits meanwhile. The variables are read when a dialog appears, so
  // setting `acceptsDialogs` later changes the next answer.
  page.on('dialog', (dialog) => {
    dialogText = dialog.message()
    return acceptsDialogs ? dialog.accept() : dialog.dismiss()
  })
  await buyButton.click()
  // Coming back to the app must not bring up the question if the user refused to open the other
  // program.
  await switchAppBriefly(page)
  // Something that should not appear can't be waited for, so the test allows it half a second.
  await page.waitForTimeout(500)
  expect(await confirmation.count()).toBe(0)

  acceptsDialogs = true
  await buyButton.click()
  await confirmation.waitFor()
  // The first line of the dialog is skipped; the id, version and path of the program follow, one
  // on each line.
  const [, programId, version, path] = dialogText.split('\n')
  expect([programId, version]).toEqual([settings.VITE_PAY_PROGRAM, 'trial'])
  // The path has no host, so `URL` needs a made-up base. Reading the parameter decodes it once,
  // which must give valid JSON.
  const receivedParams = new URL(path!, 'https://program').searchParams.get('params')!
  // The order arrives unchanged apart from the code of the edition, which the app adds.
  expect(JSON.parse(receivedParams)).toEqual({ ...order, lesseeCode: 'vandemir' })

  await page.getByRole('button', { name: '取消' }).click()
  await expect.poll(() => page.url()).toContain('/pages/search/search')
  // Cancelling has led back to the search page, so the payment page must be opened again before
  // the other answer can be tried.
  await openPaymentPage()
  await buyButton.click()
  await page.getByRole('button', { name: '确认' }).click()
  await expect
    .poll(() => page.url())
    .toContain(`/pages/web/web?url=${encodeURIComponent(order.returnUrl)}`)
})

const BOOKINGS_ROUTE = '/pages/user-center/live-appointment'

/** Returns the ids of the users whose booked live streams the pages have requested. */
const getRequestedUserIds = () =>
  e2e.server.requests.flatMap(({ path, json }) =>
    path.endsWith('/getUserBookingLive') ? String(json.userId) : [],
  )

test('in the host app, users see the live streams that they have booked themselves', async () => {
  const { page, app } = await openInPhone(
    `${BOOKINGS_ROUTE}?userId=${user.id}&ticket=ticket-${user.id}`,
  )
  const liveStreams = app.locator('.planned-live time')

  await app.getByRole('button', { name: '去登录' }).click()
  // The link names a user and carries a ticket, but inside the host app neither may load bookings
  // before the user has logged in there.
  expect(getRequestedUserIds()).toEqual([])
  // The name is looked for in the phone's own screens, not in the app's window: the host app
  // handles the login.
  await page.locator('.screen').getByText(user.name).click()
  await liveStreams.nth(1).waitFor()
  // Waiting for the second entry first makes sure that the list is there to be counted.
  const countBefore = await liveStreams.count()
  await app.getByRole('tab', { name: '已开始' }).click()
  await app.getByText('回放').first().waitFor()

  // Switches the account while the bookings stay open, so the page has to notice the change
  // itself.
  await page.evaluate(
    (name) => (window as unknown as { phone: Phone }).phone.logIn(name),
    otherUser.name,
  )
  await app.getByRole('tab', { name: '未开始' }).click()
  await expect.poll(() => new Set(getRequestedUserIds())).toEqual(new Set([user.id, otherUser.id]))
  // Relies on mock data in which the second user has fewer planned streams than the first.
  await expect.poll(() => liveStreams.count()).toBeLessThan(countBefore)
  expect(e2e.server.requests.filter(({ path }) => path.includes('loginExchange'))).toEqual([])
})

test('after a user cancels or repeats a booking in a live room, the list of bookings is up to date', async () => {
  // `URLSearchParams` encodes the values itself, so the link is passed as it is.
  const query = {
    site: 'medran',
    user: user.name,
    open: linkTo(BOOKINGS_ROUTE),
  }
  const page = await e2e.openPhone(`?${new URLSearchParams(query)}`, { locale: 'zh-CN' })
  // Unlike `room` below, this stays tied to the bookings even while the live room lies above them.
  // `room` is defined before the room opens and finds whichever window is on top when it is used.
  const bookingsWindow = await findTopWindow(page)
  const liveStreams = bookingsWindow.locator('.planned-live button')
  const title = (await liveStreams.first().textContent())!.trim()
  const room = topWindow(page)
  /** Taps the booking button, waits for its new text and closes the room. */
  const toggleBooking = async (oldText: string, newText: string) => {
    await room.getByRole('button', { name: oldText }).click()
    await room.getByRole('button', { name: newText }).waitFor()
    await room.getByRole('button', { name: '返回' }).click()
  }

  await liveStreams.first().click()
  await room.getByRole('button', { name: '预约成功' }).waitFor()
  // The address is kept while the room is open, because the cancelled booking disappears from the
  // list and can't be tapped any more.
  const roomWindow = await findTopWindow(page)
  const roomUrl = roomWindow.url()
  await toggleBooking('预约成功', '预约直播')
  // The list must drop the entry without being opened again, and below it must regain it in the
  // same way.
  await liveStreams.getByText(title).waitFor({ state: 'detached' })

  await page.evaluate((url) => (window as unknown as { phone: Phone }).phone.open(url), roomUrl)
  await toggleBooking('预约直播', '预约成功')
  await liveStreams.getByText(title).waitFor()
})

test('in a browser, a link with a login ticket shows the bookings of the user to whom the ticket belongs', async () => {
  const page = await e2e.openWebPage(`QV_Client/index.html#${BOOKINGS_ROUTE}?userId=${user.id}`)
  // Outside the host app a user id without a ticket isn't enough: the page reports the link as
  // invalid and requests nothing.
  await page.getByText('链接已失效').waitFor()
  expect(getRequestedUserIds()).toEqual([])

  e2e.server.setFaults([{ path: '/loginExchangeDH', kind: 'fail', times: 1 }])
  // The id and the ticket belong to different users on purpose. Only the ticket's owner may appear
  // in the requests.
  await openRoute(page, `${BOOKINGS_ROUTE}?userId=${user.id}&ticket=ticket-${otherUser.id}`)
  await page.getByText('点击重试').click()
  await page.getByRole('tab', { name: '已开始' }).click()
  // Waits for a second request, so that the set below covers more than the first load.
  await expect.poll(() => getRequestedUserIds().length).toBeGreaterThan(1)
  expect(new Set(getRequestedUserIds())).toEqual(new Set([otherUser.id]))
})
