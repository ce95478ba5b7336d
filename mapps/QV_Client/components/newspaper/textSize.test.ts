/*
 * Checks which text size a kept number opens with, and that resizing stops at the largest.
 */
import { expect, test } from 'vitest'
import { getStorage, setStorage } from 'kit/utils/storage'
import { useTextSize } from './textSize'

test.each([
  ['', 'font-normal'],
  [0, 'font-smaller'],
  [6, 'font-super'],
  [7, 'font-normal'],
])('the kept size %j opens as %s', (kept, size) => {
  setStorage('newspaperFontSize', kept)
  expect(useTextSize().size.value).toBe(size)
})

test('the size ends at the largest, which is kept', () => {
  setStorage('newspaperFontSize', 5)
  const { size, resize } = useTextSize()
  // From 5 the first step reaches 6, and the second has to stay there.
  resize(1)
  resize(1)
  expect(size.value).toBe('font-super')
  expect(getStorage('newspaperFontSize')).toBe(6)
})
