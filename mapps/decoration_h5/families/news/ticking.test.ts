/*
 * Drives the ticker with fake timers and made-up widths, outside of any component. It follows one
 * line through waiting, running, resting and fading until the next one stands there.
 */
import { effectScope, onMounted, ref } from 'vue'
import { expect, test, vi } from 'vitest'
import { useTicking } from './ticking'

// No component mounts here, so the hook is replaced by a mock and `tick` calls the registered
// callback itself.
vi.mock('vue', async (load) => ({ ...(await load<object>()), onMounted: vi.fn() }))

const wide = (offsetWidth: number) => ref({ offsetWidth } as HTMLElement)

function tick(lineWidth: number, count: number) {
  vi.useFakeTimers()
  const scope = effectScope()
  const ticker = scope.run(() =>
    useTicking({ line: wide(lineWidth), place: wide(200) }, () => count),
  )!
  vi.mocked(onMounted).mock.lastCall![0]()
  return { ...ticker, stop: () => scope.stop() }
}

test('a line that is too long runs to its end and rests there before the next one comes', async () => {
  const { current, run, isFading, stop } = tick(290, 2)
  await vi.advanceTimersByTimeAsync(999)
  expect(run.value.way).toBe(0)
  await vi.advanceTimersByTimeAsync(1)
  // The line is 290 wide and its place 200, so 90 are left to run.
  expect(run.value).toEqual({ way: 90, seconds: 3 })
  // Three seconds of running, then three of rest; the line changes only after the fade of 300 ms.
  await vi.advanceTimersByTimeAsync(3000 + 3000)
  expect([isFading.value, current.value]).toEqual([true, 0])
  await vi.advanceTimersByTimeAsync(300)
  expect([isFading.value, current.value, run.value.way]).toEqual([false, 1, 0])
  stop()
  // Once the scope has stopped, no timer may move the lines on.
  await vi.advanceTimersByTimeAsync(60_000)
  expect(current.value).toBe(1)
})

test('a single line stays', async () => {
  const { current, run } = tick(290, 1)
  await vi.advanceTimersByTimeAsync(60_000)
  // It still runs to its end, but no other line follows.
  expect([current.value, run.value.way]).toEqual([0, 90])
})
