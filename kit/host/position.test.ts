/*
 * Checks position requests to a host that answers late or not at all, with fake timers to pass the
 * limit of three seconds. Responses are sent by hand under the callback name from a recorded
 * message, so a test can choose their moment. With the argument `true`, a request calls the host
 * even after an earlier timeout.
 */
import { expect, test, vi } from 'vitest'
import { mockHost } from './mockHost'
import { updatePosition, position } from './position'

const POSITION = { latitude: 26.1, longitude: 119.3 }

test('waits only once for a host that does not respond; a late response is stored', async () => {
  vi.useFakeTimers()
  const { messages, sendToPage } = mockHost()
  const first = updatePosition()
  await vi.advanceTimersByTimeAsync(3000)
  expect(await first).toBeUndefined()
  const messageCount = messages.length
  // The fake clock stands still here, so this line would hang if the call waited.
  expect(await updatePosition(), 'without waiting').toBeUndefined()
  expect(messages.length).toBe(messageCount)

  sendToPage((messages[0] as { callbackActionName: string }).callbackActionName, POSITION)
  vi.useRealTimers()
  await vi.waitFor(() => expect(position.value?.latitude).toBeCloseTo(26.1, 1))

  // A latitude and longitude of 0 count as no position.
  mockHost({ qvGetLocation: { latitude: 0, longitude: 0 } })
  expect(await updatePosition(), 'the phone no longer knows its position').toBeUndefined()
})

test('the timeout of a finished request does not affect the next one', async () => {
  vi.useFakeTimers()
  const { messages, sendToPage } = mockHost()
  const respond = () =>
    sendToPage((messages.at(-1) as { callbackActionName: string }).callbackActionName, POSITION)
  const first = updatePosition(true)
  respond()
  await vi.advanceTimersByTimeAsync(2900)
  await first
  // This request starts at 2900 ms. At 3100 ms the first request's limit of 3000 ms has passed,
  // but this one's lasts until 5900 ms, so a further call must still be waiting at 3200 ms.
  updatePosition()
  await vi.advanceTimersByTimeAsync(200)
  const onResult = vi.fn()
  updatePosition().then(onResult)
  await vi.advanceTimersByTimeAsync(100)
  expect(onResult, 'still waiting').not.toHaveBeenCalled()
  respond()
  vi.useRealTimers()
  await vi.waitFor(() => expect(onResult).toHaveBeenCalled())
})

test('calls the host again after a timeout if the user asks for the position', async () => {
  vi.useFakeTimers()
  mockHost()
  const firstRequest = updatePosition(true)
  await vi.advanceTimersByTimeAsync(3000)
  await firstRequest
  vi.useRealTimers()
  mockHost({ qvGetLocation: POSITION })
  expect((await updatePosition(true))?.longitude).toBeCloseTo(119.3, 1)
})
