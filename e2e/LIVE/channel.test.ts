/*
 * Breaks the connection between a live room and its viewers in several ways and checks that
 * comments still arrive, and arrive once. The tests steer the simulated room through its desk,
 * which speaks, drops lines or goes silent, while `guests` tells how many lines are open. Most
 * wait for a connection first, because a comment said earlier would come with the page's first
 * load and prove nothing about the line. Faults are shared state and are lifted after each test.
 */
import { afterEach, expect, test } from 'vitest'
import type { Phone } from '../../mock/phone/main.ts'
import { settings } from '../../mock/settings.ts'
import { useStage } from '../setup.ts'

const stage = useStage()
const ROOM = 4001

const open = () => stage.web(`LIVE/index.html#/pages/index/index?liveId=${ROOM}`)
const desk = () => stage.rooms.of(ROOM)
const say = (words: string) => desk().comment(`<p>${words}</p>`)

/** The room has closed the lines of the last journey's page, and has this one's. */
const isConnected = () => expect.poll(desk().guests).toBe(1)

afterEach(() => {
  // Called without a kind, `trouble` returns the rooms to normal, so a test that failed halfway
  // doesn't spoil the next one.
  stage.rooms.trouble()
  expect(stage.rooms.complaints, 'what the room would not take').toEqual([])
})

test('whose connection breaks hears what was said meanwhile, once, and what comes then', async () => {
  const page = await open()
  await isConnected()
  say('现在去南广场')
  await page.getByText('现在去南广场').waitFor()

  // The refusal must be set before the line is dropped. Otherwise the page could be back before
  // the comment is said and would simply hear it live.
  stage.rooms.trouble('refuse')
  desk().drop()
  say('改到北广场集合')
  await page.waitForTimeout(4000) // a try that fails
  stage.rooms.trouble()
  await page.getByText('改到北广场集合').waitFor()
  // Catching up must not repeat what the page already showed.
  expect(await page.getByText('现在去南广场').count()).toBe(1)
  expect(desk().guests()).toBe(1)

  // Unreadable and excess packets go out ahead of a normal comment. Its arrival shows that the
  // page survived them.
  desk().talkNonsense()
  desk().flood(100)
  say('请大家有序入场')
  await page.getByText('请大家有序入场').waitFor()
  expect(await page.getByRole('dialog').count()).toBe(0) // packets of long ago
})

test('a line on which nobody answers any more is given up for another', async () => {
  say('停车场还有空位')
  const page = await stage.web('')
  // The clock has to be replaced before the room's scripts run, so that their timers are the ones
  // `runFor` moves.
  await page.clock.install()
  await page.goto(new URL(`LIVE/index.html#/?liveId=${ROOM}`, page.url()).href)
  await page.getByText('停车场还有空位').waitFor() // what is said from now on comes by the line alone
  await isConnected()
  stage.rooms.trouble('silent')
  say('停车场已满')
  await page.clock.runFor(12_000) // the phone has asked for a sign of life
  await page.waitForTimeout(500) // on a busy machine that is long on its way
  // Ends the silence before the second stretch of time, so that a new line can work when the page
  // opens one.
  stage.rooms.trouble()
  expect(await page.getByText('停车场已满').count()).toBe(0)
  // With this the page's clock has moved 24 seconds, time enough to give up the silent line and
  // fetch the missed comment.
  await page.clock.runFor(12_000)
  await page.getByText('停车场已满').waitFor()
  expect(desk().guests()).toBe(1)
})

test('a phone that is online again needs no patience', async () => {
  const page = await open()
  await isConnected()
  stage.rooms.trouble('refuse')
  desk().drop()
  await page.context().setOffline(true)
  await page.waitForTimeout(500)
  stage.rooms.trouble()
  await page.context().setOffline(false)
  // Two seconds is the limit here: the return of the network has to trigger the new try, not a
  // long waiting time.
  await expect.poll(desk().guests, { timeout: 2000 }).toBe(1)
})

test('a live that goes offline closes its channel for good', async () => {
  const gone = stage.rooms.of(4014)
  const page = await stage.web('LIVE/index.html#/pages/index/index?liveId=4014')
  await expect.poll(gone.guests).toBe(1)
  // The clock is taken over after the line is open, so a timer for reconnecting would start under
  // the test's control.
  await page.clock.install()
  gone.goOffline()
  await expect.poll(gone.guests).toBe(0)
  await page.clock.runFor(4000)
  // Real time must pass too, since an attempt started by a timer would need a moment to reach the
  // room.
  await page.waitForTimeout(300)
  expect(gone.guests()).toBe(0)
})

test('a comment shows at once, and counts as sent when only its answer is lost', async () => {
  const address = `MediaConvergenceVelmor-LIVE#/?liveId=${ROOM}`
  const page = await stage.phone(`?user=林晓雨&open=${encodeURIComponent(address)}`)
  const room = page.frameLocator('.screen:last-child iframe')
  await isConnected()

  /** Says the words of a draw, which a button does. */
  async function join() {
    // The draw returns the words that take part in it, so they can be looked for in the chat
    // afterwards.
    const { content } = desk().startLottery(5)
    await room.getByRole('button', { name: '立即参与' }).click()
    await room.locator('.vertical-chat-room').getByText(content).waitFor()
    await room.getByText('已参与').waitFor()
    await room.getByRole('button', { name: '关闭' }).click()
    return content
  }
  await join()
  // The first draw ran undisturbed. From here on the answer to sending is lost, and the same steps
  // must still succeed.
  stage.centre.trouble([{ path: '/liveCommon/send', kind: 'lost' }])
  const words = await join()
  // Gives a second copy or an error message time to turn up before their absence is checked.
  await page.waitForTimeout(1000)
  expect(await room.locator('.vertical-chat-room').getByText(words).count()).toBe(1)
  expect(await room.getByText('没有发出').count()).toBe(0)
})

test('in an app of another maker its own script logs in and closes the room', async () => {
  const kelwyn = settings.VITE_MEDIA_ID_KELWYN
  const address = `MediaConvergenceVelmor-LIVE#/?liveId=${ROOM}&siteId=${kelwyn}`
  const page = await stage.phone(
    `?user=林晓雨&partner=${kelwyn}&open=${encodeURIComponent(address)}`,
  )
  const room = page.frameLocator('.screen:last-child iframe')
  // The calls are read from the phone's page and not from the app's frame, so they can still be
  // read after the room has closed.
  const calls = () =>
    page.evaluate(() => {
      const { phone } = window as unknown as { phone: Phone }
      return phone.calls.map((call) => JSON.stringify(call)).join(' ')
    })
  await expect.poll(calls).toContain('freeLogin')
  await isConnected()
  await room.getByLabel('返回').click()
  await page.locator('.screen iframe').waitFor({ state: 'detached' })
  expect(await calls()).toContain('pageReturn')
})
