import { watch } from 'vue'
import type { PageLoader } from 'kit/lists/usePaging'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'

/** Milliseconds that the rows wait for the content above them, so that it doesn't push them down. */
const MAX_DELAY = 300

/** Adds a function to `loadRows` that loads the content above the list, each time the first page is loaded. */
export const withHead =
  <Row>(loadRows: PageLoader<Row>, loadHead: () => Promise<unknown>): PageLoader<Row> =>
  async (page, size) => {
    const head = page === 1 && loadHead()
    const rows = await loadRows(page, size)
    if (rows) await Promise.race([head, new Promise((done) => setTimeout(done, MAX_DELAY))])
    return rows
  }

/**
 * Loads data for the content above a list, such as a carousel. After a network error, it loads again by itself.
 *
 * @example
 * const slides = useHeadData(() => listOf(getSlides()))
 * const load = withHead(createPageLoader(getPosts), slides.load)
 */
export function useHeadData<Data>(fetchData: () => Promise<Data | null | undefined>) {
  const { data, state, refresh } = retryInBackground(useLoad(fetchData))
  const waitForFirstLoad = () =>
    new Promise<void>((resolve) => {
      watch(state, () => resolve(), { once: true })
    })
  return {
    /** `undefined` until it is loaded. */
    data,
    state,
    /** For `withHead`. The first call waits for the data, which is loading already. Later calls load it again. */
    load: () => (state.value === 'loading' ? waitForFirstLoad() : refresh()),
  }
}
