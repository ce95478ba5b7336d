/*
 * Checks that lengths scale by 750 over the window's width: 10 of 414 become 18.
 */
import { expect, test, vi } from 'vitest'
import { pxToRpx } from './sizes'

test.each([
  [375, 10, 20],
  [414, 10, 18],
  [768, 500, 488],
  [375, -1, 0],
])('in a window of %i pixels, %i of them are %i responsive ones', (width, pixels, responsive) => {
  vi.stubGlobal('innerWidth', width)
  expect(pxToRpx(pixels)).toBe(responsive)
})
