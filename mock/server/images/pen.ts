type Value = string | number | string[]

const short = (value: Value) =>
  typeof value === 'number'
    ? Math.round(value * 10) / 10
    : typeof value === 'string'
      ? value
      : value.join('')

/** SVG markup in which numbers are short and lists are joined. */
export const svg = (markup: TemplateStringsArray, ...values: Value[]) =>
  String.raw({ raw: markup }, ...values.map(short))

/** Chance that falls the same way for the same seed. A class, because many thousands are made. */
class Dice {
  private state = 2166136261

  constructor(seed: string) {
    let state = this.state
    for (let at = 0; at < seed.length; at++)
      state = Math.imul(state ^ seed.charCodeAt(at), 16777619)
    state = Math.imul(state ^ (state >>> 15), 0x2c1b3c6d) // like seeds must not look alike
    this.state = Math.imul(state ^ (state >>> 12), 0x297a2d39)
  }

  private next() {
    const state = (this.state = (this.state + 0x6d2b79f5) | 0)
    let mixed = Math.imul(state ^ (state >>> 15), 1 | state)
    mixed ^= mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 4294967296
  }

  between(low: number, high: number) {
    return low + this.next() * (high - low)
  }

  chance(share: number) {
    return this.next() < share
  }

  pick<T>(list: readonly T[]) {
    return list[Math.floor(this.next() * list.length)]!
  }
}
export const createDice = (seed: string) => new Dice(seed)

/** What `name` stands for, or anything of the table when it stands for nothing. */
export const choose = <T>(dice: Dice, table: Record<string, T>, name: string) =>
  Object.hasOwn(table, name) ? table[name]! : dice.pick(Object.values(table))

/** What a picture is drawn on. The shorter side always measures 300. */
export interface Sheet {
  w: number
  h: number
  dice: Dice
}

const channels = (colour: string) =>
  [1, 3, 5].map((at) => Number.parseInt(colour.slice(at, at + 2), 16))

/** The colour that lies between two `#rrggbb`, `share` of the way to the second. */
export function mix(from: string, to: string, share: number) {
  const end = channels(to)
  const mixed = channels(from).map((one, at) => Math.round(one + (end[at]! - one) * share))
  return `#${mixed.map((one) => one.toString(16).padStart(2, '0')).join('')}`
}
export const lighter = (colour: string, share: number) => mix(colour, '#ffffff', share)
export const darker = (colour: string, share: number) => mix(colour, '#141a3c', share)

/** From 0 up to, not including, `count`. */
export const times = <T>(count: number, make: (at: number) => T) =>
  Array.from({ length: Math.max(0, Math.floor(count)) }, (_, at) => make(at))

export type Point = [x: number, y: number]

/** A soft line through the middles between the points. */
export function curve(points: Point[]) {
  const [first, ...rest] = points
  const steps = rest.slice(0, -1).map(([x, y], at) => {
    const [nextX, nextY] = rest[at + 1]!
    return svg`Q${x} ${y} ${(x + nextX) / 2} ${(y + nextY) / 2}`
  })
  const [endX, endY] = points.at(-1)!
  return svg`M${first![0]} ${first![1]}${steps}L${endX} ${endY}`
}

/** A gradient from top to bottom. */
export const gradient = (id: string, from: string, to: string) =>
  svg`
    <linearGradient id="${id}" x2="0" y2="1">
      <stop stop-color="${from}"/>
      <stop offset="1" stop-color="${to}"/>
    </linearGradient>
  `
