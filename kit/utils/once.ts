/** Milliseconds after which the next call runs `load` again, although an earlier run is still pending. */
const STALLED_AFTER = 5000

/**
 * Returns a function that calls `load` once and shares the result between all callers.
 *
 * If `load` rejects, all waiting callers get the error, and the next call runs `load` again. The next call
 * also runs it again if there is no result after 5 s. Then all callers get the result that arrives first.
 *
 * @param load must reject after an error: a result of `undefined` is kept like any other
 *
 * @example
 * const loadPlayer = once(() => import('./player'))
 */
export function once<T>(load: () => Promise<T>): () => Promise<T> {
  let shared: Promise<T> | undefined
  let resolveShared: (result: T) => void
  let rejectShared: (error: unknown) => void
  /**
   * Number of the latest attempt. Errors of earlier attempts are ignored. A success increases the number,
   * too, so that all later errors are ignored.
   */
  let latestAttempt = 0
  let isStalled = false

  function startAttempt() {
    latestAttempt++
    const attempt = latestAttempt
    isStalled = false
    const timer = setTimeout(() => {
      isStalled = attempt === latestAttempt
    }, STALLED_AFTER)
    load()
      .then(
        (result) => {
          latestAttempt++
          isStalled = false
          resolveShared(result)
        },
        (error) => {
          if (attempt !== latestAttempt) return
          shared = undefined
          rejectShared(error)
        },
      )
      .finally(() => clearTimeout(timer))
  }

  return () => {
    const isFirstCall = !shared
    shared ??= new Promise((resolve, reject) => {
      resolveShared = resolve
      rejectShared = reject
    })
    const result = shared
    if (isFirstCall || isStalled) startAttempt()
    return result
  }
}
