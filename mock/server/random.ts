/**
 * Generator of random numbers. The same seed always gives the same numbers. Data files create many thousands
 * of generators: as instances of a class, they share their methods and need little memory.
 */
class Random {
  private state: number

  constructor(seed: string) {
    let state = 2166136261
    for (let index = 0; index < seed.length; index++) {
      state = Math.imul(state ^ seed.charCodeAt(index), 16777619)
    }
    // Mix the bits, so that similar seeds have different results.
    state = Math.imul(state ^ (state >>> 15), 0x2c1b3c6d)
    this.state = Math.imul(state ^ (state >>> 12), 0x297a2d39)
  }

  private next() {
    this.state = (this.state + 0x6d2b79f5) | 0
    let mixed = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }

  /** Returns a number from `min` up to, not including, `max`. */
  between(min: number, max: number) {
    return min + this.next() * (max - min)
  }

  /** Returns `true` with the given probability, from 0 to 1. */
  chance(probability: number) {
    return this.next() < probability
  }

  /** Returns one of the items. */
  pick<T>(items: readonly T[]) {
    return items[Math.floor(this.next() * items.length)]!
  }
}
export const createRandom = (seed: string) => new Random(seed)

/**
 * Returns the value of the entry called `name`. If there is no such entry, returns the value of a random one.
 */
export const pickByName = <T>(random: Random, entries: Record<string, T>, name: string) =>
  Object.hasOwn(entries, name) ? entries[name]! : random.pick(Object.values(entries))
