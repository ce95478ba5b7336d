import { toRaw } from 'vue'

const keys = new WeakMap<object, number>()
let lastKey = 0

/**
 * Returns a `key` for `v-for` that identifies the object itself. A record that was loaded again is a new
 * object, so it gets a new component although its id is the same.
 */
export function getRowKey(row: object) {
  const rawRow = toRaw(row)
  if (!keys.has(rawRow)) {
    lastKey++
    keys.set(rawRow, lastKey)
  }
  return keys.get(rawRow)
}
