import {
  getCurrentInstance,
  hasInjectionContext,
  inject,
  onScopeDispose,
  provide,
  ref,
  shallowReactive,
  shallowRef,
  type ComponentInternalInstance,
  type InjectionKey,
} from 'vue'
import { withErrorListener, type HttpError } from '../http'

/** `empty`: the record doesn't exist, or the list has no rows. */
export type LoadStatus = 'loading' | 'ready' | 'empty' | 'failed'

/** The last load error of each component that uses `useLoad`. */
const loadErrors = new WeakMap<ComponentInternalInstance, { latest?: HttpError }>()

/** Returns a function that stores the last load error of the current component. */
function useErrorStore() {
  const component = getCurrentInstance()
  if (!component) return () => {}
  const store = loadErrors.get(component) ?? shallowReactive<{ latest?: HttpError }>({})
  loadErrors.set(component, store)
  return (error: HttpError) => {
    store.latest = error
  }
}

/** Returns a getter for the last load error of this component, or of its nearest parent that loads data. */
export function useLoadError() {
  let component = getCurrentInstance()
  while (component && !loadErrors.has(component)) component = component.parent
  const store = component && loadErrors.get(component)
  return () => store?.latest
}

type ShouldRetry = (elapsed: number) => Promise<boolean>
const SHOULD_RETRY: InjectionKey<ShouldRetry> = Symbol('shouldRetry')

/**
 * Makes `useLoad` repeat requests that got no response, in all components inside the current one. Applies
 * only while there is no data to show. The state stays `loading` until there is a response or `shouldRetry`
 * returns `false`.
 *
 * @param shouldRetry gets the milliseconds since the first attempt. It can delay the next attempt by
 * waiting before it returns.
 */
export const provideRetryPolicy = (shouldRetry: ShouldRetry) => provide(SHOULD_RETRY, shouldRetry)

/**
 * Loads data for a component, starting at once.
 *
 * @param fetchData returns the data, `null` if it doesn't exist, or `undefined` if the request failed. A
 * rejection also counts as a failure.
 *
 * @example
 * const { data, state, refresh } = useLoad(() => listOf(getTopics()))
 * // <LoadState :state @retry="refresh">…</LoadState>
 */
export function useLoad<Data>(fetchData: () => Promise<Data | null | undefined>) {
  const data = shallowRef<Data>()
  const state = ref<LoadStatus>('loading')
  /** Whether `data` was loaded since the last `reload`. */
  let isCurrent = false
  /** Counts the calls of `reload`; responses to earlier requests are ignored. */
  let generation = 0
  let requestCount = 0
  /** Number of the request whose data is shown. */
  let shownRequest = 0
  let pendingCount = 0
  onScopeDispose(() => generation++, true) // stores call this outside of components
  const storeError = useErrorStore()
  const shouldRetry = hasInjectionContext() ? inject(SHOULD_RETRY, undefined) : undefined

  async function fetchWithRetry(startTime = performance.now()): Promise<Data | null | undefined> {
    let error: HttpError | undefined
    try {
      const result = await withErrorListener(fetchData, (requestError) => {
        error = requestError
        storeError(requestError)
      })
      if (result !== undefined) return result
    } catch (exception) {
      if (!error) {
        error = Object(exception) as HttpError
        storeError(error)
      }
      if (import.meta.env.DEV) console.error(exception)
    }
    if (isCurrent || !error?.isNetworkError) return
    if (await shouldRetry?.(performance.now() - startTime)) return fetchWithRetry(startTime)
  }

  async function refresh() {
    const ownGeneration = generation
    const request = ++requestCount
    if (!isCurrent) state.value = 'loading'
    pendingCount++
    const result = await fetchWithRetry()
    if (ownGeneration !== generation) return
    pendingCount--
    if (request < shownRequest) return
    if (result != null) {
      shownRequest = request
      isCurrent = true
      data.value = result
      state.value = Array.isArray(result) && !result.length ? 'empty' : 'ready'
    } else if (!isCurrent && (result === null || !pendingCount)) {
      state.value = result === null ? 'empty' : 'failed'
    }
  }

  function reload() {
    generation++
    pendingCount = 0
    isCurrent = false
    return refresh()
  }

  refresh()
  return {
    /** The loaded data. Valid only while `state` is `ready`: `reload` doesn't clear it. */
    data,
    state,
    /** Loads the same data again. The old data stays visible, even if the request fails. */
    refresh,
    /**
     * Loads other data. Call it after a parameter of the request has changed. Responses to earlier requests
     * are ignored.
     */
    reload,
  }
}
