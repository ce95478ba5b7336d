import {
  computed,
  hasInjectionContext,
  inject,
  onScopeDispose,
  provide,
  ref,
  shallowReactive,
  type InjectionKey,
  type Ref,
} from 'vue'
import { withErrorListener, type HttpError } from 'kit/http'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { provideRetryPolicy, useLoad } from 'kit/loading/useLoad'

type ShouldRetry = Parameters<typeof provideRetryPolicy>[0]
const SHOULD_RETRY: InjectionKey<ShouldRetry> = Symbol('shouldRetry')

/** Like `provideRetryPolicy`, but also for lists. */
export function provideBlockRetryPolicy(shouldRetry: ShouldRetry) {
  provideRetryPolicy(shouldRetry)
  provide(SHOULD_RETRY, shouldRetry)
}

/**
 * Returns a function that calls `load` again as long as its request gets no response, like `useLoad` does in
 * a block. `load` returns `undefined` if the request failed.
 */
export function useRepeatedLoad() {
  const shouldRetry = hasInjectionContext() ? inject(SHOULD_RETRY, undefined) : undefined

  return async <Result>(load: () => Promise<Result | undefined>) => {
    const startTime = performance.now()
    let isOffline: boolean
    do {
      isOffline = false
      const result = await withErrorListener(load, (error) => {
        isOffline ||= !!error.isNetworkError
      })
      if (result) return result
    } while (isOffline && (await shouldRetry?.(performance.now() - startTime)))
  }
}

/**
 * Whether the same request would fail again. With a status from 400 to 499, the server says that the request is
 * invalid or that the data doesn't exist. 408 and 429 are exceptions: it was only too slow or too busy.
 */
const isRejection = ({ isPermanent, status, response }: HttpError) =>
  isPermanent || /^4(?!08|29)/.test(String(status ?? response?.status))

interface RetryableLoad {
  hasFailed: () => boolean
  retry: () => unknown
}
const LOADS: InjectionKey<Set<RetryableLoad>> = Symbol('loads')

/** Returns the loads inside the current component that have failed and left nothing to show. */
export function provideFailedLoads() {
  const loads = shallowReactive(new Set<RetryableLoad>())
  provide(LOADS, loads)
  return computed(() => Array.from(loads).filter(({ hasFailed }) => hasFailed()))
}

/** Shows a retry button in the `RetryBox` around the current component as long as `hasFailed` returns `true`. */
export function offerRetry(hasFailed: () => boolean, retry: () => unknown) {
  const loads = inject(LOADS, undefined)
  const load = { hasFailed, retry }
  loads?.add(load)
  onScopeDispose(() => loads?.delete(load))
}

const IS_REJECTED: InjectionKey<Readonly<Ref<boolean>>> = Symbol('isRejected')

/** Returns whether the current block has nothing to show, because the server has rejected its requests. */
export const useIsRejected = () => inject(IS_REJECTED, undefined)

/**
 * Finds out whether a retry is useless after an error.
 *
 * @returns `trackErrors` must run each attempt to load something. `hasOnlyRejections` is whether the server has
 * rejected all requests that failed in the latest attempt with errors.
 */
export function useRejections() {
  const hasOnlyRejections = ref(false)

  function trackErrors<Result>(load: () => Result) {
    let canRetry = false
    return withErrorListener(load, (error) => {
      canRetry ||= !isRejection(error)
      hasOnlyRejections.value = !canRetry
    })
  }
  return { hasOnlyRejections, trackErrors }
}

/**
 * For the content of the current component. After an error, the `RetryBox` around the component shows a retry
 * button. If a retry is useless, the `BlockFrame` inside the component is hidden instead.
 *
 * @returns the same as `useRejections`. A component without a `BlockFrame` must hide itself if `isRejected`.
 */
export function useFailureHandling(hasFailed: () => boolean, retry: () => unknown) {
  const { hasOnlyRejections, trackErrors } = useRejections()
  const isRejected = computed(() => hasOnlyRejections.value && hasFailed())
  provide(IS_REJECTED, isRejected)
  offerRetry(() => hasFailed() && !isRejected.value, retry)
  return { hasOnlyRejections, isRejected, trackErrors }
}

/**
 * `useLoad` for the content of a block, with `useFailureHandling` and `retryInBackground`. For data that the block
 * can do without, use only `retryInBackground`.
 */
export function useBlockLoad<Data>(fetchData: () => Promise<Data | null | undefined>) {
  const { isRejected, trackErrors } = useFailureHandling(
    () => load.state.value === 'failed',
    () => load.refresh(),
  )
  const load = retryInBackground(useLoad(() => trackErrors(fetchData)))
  return { ...load, isRejected }
}

/**
 * For content of which a part may be missing after an error.
 *
 * @returns set it to `true` if a part is missing. `refresh` then runs in the background until you set it to
 * `false`.
 */
export function refreshWhileIncomplete(refresh: () => unknown) {
  const isIncomplete = ref(false)
  const state = computed(() => (isIncomplete.value ? 'failed' : 'ready'))
  retryInBackground({ state, refresh })
  return isIncomplete
}
