import { expect, test, vi } from 'vitest'

interface Case {
  owner: object
  name: string
  /** Gives something different where the function is wrong. */
  use: () => unknown
}

const nested = [1, [2, [3, [4]]], []]

test('equal entries of a list keep their order where a web view shuffles them', async () => {
  const { sort } = Array.prototype
  // Puts the list round before it sorts it, so that no equal entries stay as they were.
  Array.prototype.sort = function (compare) {
    return sort.call(this.reverse(), compare)
  }
  try {
    vi.resetModules()
    await import('./polyfills')
    const list = ['b1', 'a1', 'b2', 'a2', undefined, 'a3']
    list.sort((one, other) => one!.charCodeAt(0) - other!.charCodeAt(0))
    expect(list).toEqual(['a1', 'a2', 'a3', 'b1', 'b2', undefined])
    expect([10, 9, 1].sort()).toEqual([1, 10, 9])
  } finally {
    Array.prototype.sort = sort
  }
})

test.each<Case>([
  { owner: Object, name: 'fromEntries', use: () => Object.fromEntries(new Map([['a', 1]])) },
  {
    owner: Object,
    name: 'hasOwn',
    use: () => ['a', 'toString'].map((name) => Object.hasOwn({ a: undefined }, name)),
  },
  {
    owner: Array.prototype,
    name: 'flat',
    use: () => [nested.flat(), nested.flat(0), nested.flat(Infinity)],
  },
  { owner: Array.prototype, name: 'flatMap', use: () => [1, 2].flatMap((one, at) => [one, [at]]) },
  {
    owner: String.prototype,
    name: 'matchAll',
    use: () => [/(b)|c/g, /x*/g].map((pattern) => Array.from('abc'.matchAll(pattern), String)),
  },
  {
    owner: String.prototype,
    name: 'replaceAll',
    use: () => ['a.b.c'.replaceAll('.', '[$&]'), 'a.b'.replaceAll(/\w/g, '-')],
  },
])('$name works where a web view lacks it', async ({ owner, name, use }) => {
  const wanted = use()
  const own = Object.getOwnPropertyDescriptor(owner, name)!
  Reflect.deleteProperty(owner, name)
  try {
    vi.resetModules()
    await import('./polyfills')
    expect(Reflect.get(owner, name)).not.toBe(own.value)
    expect(use()).toEqual(wanted)
  } finally {
    Object.defineProperty(owner, name, own)
  }
})
