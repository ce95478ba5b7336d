/*
 * Opens rooms in every way a viewer can arrive, by browser, phone, shared link, preview or WeChat,
 * and checks what the room shows and which requests it sends. Two helpers build the same room
 * path, one for a plain web page and one wrapped in a link for the phone page, whose frame then
 * holds the room. Tests set faults or change a desk, wait for the room to react and often compare
 * the request log with an earlier count. Where a desk sends something to an open room, the test
 * first waits for the client to connect.
 */
import type { BrowserContextOptions } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { settings } from '../../mock/settings.ts'
import { useE2e } from '../setup.ts'
import {
  DEFAULT_ROOM,
  ENDED_ROOM,
  EXTERNAL_ROOM,
  LOCKED_ROOM,
  PORTRAIT_ROOM,
  RECORDED_VIDEO_ROOM,
  UNPUBLISHED_ROOM,
  UPCOMING_PORTRAIT_ROOM,
} from './rooms.ts'

const e2e = useE2e()

const roomPath = (liveId: number, query = '') =>
  `LIVE/index.html#/pages/index/index?liveId=${liveId}${query}`
/**
 * The options are spread last, so a test can replace the locale as well as add to it.
 */
const openInBrowser = (liveId: number, query = '', options?: BrowserContextOptions) =>
  e2e.openWebPage(roomPath(liveId, query), { locale: 'zh-CN', ...options })

/** Opens a room on the phone of a logged-in user. */
async function openInPhone(liveId: number, query = '') {
  const user = encodeURIComponent('林晓雨')
  // Without the encoding, a query such as &siteId=... would end the open parameter and be read as
  // a parameter of the phone page.
  const link = encodeURIComponent(`MediaConvergenceVelmor-${roomPath(liveId, query)}`)
  const phone = await e2e.openPhone(`?user=${user}&open=${link}`, { locale: 'zh-CN' })
  return { phone, room: phone.frameLocator('.screen iframe') }
}

/**
 * Matches any part of the path, so a short fragment may also catch requests to longer paths.
 */
const requestsTo = (path: string) =>
  e2e.server.requests.filter((request) => request.path.includes(path))

/** Returns the ids of all red packets that viewers have tried to open. */
const getClaimedPackets = () =>
  requestsTo('/liveRedpack/receive').map(({ json, form }) => ({ ...json, ...form }).batchNo)

test.each(['/live.json', '/liveConfig.json'])(
  'if %s fails to load, a viewer can retry and is not told that the live stream does not exist',
  async (path) => {
    e2e.server.setFaults([{ path, kind: 'fail' }])
    const page = await openInBrowser(DEFAULT_ROOM)
    await page.getByText('加载失败，请稍后重试').waitFor()
    expect(await page.getByText('直播不存在').count()).toBe(0)
    // The faults must be gone before the tap on retry, or the second attempt would fail like the
    // first.
    e2e.server.setFaults([])
    await page.getByText('点击重试').click()
    await page.getByText('聊天', { exact: true }).waitFor()
  },
)

test.each([
  ['the button for a reminder', UPCOMING_PORTRAIT_ROOM, '/getBookingStatus', '.booking-button'],
  ['the number of viewers', DEFAULT_ROOM, '/getNewLiveVisitsCount', '.wide-picture-count'],
  ['the button for activities', DEFAULT_ROOM, '/activity.json', '[aria-label=活动]'],
  ['the pinned comment', DEFAULT_ROOM, '/topComment.json', '.pinned-bar'],
])('after a gap in the network, %s appears by itself', async (_, liveId, path, selector) => {
  e2e.liveRooms.setSocketFault('refuse') // otherwise the room may get the data over the web socket
  // Only the first request is lost, so the element can appear only if the room asks again without
  // help from the viewer.
  e2e.server.setFaults([{ path, kind: 'lost', times: 1 }])
  const { room } = await openInPhone(liveId)
  // Waits for the element to be in the page, not to be visible, since it may be covered or hidden
  // at this size.
  await room.locator(selector).waitFor({ state: 'attached' })
})

test('the room opens even if the global settings, the site data, the menu and the time of the server do not load', async () => {
  e2e.server.setFaults([
    { path: '/globalConfig.json', kind: 'silent' },
    { path: '/site.sitejson', kind: 'silent' },
    { path: '/customMenu.json', kind: 'fail', times: 1 },
    { path: '/getTime', kind: 'silent' },
  ])
  const page = await openInBrowser(DEFAULT_ROOM)
  await page.locator('.live-picture').waitFor()
  await page.getByText('聊天', { exact: true }).waitFor()
})

