/*
 * Follows red packets and red packet rains from their arrival in a room to the money in the
 * viewer's wallet. A test enters a room, lets the room's desk send a packet or a rain, and then
 * taps, solves a captcha or goes back as a viewer would. Server faults delay or lose the claim,
 * and the request log shows how many claims were really sent. Much depends on order: faults are
 * set before the packet is sent, and the packet is sent only once the page is connected.
 */
import type { FrameLocator, Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useE2e } from '../setup.ts'
import {
  DEFAULT_ROOM,
  linkToRoom,
  PORTRAIT_ROOM,
  RECORDED_VIDEO_ROOM,
  RED_THEME_ROOM,
  WHITE_THEME_ROOM,
} from './rooms.ts'

const e2e = useE2e()

/** A point on the video where there is no button. */
const VIDEO_CORNER = { x: 60, y: 60 }
/**
 * Serves both to set faults and to count claims, so the two can't drift apart.
 */
const CLAIM_PATH = '/liveRedpack/receive'

/**
 * Returns how often the list of red packets has been requested. A page that has requested the list also
 * listens for new red packets.
 */
const countListRequests = () =>
  e2e.server.requests.filter(({ path }) => /redpack[^/]*$/.test(path)).length

/**
 * The number of list requests is taken before the phone opens, so that requests of earlier pages
 * can't end the wait. Only when the room is connected and has asked for its list is it returned,
 * because a packet sent sooner could be missed.
 */
async function openInPhone(liveId: number, user: string) {
  const countBefore = countListRequests()
  const link = encodeURIComponent(linkToRoom(liveId))
  const phone = await e2e.openPhone(`?user=${user}&open=${link}`, { locale: 'zh-CN' })
  const room = phone.frameLocator('.screen iframe').last()
  const desk = e2e.liveRooms.getDesk(liveId)
  await expect.poll(desk.countClients).toBe(1)
  await expect.poll(countListRequests).toBeGreaterThan(countBefore)
  return { phone, room, desk }
}

/**
 * The name must match exactly, since 我的红包 and 红包雨 are names of other dialogs that contain the same
 * word.
 */
const getRedPacketPopup = (room: FrameLocator) =>
  room.getByRole('dialog', { name: '红包', exact: true })
/**
 * Counts the whole log. Tests therefore compare it with a count taken at their start.
 */
const countClaims = () => e2e.server.requests.filter(({ path }) => path.endsWith(CLAIM_PATH)).length

/** Opens the list of red packets that the viewer has won recently. */
async function openPrizes(room: FrameLocator) {
  await room.getByRole('button', { name: '更多', exact: true }).click()
  await room.getByRole('button', { name: '我的红包' }).click()
  return room.getByRole('dialog', { name: '我的红包' })
}

/**
 * Taps the back button of the phone itself, outside the room's iframe. The last one belongs to the
 * topmost screen.
 */
const goBack = (phone: Page) => phone.getByTitle('返回').last().click()

/** Taps all over the screen until the red packet rain ends. */
const catchPackets = (rainDialog: Locator) =>
  rainDialog.locator('canvas').evaluate((target: HTMLElement) => {
    // Builds a grid of touches, 60 pixels apart across and 120 down, so that falling packets are
    // hit wherever they are. A canvas of 375 by 812 gets 6 columns and 7 rows, which makes 42
    // touches with the identifiers 0 to 41.
    const changedTouches: Touch[] = []
    for (let clientX = 32; clientX < target.clientWidth; clientX += 60) {
      for (let clientY = 1; clientY < target.clientHeight; clientY += 120) {
        const identifier = changedTouches.length
        changedTouches.push(new Touch({ identifier, target, clientX, clientY }))
      }
    }
    // The timer runs on in the browser after evaluate has returned, and ends itself once the
    // canvas has left the page. If the page's clock is mocked, running that clock forward also
    // fires these taps.
    const timer = setInterval(() => {
      if (!target.isConnected) clearInterval(timer)
      target.dispatchEvent(new TouchEvent('touchstart', { changedTouches, cancelable: true }))
    }, 100)
  })

