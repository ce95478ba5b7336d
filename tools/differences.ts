/** A picture: red, green, blue and opacity of each pixel, line after line. */
export interface Pixels {
  width: number
  height: number
  data: Uint8Array
}

/** How closely two pictures are compared, square by square. */
export interface Look {
  /** How much a part of a colour may differ, of 255. */
  shade: number
  /** How many of a square's pixels may differ more. */
  spare: number
  /** How many pixels aside, and above or below, a square may lie in the other picture. */
  reach: [aside: number, along: number]
}

/** Pixels along the side of a square. */
export const SQUARE = 12

type Point = [x: number, y: number]

/** Ways to go within reach, the shortest first. */
function waysWithin([aside, along]: Look['reach']) {
  const ways: Point[] = []
  for (let x = -aside; x <= aside; x++) for (let y = -along; y <= along; y++) ways.push([x, y])
  return ways.sort((one, other) => Math.hypot(...one) - Math.hypot(...other))
}

const within = (at: number, size: number) => Math.min(Math.max(at, 0), size - 1)

/** Whether the other picture has a square of this one so and so far away. */
function isThere(one: Pixels, [x, y]: Point, other: Pixels, [right, down]: Point, look: Look) {
  let left = look.spare
  for (let line = y; line < Math.min(y + SQUARE, one.height); line++) {
    for (let column = x; column < Math.min(x + SQUARE, one.width); column++) {
      const here = 4 * (line * one.width + column)
      const row = Math.max(line + down, 0)
      if (row >= other.height) return true // it may go on below
      const there = 4 * (row * other.width + within(column + right, other.width))
      const isOther =
        Math.abs(one.data[here]! - other.data[there]!) > look.shade ||
        Math.abs(one.data[here + 1]! - other.data[there + 1]!) > look.shade ||
        Math.abs(one.data[here + 2]! - other.data[there + 2]!) > look.shade
      if (isOther && --left < 0) return false
    }
  }
  return true
}

/** The squares of either picture that the other hasn't, by their upper left corners. */
export function differences(one: Pixels, other: Pixels, look: Look) {
  const ways = waysWithin(look.reach)
  const found: Point[] = []
  for (let y = 0; y < one.height; y += SQUARE) {
    for (let x = 0; x < one.width; x += SQUARE) {
      const isIn = (from: Pixels, to: Pixels) =>
        ways.some((way) => isThere(from, [x, y], to, way, look))
      if (!isIn(one, other) || !isIn(other, one)) found.push([x, y])
    }
  }
  return found
}
