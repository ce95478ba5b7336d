/** Pixels of scrolling after which the bar is all white. */
export const DISTANCE = 88
const GREY = 104

/** How a bar's search field covers what lies under it, and its texts' colour, as the page scrolls. */
export function barTone(scrollTop: number) {
  if (scrollTop >= DISTANCE) return { opacity: 1, color: `rgb(${GREY}, ${GREY}, ${GREY})` }
  const part = Math.max(scrollTop, 0) / DISTANCE
  const grey = Math.floor(255 - 153 * part)
  return { opacity: 0.4 + 0.6 * part, color: `rgb(${grey}, ${grey}, ${grey})` }
}
