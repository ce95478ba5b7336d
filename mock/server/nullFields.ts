/**
 * Which records get `null` for their empty fields. `all`: every record. `some`: every record outside of
 * lists, and every second record in a list.
 */
type Scope = 'some' | 'all'

type JsonObject = Record<string, unknown>

const isObject = (value: unknown): value is JsonObject =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

const isEmpty = (value: unknown) =>
  value === undefined || value === '' || (Array.isArray(value) && !value.length)

/** Returns a copy of a record that has only the fields `names`. Missing and empty fields become `null`. */
function fillWithNulls(record: JsonObject, names: Iterable<string>, scope: Scope): JsonObject {
  const fields = [...names].map((name) => [
    name,
    isEmpty(record[name]) ? null : withNulls(record[name], scope),
  ])
  return Object.fromEntries(fields)
}

/**
 * Returns a copy of JSON data with `null` for empty texts and lists, as real servers and hosts send it.
 * Records in a list also get `null` for fields that only other records of the list have.
 */
export function withNulls(value: unknown, scope: Scope = 'some'): unknown {
  if (isObject(value)) return fillWithNulls(value, Object.keys(value), scope)
  if (!Array.isArray(value)) return value
  const names = new Set(value.filter(isObject).flatMap(Object.keys))
  return value.map((item, index) => {
    if (!isObject(item)) return withNulls(item, scope)
    if (scope === 'all' || index % 2 === 0) return fillWithNulls(item, names, scope)
    return Object.fromEntries(
      Object.entries(item).map(([name, inner]) => [name, withNulls(inner, scope)]),
    )
  })
}
