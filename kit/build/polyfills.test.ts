/*
 * Runs the polyfills in an environment that has the functions natively, by first replacing or
 * deleting the native one. The checks in `polyfills.ts` run on import, so each test resets the
 * module cache before importing it again. The built-in objects are shared by all tests, hence the
 * restoring in `finally`.
 */
import { expect, test, vi } from 'vitest'

interface PolyfillCase {
  owner: object
  name: string
  /**
   * Calls the function with sample values. The polyfill must return the same as the browser's own function.
   */
  call: () => unknown
}

const nestedList = [1, [2, [3, [4]]], []]

test('sorting keeps the order of equal items in web views that would change it', async () => {
  const { sort } = Array.prototype
  // Simulates such a web view: reverses the list first, so that no equal items keep their order.
  Array.prototype.sort = function (compare) {
    // With a comparison that returns 0, the numbers 0 to 99 come back as 99 to 0. The first item
    // is then truthy, which makes `polyfills.ts` replace `sort`.
    return sort.call(this.reverse(), compare)
  }
  try {
    vi.resetModules()
    await import('./polyfills')
    // `undefined` must end up last without reaching the comparison, which would throw on it.
    const list = ['b1', 'a1', 'b2', 'a2', undefined, 'a3']
    list.sort((a, b) => a!.charCodeAt(0) - b!.charCodeAt(0))
    expect(list).toEqual(['a1', 'a2', 'a3', 'b1', 'b2', undefined])
    expect([10, 9, 1].sort()).toEqual([1, 10, 9])
  } finally {
    Array.prototype.sort = sort
  }
})

test.each<PolyfillCase>([
  { owner: Object, name: 'fromEntries', call: () => Object.fromEntries(new Map([['a', 1]])) },
  {
    owner: Object,
    name: 'hasOwn',
    call: () => ['a', 'toString'].map((name) => Object.hasOwn({ a: undefined }, name)),
  },
  {
    owner: Array.prototype,
    name: 'flat',
    call: () => [nestedList.flat(), nestedList.flat(0), nestedList.flat(Infinity)],
  },
  {
    owner: Array.prototype,
    name: 'flatMap',
    call: () => [1, 2].flatMap((item, index) => [item, [index]]),
  },
  {
    owner: String.prototype,
    name: 'matchAll',
    call: () => [/(b)|c/g, /x*/g].map((pattern) => Array.from('abc'.matchAll(pattern), String)),
  },
  {
    owner: String.prototype,
    name: 'replaceAll',
    call: () => ['a.b.c'.replaceAll('.', '[$&]'), 'a.b'.replaceAll(/\w/g, '-')],
  },
])('$name works in web views without it', async ({ owner, name, call }) => {
  const expected = call()
  // Keeps the whole descriptor, so that restoring it also keeps the property non-enumerable.
  const nativeFunction = Object.getOwnPropertyDescriptor(owner, name)!
  Reflect.deleteProperty(owner, name)
  try {
    vi.resetModules()
    await import('./polyfills')
    expect(Reflect.get(owner, name)).not.toBe(nativeFunction.value)
    expect(call()).toEqual(expected)
  } finally {
    Object.defineProperty(owner, name, nativeFunction)
  }
})
