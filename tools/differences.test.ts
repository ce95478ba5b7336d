/*
 * Compares a box at (24, 24) with changed pictures and checks how many squares differ.
 */
import { expect, test } from 'vitest'
import { differences, type Look, type Pixels } from './differences'

/** A white picture with a black box of 12 pixels. */
function draw(left: number, top: number, colour = 0): Pixels {
  const data = new Uint8Array(4 * 60 * 60).fill(255)
  for (let y = top; y < top + 12; y++) {
    data.fill(colour, 4 * (60 * y + left), 4 * (60 * y + left + 12))
  }
  return { width: 60, height: 60, data }
}

const toThePixel: Look = { shade: 16, spare: 0, reach: [0, 0] }
/**
 * Finds the box 6 pixels lower, but not 3 pixels aside.
 */
const fromAfar: Look = { shade: 16, spare: 0, reach: [1, 6] }

// A pixel lower gives 2: row 24 turns white in the box's square, row 36 turns black in the one
// below.
test.each([
  ['the same', draw(24, 24), toThePixel, 0],
  ['a shade darker', draw(24, 24, 10), toThePixel, 0],
  ['of another colour', draw(24, 24, 60), toThePixel, 1],
  ['a pixel lower', draw(24, 25), toThePixel, 2],
  ['some pixels lower', draw(24, 30), fromAfar, 0],
  ['too far aside', draw(27, 24), fromAfar, 2],
  ['gone', draw(0, 0, 255), fromAfar, 1],
])('a box that is %s', (_, now, look, found) => {
  expect(differences(draw(24, 24), now, look)).toHaveLength(found)
})
