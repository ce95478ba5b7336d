/** Width of a design in rpx (responsive pixels). An element of this width fills the window. */
const DESIGN_WIDTH = 750

let lastMeasurement = { windowWidth: 0, designWidth: 0 }

/**
 * Returns the width of 750 rpx in px. In wide windows, this is less than the width of the window, because the
 * theme limits `--rpx`.
 */
function getDesignWidthInPx() {
  if (lastMeasurement.windowWidth === innerWidth) return lastMeasurement.designWidth
  const ruler = document.createElement('div')
  ruler.style.cssText = `position: absolute; width: calc(var(--rpx) * ${DESIGN_WIDTH})`
  document.body.append(ruler)
  const { width } = ruler.getBoundingClientRect()
  ruler.remove()
  lastMeasurement = { windowWidth: innerWidth, designWidth: width || innerWidth }
  return lastMeasurement.designWidth
}

/**
 * Converts sizes in rpx into a CSS value: `32` and `'32rpx'` into `calc(var(--rpx) * 32)`. Other units stay
 * as they are.
 */
export const rpxToCss = (size: number | string) =>
  `${size}${typeof size === 'number' ? 'rpx' : ''}`.replace(/(-?[\d.]+)rpx\b/g, (_, rpx) =>
    Number(rpx) === DESIGN_WIDTH ? '100vw' : `calc(var(--rpx) * ${Number(rpx)})`,
  )

/**
 * Converts rpx into px and removes the decimals, unless the result is less than 1 px. 750 rpx always become
 * the full width of the window.
 */
export function rpxToPx(rpx: number): number {
  if (rpx === DESIGN_WIDTH) return innerWidth
  const px = (rpx * getDesignWidthInPx()) / DESIGN_WIDTH
  return Math.trunc(px) || px
}
