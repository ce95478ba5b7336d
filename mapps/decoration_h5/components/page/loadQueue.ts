interface Task<Result> {
  /** The lowest goes first. */
  priority: number
  run: () => Promise<Result>
}

/**
 * Runs a few tasks at a time: what the reader sees first must not wait for the rest. One begins after the
 * other, so that what a block asks for, whose code is here already, goes before the code of the next.
 */
export function createLoaderQueue({ concurrency = 4 } = {}) {
  const waiting: { priority: number; start: () => Promise<void> }[] = []
  let active = 0

  function pump() {
    if (active >= Math.max(concurrency, 1) || !waiting.length) return
    active++
    waiting
      .shift()!
      .start()
      .finally(() => {
        active--
        pump()
      })
    setTimeout(pump)
  }

  return {
    /** Settles as the task does. */
    add: <Result>({ priority, run }: Task<Result>) =>
      new Promise<Result>((done, failed) => {
        const later = waiting.findIndex((task) => task.priority > priority)
        const place = later < 0 ? waiting.length : later
        waiting.splice(place, 0, { priority, start: () => run().then(done, failed) })
        setTimeout(pump) // what comes right after it may be more urgent
      }),
    /** Forgets what hasn't begun. */
    clearPending: () => {
      waiting.length = 0
    },
  }
}
