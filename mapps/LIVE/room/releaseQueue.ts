interface ReleaseOptions<Item> {
  /** Milliseconds within which all are released. */
  totalTime?: number | null
  onPop?: (item: Item) => void
  /** Runs after the last one; not after `stop`. */
  onFinish?: () => void
}

function shuffle(items: unknown[]) {
  for (let last = items.length - 1; last > 0; last--) {
    const other = Math.floor(Math.random() * (last + 1))
    ;[items[last], items[other]] = [items[other], items[last]]
  }
}

/** Hands out the items of a list one by one, in any order and at any moment. It empties the list. */
export class RandomReleaseQueue<Item> {
  private timers: number[] = []

  constructor(
    private items: Item[],
    private options: ReleaseOptions<Item> = {},
  ) {}

  start() {
    const { items } = this
    const { totalTime, onPop, onFinish } = this.options
    if (!Array.isArray(items) || !items.length) return onFinish?.()
    shuffle(items)
    const delays = items.map(() => Math.random() * (totalTime ?? 300_000)).sort((a, b) => a - b)
    this.timers = delays.map((delay, at) =>
      window.setTimeout(() => {
        const item = items.pop()!
        onPop?.(item)
        if (at === delays.length - 1) onFinish?.()
      }, delay),
    )
  }

  stop() {
    this.timers.forEach(clearTimeout)
  }
}
