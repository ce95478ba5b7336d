import { expect, test, vi } from 'vitest'
import { toast } from './toast'

test('a new text takes the place of the last and has its own full time', () => {
  vi.useFakeTimers()
  const said = () => Array.from(document.querySelectorAll('.toast'), (box) => box.textContent)
  toast('已收藏')
  vi.advanceTimersByTime(1500)
  toast('已取消')
  vi.advanceTimersByTime(1500)
  expect(said()).toEqual(['已取消'])
  vi.advanceTimersByTime(1500)
  expect(said()).toEqual([])
  vi.useRealTimers()
})
