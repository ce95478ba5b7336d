import { onBeforeUpdate, onUpdated, type Ref } from 'vue'

interface ScrollAnchorOptions {
  /** Returns the rendered rows, from the first to the last. */
  getRowElements: () => Element[]
  /**
   * Returns the top and bottom of the visible area on the screen, and its distance from the start of the
   * list, all in px. `undefined` while the list or its scroller isn't visible.
   */
  getVisibleArea: () => { top: number; bottom: number; start: number } | undefined
  scroller: Ref<HTMLElement | undefined>
  /** The first row is at the bottom. */
  reversed: boolean
}

/**
 * Keeps the first visible row in its position when something before it changes its height. Not all
 * browsers do this by themselves ("scroll anchoring").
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
    const area = rows.length ? getVisibleArea() : undefined // an empty list needs no layout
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
     * Remembers the first visible row and its position. Returns `false` if there is none to keep, e.g. at
     * the start of the list.
     */
    saveAnchor,
    /** Scrolls the remembered row back to its position. */
    restoreAnchor,
  }
}
