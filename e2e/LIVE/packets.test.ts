/*
 * Sends red packets, as cards and as rains, to rooms that are already open, and follows each prize
 * from the first tap to the payout. The enter function opens a room on the phone page and returns
 * once it is connected and has asked for packets; only then does a test send something through the
 * desk. Claims are counted in the request log as a difference from an earlier count, since the log
 * is shared by the tests. The touch helpers run inside the page and dispatch events directly.
 */
import type { FrameLocator, Locator, Page } from 'playwright-core'
import { expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { useStage } from '../setup.ts'

const stage = useStage()
const [GREAT, PORTRAIT, WIDE] = [4043, 4001, 4013]

const CORNER = { x: 60, y: 60 }
const RECEIVE = '/liveRedpack/receive'

/** How often rooms have asked which packets there are: they do when they begin to listen for them. */
const questions = () => stage.centre.calls.filter(({ path }) => /redpack[^/]*$/.test(path)).length

async function enter(liveId: number, user: string) {
  // Must be read before the phone opens, because the wait below looks for a question that came
  // after it.
  const before = questions()
  const address = encodeURIComponent(`MediaConvergenceVelmor-LIVE#/?liveId=${liveId}`)
  const phone = await stage.phone(`?user=${user}&open=${address}`, { locale: 'zh-CN' })
  const room = phone.frameLocator('.screen iframe').last()
  const desk = stage.rooms.of(liveId)
  // Expects exactly one guest, so a page still connected to the same room from elsewhere would
  // make this time out.
  await expect.poll(desk.guests).toBe(1)
  await expect.poll(questions).toBeGreaterThan(before)
  return { phone, room, desk }
}

const packets = (room: FrameLocator) => room.getByRole('dialog', { name: '红包', exact: true })
const claims = () => stage.centre.calls.filter(({ path }) => path.endsWith(RECEIVE)).length

/** Opens what the viewer has won lately. */
async function openPrizes(room: FrameLocator) {
  await room.getByRole('button', { name: '更多', exact: true }).click()
  await room.getByRole('button', { name: '我的红包' }).click()
  return room.getByRole('dialog', { name: '我的红包' })
}

const goBack = (phone: Page) => phone.getByTitle('返回').last().click()

/** Taps everywhere as long as it rains. */
const catchPackets = (rain: Locator) =>
  rain.locator('canvas').evaluate((target: HTMLElement) => {
    // One touch for every point of a grid. A canvas of 360 by 600 gets six columns (32 to 332) and
    // five rows (1 to 481), thus 30 touches in each event.
    const changedTouches: Touch[] = []
    for (let clientX = 32; clientX < target.clientWidth; clientX += 60) {
      for (let clientY = 1; clientY < target.clientHeight; clientY += 120) {
        const identifier = changedTouches.length
        changedTouches.push(new Touch({ identifier, target, clientX, clientY }))
      }
    }
    // The evaluate call returns at once while this timer goes on in the page. It ends itself when
    // the rain removes the canvas. In a test with an installed clock, runFor drives it.
    const timer = setInterval(() => {
      if (!target.isConnected) clearInterval(timer)
      target.dispatchEvent(new TouchEvent('touchstart', { changedTouches, cancelable: true }))
    }, 100)
  })

test('a card opens once for five taps, and its prize is paid out', async () => {
  const { phone, room, desk } = await enter(PORTRAIT, '林晓雨')
  const before = claims()
  // The delay keeps the first claim unanswered while the other taps and the change of the list
  // happen.
  stage.centre.trouble([{ path: RECEIVE, kind: 'late', ms: 500 }])
  desk.sendPacket({}, { amount: 8.88 })
  const card = packets(room)
  const open = card.getByRole('button', { name: '打开红包' })
  await open.waitFor()
  // All five clicks run in one go inside the page. Separate Playwright clicks would leave time
  // between them for the button to change or vanish.
  await open.evaluate((button: HTMLElement) => {
    for (let taps = 0; taps < 5; taps++) button.click()
  })
  // The list changes while the answer is on its way.
  desk.send('activity', 10)
  await card.getByText('8.88').waitFor()
  expect(claims() - before).toBe(1)

  const close = card.getByRole('button', { name: '关闭' })
  // Closing a card with an unclaimed prize asks first. The prize is then claimed from that
  // question, and the card may close only after the payout.
  await close.click()
  await card.getByText('要放弃领取红包嘛').waitFor()
  await card.getByRole('button', { name: '立即领取' }).click()
  await phone.getByText('8.88 元已存入微信零钱').waitFor()
  await goBack(phone)
  await card.waitFor({ state: 'hidden' })
})

/** Pushes the captcha's piece into its gap. */
const solveCaptcha = (room: FrameLocator) =>
  room.locator('.captcha-knob').evaluate((knob: HTMLElement) => {
    const leftOf = (name: string) => document.querySelector(name)!.getBoundingClientRect().left
    // The finger travels the distance between the left edges: with the gap at 180 and the piece at
    // 40, that is 140 pixels. This works as long as the piece moves as far as the knob is pulled.
    const way = leftOf('.captcha-gap') - leftOf('.captcha-piece')
    const touch = (type: string, clientX: number) => {
      const touches = [new Touch({ identifier: 1, target: knob, clientX, clientY: 0 })]
      knob.dispatchEvent(new TouchEvent(type, { touches, bubbles: true }))
    }
    touch('touchstart', 0)
    touch('touchmove', way)
    touch('touchend', way)
  })

test('two accounts on one phone get a prize each, behind a captcha that may be closed', async () => {
  const { phone, room, desk } = await enter(GREAT, '林晓雨')
  desk.sendPacket({ captchaSwitch: 1 }, { amount: 1.23 })
  const card = packets(room)
  const open = card.getByRole('button', { name: '打开红包' })
  await open.click()
  await room.locator('.captcha-knob').waitFor()
  // Closing the captcha must not use up the packet: the same button has to bring it back.
  await room.locator('.captcha-cover > button').click()
  await open.click()
  await solveCaptcha(room)
  await card.getByText('1.23').waitFor()

  // The reload makes the room start afresh with the second account, to which the same packet is
  // still open.
  await phone.evaluate(() => (window as unknown as { phone: Phone }).phone.logIn('陈志远'))
  await phone.reload()
  // A card that was sent a moment ago may already lie over the button.
  await room.locator('.floating-entry[aria-label="红包"]').dispatchEvent('click')
  // Several cards may offer this button at once, and Playwright refuses to click a locator that
  // matches more than one element.
  await open.first().click()
  await solveCaptcha(room)
  await card.getByText('1.23').waitFor()
  const close = card.getByRole('button', { name: '关闭' })
  await close.click()
  // A card that came meanwhile lies there alone, and asks whether its prize is to be left behind.
  if (await card.getByText('红包领取未完成').isVisible()) await close.click()
  const prizes = await openPrizes(room)
  // The list belongs to the second account, so the prize of the first must not appear in it.
  await expect.poll(() => prizes.getByText('直播间红包').count()).toBe(1)
})

test('a picture on the whole screen makes way for a rain and for a card', async () => {
  const page = await stage.web(`LIVE/index.html#/?liveId=${WIDE}`, { locale: 'zh-CN' })
  const desk = stage.rooms.of(WIDE)
  await expect.poll(desk.guests).toBe(1)
  /** As the page knows it, which hears of it a moment after the browser has done it. */
  const isWhole = async () => {
    await page.waitForTimeout(100)
    return page.locator('.wide-picture-whole').isVisible()
  }
  async function enlarge() {
    const button = page.getByRole('button', { name: '全屏', exact: true })
    // The button may be hidden until the picture is tapped. The tap goes near the corner instead
    // of the centre, where Playwright clicks by default.
    if (!(await button.isVisible())) await page.locator('.live-picture').click({ position: CORNER })
    await button.click()
    await expect.poll(isWhole).toBe(true)
  }

  await enlarge()
  desk.sendRain()
  await page.getByText('红包雨即将来临').waitFor()
  await expect.poll(isWhole).toBe(false)
  // Going back during the rain doesn't leave the room but asks whether to miss it; going back
  // again closes only that question.
  await page.goBack()
  await page.getByText('要狠心错过吗').waitFor()
  await page.goBack()
  await page.getByText('要狠心错过吗').waitFor({ state: 'detached' })

  await enlarge()
  desk.sendPacket()
  await page.getByRole('button', { name: '打开红包' }).waitFor()
  await expect.poll(isWhole).toBe(false)
})

// The last in its room: who comes a moment later joins the rain.
test('a rain is claimed once however often one taps, and found again when the answer is lost', async () => {
  const { phone, room, desk } = await enter(GREAT, '林晓雨')
  const before = claims()
  stage.centre.trouble([{ path: RECEIVE, kind: 'lost' }])
  // The clock is installed before the rain is sent, so that the timers of the rain fall under it.
  await phone.clock.install()
  desk.sendRain({}, { amount: 6.66 })
  await room.getByText('红包雨即将来临').waitFor()
  await phone.clock.runFor(6000)
  const rain = room.getByRole('dialog', { name: '红包雨', exact: true })
  await catchPackets(rain)
  // Twelve seconds with an event every 100 ms make up to 120 rounds of touches, yet only one claim
  // may be sent.
  await phone.clock.runFor(12_000)
  await rain.waitFor({ state: 'detached' })

  const card = packets(room)
  await card.getByText('暂时不知道是否抢到').waitFor()
  expect(claims() - before).toBe(1)
  await card.getByRole('button', { name: '关闭' }).click()

  // The lost answer hid a prize that had been won, so with the fault removed it must turn up in
  // the list and can still be paid out.
  stage.centre.trouble([])
  const prizes = await openPrizes(room)
  await prizes.getByRole('button', { name: '6.66' }).first().click()
  await phone.getByText('6.66 元已存入微信零钱').waitFor()
  await goBack(phone)
  await prizes.getByText('现金已发放至微信钱包').waitFor()
  await prizes.getByRole('button', { name: '全部红包' }).click()
  await room.getByRole('heading', { name: '全部红包' }).waitFor()
  await room.locator('.prizes-page').getByText('已领取').first().waitFor()
})
