/** Milliseconds after which the next caller may repeat a call that is still pending. */
const STALLED_AFTER = 5000

/**
 * Returns a function that calls `load` once and shares the result between all callers.
 *
 * If `load` rejects, so do the waiting calls, and the next caller tries again. The next caller also tries
 * again if `load` is still pending after 5 s; the first result then counts for everybody who is waiting.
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
   * Number of the latest attempt. Also increased after a success, so that errors of other attempts are
   * ignored.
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
