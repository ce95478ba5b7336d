/*
 * Plays a phone that is silent, answers late or answers with zeros, and checks what `locate`
 * returns and what `position` holds. Fake timers pass the 3 s wait.
 */
import { expect, test, vi } from 'vitest'
import { playHost } from './host/playHost'
import { locate, position } from './position'

const HERE = { latitude: 26.1, longitude: 119.3 }

test('a phone that keeps silent is waited for once, and what it tells later still counts', async () => {
  vi.useFakeTimers()
  const { messages, raise } = playHost()
  const first = locate()
  await vi.advanceTimersByTimeAsync(3000)
  expect(await first).toBeUndefined()
  const questions = messages.length
  // This call returns without a new message to the phone, so its silence costs the wait only once.
  expect(await locate(), 'at once').toBeUndefined()
  expect(messages.length).toBe(questions)

  raise((messages[0] as { callbackActionName: string }).callbackActionName, HERE)
  vi.useRealTimers()
  await vi.waitFor(() => expect(position.value?.latitude).toBeCloseTo(26.1, 1))

  // Zeros for both coordinates count as no position, although the phone has answered.
  playHost({ qvGetLocation: { latitude: 0, longitude: 0 } })
  expect(await locate(), 'the phone has lost its position').toBeUndefined()
})

test('who asks for it themselves has the phone asked again', async () => {
  vi.useFakeTimers()
  playHost()
  const silent = locate(true)
  await vi.advanceTimersByTimeAsync(3000)
  await silent
  vi.useRealTimers()
  playHost({ qvGetLocation: HERE })
  expect((await locate(true))?.longitude).toBeCloseTo(119.3, 1)
})
