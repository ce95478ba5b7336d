/** Milliseconds after which a load that hasn't come to an end doesn't keep others from trying. */
const HOPELESS = 5000

/**
 * All callers share one load and what it gave. After a failure the next caller tries again, and so
 * does who comes when it hangs.
 */
export function once<T>(load: () => Promise<T>): () => Promise<T> {
  let latest: Promise<T> | undefined
  /** Until when others wait for it. */
  let end = 0

  function begin() {
    const mine = load()
    latest = mine
    end = performance.now() + HOPELESS
    mine.then(
      () => latest === mine && (end = Infinity),
      () => latest === mine && (latest = undefined),
    )
    return mine
  }
  return () => (latest && performance.now() < end ? latest : begin())
}