test('five quick taps open a red packet once, and the viewer receives its money', async () => {
  const { phone, room, desk } = await openInPhone(PORTRAIT_ROOM, '林晓雨')
  const countBefore = countClaims()
  // The delay keeps the first claim unanswered while the other taps and the reload of the list
  // come in.
  e2e.server.setFaults([{ path: CLAIM_PATH, kind: 'late', ms: 500 }])
  desk.sendRedPacket({}, { amount: 8.88 })
  const popup = getRedPacketPopup(room)
  const openButton = popup.getByRole('button', { name: '打开红包' })
  await openButton.waitFor()
  // All five clicks happen in one go inside the browser. Separate clicks from the test would leave
  // the page time to disable or replace the button in between.
  await openButton.evaluate((button: HTMLElement) => {
    for (let taps = 0; taps < 5; taps++) button.click()
  })
  // Makes the room reload the list of red packets before the response to the taps arrives.
  desk.send('activity', 10)
  await popup.getByText('8.88').waitFor()
  expect(countClaims() - countBefore).toBe(1)

  // Closing the popup before the money has been received must ask first. The test then chooses to
  // receive it.
  await popup.getByRole('button', { name: '关闭' }).click()
  await popup.getByText('要放弃领取红包嘛').waitFor()
  await popup.getByRole('button', { name: '立即领取' }).click()
  await phone.getByText('8.88 元已存入微信零钱').waitFor()
  await goBack(phone)
  await popup.waitFor({ state: 'hidden' })
})

/** Drags the piece of the captcha's puzzle into the gap. */
const solveCaptcha = (room: FrameLocator) =>
  room.locator('.captcha-knob').evaluate((knob: HTMLElement) => {
    const leftOf = (name: string) => document.querySelector(name)!.getBoundingClientRect().left
    // The knob is dragged as far as the piece is away from the gap. With the gap at 180 and the
    // piece at 20, the touch moves from 0 to 160.
    const distance = leftOf('.captcha-gap') - leftOf('.captcha-piece')
    const touch = (type: string, clientX: number) => {
      const touches = [new Touch({ identifier: 1, target: knob, clientX, clientY: 0 })]
      knob.dispatchEvent(new TouchEvent(type, { touches, bubbles: true }))
    }
    touch('touchstart', 0)
    touch('touchmove', distance)
    touch('touchend', distance)
  })

test('two users of one phone can open the same red packet, each after a captcha', async () => {
  const { phone, room, desk } = await openInPhone(DEFAULT_ROOM, '林晓雨')
  desk.sendRedPacket({ captchaSwitch: 1 }, { amount: 1.23 })
  const popup = getRedPacketPopup(room)
  const openButton = popup.getByRole('button', { name: '打开红包' })
  await openButton.click()
  await room.locator('.captcha-knob').waitFor()
  // Dismissing the captcha must not use up the packet: the same button has to open a captcha
  // again.
  await room.locator('.captcha-cover > button').click()
  await openButton.click()
  await solveCaptcha(room)
  await popup.getByText('1.23').waitFor()

  // The function runs in the phone's page, where phone is a global variable. The cast is needed
  // because the type of window doesn't include it.
  await phone.evaluate(() => (window as unknown as { phone: Phone }).phone.logIn('陈志远'))
  await phone.reload()
  // The popup may have opened by itself and cover the button. Then a real click would fail.
  await room.locator('.floating-entry[aria-label="红包"]').dispatchEvent('click')
  await openButton.first().click()
  await solveCaptcha(room)
  await popup.getByText('1.23').waitFor()
  const closeButton = popup.getByRole('button', { name: '关闭' })
  await closeButton.click()
  // If the popup contains no other red packets, it first warns that the user hasn't received the money yet.
  if (await popup.getByText('红包领取未完成').isVisible()) await closeButton.click()
  const prizes = await openPrizes(room)
  // Two users have opened the packet on this phone, but the second one must see a single entry,
  // their own.
  await expect.poll(() => prizes.getByText('直播间红包').count()).toBe(1)
})

test('a full-screen video shrinks when a red packet rain starts or a red packet arrives', async () => {
  const page = await e2e.openWebPage(`LIVE/index.html#/?liveId=${RED_THEME_ROOM}`, {
    locale: 'zh-CN',
  })
  const desk = e2e.liveRooms.getDesk(RED_THEME_ROOM)
  await expect.poll(desk.countClients).toBe(1)
  const isFullScreen = async () => {
    await page.waitForTimeout(100) // the page notices a moment later that full screen has started or ended
    return page.locator('.wide-picture-whole').isVisible()
  }
  async function enterFullScreen() {
    const button = page.getByRole('button', { name: '全屏', exact: true })
    // The button is hidden while the video controls are. A tap on a free corner of the video
    // brings them back without pressing anything else.
    if (!(await button.isVisible())) {
      await page.locator('.live-picture').click({ position: VIDEO_CORNER })
    }
    await button.click()
    await expect.poll(isFullScreen).toBe(true)
  }

  await enterFullScreen()
  desk.sendRedPacketRain()
  await page.getByText('红包雨即将来临').waitFor()
  await expect.poll(isFullScreen).toBe(false)
  // The first step back only asks whether to miss the rain, and the second one closes the
  // countdown.
  await page.goBack()
  await page.getByText('要狠心错过吗').waitFor()
  await page.goBack()
  await page.getByText('要狠心错过吗').waitFor({ state: 'detached' })

  await enterFullScreen()
  desk.sendRedPacket()
  await page.getByRole('button', { name: '打开红包' }).waitFor()
  await expect.poll(isFullScreen).toBe(false)
})

