/** The lightest ground on which the theme's colour writes, and the least contrast that everybody can read. */
const GROUND = lightness([245, 246, 248])
const LEAST = 4.5

function lightness(colour: number[]) {
  const [red, green, blue] = colour.map((part) => {
    const share = part / 255
    return share <= 0.04045 ? share / 12.92 : ((share + 0.055) / 1.055) ** 2.4
  }) as [number, number, number]
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

const isReadable = (colour: number[]) => (GROUND + 0.05) / (lightness(colour) + 0.05) >= LEAST

/** Red, green and blue, from 0 to 255, of a colour with six or three hexadecimal digits. */
export function toRgb(colour: string) {
  const digits = colour.replace('#', '')
  const six = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits
  return [0, 2, 4].map((at) => parseInt(six.slice(at, at + 2), 16))
}

/** A colour such as "#0086FF", as dark as it must be for a text in it, or a white one upon it. */
export function ensureContrast(colour: string) {
  const parts = toRgb(colour)
  if (parts.some(Number.isNaN)) return colour
  let share = 1
  const darker = () => parts.map((part) => Math.round(part * share))
  while (!isReadable(darker())) share -= 0.02
  return share < 1 ? `rgb(${darker().join(', ')})` : colour
}
