import { computed, ref, toRaw, watch, type Ref } from 'vue'
import { getVisibleBounds } from '../scrolling/useScroller'
import { getRowKey } from './getRowKey'
import { useScrollAnchor } from './useScrollAnchor'

interface VirtualRowsOptions<Row> {
  rows: Ref<Row[]>
  /**
   * Element with the rendered rows. Two spacers, before and after them, are as high as the rows that aren't
   * rendered.
   */
  container: Ref<HTMLElement | null>
  scroller: Ref<HTMLElement | undefined>
  /** Whether the first row is at the bottom. */
  reversed: boolean
}

/** Number of rows that are rendered before the height of any row is known. */
const INITIAL_ROWS = 3

/** Milliseconds between rendering the visible rows and rendering the rows around them. */
const SURROUNDINGS_DELAY = 50

/**
 * Renders only the rows of a list that are near the visible area. Rows can differ in height, and a row's
 * height can change: the rendered rows are measured each time before others are rendered.
 */
export function useVirtualRows<Row extends object>({
  rows,
  container,
  scroller,
  reversed,
}: VirtualRowsOptions<Row>) {
  const rawRows = computed(() => rows.value.map((row) => toRaw(row)))
  const heights = new WeakMap<Row, number>()
  /** Height that is assumed for rows that were never rendered. 0 before the first measurement. */
  const averageHeight = ref(0)
  const range = ref({ start: 0, end: INITIAL_ROWS })

  const heightOf = (row: Row) => heights.get(row) ?? averageHeight.value
  const totalHeightOf = (someRows: Row[]) => someRows.reduce((sum, row) => sum + heightOf(row), 0)
  const heightBefore = computed(() => totalHeightOf(rawRows.value.slice(0, range.value.start)))
  const heightAfter = computed(() => totalHeightOf(rawRows.value.slice(range.value.end)))

  const renderedRows = computed(() => {
    const { start, end } = range.value
    return rows.value
      .slice(start, end)
      .map((row, position) => ({ row, index: start + position, key: getRowKey(row) }))
  })

  const getRowElements = () =>
    Array.from(container.value?.querySelectorAll(':scope > [role=listitem]') ?? [])

  function getVisibleArea() {
    const box = container.value?.getBoundingClientRect()
    if (!scroller.value || !box?.width) return
    const { top, bottom } = getVisibleBounds(scroller.value)
    if (bottom <= top) return
    const start = reversed ? box.bottom - bottom : top - box.top
    return { top, bottom, start, end: start + bottom - top, listHeight: box.height }
  }

  function measureRows() {
    const measured = getRowElements().map((element) => element.getBoundingClientRect().height)
    renderedRows.value.forEach(({ row }, position) => heights.set(toRaw(row), measured[position]!))
    if (!averageHeight.value && measured.length) {
      averageHeight.value = measured.reduce((sum, height) => sum + height) / measured.length
    }
  }

  /**
   * Returns the index of the row at a distance from the start of the list, in px. The search starts at the
   * rendered rows, as it rarely ends far from them.
   */
  function findIndexAt(distance: number) {
    const allRows = rawRows.value
    let index = Math.min(range.value.start, allRows.length)
    let rowStart = heightBefore.value
    while (index > 0 && (rowStart > distance || index === allRows.length)) {
      index--
      rowStart -= heightOf(allRows[index]!)
    }
    while (index < allRows.length - 1 && rowStart + heightOf(allRows[index]!) <= distance) {
      rowStart += heightOf(allRows[index]!)
      index++
    }
    return index
  }

  let surroundingsTimer: ReturnType<typeof setTimeout> | undefined

  /**
   * Renders the visible rows, and the rows up to one screen before and after them. At first, and after
   * the user has scrolled far at once, renders the visible rows before the others, so that no frame takes long.
   */
  function updateRange() {
    saveAnchor()
    const area = getVisibleArea()
    if (!area) return
    const isFirstMeasurement = !averageHeight.value
    measureRows()
    const screenHeight = area.end - area.start
    const rangeWithin = (margin: number) => ({
      start: findIndexAt(area.start - margin),
      end: findIndexAt(area.end + margin) + 1,
    })
    const isRendered = ({ start, end }: typeof range.value) =>
      start >= range.value.start && end <= range.value.end

    if (isRendered(rangeWithin(screenHeight * 0.75))) return
    const areVisibleRowsRendered = isRendered(rangeWithin(0))
    if (areVisibleRowsRendered && !isFirstMeasurement) {
      if (!surroundingsTimer) range.value = rangeWithin(screenHeight)
      return
    }
    if (!areVisibleRowsRendered) range.value = rangeWithin(0)
    surroundingsTimer ??= setTimeout(() => {
      surroundingsTimer = undefined
      updateRange()
    }, SURROUNDINGS_DELAY)
  }

  const { saveAnchor, restoreAnchor } = useScrollAnchor({
    getRowElements,
    getVisibleArea,
    scroller,
    reversed,
  })

  // Keeps the visible rows rendered when rows before them are added or removed.
  watch(rawRows, (newRows, oldRows) => {
    if (!saveAnchor()) return
    const { start, end } = range.value
    const remainingRow = oldRows.slice(start, end).find((row) => newRows.includes(row))
    if (!remainingRow) return
    const shift = newRows.indexOf(remainingRow) - oldRows.indexOf(remainingRow)
    if (shift) range.value = { start: Math.max(start + shift, 0), end: end + shift }
  })

  return {
    /** Index of the first rendered row (`start`) and of the first row after the rendered ones (`end`). */
    range,
    /** Rows to render, each with its index in the list and a `key`. */
    renderedRows,
    /** Height of the spacer before the rendered rows, in px. */
    heightBefore,
    /** Height of the spacer after the rendered rows, in px. */
    heightAfter,
    /**
     * Returns where the visible area is: on the screen (`top`, `bottom`) and as distances from the start of
     * the list (`start`, `end`). Also returns the height of the list (`listHeight`). All in px. Returns
     * `undefined` while the list or its scroller isn't visible.
     */
    getVisibleArea,
    /** Renders the rows near the visible area. Call it after scrolling or rendering. */
    updateRange,
    /** See `useScrollAnchor`. */
    saveAnchor,
    restoreAnchor,
  }
}
