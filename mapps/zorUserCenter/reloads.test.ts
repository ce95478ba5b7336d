/*
 * Mounts a component that uses the reload functions and checks when they load, with fake timers
 * and a host whose answers the test gives by hand.
 */
import { createApp } from 'vue'
import { beforeEach, expect, test, vi } from 'vitest'
import { setUser } from 'kit/user'
import { qv } from '#host'
import { followShows, onReload, useReloaded } from '#reloads'
import { isInReview } from '#settings'

vi.mock('kit/host/env', async (load) => ({ ...(await load<object>()), isInHost: () => true }))

type Answer = (answer: object) => void
let answers: Record<string, Answer>

beforeEach(() => {
  vi.useFakeTimers()
  answers = {}
  vi.spyOn(qv, 'execCustomMethod').mockImplementation((name, options) => {
    // Keeps the callback by method name, so a request stays open until the test calls it.
    answers[name] = (options as { success: Answer }).success
  })
  return () => vi.useRealTimers()
})

test('the tab loads once the host has told, or after a second, and anew when it tells late', async () => {
  const reviews: boolean[] = []
  const load = vi.fn(async () => {
    reviews.push(isInReview.value)
    return undefined
  })
  const ask = vi.fn(async () => 'a list')
  const app = createApp({
    setup() {
      followShows()
      onReload(load)
      useReloaded(ask)
      return () => null
    },
  })
  app.mount(document.createElement('div'))
  setUser({ id: 'a', info: { id: 'a' } })
  // `appStoreChecking` stays unanswered, so the first load waits for the full limit: 900 + 100 =
  // 1000 ms.
  answers.getCloudInfo!({ cloudAppId: 'app' })
  await vi.advanceTimersByTimeAsync(900)
  expect(load).not.toHaveBeenCalled()
  await vi.advanceTimersByTimeAsync(100)
  expect(load).toHaveBeenCalledOnce()
  expect(ask, 'at once, and not again').toHaveBeenCalledOnce()

  // The late answer changes `basis`, which sets off a second load.
  answers.appStoreChecking!({ isChecking: true })
  await vi.advanceTimersByTimeAsync(0)
  expect(reviews).toEqual([false, true])
  expect(ask).toHaveBeenCalledTimes(2)

  // `basis` holds the user's id but not the name, so only the logout below loads again.
  setUser({ id: 'a', info: { id: 'a', username: 'renamed' } })
  await vi.advanceTimersByTimeAsync(0)
  expect(load).toHaveBeenCalledTimes(2)
  setUser({})
  await vi.advanceTimersByTimeAsync(0)
  expect(load).toHaveBeenCalledTimes(3)
  app.unmount()
})
