/*
 * Plays a finger on the voice button with fake time, and checks what is sent and how often the
 * recorder is cancelled. Recorder and sending are mocks, so only the timing and states of
 * `useVoice` are tested. Promises held open by hand show what happens when the finger is faster
 * than the phone.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope } from 'vue'
import { useVoice } from './useVoice'

const recorder = vi.hoisted(() => ({ start: vi.fn(), stop: vi.fn(), cancel: vi.fn() }))
const sendFile = vi.hoisted(() => vi.fn())
vi.mock('./recorder', () => ({ recorder }))
vi.mock('./sendFile', () => ({ sendFile }))

beforeEach(() => {
  // Recording starts 350 ms after the press, at 10,350, which counts as second 10. Letting go at
  // 13,400 gives 13 - 10 = 3 seconds; at 10,900 it gives 0, which is too short.
  vi.useFakeTimers({ now: 10_000 })
  for (const mock of [recorder.start, recorder.stop, recorder.cancel, sendFile]) mock.mockReset()
  recorder.start.mockResolvedValue(true)
  recorder.stop.mockResolvedValue(() => {})
})
afterEach(() => vi.useRealTimers())

/**
 * `useVoice` registers a clean-up, so it needs a scope, as there is no component here.
 */
const voice = () => effectScope(true).run(() => useVoice({ onSent: () => {} }))!
const after = (time: number) => vi.advanceTimersByTimeAsync(time)

/** Seconds of the voice that was sent; nothing when none was. */
const sent = () => sendFile.mock.calls.map(([{ details }]) => details.resourceLength).join()

test.each([
  ['a tap records nothing', 200, 0, '', 0],
  ['a moment is too short', 900, 0, '', 1],
  ['three seconds are sent', 3400, 0, '3', 0],
  ['a finger that has moved up gives it up', 3400, 51, '', 1],
  ['after a minute it is sent by itself', 70_000, 0, '60', 0],
])('%s', async (_, held, up, length, cancelled) => {
  const { press, move, letGo } = voice()
  press(500)
  // Moving counts only while recording, so the finger first rests for 400 ms, past the 350 of a
  // tap.
  await after(Math.min(held, 400))
  // Up means a smaller y. Giving up takes more than 50 pixels, so 51 is just enough.
  move(500 - up)
  await after(held - Math.min(held, 400))
  await letGo()
  expect(sent()).toBe(length)
  expect(recorder.cancel).toHaveBeenCalledTimes(cancelled)
})

test('nothing is recorded once the finger has gone', async () => {
  let begin = (_: boolean) => {}
  recorder.start.mockImplementation(
    () =>
      new Promise((begun) => {
        begin = begun
      }),
  )
  const { press, letGo, isRecording } = voice()
  press(500)
  await after(1000) // the phone asks whether the page may listen
  await letGo()
  // The phone begins only after the finger has gone, so the recording has to be cancelled at once.
  begin(true)
  await after(0)
  expect(isRecording.value).toBe(false)
  expect(recorder.cancel).toHaveBeenCalled()
})

test('nothing begins before the phone has handed over what it heard', async () => {
  let handOver = (_: () => void) => {}
  recorder.stop.mockImplementationOnce(
    () =>
      new Promise((done) => {
        handOver = done
      }),
  )
  const { press, letGo, isBusy } = voice()
  press(500)
  await after(2400)
  // Not awaited, since `stop` stays open until `handOver` is called.
  const first = letGo()
  // Ignored while the first voice is being handed over, so `start` stays at one call.
  press(500)
  await after(1000)
  expect([isBusy.value, recorder.start.mock.calls.length]).toEqual([true, 1])
  await letGo()
  handOver(() => {})
  await first

  press(500)
  await after(3400)
  await letGo()
  // The first voice runs from second 10 to 12, the other from 13 to 16.
  expect([sent(), isBusy.value]).toEqual(['2,3', false])
})
