import { computed, ref, watch, type Ref } from 'vue'
import { usePaging, type PageLoader } from 'kit/lists/usePaging'
import { usePage } from 'kit/pages'
import { onDecorationBottom } from '#pageEvents'
import { getPlace, getPlaceAtOnce, isElsewhere, place, type Place, type Position } from '#place'

/** Milliseconds after a failure in which the page's end doesn't count: what shrinks then moves it. */
const PAUSE = 1000
/** When a list last failed: those that fail by turns would otherwise set off each other. */
let failedAt = 0

/**
 * A block's list, which goes on whenever the page's end is in sight. It is asked for at once; a page that
 * failed is asked for again the next time.
 */
export function useBottomList<Row extends object>(load: PageLoader<Row>, pageSize = 10) {
  const rows = ref([]) as Ref<Row[]>
  const paging = usePaging({ rows, load, pageSize: () => pageSize })
  watch(paging.state, (now) => {
    if (now === 'failed') failedAt = Date.now()
  })
  onDecorationBottom(() => {
    if (paging.state.value !== 'failed' || Date.now() - failedAt > PAUSE) paging.loadNextPage()
  })
  paging.reload()
  /** There when a further page failed: a block that never had anything doesn't stand there at all. */
  const retryPage = computed(() =>
    paging.state.value === 'failed' && rows.value.length ? paging.loadNextPage : undefined,
  )
  return { rows, ...paging, retryPage }
}

/**
 * The same for what stands in the order in which it lies around the reader. It begins anew when they are
 * elsewhere than it was, but not under the eyes of somebody who reads it, unless they picked the place.
 */
export function useListAround<Row extends object>(
  loadFrom: (here?: Position) => PageLoader<Row>,
  pageSize?: number,
) {
  const { element } = usePage()
  /** The phone is asked once: it never tells quite the same place, and the list would begin for ever. */
  const asked = getPlaceAtOnce()
  let load: PageLoader<Row>
  /** The place from which the list began. */
  let start: Place | undefined
  const list = useBottomList<Row>(async (page, size) => {
    if (page === 1) {
      await asked
      load = loadFrom((start = place.value))
    }
    return load(page, size)
  }, pageSize)

  const isRead = () => !!element.value?.scrollTop
  const isPicked = () => place.value?.isManualSelected || start?.isManualSelected
  // Also when the place changed while a page was on its way.
  watch([place, list.state], ([now, state]) => {
    if (state === 'loading' || !isElsewhere(start, now)) return
    if (isPicked() || !isRead()) list.refresh()
  })
  return list
}

/** Has `measure` note how far each row is from the place in use, also when that is told late. */
export function followDistances<Row extends object>(
  rows: Ref<Row[]>,
  measure: (row: Row, here?: Position) => void,
) {
  getPlace()
  watch([rows, place], () => rows.value.forEach((row) => measure(row, place.value)))
}
