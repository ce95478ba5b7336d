/*
 * Plays the room's part towards useRedPackets with channel messages and events, then reads the
 * shared refs of ./packets to see what a viewer would see. Those refs and the set of known rains
 * belong to the module and outlast a single test, so the tests use batch numbers of their own.
 * Nothing counts down here: the tests call endWaiting and endRain themselves.
 */
import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { setUser } from 'kit/user'
import { receivePacket } from '#api/offers'
import { passOn } from '#channel/messages'
import { tell } from '#events'
import { globalData, LiveEnv } from '#globalData'
import {
  arePacketsShown,
  awaitedRain,
  endRain,
  endWaiting,
  rain,
  shownPackets,
  useRedPackets,
  waitFor,
} from './packets'

vi.mock('#api/offers', () => ({ receivePacket: vi.fn() }))
vi.mock('#api/room', () => ({ getServerTime: async () => [{ obj: Date.now() }] }))
// The room's file lists no packets, so one that a message told of stays in the schedule only as
// long as `told` vouches for it.
vi.mock('#http', () => ({ getFileList: async () => [] }))

const [RAIN, CARD] = [1, 2]
let room = effectScope()

/** The room opens a packet. */
function open(batchNo: string, hbStyle: number) {
  const data = { batchNo, hbStyle, delayedFlag: 0, createTime: Date.now() }
  passOn({ msgType: 'activity', operate: 6, data, ts: Date.now() })
}

const cards = () => shownPackets.value.map(({ batchNo }) => batchNo)

beforeEach(() => {
  globalData.env = LiveEnv.CLIENT
  setUser({ id: 'mother' })
  room = effectScope()
  room.run(useRedPackets)
})
// Stopping the scope also clears the timer that a withdrawal may have left pending.
afterEach(() => room.stop())

test('another rain takes nothing away: what was caught is claimed, and lies there afterwards', async () => {
  const receive = vi.mocked(receivePacket)
  receive.mockResolvedValue([{ obj: { amount: 2 } }, undefined])
  open('first', RAIN)
  endWaiting()
  rain.value!.hasCaught = true
  open('card', CARD)
  open('second', RAIN)
  endWaiting()
  // The second rain ended the first one through startRain. As cards wait under any rain, they are
  // hidden although there are two of them by now.
  expect([rain.value?.packet.batchNo, arePacketsShown.value]).toEqual(['second', false])
  await vi.waitFor(() =>
    expect(receive).toHaveBeenCalledWith(expect.objectContaining({ batchNo: 'first' })),
  )
  endRain()
  // endRain shows the caught packet before it clears `rain`, so `show` adds it in front of the
  // waiting card instead of replacing that.
  expect([cards(), arePacketsShown.value]).toEqual([['first', 'card'], true])
})

test('a rain falls once, and not when the phone has slept through it', () => {
  open('told twice', RAIN)
  endWaiting()
  endRain()
  // The first message put this batch number among the known rains, so the repeated one returns
  // before awaitRain.
  open('told twice', RAIN)
  expect(awaitedRain.value).toBeUndefined()

  open('slept through', RAIN)
  const now = Date.now()
  vi.spyOn(Date, 'now').mockReturnValue(now + 60_000)
  // A rain may start less than 6 + 10 seconds after the server's word; at 60 seconds endWaiting
  // only clears the awaited one.
  endWaiting()
  expect(rain.value).toBeUndefined()
})

test('a packet that was withdrawn a moment after it came is gone', async () => {
  vi.useFakeTimers()
  open('withdrawn', CARD)
  passOn({ msgType: 'activity', operate: 10, data: {}, ts: Date.now() })
  // Advancing by nothing lets the first load finish. The second one comes after 3000 ms, once the
  // packet's entry in `told` is deleted.
  await vi.advanceTimersByTimeAsync(0)
  expect(cards(), 'the file may be older than the packet').toContain('withdrawn')
  await vi.advanceTimersByTimeAsync(4000)
  expect(cards()).not.toContain('withdrawn')
  vi.useRealTimers()
})

test('a packet opened before its time opens from its notice, too', () => {
  const packet = {
    batchNo: 'early',
    hbStyle: CARD,
    delayedFlag: 1,
    delayedTime: Date.now() + 60_000,
  }
  tell('chatItemClick', { id: 'm', msgId: 'm', type: 8, extendData: JSON.stringify(packet) })
  // The notice clears delayedFlag, so waitOf gives 0 without looking at the minute that is left.
  expect([cards()[0], waitFor(shownPackets.value[0]!)]).toEqual(['early', 0])
})
