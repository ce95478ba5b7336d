import { onBeforeUpdate, onUpdated, type Ref } from 'vue'

interface SteadyRowOptions {
  /** The rows in the document, beginning with the first. */
  drawn: () => Element[]
  /** The visible area on the screen, and how many pixels of the rows lie before it. */
  sight: () => { top: number; bottom: number; from: number } | undefined
  scroller: Ref<HTMLElement | undefined>
  /** The first row stands lowest. */
  upwards: boolean
}

/**
 * Keeps the row that is being read where it is, whatever changes before it. Some browsers do it by
 * themselves, but only as long as that row stays in the document.
 */
export function useSteadyRow({ drawn, sight, scroller, upwards }: SteadyRowOptions) {
  let held: { row: Element; place: number } | undefined
  const placeOf = ({ top, bottom }: DOMRect, seen: { top: number; bottom: number }) =>
    upwards ? seen.bottom - bottom : top - seen.top

  /** Remembers the row and its place; at the beginning of the list there is none to keep. */
  function hold() {
    held = undefined
    const rows = drawn()
    const seen = rows.length ? sight() : undefined // to look costs a layout
    if (!seen || seen.from < 1) return false // places are no whole pixels
    for (const row of rows) {
      const box = row.getBoundingClientRect()
      const place = placeOf(box, seen)
      if (place + box.height <= 0) continue
      held = { row, place }
      return true
    }
    return false
  }

  /** Puts the row back in its place. */
  function steady() {
    const seen = held?.row.isConnected && sight()
    if (!seen || !held) return
    const moved = placeOf(held.row.getBoundingClientRect(), seen) - held.place
    if (moved) scroller.value!.scrollTop += upwards ? -moved : moved
  }

  onBeforeUpdate(hold)
  onUpdated(steady)

  return { hold, steady }
}