test('a viewer can retry if the code of the chat failed to load', async () => {
  const page = await openInBrowser(DEFAULT_ROOM)
  // The page is opened once beforehand so that the route exists before the reload. After two
  // aborted scripts the route no longer applies, and the retry can load the code.
  await page.route(/\/(WideBar|StageTabs)-[^/]+\.js/, (route) => route.abort(), { times: 2 })
  await page.reload()
  // The bar of the picture proves that the rest of the room started although the code of the chat
  // did not load.
  await page.locator('.wide-picture-bar').waitFor({ state: 'attached' })
  await page.getByText('点击重试').click()
  await page.getByText('聊天', { exact: true }).waitFor()
})

test('a viewer is told if a live stream does not exist, is not published yet or has ended', async () => {
  const missingPage = await openInBrowser(9999)
  await missingPage.getByText('直播不存在').waitFor()

  const { phone, room } = await openInPhone(UNPUBLISHED_ROOM)
  await room.getByText('直播未发布').waitFor()
  await room.getByRole('button', { name: '返回' }).click()
  // The back button must close the room itself, so no frame may be left on the screen of the
  // phone.
  await expect.poll(() => phone.locator('.screen iframe').count()).toBe(0)

  const previewPage = await openInBrowser(UNPUBLISHED_ROOM, '&preview=1&status=3')
  await previewPage.getByText('预览内容 请勿分享').waitFor()
  const endedPage = await openInBrowser(ENDED_ROOM)
  await endedPage.getByText('直播已结束').waitFor()
})

test('when a live stream is taken offline, its video ends and the viewer is told so', async () => {
  const desk = e2e.liveRooms.getDesk(PORTRAIT_ROOM)
  const page = await openInBrowser(PORTRAIT_ROOM)
  // The new title has to reach an open page, so the change waits until the room is connected.
  await expect.poll(desk.countClients).toBe(1)
  desk.updateSettings({ title: '灯会直播' })
  await expect.poll(() => page.title()).toBe('灯会直播')
  desk.takeRoomOffline()
  await page.getByText('直播已下线').waitFor()
  // The room must also give up its connection and remove the video element, not just lay a message
  // over them.
  await expect.poll(desk.countClients).toBe(0)
  expect(await page.locator('video').count()).toBe(0)
})

test('in some editions, the room asks the host app who the viewer is only when they open their red packets', async () => {
  const countVisits = () => requestsTo('/saveAudienceCount').length
  const countBefore = countVisits()
  const siteId = settings.VITE_MEDIA_ID_MEDRAN
  const { phone, room } = await openInPhone(DEFAULT_ROOM, `&siteId=${siteId}`)
  // A count of zero calls would also hold for a room that hasn't started. The recorded visit and
  // the first comment show that it is running before the calls are counted.
  await expect.poll(countVisits).toBe(countBefore + 1)
  await room.locator('.wide-entry').first().waitFor()
  const countUserCalls = () =>
    phone.evaluate(() => {
      // The phone page keeps a log of the calls the room makes to its host app. The cast is needed
      // because the type of window doesn't know this field.
      const { calls } = (window as { phone?: Phone }).phone!
      return calls.filter(({ action }) => action === 'getUserInfo').length
    })
  expect(await countUserCalls()).toBe(0)
  await room.getByRole('button', { name: '更多', exact: true }).click()
  await room.getByRole('button', { name: '我的红包' }).click()
  await room.getByText('全部红包').waitFor()
  expect(await countUserCalls()).toBeGreaterThan(0)
})

test('in a room that was opened from a shared link, users see their own red packets and can file a complaint', async () => {
  const { phone, room } = await openInPhone(DEFAULT_ROOM, '&out=1')
  const menuButton = room.getByRole('button', { name: '更多', exact: true })
  /** Opens the user's red packets. Returns the user id in the request for them. */
  const openRedPackets = async () => {
    const countBefore = requestsTo('/recentlyRcdList').length
    await menuButton.click()
    await room.getByRole('button', { name: '我的红包' }).click()
    // Expects exactly one more request, so the last entry in the log belongs to this opening of
    // the list.
    await expect.poll(() => requestsTo('/recentlyRcdList').length).toBe(countBefore + 1)
    // Closes the list, so that the menu button can be tapped again by the next step.
    await room.locator('body').press('Escape')
    const { json, form } = requestsTo('/recentlyRcdList').at(-1)!
    // Parameters may arrive as JSON or as form fields, so both are merged before the id is read.
    return { ...json, ...form }.userId
  }
  const firstUserId = await openRedPackets()
  // The user changes while the room stays open; an id remembered from the first request would make
  // the next check fail.
  await phone.evaluate(() => (window as { phone?: Phone }).phone!.logIn('陈志远'))
  expect(await openRedPackets()).not.toBe(firstUserId)
  await menuButton.click()
  await room.getByRole('button', { name: '举报' }).click()
  await room.getByText('举报理由').waitFor()
})

