import { computed, ref, watch, type Ref } from 'vue'
import { keepErrorListener } from 'kit/http'
import { usePaging, type PageLoader } from 'kit/lists/usePaging'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { usePage } from 'kit/pages'
import { useFailureHandling, useRepeatedLoad } from '#components/page/blockLoad'
import { onDecorationBottom } from '#pageEvents'
import { getPlace, getPlaceAtOnce, isElsewhere, place, type Place, type Position } from '#place'

/** Milliseconds after a failure in which the page's end doesn't count: what shrinks then moves it. */
const PAUSE = 1000
/** When a list last failed: those that fail by turns would otherwise set off each other. */
let failedAt = 0

/**
 * Loads the list of a block, a further page each time that the end of the composed page comes into view. A page
 * that has failed is requested again then. If the first page fails, the block offers a retry, and the page is also
 * requested again in the background.
 */
export function useBottomList<Row extends object>(load: PageLoader<Row>, pageSize = 10) {
  const rows = ref([]) as Ref<Row[]>
  const repeatLoad = useRepeatedLoad()
  const { hasOnlyRejections, isRejected, trackErrors } = useFailureHandling(
    () => state.value === 'failed' && !rows.value.length,
    () => firstPage.refresh(),
  )
  const paging = usePaging({
    rows,
    load: (page, size) =>
      rows.value.length ? load(page, size) : repeatLoad(() => trackErrors(() => load(page, size))),
    pageSize: () => pageSize,
  })
  const firstPage = retryInBackground({
    state: computed(() => {
      const isMissing = !rows.value.length
      if (isMissing && paging.state.value === 'failed') return 'failed'
      return isMissing && paging.state.value === 'loading' ? 'loading' : 'ready'
    }),
    refresh: paging.reload,
  })
  const state = computed(() => (firstPage.state.value === 'failed' ? 'failed' : paging.state.value))
  watch(state, (now) => {
    if (now === 'failed') failedAt = Date.now()
  })
  onDecorationBottom(() => {
    if (isRejected.value) return
    if (state.value !== 'failed' || Date.now() - failedAt > PAUSE) paging.loadNextPage()
  })
  paging.reload()
  /** Loads a further page again; `undefined` unless it has failed. */
  const retryPage = computed(() =>
    state.value === 'failed' && rows.value.length ? paging.loadNextPage : undefined,
  )
  return { rows, ...paging, state, retryPage, hasOnlyRejections, isRejected }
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
    const continueLoad = keepErrorListener()
    if (page === 1) {
      await asked
      start = place.value
      load = loadFrom(start)
    }
    return continueLoad(() => load(page, size))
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
