import { computed, hasInjectionContext, nextTick, onScopeDispose, ref, watch, type Ref } from 'vue'
import { withErrorListener } from '../http'
import { isAppVisible, usePage } from '../pages/pageHooks'
import { retryTogether } from './retryTogether'
import type { LoadStatus } from './useLoad'

/** Milliseconds from the error to the first retry. After each further error, the delay doubles. */
const FIRST_DELAY = 2000
const MAX_DELAY = 60_000

interface BackgroundLoad {
  state: Readonly<Ref<LoadStatus>>
  refresh: () => unknown
}

/**
 * Repeats a failed load until it succeeds: after some seconds, when the phone is online again, and when another
 * part of the page has loaded after an error. Use it for data without a retry button, such as the names of
 * categories: it then appears by itself after a gap in the network. While the page is hidden, there are no retries.
 * If the server keeps rejecting the request, the timed retries end after a minute.
 *
 * @returns the same load. Its `state` stays `failed` while a retry is running.
 *
 * @example
 * const { data: categories } = retryInBackground(useLoad(() => listOf(getCategories())))
 */
export function retryInBackground<Load extends BackgroundLoad>(load: Load) {
  const { isVisible } = hasInjectionContext() ? usePage() : { isVisible: isAppVisible }
  let delay = FIRST_DELAY
  let timer: number | undefined
  let isStopped = false // a retry may be running when the component is unmounted
  const isRetrying = ref(false)
  /** Whether the latest retry got a response, but with an error. */
  let isRejected = false

  function scheduleRetry() {
    clearTimeout(timer)
    if (load.state.value !== 'failed' || (isRejected && delay === MAX_DELAY)) return
    timer = window.setTimeout(retry, delay)
  }

  async function retry() {
    if (load.state.value !== 'failed' || isRetrying.value || !isVisible.value || isStopped) return
    clearTimeout(timer)
    delay = Math.min(delay * 2, MAX_DELAY)
    isRetrying.value = true
    isRejected = false
    await withErrorListener(load.refresh, ({ isNetworkError }) => {
      isRejected = !isNetworkError
    })
    isRetrying.value = false
    scheduleRetry()
  }

  function handleState(state: LoadStatus) {
    if (state === 'ready' || state === 'empty') delay = FIRST_DELAY
    scheduleRetry()
  }
  watch(load.state, handleState, { immediate: true, flush: 'sync' })
  watch(isVisible, retry)
  // If the page also has a retry button for this data, `LoadState` loads it again in the same moment.
  retryTogether(
    () => load.state.value,
    () => nextTick(retry),
  )

  window.addEventListener('online', retry)
  onScopeDispose(() => {
    isStopped = true
    window.removeEventListener('online', retry)
  }, true)

  const state = computed<LoadStatus>(() => {
    const isHidden = isRetrying.value && load.state.value === 'loading'
    return isHidden ? 'failed' : load.state.value
  })

  /** For a retry button: shows the user that something happens, also while a retry is running. */
  function refresh() {
    isRetrying.value = false
    return load.refresh()
  }
  return { ...load, state, refresh }
}
