/*
 * Compares a white 60 x 60 image that has a black box at 24, 24 with variants of it; the box fills
 * exactly one square of 12 pixels, so the counts can be worked out by hand.
 */
import { expect, test } from 'vitest'
import { findDifferences, type Pixels, type Tolerance } from './imageDifferences'

/** Returns a white image with a box of 12 x 12 pixels, by default black. */
function createImage(left: number, top: number, color = 0): Pixels {
  const data = new Uint8Array(4 * 60 * 60).fill(255)
  for (let y = top; y < top + 12; y++) {
    data.fill(color, 4 * (60 * y + left), 4 * (60 * y + left + 12))
  }
  return { width: 60, height: 60, data }
}

const exact: Tolerance = { maxColorDifference: 16, maxDifferentPixels: 0, maxShift: [0, 0] }
const tolerant: Tolerance = { maxColorDifference: 16, maxDifferentPixels: 0, maxShift: [1, 6] }

// One pixel lower gives 2: the square at 24, 24 loses a black row and the one at 24, 36 gains it.
test.each([
  ['the same', createImage(24, 24), exact, 0],
  ['slightly lighter', createImage(24, 24, 10), exact, 0],
  ['in another colour', createImage(24, 24, 60), exact, 1],
  ['a pixel lower', createImage(24, 25), exact, 2],
  ['some pixels lower', createImage(24, 30), tolerant, 0],
  ['too far to the right', createImage(27, 24), tolerant, 2],
  ['gone', createImage(0, 0, 255), tolerant, 1],
])('finds the differences to an image whose box is %s', (_, image, tolerance, count) => {
  expect(findDifferences(createImage(24, 24), image, tolerance)).toHaveLength(count)
})