test('the back button leaves the complaint form at once, although red packets arrive in the room, and then reacts to the topmost one', async () => {
  const { phone, room, desk } = await openInPhone(RECORDED_VIDEO_ROOM, '林晓雨')
  await room.getByRole('button', { name: '更多', exact: true }).click()
  await room.getByRole('button', { name: '举报' }).click()
  const complaintForm = room.getByText('举报理由')
  await complaintForm.waitFor()
  desk.sendRedPacket()
  // Waits only until the popup exists in the document, as the complaint form is still open. Both
  // arrivals must be there before the back button is tapped, or the test would prove nothing.
  await room.locator('.card-popup').waitFor({ state: 'attached' })
  desk.sendRedPacketRain()
  const countdown = room.locator('.five-countdown')
  await countdown.waitFor({ state: 'attached' })
  await goBack(phone)
  await complaintForm.waitFor({ state: 'detached' })

  await countdown.getByRole('button', { name: '关闭' }).click({ trial: true }) // fails if the red packet covers it
  await goBack(phone)
  await countdown.getByText('要狠心错过吗').waitFor()
  // The warning belongs to the countdown alone, so the red packet below it has to remain open.
  await getRedPacketPopup(room).getByRole('button', { name: '打开红包' }).waitFor()
})

test('the back button closes the captcha that covers everything, not what arrives below it meanwhile', async () => {
  const { phone, room, desk } = await openInPhone(WHITE_THEME_ROOM, '林晓雨')
  desk.sendRedPacket({ captchaSwitch: 1 })
  await getRedPacketPopup(room).getByRole('button', { name: '打开红包' }).click()
  const captcha = room.locator('.captcha-cover')
  await captcha.waitFor()
  desk.sendRedPacketRain()
  const countdown = room.locator('.five-countdown')
  await countdown.waitFor()
  await goBack(phone)
  await captcha.waitFor({ state: 'detached' })
  // The countdown arrived after the captcha but lies below it. It must still show its first text,
  // not the warning that a step back would cause.
  await countdown.getByText('红包雨即将来临').waitFor()
})

// This must be the last test in this room: viewers who enter soon after a red packet rain starts join it.
test('a viewer who taps many times in a red packet rain gets one red packet, and the money even if the response is lost', async () => {
  const { phone, room, desk } = await openInPhone(DEFAULT_ROOM, '林晓雨')
  const countBefore = countClaims()
  e2e.server.setFaults([{ path: CLAIM_PATH, kind: 'lost' }])
  // Installed before the rain is sent, so that the timers of the rain run on the mocked clock. The
  // first 6 seconds get past the countdown, and the next 12 play the rain to its end while the
  // taps go on.
  await phone.clock.install()
  desk.sendRedPacketRain({}, { amount: 6.66 })
  await room.getByText('红包雨即将来临').waitFor()
  await phone.clock.runFor(6000)
  const rainDialog = room.getByRole('dialog', { name: '红包雨', exact: true })
  await catchPackets(rainDialog)
  await phone.clock.runFor(12_000)
  await rainDialog.waitFor({ state: 'detached' })

  const popup = getRedPacketPopup(room)
  await popup.getByText('暂时不知道是否抢到').waitFor()
  // Every round of taps can hit packets, yet the whole rain may send only one claim, even though
  // its response was lost.
  expect(countClaims() - countBefore).toBe(1)
  await popup.getByRole('button', { name: '关闭' }).click()

  // Without the fault, the list can now tell what the lost response couldn't: the claim had
  // succeeded, and its 6.66 can still be received.
  e2e.server.setFaults([])
  const prizes = await openPrizes(room)
  await prizes.getByRole('button', { name: '6.66' }).first().click()
  await phone.getByText('6.66 元已存入微信零钱').waitFor()
  await goBack(phone)
  await prizes.getByText('现金已发放至微信钱包').waitFor()
  await prizes.getByRole('button', { name: '全部红包' }).click()
  await room.getByRole('heading', { name: '全部红包' }).waitFor()
  await room.locator('.prizes-page').getByText('已领取').first().waitFor()
})
