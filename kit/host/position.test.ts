import { expect, test, vi } from 'vitest'
import { playHost } from './mockHost'
import { locate, position } from './position'

const HERE = { latitude: 26.1, longitude: 119.3 }

test('a phone that keeps silent is waited for once, and what it tells later still counts', async () => {
  vi.useFakeTimers()
  const { messages, raise } = playHost()
  const first = locate()
  await vi.advanceTimersByTimeAsync(3000)
  expect(await first).toBeUndefined()
  const questions = messages.length
  expect(await locate(), 'at once').toBeUndefined()
  expect(messages.length).toBe(questions)

  raise((messages[0] as { callbackActionName: string }).callbackActionName, HERE)
  vi.useRealTimers()
  await vi.waitFor(() => expect(position.value?.latitude).toBeCloseTo(26.1, 1))

  playHost({ qvGetLocation: { latitude: 0, longitude: 0 } })
  expect(await locate(), 'the phone has lost its position').toBeUndefined()
})

test('a question that was answered calls no later one silent', async () => {
  vi.useFakeTimers()
  const { messages, raise } = playHost()
  const answer = () =>
    raise((messages.at(-1) as { callbackActionName: string }).callbackActionName, HERE)
  const first = locate(true)
  answer()
  await vi.advanceTimersByTimeAsync(2900)
  await first
  locate()
  await vi.advanceTimersByTimeAsync(200)
  const told = vi.fn()
  locate().then(told)
  await vi.advanceTimersByTimeAsync(100)
  expect(told, 'still waits').not.toHaveBeenCalled()
  answer()
  vi.useRealTimers()
  await vi.waitFor(() => expect(told).toHaveBeenCalled())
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
