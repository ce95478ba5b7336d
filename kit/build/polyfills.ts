// Functions that the oldest web views lack. Of JavaScript's own functions, `lib` in tsconfig.json allows only
// those that all web views have, natively or from this file. If you need another function, add it here and
// extend `lib`.

function addIfMissing(owner: object, name: string, value: unknown) {
  if (!(name in owner)) {
    Object.defineProperty(owner, name, { value, writable: true, configurable: true })
  }
}

addIfMissing(Object, 'fromEntries', (entries: Iterable<[string, unknown]>) => {
  const object: Record<string, unknown> = {}
  for (const [name, value] of entries) object[name] = value
  return object
})

addIfMissing(Object, 'hasOwn', (owner: object, name: string) =>
  Object.prototype.hasOwnProperty.call(owner, name),
)

addIfMissing(Array.prototype, 'flat', function (this: unknown[], depth = 1) {
  const items: unknown[] = []
  for (const item of this) {
    if (depth > 0 && Array.isArray(item)) items.push(...item.flat(depth - 1))
    else items.push(item)
  }
  return items
})

addIfMissing(Array.prototype, 'flatMap', function (this: unknown[], callback: () => unknown) {
  return this.map(callback).flat()
})

addIfMissing(String.prototype, 'matchAll', function* (this: string, pattern: RegExp) {
  const regExp = new RegExp(pattern)
  for (let match = regExp.exec(this); match; match = regExp.exec(this)) {
    if (!match[0]) regExp.lastIndex++ // an empty match would repeat for ever
    yield match
  }
})

addIfMissing(
  String.prototype,
  'replaceAll',
  function (this: string, pattern: string | RegExp, replacement: string) {
    if (typeof pattern !== 'string') return this.replace(pattern, replacement)
    return this.replace(new RegExp(pattern.replace(/[^\w\s]/g, '\\$&'), 'g'), replacement)
  },
)

// Before Chromium 70, `sort` may change the order of equal items in longer arrays.
const { sort } = Array.prototype
const equalItems = Array.from({ length: 100 }, (_, index) => index)
if (equalItems.sort(() => 0)[0]) {
  Array.prototype.sort = function <Item>(this: Item[], compare?: (a: Item, b: Item) => number) {
    if (!compare) return sort.call(this)
    const entries = this.map((item, index) => (item === undefined ? undefined : { item, index }))
    sort.call(entries, (a, b) => compare(a.item, b.item) || a.index - b.index)
    entries.forEach((entry, index) => {
      this[index] = entry?.item as Item
    })
    return this
  }
}

export {}
