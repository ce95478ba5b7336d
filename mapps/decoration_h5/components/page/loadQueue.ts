interface Task<Result> {
  /** The lowest goes first. */
  priority: number
  run: () => Promise<Result>
}

/** Runs a few tasks at a time: what the reader sees first must not wait for the rest. */
export function createLoaderQueue({ concurrency = 4 } = {}) {
  const waiting: { priority: number; start: () => Promise<void> }[] = []
  let active = 0

  function pump() {
    while (active < Math.max(concurrency, 1) && waiting.length) {
      active++
      waiting
        .shift()!
        .start()
        .finally(() => {
          active--
          pump()
        })
    }
  }

  return {
    /** Settles as the task does. */
    add: <Result>({ priority, run }: Task<Result>) =>
      new Promise<Result>((done, failed) => {
        const later = waiting.findIndex((task) => task.priority > priority)
        const place = later < 0 ? waiting.length : later
        waiting.splice(place, 0, { priority, start: () => run().then(done, failed) })
        pump()
      }),
    /** Forgets what hasn't begun. */
    clearPending: () => void (waiting.length = 0),
  }
}
