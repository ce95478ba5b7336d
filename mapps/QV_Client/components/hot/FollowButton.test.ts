/*
 * Mounts the button against a stubbed host that answers getSubscribeState at once and merely
 * records other calls. State 2 reads as followed, yet a tap asks for 1. With a change left
 * unanswered, a second tap is dropped, and eleven seconds later a tap counts again.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { createApp, nextTick } from 'vue'
import { setUser } from 'kit/user'
import { qv } from '#host'
import FollowButton from './FollowButton.vue'

type Answer = { success: (answer: object) => void }

beforeEach(() => {
  vi.useFakeTimers()
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('MediaConvergenceVelmor/6')
  setUser({ id: 'a' })
})
afterEach(() => {
  vi.useRealTimers()
})

/**
 * Every mount takes a new id (m1, m2 and so on), so no test meets an account that an earlier one
 * used.
 */
let accounts = 0
/** The button at a host that says `state`, and what it asks for; a change is never answered. */
async function show(state: number) {
  const changes: number[] = []
  vi.spyOn(qv, 'execCustomMethod').mockImplementation((name, options) => {
    const { isSubscribe, success } = options as { isSubscribe: number } & Answer
    if (name === 'getSubscribeState') success({ isSubscribe: state })
    else changes.push(isSubscribe)
  })
  const place = document.createElement('div')
  createApp(FollowButton, { id: `m${++accounts}` }).mount(place)
  // Advancing by 0 ms runs due timers and pending promises; nextTick then lets Vue draw the state
  // before the test reads it.
  await vi.advanceTimersByTimeAsync(0)
  await nextTick()
  const tap = async () => {
    place.querySelector('button')!.click()
    await vi.advanceTimersByTimeAsync(0)
  }
  return { place, tap, changes }
}

test.each([
  [0, '关注', 1],
  [1, '已关注', 0],
  [2, '已关注', 1],
])('state %i shows %s, and a tap asks for %i', async (state, text, wanted) => {
  const { place, tap, changes } = await show(state)
  expect(place.textContent.trim()).toBe(text)
  await tap()
  expect(changes).toEqual([wanted])
})

test('taps wait for the host, but not for ever', async () => {
  const { tap, changes } = await show(0)
  await tap()
  await tap()
  expect(changes).toEqual([1])
  await vi.advanceTimersByTimeAsync(11_000)
  await tap()
  expect(changes).toEqual([1, 1])
})
