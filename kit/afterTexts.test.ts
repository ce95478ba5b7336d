/*
 * Checks with a simulated clock when `afterTexts` starts to hand out its value: once requests have
 * ended, or after a while even if they haven't.
 */
import { beforeEach, expect, test, vi } from 'vitest'

let isOpen: boolean
vi.mock('./http', () => ({ isAsking: () => isOpen }))

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'requestAnimationFrame'] })
  // The module keeps its state between calls, so each test imports a fresh copy, after the clock
  // has been replaced.
  vi.resetModules()
  isOpen = true
})

test('pictures come once nothing is asked any more and the texts are drawn', async () => {
  const { afterTexts } = await import('./afterTexts')
  await vi.advanceTimersByTimeAsync(500)
  expect(afterTexts('a')).toBeUndefined()
  isOpen = false
  await vi.advanceTimersByTimeAsync(200)
  expect(afterTexts('a')).toBe('a')
})

test('pictures wait for no server that hangs', async () => {
  const { afterTexts } = await import('./afterTexts')
  await vi.advanceTimersByTimeAsync(2000)
  expect(afterTexts('a')).toBe('a')
})
