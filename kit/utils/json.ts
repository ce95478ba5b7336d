import { toRaw } from 'vue'

/** Lengths of lists before `filterAndRememberLength` or `removeNulls` removed some of their items. */
const originalLengths = new WeakMap<object, number>()

/**
 * Filters a list from a server. For the filtered list, `originalLength` returns the length before filtering.
 */
export function filterAndRememberLength<Row>(rows: Row[], isWanted: (row: Row) => boolean) {
  const wantedRows = rows.filter(isWanted)
  originalLengths.set(wantedRows, originalLength(rows))
  return wantedRows
}

/**
 * Returns how many items a list had when the server sent it. The last page of a list is recognised by having
 * fewer rows than requested, so rows that the app has removed must be counted, too.
 */
export const originalLength = (list: unknown[]) => originalLengths.get(toRaw(list)) ?? list.length

function removeNullItems(list: unknown[]) {
  const { length } = list
  let keptCount = 0
  for (const item of list) {
    if (item === null) continue
    list[keptCount] = item
    keptCount++
  }
  if (keptCount === length) return
  list.length = keptCount
  originalLengths.set(list, length)
}

function removeNullsInside(value: object) {
  if (Array.isArray(value)) removeNullItems(value)
  for (const [key, member] of Object.entries(value)) {
    if (member === null) Reflect.deleteProperty(value, key)
    else if (typeof member === 'object') removeNullsInside(member)
  }
}

/**
 * Removes all `null` fields and list items from data, at any depth, and returns it. Servers and the host
 * app send `null` for missing values, but default values in JavaScript apply only to `undefined`.
 */
export function removeNulls<Value>(value: Value): NonNullable<Value> | undefined {
  if (typeof value === 'object' && value) removeNullsInside(value)
  return value ?? undefined
}

/** Parses JSON and removes its `null` values. Throws if the text isn't valid JSON. */
export const parseJson = <Value = unknown>(text: string): Value | undefined =>
  removeNulls(JSON.parse(text))

/** Like `parseJson`, but returns `undefined` if `text` isn't a string with valid JSON. */
export function tryParseJson<Value = unknown>(text: unknown): Value | undefined {
  try {
    return typeof text === 'string' ? parseJson<Value>(text) : undefined
  } catch {
    return undefined
  }
}
