/** Milliseconds after which a load that hasn't come to an end doesn't keep others from trying. */
const HOPELESS = 5000

/**
 * All callers share one load and what it gave. After a failure the next caller tries again, and so
 * does who comes when it hangs.
 */
export function once<T>(load: () => Promise<T>): () => Promise<T> {
  let latest: Promise<T> | undefined

  function begin() {
    const mine = load()
    const makeWay = () => latest === mine && (latest = undefined)
    const hopeless = setTimeout(makeWay, HOPELESS)
    mine.then(() => {
      clearTimeout(hopeless)
      latest ??= mine
    }, makeWay)
    return (latest = mine)
  }
  return () => latest ?? begin()
}
