import { computed, onBeforeUpdate, onUpdated, ref, toRaw, type Ref } from 'vue'
import { frameOf } from './scroller'

interface RowWindowOptions<Row> {
  rows: Ref<Row[]>
  /** The element around the drawn rows and the two spacers that stand for the others. */
  body: Ref<HTMLElement | null>
  scroller: Ref<HTMLElement | undefined>
  /** The first row stands lowest. */
  upwards: boolean
}

/** Rows that are drawn before anything could be measured. */
const AT_FIRST = 12

/**
 * Keeps only the rows near the visible area in the document. They may be of any height and change
 * it: they are measured as they stand, just before others take their place.
 */
export function useRowWindow<Row extends object>(options: RowWindowOptions<Row>) {
  const { rows, body, scroller, upwards } = options
  const plain = computed(() => rows.value.map((row) => toRaw(row)))
  const heights = new WeakMap<Row, number>()
  const typical = ref(0)
  const range = ref({ first: 0, end: AT_FIRST })

  const heightOf = (row: Row) => heights.get(row) ?? typical.value
  const heightOfAll = (some: Row[]) => some.reduce((sum, row) => sum + heightOf(row), 0)
  const before = computed(() => heightOfAll(plain.value.slice(0, range.value.first)))
  const after = computed(() => heightOfAll(plain.value.slice(range.value.end)))

  const keys = new WeakMap<Row, number>()
  let keyCount = 0
  function keyOf(row: Row) {
    if (!keys.has(row)) keys.set(row, ++keyCount)
    return keys.get(row)
  }
  const shown = computed(() => {
    const { first, end } = range.value
    return rows.value
      .slice(first, end)
      .map((row, n) => ({ row, index: first + n, key: keyOf(toRaw(row)) }))
  })

  const drawn = () => Array.from(body.value?.children ?? []).slice(1, -1)

  /** The visible area: on the screen, and in px from the beginning of the first row. */
  function sight() {
    const box = body.value?.getBoundingClientRect()
    if (!scroller.value || !box?.width) return
    const { top, bottom } = frameOf(scroller.value)
    if (bottom <= top) return
    const from = upwards ? box.bottom - bottom : top - box.top
    return { top, bottom, from, to: from + bottom - top, length: box.height }
  }

  function measure() {
    const found = drawn().map((element) => element.getBoundingClientRect().height)
    shown.value.forEach(({ row }, n) => heights.set(toRaw(row), found[n]!))
    if (!typical.value && found.length) typical.value = found.reduce((a, b) => a + b) / found.length
  }

  /** Number of the row that stands `way` px from the beginning. */
  function rowAt(way: number) {
    let end = 0
    const number = plain.value.findIndex((row) => (end += heightOf(row)) > way)
    return number < 0 ? Math.max(plain.value.length - 1, 0) : number
  }

  /**
   * Draws a screen more on either side, a few rows at a time. After a leap what is seen comes first
   * and the rest a moment later, so that no frame has much to do.
   */
  function follow() {
    const seen = sight()
    if (!seen) return
    measure()
    const screen = seen.to - seen.from
    const around = (margin: number) => ({
      first: rowAt(seen.from - margin),
      end: rowAt(seen.to + margin) + 1,
    })
    const isDrawn = ({ first, end }: typeof range.value) =>
      first >= range.value.first && end <= range.value.end

    if (isDrawn(around(screen * 0.75))) return
    if (isDrawn(around(0))) {
      range.value = around(screen)
    } else {
      range.value = around(0)
      requestAnimationFrame(follow)
    }
  }

  // Whatever changes before it, the row that is being read stays where it is.
  let held: { row: Element; top: number } | undefined
  onBeforeUpdate(() => {
    held = undefined
    const seen = sight()
    if (!seen || seen.from <= 0) return
    for (const row of drawn()) {
      const { top, bottom } = row.getBoundingClientRect()
      if (upwards ? top >= seen.bottom : bottom <= seen.top) continue
      held = { row, top }
      return
    }
  })
  onUpdated(() => {
    if (!held?.row.getClientRects().length) return // it is gone, or the list is hidden
    const moved = held.row.getBoundingClientRect().top - held.top
    if (moved) scroller.value!.scrollTop += moved
  })

  return { range, shown, before, after, sight, follow }
}
