/** A size of exactly 750 spans the real window, however wide the window counts. */
const WINDOW = 750

let measured = { at: 0, width: 0 }

/** What 750 responsive pixels come to by the page's own `--rpx`, in pixels. */
function spannedWidth() {
  if (measured.at === innerWidth) return measured.width
  const ruler = document.createElement('div')
  ruler.style.cssText = `position: absolute; width: calc(var(--rpx) * ${WINDOW})`
  document.body.append(ruler)
  const { width } = ruler.getBoundingClientRect()
  ruler.remove()
  measured = { at: innerWidth, width: width || innerWidth }
  return measured.width
}

/** A size for an element's style: 32 and '32rpx' are responsive pixels, '10px' stays as it is. */
export const rpx = (size: number | string) =>
  `${size}${typeof size === 'number' ? 'rpx' : ''}`.replace(/(-?[\d.]+)rpx\b/g, (_, units) =>
    Number(units) === WINDOW ? '100vw' : `calc(var(--rpx) * ${Number(units)})`,
  )

/** Responsive pixels as a number of whole pixels; only a hairline keeps its fraction. */
export function rpxToPx(size: number): number {
  if (size === WINDOW) return innerWidth
  const pixels = (size * spannedWidth()) / WINDOW
  return Math.trunc(pixels) || pixels
}
