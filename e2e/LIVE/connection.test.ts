/*
 * Checks that a room keeps its chat complete and free of duplicates when the network misbehaves,
 * and that it reconnects when it should. The tests play the streamer through a desk on the mock
 * server, which posts comments, changes settings and counts connected clients, while socket faults
 * make the server refuse connections or fall silent. The order matters: a fault has to be set
 * before clients are disconnected, and routes or a fake clock before the page loads if they are to
 * affect its start. After each test the socket fault is cleared and the room must not have
 * rejected a message.
 */
import { afterEach, expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { settings } from '../../mock/settings.ts'
import { useE2e } from '../setup.ts'
import { linkToRoom, PORTRAIT_ROOM, WHITE_THEME_ROOM } from './rooms.ts'

const e2e = useE2e()

const openRoom = (liveId = PORTRAIT_ROOM) =>
  e2e.openWebPage(`LIVE/index.html#/pages/index/index?liveId=${liveId}`)
const getDesk = () => e2e.liveRooms.getDesk(PORTRAIT_ROOM)
const addComment = (text: string) => getDesk().addComment(`<p>${text}</p>`)

/** Waits until the page of this test is connected to the room, and the pages of earlier tests no longer are. */
const waitForConnection = () => expect.poll(getDesk().countClients).toBe(1)

// The fault is cleared before the expectation, so that a failing check can't leave the next test
// with a broken socket.
afterEach(() => {
  e2e.liveRooms.setSocketFault()
  expect(e2e.liveRooms.rejectedMessages, 'messages that the room rejected').toEqual([])
})

test('a viewer who lost the connection sees the missed comments once, and then new ones', async () => {
  const page = await openRoom()
  await waitForConnection()
  addComment('现在去南广场')
  await page.getByText('现在去南广场').waitFor()

  // Refusing comes before disconnecting. Otherwise the page could be back before the next comment
  // is posted, and would receive it as a normal message instead of having to catch up.
  e2e.liveRooms.setSocketFault('refuse')
  getDesk().disconnectClients()
  addComment('改到北广场集合')
  await page.waitForTimeout(4000) // the page tries to reconnect, and fails
  e2e.liveRooms.setSocketFault()
  await page.getByText('改到北广场集合').waitFor()
  // Catching up on missed comments must not add the ones that are already on the page a second
  // time.
  expect(await page.getByText('现在去南广场').count()).toBe(1)
  expect(getDesk().countClients()).toBe(1)

  getDesk().sendInvalidMessages()
  getDesk().sendBacklog(100)
  // This comment is sent after the invalid messages and the backlog. Its arrival shows that the
  // page still works after them, and is the moment to look for dialogs.
  addComment('请大家有序入场')
  await page.getByText('请大家有序入场').waitFor()
  expect(await page.getByRole('dialog').count()).toBe(0) // the old red packets don't pop up
})

// Each row names a file whose request marks a certain moment in the loading of that room. Holding
// the request back stretches this moment, so that events can be placed in it.
test.each([
  ['portrait', PORTRAIT_ROOM, /\/VerticalLive-[^/]+\.js/],
  ['landscape', WHITE_THEME_ROOM, /\/customMenu\.json/],
])(
  'on a slow network, a viewer misses nothing that happens while a %s room opens',
  async (_, liveId, fileBeforeChat) => {
    const desk = e2e.liveRooms.getDesk(liveId)
    // An empty address comes first, so that both routes are in place before the room requests
    // anything.
    const page = await e2e.openWebPage('')
    // The room has read its settings, but not yet its comments.
    await page.route(/\/manifest-comments\.json/, async (route) => {
      desk.setAllMuted()
      desk.updateSettings({ title: '元宵晚会' })
      desk.addAssistantComment('<p>请大家先看节目</p>')
      await route.continue()
    })
    // The room is connected, but doesn't show the chat yet.
    await page.route(fileBeforeChat, async (route) => {
      await expect.poll(desk.countClients).toBe(1)
      desk.sendRedPacket()
      desk.addAssistantComment('<p>节目八点开始</p>')
      // The file is held a little longer, so that the messages reach the page while the chat still
      // can't show them.
      await page.waitForTimeout(300)
      await route.continue()
    })
    await page.goto(new URL(`LIVE/index.html#/?liveId=${liveId}`, page.url()).href)
    const chat = page.locator('.chat-list')
    await chat.getByText('节目八点开始').waitFor()
    desk.addAssistantComment('<p>晚会开始了</p>')
    await chat.getByText('晚会开始了').waitFor()
    // Something that happens during loading could arrive twice, with the loaded data and over the
    // socket, or not at all. Exactly one match rules out both.
    for (const text of ['请大家先看节目', '大吉大利', '节目八点开始']) {
      expect(await chat.getByText(text).count(), text).toBe(1)
    }
    await expect.poll(() => page.title()).toBe('元宵晚会')
    expect(await page.getByRole('textbox').isDisabled()).toBe(true)
    desk.setAllMuted(false)
    await expect.poll(() => page.locator('input:disabled').count()).toBe(0)
  },
)

test('the page reconnects when the server stops responding', async () => {
  addComment('停车场还有空位')
  const page = await e2e.openWebPage('')
  // The clock is installed before the room loads, so that the page's timers run on it and 12 s
  // pass without real waiting.
  await page.clock.install()
  await page.goto(new URL(`LIVE/index.html#/?liveId=${PORTRAIT_ROOM}`, page.url()).href)
  await page.getByText('停车场还有空位').waitFor() // later comments arrive only over the web socket
  await waitForConnection()
  e2e.liveRooms.setSocketFault('silent')
  addComment('停车场已满')
  // These 12 s include the `keepalive` due after 10 s, which the silent server leaves unanswered.
  // The second run brings the total to 24 s, by which time the page must have given up the old
  // connection and opened a new one.
  await page.clock.runFor(12_000) // every 10 s the page sends `keepalive`, and expects a response
  await page.waitForTimeout(500) // on a busy machine, the server receives `keepalive` late
  e2e.liveRooms.setSocketFault()
  // The comment was posted into the silent connection and isn't on the page yet, so its later
  // appearance is due to the reconnection.
  expect(await page.getByText('停车场已满').count()).toBe(0)
  await page.clock.runFor(12_000)
  await page.getByText('停车场已满').waitFor()
  expect(getDesk().countClients()).toBe(1)
})

test('the page reconnects at once when the phone is online again', async () => {
  const page = await openRoom()
  await waitForConnection()
  e2e.liveRooms.setSocketFault('refuse')
  getDesk().disconnectClients()
  await page.context().setOffline(true)
  await page.waitForTimeout(500)
  // The server accepts connections again while the phone is still offline, so the first attempt
  // after coming online can succeed.
  e2e.liveRooms.setSocketFault()
  await page.context().setOffline(false)
  // The short timeout is the point of the test: the page has to react to being online within 2 s.
  await expect.poll(getDesk().countClients, { timeout: 2000 }).toBe(1)
})

test('the page does not reconnect to a live stream that was taken offline', async () => {
  const desk = e2e.liveRooms.getDesk(WHITE_THEME_ROOM)
  const page = await openRoom(WHITE_THEME_ROOM)
  await expect.poll(desk.countClients).toBe(1)
  // Installed before the room goes offline, so that a timer for reconnecting, started at that
  // moment, would run on the fake clock and fire within the 4 s below.
  await page.clock.install()
  desk.takeRoomOffline()
  await expect.poll(desk.countClients).toBe(0)
  await page.clock.runFor(4000)
  // This wait is in real time and gives an unwanted connection the chance to reach the server.
  await page.waitForTimeout(300)
  expect(desk.countClients()).toBe(0)
})

test('a comment appears at once, even if the response to it is lost', async () => {
  const link = encodeURIComponent(linkToRoom(PORTRAIT_ROOM))
  const page = await e2e.openPhone(`?user=林晓雨&open=${link}`)
  const room = page.frameLocator('.screen:last-child iframe')
  await waitForConnection()

  /** Starts a lottery and joins it, which posts the lottery's text as a comment. Returns the text. */
  async function joinLottery() {
    const { content } = getDesk().startLottery(5)
    await room.getByRole('button', { name: '立即参与' }).click()
    await room.locator('.vertical-chat-room').getByText(content).waitFor()
    await room.getByText('已参与').waitFor()
    await room.getByRole('button', { name: '关闭' }).click()
    return content
  }
  // The first round runs without a fault. The second does the same while the response to the send
  // request is lost, so the two differ in nothing else.
  await joinLottery()
  e2e.server.setFaults([{ path: '/liveCommon/send', kind: 'lost' }])
  const text = await joinLottery()
  // Leaves time for a second copy or a failure notice to appear, as neither may.
  await page.waitForTimeout(1000)
  expect(await room.locator('.vertical-chat-room').getByText(text).count()).toBe(1)
  expect(await room.getByText('没有发出').count()).toBe(0)
})

test("in a partner's app the room logs in and closes through the partner's script", async () => {
  const partnerId = settings.VITE_MEDIA_ID_KELWYN
  const link = encodeURIComponent(linkToRoom(PORTRAIT_ROOM, `&siteId=${partnerId}`))
  const page = await e2e.openPhone(`?user=林晓雨&partner=${partnerId}&open=${link}`)
  const room = page.frameLocator('.screen:last-child iframe')
  // Joins all recorded calls to the host app into one string, so that a call can be found by its
  // name wherever it stands.
  const getHostCalls = () =>
    page.evaluate(() => {
      const { phone } = window as unknown as { phone: Phone }
      return phone.calls.map((call) => JSON.stringify(call)).join(' ')
    })
  await expect.poll(getHostCalls).toContain('freeLogin')
  await waitForConnection()
  await room.getByLabel('返回').click()
  await page.locator('.screen iframe').waitFor({ state: 'detached' })
  expect(await getHostCalls()).toContain('pageReturn')
})
