import { onBeforeUpdate, onUpdated, type Ref } from 'vue'

interface ScrollAnchorOptions {
  /** Returns the rendered rows, from the first to the last. */
  getRowElements: () => Element[]
  /**
   * Returns the top and bottom of the visible area on the screen, and the distance from the start of the
   * list to the visible area (`start`). All in px. Returns `undefined` while the list or its scroller isn't
   * visible.
   */
  getVisibleArea: () => { top: number; bottom: number; start: number } | undefined
  scroller: Ref<HTMLElement | undefined>
  /** Whether the first row is at the bottom. */
  reversed: boolean
}

/**
 * Keeps the visible rows in their place when something before them changes its height. Not all browsers do
 * this by themselves ("scroll anchoring").
 */
export function useScrollAnchor({
  getRowElements,
  getVisibleArea,
  scroller,
  reversed,
}: ScrollAnchorOptions) {
  let anchor: { row: Element; offset: number } | undefined

  /** Returns the distance of a row from the start of the visible area. */
  const offsetOf = (row: DOMRect, area: { top: number; bottom: number }) =>
    reversed ? area.bottom - row.bottom : row.top - area.top

  function saveAnchor() {
    anchor = undefined
    const rows = getRowElements()
    const area = rows.length ? getVisibleArea() : undefined // an empty list isn't measured
    if (!area || area.start < 1) return false // not 0, as positions can be fractions of a pixel
    for (const row of rows) {
      const box = row.getBoundingClientRect()
      const offset = offsetOf(box, area)
      if (offset + box.height <= 0) continue
      anchor = { row, offset }
      return true
    }
    return false
  }

  function restoreAnchor() {
    const area = anchor?.row.isConnected && getVisibleArea()
    if (!area || !anchor) return
    const shift = offsetOf(anchor.row.getBoundingClientRect(), area) - anchor.offset
    if (shift) scroller.value!.scrollTop += reversed ? -shift : shift
  }

  onBeforeUpdate(saveAnchor)
  onUpdated(restoreAnchor)

  return {
    /**
     * Remembers the first visible row and its position. Returns `false` if there is no position to keep,
     * e.g. because the list is at its start.
     */
    saveAnchor,
    /** Scrolls the remembered row back to its position. */
    restoreAnchor,
  }
}
