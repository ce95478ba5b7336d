import { ref, watch, type Ref } from 'vue'
import { usePaging, type PageLoader } from 'kit/widgets/paging'
import { onDecorationBottom } from '#pageEvents'
import { getPlace, isElsewhere, place, type Position } from '#place'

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
  const paging = usePaging({ rows, load, size: () => pageSize })
  watch(paging.state, (now) => {
    if (now === 'failed') failedAt = Date.now()
  })
  onDecorationBottom(() => {
    if (paging.state.value !== 'failed' || Date.now() - failedAt > PAUSE) paging.next()
  })
  paging.reload()
  return { rows, ...paging }
}

/** The same for what lies around the reader: it begins anew when that is elsewhere than it was. */
export function useListAround<Row extends object>(
  loadFrom: (here?: Position) => PageLoader<Row>,
  pageSize?: number,
) {
  let load: PageLoader<Row>
  /** The place in use when the list began: an older one, where the phone told none. */
  let placeThen: Position | undefined
  const list = useBottomList<Row>(async (page, size) => {
    if (page === 1) {
      load = loadFrom(await getPlace())
      placeThen = place.value
    }
    return load(page, size)
  }, pageSize)

  // Also when it changed while a page was on its way.
  watch([place, list.state], ([now, state]) => {
    if (state !== 'loading' && isElsewhere(placeThen, now)) list.refresh()
  })
  return list
}
