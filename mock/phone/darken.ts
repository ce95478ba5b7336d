/** Returns the relative luminance of a colour, from 0 (black) to 1 (white), as WCAG defines it. */
function getLuminance(rgb: number[]) {
  const [red, green, blue] = rgb.map((channel) => (channel / 255) ** 2.2)
  return 0.2126 * red! + 0.7152 * green! + 0.0722 * blue!
}

/** Darkens a colour such as `#00B8FF` until white text on it is readable. */
export function darken(color: string) {
  let rgb = [1, 3, 5].map((start) => parseInt(color.slice(start, start + 2), 16))
  while (getLuminance(rgb) > 0.18) rgb = rgb.map((channel) => channel * 0.97)
  return `rgb(${rgb.map(Math.round).join(', ')})`
}
