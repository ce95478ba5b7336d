import { onScopeDispose, reactive, ref, shallowRef, toRaw, type Ref } from 'vue'
import { withErrorListener, type HttpError } from '../http'
import { toastError } from '../http/errorMessages'
import { originalLength } from '../utils/json'

/** A page of rows. Without `hasMore`, a page with fewer rows than the page size is the last one. */
export type Page<Row> = Row[] | { rows: Row[]; hasMore: boolean }

/**
 * Loads a page of rows. The first page has the number 1. If the request fails, returns `undefined` or
 * rejects.
 */
export type PageLoader<Row> = (page: number, size: number) => Promise<Page<Row> | undefined>

/** Adds `hasMore` to a page that doesn't have it. */
export const toPage = <Row>(page: Page<Row>, size: number) =>
  Array.isArray(page) ? { rows: page, hasMore: originalLength(page) >= size } : page

interface PagingOptions<Row> {
  /** The loaded rows. The caller may add, change and remove some. */
  rows: Ref<Row[]>
  load: PageLoader<Row>
  pageSize: () => number
  /** Returns what identifies a row. See `withoutShownRows`. */
  getId?: (row: Row) => unknown
  /**
   * When page 1 is loaded, keeps the rows that the caller has added, and puts the page after them.
   * Otherwise page 1 replaces all rows.
   */
  keepAddedRows?: boolean
}

/**
 * Number of successive pages without new rows after which a list counts as finished. The server may hide rows
 * of some pages, but it may also claim to have more pages than there are.
 */
const MAX_EMPTY_PAGES = 5

/** Returns what identifies a row on its server: ids are unique only among contents of the same type. */
function getDefaultId(row: { id?: unknown; contentType?: unknown }) {
  return row.id ? `${row.contentType} ${row.id}` : undefined
}

/**
 * Removes the rows that are already in the list. When new rows are added to a list on the server, its last
 * rows move to the next page, so they are loaded a second time.
 *
 * @param getId returns what identifies a row. Rows without an id are never removed.
 */
export function withoutShownRows<Row extends object>(
  newRows: Row[],
  shownRows: Row[],
  getId: (row: Row) => unknown = getDefaultId,
) {
  const shownIds = new Set(shownRows.map(getId).filter(Boolean))
  return newRows.filter((row) => !shownIds.has(getId(row)))
}

/**
 * `idle`: nothing was loaded yet. `hasMore`: there may be another page. `finished`: the last page was
 * loaded.
 */
export type PagingState = 'idle' | 'loading' | 'hasMore' | 'failed' | 'finished'

/**
 * Loads a list page by page. For a list that scrolls, use `PagedList`, which calls this.
 *
 * @example
 * const topics = ref<Topic[]>([])
 * const { state, reload, loadNextPage } = usePaging({
 *   rows: topics,
 *   load: createPageLoader(getTopics),
 *   pageSize: () => 10,
 * })
 * reload()
 */
export function usePaging<Row extends object>({
  rows,
  load,
  pageSize,
  getId,
  keepAddedRows = false,
}: PagingOptions<Row>) {
  const state = ref<PagingState>('idle')
  const error = shallowRef<HttpError>()
  let lastLoadedPage = 0
  let requestedPage = 0
  /** Number of successive pages that had no new rows. */
  let emptyPageCount = 0
  /** Changes with each new request; responses to earlier ones are ignored. */
  let generation = 0
  /** Number of pending attempts to load the same page. `retry` starts further attempts. */
  let pendingCount = 0
  onScopeDispose(() => generation++)
  /** Rows that were loaded, as opposed to those that the caller added. */
  const loadedRows = new WeakSet<Row>()

  /** Returns the rows that stay when a page has been loaded. The new rows are added after them. */
  function getRowsBefore(page: number) {
    if (page > 1) return rows.value
    return keepAddedRows ? rows.value.filter((row) => !loadedRows.has(toRaw(row))) : []
  }

  /**
   * Requests a page and ignores the responses to all earlier requests. Returns whether this request has
   * loaded the page.
   */
  function requestPage(page: number) {
    requestedPage = page
    if (page === 1) emptyPageCount = 0
    generation++
    pendingCount = 0
    error.value = undefined
    return attemptRequest()
  }

  async function attemptRequest() {
    const page = requestedPage
    const ownGeneration = generation
    pendingCount++
    const response = await fetchPage(page)
    if (ownGeneration !== generation) return false
    pendingCount--
    if (!response) {
      if (!pendingCount) handleFailure(page)
      return false
    }
    generation++ // ignores the other attempts at the same page
    pendingCount = 0
    const { rows: pageRows, hasMore } = toPage(response, pageSize())
    const rowsBefore = getRowsBefore(page)
    const newRows = withoutShownRows(pageRows, rowsBefore, getId)
    lastLoadedPage = page
    rows.value = reactive([...rowsBefore, ...newRows]) as Row[]
    if (keepAddedRows) newRows.forEach((row) => loadedRows.add(toRaw(row)))
    emptyPageCount = newRows.length ? 0 : emptyPageCount + 1
    state.value = hasMore && emptyPageCount < MAX_EMPTY_PAGES ? 'hasMore' : 'finished'
    return true
  }

  async function fetchPage(page: number) {
    try {
      return await withErrorListener(
        () => load(page, pageSize()),
        (requestError) => {
          error.value = requestError
        },
      )
    } catch (exception) {
      if (import.meta.env.DEV) console.error(exception)
    }
  }

  function handleFailure(page: number) {
    if (page > lastLoadedPage || !rows.value.length) {
      state.value = 'failed'
      return
    }
    // A refresh has failed. It may have interrupted the loading of the next page: let the list request that
    // page again.
    if (state.value === 'loading') state.value = 'hasMore'
    toastError(error.value ?? {}, '刷新失败，请稍后重试')
  }

  function reload() {
    if (rows.value.length) rows.value = []
    lastLoadedPage = 0
    state.value = 'loading'
    return requestPage(1)
  }

  const refresh = () => (rows.value.length ? requestPage(1) : reload())

  function loadNextPage() {
    if (pendingCount || (state.value !== 'hasMore' && state.value !== 'failed')) return
    state.value = 'loading'
    requestPage(lastLoadedPage + 1)
  }

  function retry() {
    if (pendingCount) attemptRequest()
    else loadNextPage()
  }

  function allowNextPage() {
    if (state.value === 'finished') state.value = 'hasMore'
  }

  return {
    state,
    /** Error of the latest request, if it failed. */
    error,
    /**
     * Clears the list and loads page 1. Call it after a parameter of the request has changed. Returns
     * whether the page was loaded.
     */
    reload,
    /**
     * Loads page 1 again. The old rows stay until the new ones arrive. If the request fails, they stay for
     * good and a toast is shown. If the list is empty, does the same as `reload`. Returns whether the page
     * was loaded.
     */
    refresh,
    /** Loads the next page, or the one that failed. Does nothing while a request is pending. */
    loadNextPage,
    /**
     * Like `loadNextPage`, but also works while a request is pending: it sends the same request a second
     * time. The first successful response counts.
     */
    retry,
    /**
     * Makes `loadNextPage` work again after the last page. Call it if there are more rows to load, e.g.
     * after you have removed some at the end.
     */
    allowNextPage,
  }
}
