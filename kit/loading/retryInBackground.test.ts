/*
 * Checks when a failed load is repeated and when that stops. Window events stand for changes of
 * the network and of the app's visibility, and fake timers let up to an hour pass. An effect scope
 * takes the place of a component, so stopping it acts like unmounting.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { effectScope, ref } from 'vue'
import { recordOf } from '../api/responses'
import type { HttpError } from '../http'
import { retryInBackground } from './retryInBackground'
import { useLoad, type LoadStatus } from './useLoad'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

test('data appears by itself after a gap in the network, and is requested less and less often until then', async () => {
  const fetchData = vi.fn(async (): Promise<string | undefined> => undefined)
  const scope = effectScope()
  const { data, state } = scope.run(() => retryInBackground(useLoad(fetchData)))!
  await vi.advanceTimersByTimeAsync(60_000)
  // The first request is made at 0 s and the retries at 2, 6, 14 and 30 s. The next one would
  // follow at 62 s.
  expect(fetchData).toHaveBeenCalledTimes(5)

  let respond!: (response: string) => void
  fetchData.mockReturnValue(
    new Promise((resolve) => {
      respond = resolve
    }),
  )
  window.dispatchEvent(new Event('online'))
  expect(state.value, 'a retry does not replace the error by a skeleton').toBe('failed')
  respond('here')
  await vi.advanceTimersByTimeAsync(600_000)
  expect([state.value, data.value]).toEqual(['ready', 'here'])
  expect(fetchData).toHaveBeenCalledTimes(6)
  scope.stop()
})

test('there are no retries while another one is running, while the app is hidden, or after the component is gone', async () => {
  const state = ref<LoadStatus>('failed')
  const refresh = vi.fn(() => new Promise((resolve) => setTimeout(resolve, 1000)))
  const scope = effectScope()
  scope.run(() => retryInBackground({ state, refresh }))
  await vi.advanceTimersByTimeAsync(2000)
  window.dispatchEvent(new Event('online'))
  expect(refresh).toHaveBeenCalledTimes(1)

  window.dispatchEvent(new Event('pagehide'))
  // The running retry still ends and sets a timer, but that timer finds the app hidden and
  // requests nothing.
  await vi.advanceTimersByTimeAsync(600_000)
  expect(refresh).toHaveBeenCalledTimes(1)
  window.dispatchEvent(new Event('pageshow'))
  // Shorter than the 1000 ms that `refresh` takes, so the scope is stopped in the middle of a
  // retry.
  await vi.advanceTimersByTimeAsync(500)
  expect(refresh).toHaveBeenCalledTimes(2)

  scope.stop()
  await vi.advanceTimersByTimeAsync(600_000)
  expect(refresh).toHaveBeenCalledTimes(2)
})

test('a request that the server keeps rejecting is not repeated forever', async () => {
  const rejection: [undefined, HttpError] = [undefined, { status: 500, msg: '地点不存在' }]
  const fetchPlace = vi.fn(() => recordOf(Promise.resolve(rejection)))
  const scope = effectScope()
  scope.run(() => retryInBackground(useLoad(fetchPlace)))
  await vi.advanceTimersByTimeAsync(3_600_000)
  // Requests are made at 0, 2, 6, 14, 30 and 62 s. The last retry raises the delay to its maximum,
  // and a rejection at that point ends the timed retries.
  expect(fetchPlace).toHaveBeenCalledTimes(6)
  scope.stop()
})
