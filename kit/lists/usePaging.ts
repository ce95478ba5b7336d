import { onScopeDispose, reactive, ref, shallowRef, toRaw, type Ref } from 'vue'
import { withErrorListener, type HttpError } from '../http'
import { toastError } from '../http/errorMessages'
import { originalLength } from '../utils/json'

/** A page of rows. Without `hasMore`, a page shorter than the page size is the last. */
export type Page<Row> = Row[] | { rows: Row[]; hasMore: boolean }

/** Gives a page, counted from 1. No answer (`undefined`) is a failure, as is a rejection. */
export type PageLoader<Row> = (page: number, size: number) => Promise<Page<Row> | undefined>

/** A page with what the server's answer says of those that follow. */
export const toPage = <Row>(page: Page<Row>, size: number) =>
  Array.isArray(page) ? { rows: page, hasMore: originalLength(page) >= size } : page

interface PagingOptions<Row> {
  rows: Ref<Row[]>
  load: PageLoader<Row>
  size: () => number
  /** Rows that were added in front stay there when the first page comes. */
  keepsAdded?: boolean
}

/** Loads a list page by page. Only the answer to the latest question counts. */
export function usePaging<Row extends object>({
  rows,
  load,
  size,
  keepsAdded = false,
}: PagingOptions<Row>) {
  /** `unasked` until the first question; `more` while another page may follow. */
  const state = ref<'unasked' | 'loading' | 'more' | 'failed' | 'ended'>('unasked')
  const failure = shallowRef<HttpError>()
  let page = 0
  /** Tries of the latest question that have no answer yet. */
  let open = 0
  let latest = 0
  onScopeDispose(() => latest++)
  /** Rows that pages brought. */
  const loaded = new WeakSet<Row>()

  /** What a page goes behind. */
  function rowsBefore(number: number) {
    if (number > 1) return rows.value
    return keepsAdded ? rows.value.filter((row) => !loaded.has(toRaw(row))) : []
  }

  /** Tells whether the answer came in time and is shown. */
  function ask(number: number) {
    latest++
    open = 0
    failure.value = undefined
    return attempt(number)
  }

  async function attempt(number: number) {
    const mine = latest
    open++
    const answer = await answerTo(number)
    if (mine !== latest) return false
    open--
    if (!answer) {
      if (!open) fail(number)
      return false
    }
    latest++ // what the other tries bring is the same
    open = 0
    const { rows: fresh, hasMore } = toPage(answer, size())
    page = number
    rows.value = reactive([...rowsBefore(number), ...fresh]) as Row[]
    if (keepsAdded) fresh.forEach((row) => loaded.add(toRaw(row)))
    state.value = hasMore ? 'more' : 'ended'
    return true
  }

  async function answerTo(number: number) {
    try {
      return await withErrorListener(
        () => load(number, size()),
        (reason) => {
          failure.value = reason
        },
      )
    } catch (error) {
      if (import.meta.env.DEV) console.error(error)
    }
  }

  function fail(number: number) {
    if (number > page || !rows.value.length) {
      state.value = 'failed'
      return
    }
    if (state.value === 'loading') state.value = 'more'
    toastError(failure.value ?? {}, '刷新失败，请稍后重试')
  }

  /** Starts again with nothing shown: the question has changed. */
  function reload() {
    if (rows.value.length) rows.value = []
    page = 0
    state.value = 'loading'
    return ask(1)
  }

  /** Asks for the first page again and keeps the rows until it is here: the same question. */
  const refresh = () => (rows.value.length ? ask(1) : reload())

  /** Goes on with the page that follows, or with the one that failed. */
  function next() {
    if (open || (state.value !== 'more' && state.value !== 'failed')) return
    state.value = 'loading'
    ask(page + 1)
  }

  /** Asks once more for a page that takes long. Whichever answer comes first counts. */
  function retry() {
    if (open) attempt(page + 1)
    else next()
  }

  /** Some of the last rows were taken away, and can be loaded again. */
  function reopen() {
    if (state.value === 'ended') state.value = 'more'
  }

  return { state, failure, reload, refresh, next, retry, reopen }
}
