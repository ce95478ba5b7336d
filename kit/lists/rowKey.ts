import { toRaw } from 'vue'

const keys = new WeakMap<object, number>()
let last = 0

/** Tells one record from another, also from a newer one of the same id: what drew it is drawn anew. */
export function keyOf(record: object) {
  const plain = toRaw(record)
  if (!keys.has(plain)) keys.set(plain, ++last)
  return keys.get(plain)
}
