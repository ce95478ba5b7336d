/** Luminance of the darkest background on which text in the theme colour is shown. */
const BACKGROUND_LUMINANCE = luminance([245, 246, 248])
/** Minimum contrast of text according to WCAG 2 AA. */
const MIN_CONTRAST = 4.5

/** Returns the relative luminance of a colour, as WCAG defines it. */
function luminance(rgb: number[]) {
  const [red, green, blue] = rgb.map((channel) => {
    const value = channel / 255
    return value <= 0.04045 ? value / 12.92 : ((value + 0.055) / 1.055) ** 2.4
  }) as [number, number, number]
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue
}

const isReadable = (rgb: number[]) =>
  (BACKGROUND_LUMINANCE + 0.05) / (luminance(rgb) + 0.05) >= MIN_CONTRAST

/**
 * Returns red, green and blue, from 0 to 255, of a hexadecimal colour such as `#0086FF` or `#08F`. For any
 * other text, at least one of them is `NaN`.
 */
export function toRgb(color: string) {
  const digits = color.replace('#', '')
  const sixDigits = digits.length === 3 ? digits.replace(/./g, '$&$&') : digits
  return [0, 2, 4].map((start) => parseInt(sixDigits.slice(start, start + 2), 16))
}

/**
 * Darkens a hexadecimal colour such as `#0086FF` until text in this colour is readable on a light background,
 * and white text is readable on this colour. Returns other values, e.g. `red`, unchanged.
 */
export function ensureContrast(color: string) {
  const rgb = toRgb(color)
  if (rgb.some(Number.isNaN)) return color
  let brightness = 1
  const darkened = () => rgb.map((channel) => Math.round(channel * brightness))
  while (!isReadable(darkened())) brightness -= 0.02
  return brightness < 1 ? `rgb(${darkened().join(', ')})` : color
}
