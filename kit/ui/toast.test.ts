/*
 * Moves fake time past the first toast's deadline to check that its timer doesn't remove the
 * second toast.
 */
import { expect, test, vi } from 'vitest'
import { toast } from './toast'

test('a new toast replaces the last one and is shown for its full time', () => {
  vi.useFakeTimers()
  const shownTexts = () =>
    Array.from(document.querySelectorAll('.toast'), (element) => element.textContent)
  toast('已收藏')
  vi.advanceTimersByTime(1500)
  toast('已取消')
  // Three characters last 1600 + 3 * 80 = 1840 ms, so a leftover first timer would fire during
  // this step.
  vi.advanceTimersByTime(1500)
  expect(shownTexts()).toEqual(['已取消'])
  vi.advanceTimersByTime(1500)
  expect(shownTexts()).toEqual([])
  vi.useRealTimers()
})
