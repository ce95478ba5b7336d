import type { createRandom } from '../random.ts'

type Value = string | number | string[]

function toMarkup(value: Value) {
  if (typeof value === 'number') return Math.round(value * 10) / 10
  return typeof value === 'string' ? value : value.join('')
}

/** Template tag for SVG markup. Rounds numbers to one decimal place and joins lists. */
export const svg = (markup: TemplateStringsArray, ...values: Value[]) =>
  String.raw({ raw: markup }, ...values.map(toMarkup))

/** Size of the image to draw, and the random numbers that make it differ from other images. */
export interface Canvas {
  /** Width in SVG units. The shorter side always measures 300. */
  w: number
  /** Height in SVG units. */
  h: number
  random: ReturnType<typeof createRandom>
}

/** Returns the values of red, green and blue of a colour such as `#ff8000`. */
const parseColor = (color: string) =>
  [1, 3, 5].map((start) => Number.parseInt(color.slice(start, start + 2), 16))

/**
 * Mixes two colours in the form `#rrggbb`.
 *
 * @param share share of the second colour, from 0 to 1
 */
export function mixColors(first: string, second: string, share: number) {
  const target = parseColor(second)
  const mixed = parseColor(first).map((channel, index) =>
    Math.round(channel + (target[index]! - channel) * share),
  )
  return `#${mixed.map((channel) => channel.toString(16).padStart(2, '0')).join('')}`
}
export const lighten = (color: string, share: number) => mixColors(color, '#ffffff', share)
export const darken = (color: string, share: number) => mixColors(color, '#141a3c', share)

export type Point = [x: number, y: number]

/** Returns path data for a smooth line along the points. */
export function smoothPath(points: Point[]) {
  const [first, ...rest] = points
  const curves = rest.slice(0, -1).map(([x, y], index) => {
    const [nextX, nextY] = rest[index + 1]!
    return svg`Q${x} ${y} ${(x + nextX) / 2} ${(y + nextY) / 2}`
  })
  const [endX, endY] = points.at(-1)!
  return svg`M${first![0]} ${first![1]}${curves}L${endX} ${endY}`
}

/** Creates a gradient from top to bottom. A shape with `fill="url(#id)"` uses it. */
export const verticalGradient = (id: string, topColor: string, bottomColor: string) =>
  svg`
    <linearGradient id="${id}" x2="0" y2="1">
      <stop stop-color="${topColor}"/>
      <stop offset="1" stop-color="${bottomColor}"/>
    </linearGradient>
  `