test('the next user of the phone has to enter the password of a live stream again', async () => {
  const { phone, room } = await openInPhone(LOCKED_ROOM)
  const logIn = (name: string) =>
    phone.evaluate((user) => (window as { phone?: Phone }).phone!.logIn(user), name)
  const passwordField = room.getByRole('textbox', { name: '直播口令' })
  await passwordField.fill('huijia88')
  // The password is typed but not confirmed yet, and the change of user must still empty the
  // field.
  await logIn('陈志远')
  await expect.poll(() => passwordField.inputValue()).toBe('')

  await passwordField.fill('huijia88')
  await room.getByRole('button', { name: '确认' }).click()
  await room.getByRole('tab').first().waitFor()
  // This time the room is already unlocked. The new user must see the password field again and no
  // tabs of the chat.
  await logIn('林晓雨')
  await passwordField.waitFor()
  expect(await room.getByRole('tab').count()).toBe(0)
})

test('a viewer who opens a live stream on another website is sent to that website', async () => {
  const page = await openInBrowser(EXTERNAL_ROOM)
  await page.waitForURL(/journey\.html/)
})

test("the room asks WeChat only once who the viewer is, and doesn't send the moderator's token", async () => {
  // Opens the site first to get a page with this user agent and an origin on which to build the
  // address of the room.
  const page = await e2e.openWebPage('', {
    userAgent: 'Mozilla/5.0 (Linux; Android 10) Chrome/103 Mobile MicroMessenger/8.0.49',
  })
  const getLoginRequests = () => requestsTo('/isWxLogin')
  // The settings are requested once per page load, which makes them a counter for loads. Loads
  // before this point are subtracted.
  const countBefore = requestsTo('/globalConfig.json').length
  const countPageLoads = () => requestsTo('/globalConfig.json').length - countBefore
  // Plays the login page: it redirects at once to the address that the room passed in the back
  // parameter.
  await page.route('**/wxLogin?*', (route) => {
    const location = new URL(route.request().url()).searchParams.get('back')!
    return route.fulfill({ status: 302, headers: { location } })
  })
  const path = roomPath(DEFAULT_ROOM, '&mbktToken=stolen')
  await page.goto(new URL(`/h5/${path}`, page.url()).href)
  await expect.poll(() => getLoginRequests().length).toBe(1)
  expect(JSON.stringify(getLoginRequests()[0]!.form)).not.toContain('stolen')
  await expect.poll(countPageLoads).toBe(2) // WeChat has redirected back to the room
  await page.reload()
  // A reload must not start another login. The wait for the chat gives the room time to do so
  // before the requests are counted again.
  await expect.poll(countPageLoads).toBe(3)
  await page.getByText('聊天', { exact: true }).waitFor()
  expect(getLoginRequests()).toHaveLength(1)
})

test('a viewer who taps in a red packet rain gets exactly one red packet', async () => {
  const desk = e2e.liveRooms.getDesk(RECORDED_VIDEO_ROOM)
  const { phone, room } = await openInPhone(RECORDED_VIDEO_ROOM)
  await expect.poll(desk.countClients).toBe(1)
  // From here on runFor moves the timers ahead, so neither the announcement nor the rain takes its
  // real time.
  await phone.clock.install()
  const { batchNo } = desk.sendRedPacketRain({}, { amount: 8.88 })
  await room.getByText('红包雨即将来临').waitFor()
  await phone.clock.runFor(6000)
  const canvas = room.locator('.packet-rain canvas')
  await canvas.waitFor()
  // The box is measured from the corner of the main page, even for an element in a frame, so it
  // fits the coordinates of phone.mouse.
  const { x, y, width } = (await canvas.boundingBox())!
  desk.announceRedPacket(600) // opens in ten minutes: the taps must not claim it
  // Each round taps a row and then lets half a second pass, until the rain removes its canvas.
  // With a width of 360 the taps fall at 32, 92, 152, 212, 272 and 332.
  while (await canvas.count()) {
    for (let column = 32; column < width; column += 60) {
      await phone.mouse.click(x + column, y + 300)
    }
    await phone.clock.runFor(500)
  }
  await room.getByText('8.88').waitFor()
  // Compares the whole log, so a second claim, a claim of the announced packet or one left by an
  // earlier test would fail here.
  expect(getClaimedPackets()).toEqual([batchNo])
})

test('a red packet that was opened in a browser is claimed in the host app, and only once even after a reload', async () => {
  const { batchNo } = e2e.liveRooms.getDesk(DEFAULT_ROOM).sendRedPacket({}, { amount: 6.66 })
  const { phone, room } = await openInPhone(DEFAULT_ROOM, `&batchNo=${batchNo}`)
  await room.getByText('6.66').waitFor()
  await phone.reload()
  await room.getByRole('button', { name: '红包已领取' }).waitFor()
  // Filters by number because the log may hold claims of other packets.
  expect(getClaimedPackets().filter((claimedNo) => claimedNo === batchNo)).toHaveLength(1)
})
