import { computed, ref, toRaw, watch, type Ref } from 'vue'
import { frameOf } from '../scrolling/useScroller'
import { keyOf } from './rowKey'
import { useSteadyRow } from './useScrollAnchor'

interface RowWindowOptions<Row> {
  rows: Ref<Row[]>
  /** The element around the drawn rows and the two spacers that stand for the others. */
  body: Ref<HTMLElement | null>
  scroller: Ref<HTMLElement | undefined>
  /** The first row stands lowest. */
  upwards: boolean
}

/** Rows that are drawn before anything could be measured. */
const AT_FIRST = 3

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

  const shown = computed(() => {
    const { first, end } = range.value
    return rows.value
      .slice(first, end)
      .map((row, n) => ({ row, index: first + n, key: keyOf(row) }))
  })

  const drawn = () => Array.from(body.value?.querySelectorAll(':scope > [role=listitem]') ?? [])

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

  /** Number of the row that stands `way` px from the beginning, looked for from the drawn ones. */
  function rowAt(way: number) {
    const all = plain.value
    let number = Math.min(range.value.first, all.length)
    let start = before.value
    while (number > 0 && (start > way || number === all.length)) start -= heightOf(all[--number]!)
    while (number < all.length - 1 && start + heightOf(all[number]!) <= way) {
      start += heightOf(all[number++]!)
    }
    return number
  }

  let later: ReturnType<typeof setTimeout> | undefined
  /**
   * Draws a screen more on either side, a few rows at a time. After a leap what is seen comes first
   * and the rest a moment later, so that no frame has much to do.
   */
  function follow() {
    hold()
    const seen = sight()
    if (!seen) return
    const isFirst = !typical.value
    measure()
    const screen = seen.to - seen.from
    const around = (margin: number) => ({
      first: rowAt(seen.from - margin),
      end: rowAt(seen.to + margin) + 1,
    })
    const isDrawn = ({ first, end }: typeof range.value) =>
      first >= range.value.first && end <= range.value.end

    if (isDrawn(around(screen * 0.75))) return
    const isCovered = isDrawn(around(0))
    if (isCovered && !isFirst) {
      if (!later) range.value = around(screen)
      return
    }
    if (!isCovered) range.value = around(0)
    later ??= setTimeout(() => {
      later = undefined
      follow()
    }, 50)
  }

  const { hold, steady } = useSteadyRow({ drawn, sight, scroller, upwards })

  // The rows that are read stay among the drawn ones, however many come or go before them.
  watch(plain, (now, was) => {
    const { first, end } = range.value
    const kept = hold() && was.slice(first, end).find((row) => now.includes(row))
    const way = kept ? now.indexOf(kept) - was.indexOf(kept) : 0
    if (way) range.value = { first: Math.max(first + way, 0), end: end + way }
  })

  return { range, shown, before, after, sight, follow, hold, steady }
}
