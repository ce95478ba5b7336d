// What our code and its libraries use and the oldest web views lack. `lib` in tsconfig.json names the
// functions that there are: whoever needs another one adds it there and here.

function add(owner: object, name: string, value: unknown) {
  if (!(name in owner))
    Object.defineProperty(owner, name, { value, writable: true, configurable: true })
}

add(Object, 'fromEntries', (entries: Iterable<[string, unknown]>) => {
  const made: Record<string, unknown> = {}
  for (const [name, value] of entries) made[name] = value
  return made
})

add(Object, 'hasOwn', (owner: object, name: string) =>
  Object.prototype.hasOwnProperty.call(owner, name),
)

add(Array.prototype, 'flat', function (this: unknown[], depth = 1) {
  const items: unknown[] = []
  for (const item of this) {
    if (depth > 0 && Array.isArray(item)) items.push(...item.flat(depth - 1))
    else items.push(item)
  }
  return items
})

add(Array.prototype, 'flatMap', function (this: unknown[], change: () => unknown) {
  return this.map(change).flat()
})

add(String.prototype, 'matchAll', function* (this: string, pattern: RegExp) {
  const search = new RegExp(pattern)
  for (let found = search.exec(this); found; found = search.exec(this)) {
    if (!found[0]) search.lastIndex++ // or it would find the same nothing for ever
    yield found
  }
})

add(String.prototype, 'replaceAll', function (this: string, found: string | RegExp, by: string) {
  if (typeof found !== 'string') return this.replace(found, by)
  return this.replace(new RegExp(found.replace(/[^\w\s]/g, '\\$&'), 'g'), by)
})

// Before Chromium 70, equal entries of longer lists change places.
const { sort } = Array.prototype
const equals = Array.from({ length: 100 }, (_, at) => at)
if (equals.sort(() => 0)[0]) {
  Array.prototype.sort = function <Item>(this: Item[], compare?: (a: Item, b: Item) => number) {
    if (!compare) return sort.call(this)
    const places = this.map((item, at) => (item === undefined ? undefined : { item, at }))
    sort.call(places, (a, b) => compare(a.item, b.item) || a.at - b.at)
    places.forEach((place, at) => {
      this[at] = place?.item as Item
    })
    return this
  }
}

export {}
