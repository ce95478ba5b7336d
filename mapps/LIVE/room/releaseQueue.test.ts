/*
 * Runs the queue on fake timers, so that its random delays pass at once. Since order and moments
 * are random, the checks rest on totals, on sorted names and on whether the end was told.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { RandomReleaseQueue } from './releaseQueue'

beforeEach(() => {
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

const names = Array.from({ length: 100 }, (_, at) => `visitor ${at}`)

test('each one comes once and in time, and the end is told', () => {
  const released: string[] = []
  const onFinish = vi.fn(() => expect(released).toHaveLength(names.length))
  function onPop(name: string) {
    released.push(name)
  }
  // The queue empties the array that it gets, so it gets a copy.
  new RandomReleaseQueue([...names], { totalTime: 1000, onPop, onFinish }).start()
  vi.advanceTimersByTime(1000)
  expect([...released].sort()).toEqual([...names].sort())
  expect(released).not.toEqual(names)
  expect(onFinish).toHaveBeenCalledOnce()
})

test('what is stopped keeps the rest', () => {
  const waiting = [...names]
  const [onPop, onFinish] = [vi.fn(), vi.fn()]
  const queue = new RandomReleaseQueue(waiting, { onPop, onFinish })
  queue.start()
  // Half of the default 300,000 ms, so some names are out and some still wait.
  vi.advanceTimersByTime(150_000)
  queue.stop()
  vi.advanceTimersByTime(300_000)
  // The queue pops from this very array, so both counts add up to 100.
  expect(onPop.mock.calls.length + waiting.length).toBe(names.length)
  expect(waiting.length).toBeGreaterThan(0)
  expect(onFinish).not.toHaveBeenCalled()
})

test('an empty list is over at once', () => {
  const onFinish = vi.fn()
  new RandomReleaseQueue([], { onFinish }).start()
  expect(onFinish).toHaveBeenCalledOnce()
})
