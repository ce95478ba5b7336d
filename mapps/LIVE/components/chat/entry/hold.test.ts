import { expect, test, vi } from 'vitest'
import { onHold } from './hold'

test('lifting the finger after a long press sends no click to what has opened under it', () => {
  vi.useFakeTimers()
  const run = vi.fn()
  const { onTouchstartPassive, onTouchend } = onHold(600, run)
  /** Presses for a while. Returns whether the browser sends a click when the finger is lifted. */
  function press(milliseconds: number) {
    const event = new Event('touchend', { cancelable: true })
    onTouchstartPassive()
    vi.advanceTimersByTime(milliseconds)
    onTouchend(event)
    return !event.defaultPrevented
  }
  expect(press(500)).toBe(true)
  expect(run).not.toHaveBeenCalled()
  expect(press(700)).toBe(false)
  expect(run).toHaveBeenCalledTimes(1)
  expect(press(100)).toBe(true)
  vi.useRealTimers()
})
