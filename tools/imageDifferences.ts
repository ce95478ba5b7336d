/** Pixels of an image, row by row: red, green, blue and alpha of each, from 0 to 255. */
export interface Pixels {
  width: number
  height: number
  data: Uint8Array
}

/** Images are compared in squares. These differences are ignored: */
export interface Tolerance {
  /** Difference of a colour channel, of 255. */
  shade: number
  /** Number of pixels in a square that may differ more than that. */
  spare: number
  /** Number of pixels by which a square may be shifted, horizontally and vertically. */
  reach: [horizontal: number, vertical: number]
}

/** Side of a square, in pixels. */
export const SQUARE = 12

type Point = [x: number, y: number]

/** Returns all shifts within `reach`, the shortest first. */
function shiftsWithin([horizontal, vertical]: Tolerance['reach']) {
  const shifts: Point[] = []
  for (let x = -horizontal; x <= horizontal; x++) {
    for (let y = -vertical; y <= vertical; y++) shifts.push([x, y])
  }
  return shifts.sort((a, b) => Math.hypot(...a) - Math.hypot(...b))
}

const clamp = (index: number, size: number) => Math.min(Math.max(index, 0), size - 1)

/** Whether the square of `image` at `[x, y]` is also in `other`, shifted by `[shiftX, shiftY]`. */
function hasSquare(
  image: Pixels,
  [x, y]: Point,
  other: Pixels,
  [shiftX, shiftY]: Point,
  { shade, spare }: Tolerance,
) {
  let remainingSpare = spare
  for (let row = y; row < Math.min(y + SQUARE, image.height); row++) {
    for (let column = x; column < Math.min(x + SQUARE, image.width); column++) {
      const index = 4 * (row * image.width + column)
      const otherRow = Math.max(row + shiftY, 0)
      if (otherRow >= other.height) return true // may continue below the end of the screenshot
      const otherIndex = 4 * (otherRow * other.width + clamp(column + shiftX, other.width))
      const isDifferent =
        Math.abs(image.data[index]! - other.data[otherIndex]!) > shade ||
        Math.abs(image.data[index + 1]! - other.data[otherIndex + 1]!) > shade ||
        Math.abs(image.data[index + 2]! - other.data[otherIndex + 2]!) > shade
      if (!isDifferent) continue
      remainingSpare--
      if (remainingSpare < 0) return false
    }
  }
  return true
}

/** Returns the upper left corners of the squares that only one of the two images has. */
export function findDifferences(image: Pixels, other: Pixels, tolerance: Tolerance) {
  const shifts = shiftsWithin(tolerance.reach)
  const differences: Point[] = []
  for (let y = 0; y < image.height; y += SQUARE) {
    for (let x = 0; x < image.width; x += SQUARE) {
      const isIn = (from: Pixels, to: Pixels) =>
        shifts.some((shift) => hasSquare(from, [x, y], to, shift, tolerance))
      if (!isIn(image, other) || !isIn(other, image)) differences.push([x, y])
    }
  }
  return differences
}
