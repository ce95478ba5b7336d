/*
 * Checks useLoop on fake time, so that slides and pauses pass without waiting. Each loop starts in
 * an effect scope of its own, which gives its watcher and its clean-up an owner outside a
 * component; stopping the scope clears the timers.
 */
import { effectScope } from 'vue'
import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { SLIDE, useLoop } from './loop'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

const startLoop = (length: number) => {
  const scope = effectScope()
  const loop = scope.run(() =>
    useLoop(
      () => length,
      () => true,
    ),
  )!
  return { ...loop, stop: () => scope.stop() }
}

it('goes on from the last to the first by way of its copy, and back', () => {
  const { current, isSliding, move, rest } = startLoop(3)
  // Stops the automatic turn, so that only the moves below change the card.
  rest()
  move(1)
  move(1)
  move(1)
  expect([current.value, isSliding.value]).toEqual([3, true])
  // Ignored, since the jump back to the first card is still pending.
  move(1) // while the copy moves up
  vi.advanceTimersByTime(SLIDE)
  expect([current.value, isSliding.value]).toEqual([0, false])
  move(-1)
  expect([current.value, isSliding.value]).toEqual([-1, true])
  vi.advanceTimersByTime(SLIDE)
  expect(current.value).toBe(2)
})

it('moves by itself, but not under a finger, alone or after its end', () => {
  const loop = startLoop(3)
  // The first turn comes after START + STAY, later ones after STAY alone.
  vi.advanceTimersByTime(4000)
  expect(loop.current.value).toBe(1)
  loop.rest()
  vi.advanceTimersByTime(9000)
  expect(loop.current.value).toBe(1)
  loop.begin()
  vi.advanceTimersByTime(3000)
  expect(loop.current.value).toBe(2)
  loop.stop()
  startLoop(1)
  // The stopped loop has cleared its timers, and a single card never sets one.
  expect(vi.getTimerCount()).toBe(0)
})
