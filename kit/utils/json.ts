import { toRaw } from 'vue'

/** How many entries lists had before some were taken out. */
const lengths = new WeakMap<object, number>()

/** Leaves entries out of a list that a server sent. The page still counts as long as it was. */
export function filterRows<Entry>(entries: Entry[], isWanted: (entry: Entry) => boolean) {
  const wanted = entries.filter(isWanted)
  lengths.set(wanted, originalLength(entries))
  return wanted
}

/** As many entries as the server sent: a page with gaps isn't the last one because it is short. */
export const originalLength = (entries: unknown[]) => lengths.get(toRaw(entries)) ?? entries.length

function closeGaps(list: unknown[]) {
  const sent = list.length
  let kept = 0
  for (const entry of list) if (entry !== null) list[kept++] = entry
  if (kept === sent) return
  list.length = kept
  lengths.set(list, sent)
}

function dropNulls(record: object) {
  if (Array.isArray(record)) closeGaps(record)
  for (const [name, value] of Object.entries(record)) {
    if (value === null) Reflect.deleteProperty(record, name)
    else if (typeof value === 'object') dropNulls(value)
  }
}

/**
 * Services and the host write null for "nothing", where defaults expect that a field is missing, and
 * sometimes among good entries. It goes here, where data comes in, so that no page has to think of it.
 */
export function removeNulls<Value>(value: Value): NonNullable<Value> | undefined {
  if (typeof value === 'object' && value) dropNulls(value)
  return value ?? undefined
}

/** What a JSON text holds, without its nulls. Throws when that can't be read. */
export const parseJson = <Value = unknown>(text: string): Value | undefined =>
  removeNulls(JSON.parse(text))

/** The same of a text that may be anything: nothing when it can't be read. */
export function tryParseJson<Value = unknown>(text: unknown): Value | undefined {
  try {
    return typeof text === 'string' ? parseJson<Value>(text) : undefined
  } catch {
    return undefined
  }
}
