/** Milliseconds after which a question without an answer doesn't keep others from asking. */
const HOPELESS = 5000

/**
 * All callers share one load and what it gave. After a failure the next caller tries again, and so
 * does who comes when it hangs: whichever answer is first is for all who wait.
 */
export function once<T>(load: () => Promise<T>): () => Promise<T> {
  let shared: Promise<T> | undefined
  let give: (found: T) => void
  let refuse: (error: unknown) => void
  let question = 0
  let isHopeless = false

  function ask() {
    const mine = ++question
    isHopeless = false
    const timer = setTimeout(() => {
      isHopeless = mine === question
    }, HOPELESS)
    load()
      .then(
        (found) => {
          question++
          isHopeless = false
          give(found)
        },
        (error) => {
          if (mine !== question) return
          shared = undefined
          refuse(error)
        },
      )
      .finally(() => clearTimeout(timer))
  }

  return () => {
    const isFirst = !shared
    shared ??= new Promise((resolve, reject) => {
      give = resolve
      refuse = reject
    })
    const answer = shared
    if (isFirst || isHopeless) ask()
    return answer
  }
}
