/** Pixels of an image, row by row: red, green, blue and alpha of each, from 0 to 255. */
export interface Pixels {
  width: number
  height: number
  data: Uint8Array
}

/** Differences that are ignored. Images are compared in squares of `SQUARE_SIZE`. */
export interface Tolerance {
  /** Maximum difference of a colour channel, whose values are 0 to 255. */
  maxColorDifference: number
  /** Number of pixels in a square that may differ more than `maxColorDifference`. */
  maxDifferentPixels: number
  /** Number of pixels by which a square may be shifted, horizontally and vertically. */
  maxShift: [horizontal: number, vertical: number]
}

/** Side of a square, in pixels. */
export const SQUARE_SIZE = 12

type Point = [x: number, y: number]

/** Returns all shifts up to `maxShift`, the shortest first. */
function shiftsWithin([horizontal, vertical]: Tolerance['maxShift']) {
  const shifts: Point[] = []
  for (let x = -horizontal; x <= horizontal; x++) {
    for (let y = -vertical; y <= vertical; y++) shifts.push([x, y])
  }
  return shifts.sort((a, b) => Math.hypot(...a) - Math.hypot(...b))
}

const clamp = (index: number, size: number) => Math.min(Math.max(index, 0), size - 1)

/**
 * Whether the square of `image` at `[x, y]` is also in `other`, at a position shifted by `[shiftX, shiftY]`.
 */
function hasSquare(
  image: Pixels,
  [x, y]: Point,
  other: Pixels,
  [shiftX, shiftY]: Point,
  { maxColorDifference, maxDifferentPixels }: Tolerance,
) {
  let remainingDifferences = maxDifferentPixels
  for (let row = y; row < Math.min(y + SQUARE_SIZE, image.height); row++) {
    for (let column = x; column < Math.min(x + SQUARE_SIZE, image.width); column++) {
      const index = 4 * (row * image.width + column)
      const otherRow = Math.max(row + shiftY, 0)
      if (otherRow >= other.height) return true // the rest may be below the end of the screenshot
      const otherIndex = 4 * (otherRow * other.width + clamp(column + shiftX, other.width))
      const isDifferent =
        Math.abs(image.data[index]! - other.data[otherIndex]!) > maxColorDifference ||
        Math.abs(image.data[index + 1]! - other.data[otherIndex + 1]!) > maxColorDifference ||
        Math.abs(image.data[index + 2]! - other.data[otherIndex + 2]!) > maxColorDifference
      if (!isDifferent) continue
      remainingDifferences--
      if (remainingDifferences < 0) return false
    }
  }
  return true
}

/** Returns the upper left corners of the squares that only one of the two images has. */
export function findDifferences(image: Pixels, other: Pixels, tolerance: Tolerance) {
  const shifts = shiftsWithin(tolerance.maxShift)
  const differences: Point[] = []
  for (let y = 0; y < image.height; y += SQUARE_SIZE) {
    for (let x = 0; x < image.width; x += SQUARE_SIZE) {
      const isIn = (from: Pixels, to: Pixels) =>
        shifts.some((shift) => hasSquare(from, [x, y], to, shift, tolerance))
      if (!isIn(image, other) || !isIn(other, image)) differences.push([x, y])
    }
  }
  return differences
}
