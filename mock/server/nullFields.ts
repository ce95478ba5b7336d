/** Which records write null for what they lack: those that stand alone and every second of a list, or all. */
type Share = 'some' | 'all'

type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const isNothing = (value: unknown) =>
  value === undefined || value === '' || (Array.isArray(value) && !value.length)

/** A record with each of the names, as a service writes it that knows them all. */
function complete(record: Fields, names: Iterable<string>, share: Share): Fields {
  const fields = [...names].map((name) => [
    name,
    isNothing(record[name]) ? null : withNulls(record[name], share),
  ])
  return Object.fromEntries(fields)
}

/**
 * Real services and hosts write null where a record has nothing, and keep for each record every field that
 * one of its list has.
 */
export function withNulls(value: unknown, share: Share = 'some'): unknown {
  if (isRecord(value)) return complete(value, Object.keys(value), share)
  if (!Array.isArray(value)) return value
  const names = new Set(value.filter(isRecord).flatMap(Object.keys))
  return value.map((entry, at) => {
    if (!isRecord(entry)) return withNulls(entry, share)
    if (share === 'all' || at % 2 === 0) return complete(entry, names, share)
    return Object.fromEntries(
      Object.entries(entry).map(([name, inner]) => [name, withNulls(inner, share)]),
    )
  })
}
