// Functions that the mock phone needs, but that Chromium 64 lacks. That is the oldest browser in which the
// mini-apps are tested.

/** Defines a property unless the browser has it. */
function define(owner: object, name: string, value: unknown) {
  if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true })
}

define(window, 'AbortSignal', { timeout() {} }) // without a signal, requests have no time limit
define(crypto, 'randomUUID', () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  ).join(''),
)
define(Element.prototype, 'replaceChildren', function (this: Element, ...nodes: Node[]) {
  this.textContent = ''
  this.append(...nodes)
})
define(Object, 'fromEntries', (entries: [string, unknown][]) =>
  Object.assign({}, ...entries.map(([name, value]) => ({ [name]: value }))),
)
define(Object, 'hasOwn', (owner: object, name: string) =>
  Object.prototype.hasOwnProperty.call(owner, name),
)
define(Array.prototype, 'flat', function (this: unknown[]) {
  return [].concat(...(this as []))
})
define(Array.prototype, 'flatMap', function (this: unknown[], callback: () => unknown) {
  return this.map(callback).flat()
})
define(
  String.prototype,
  'replaceAll',
  function (this: string, search: string, replacement: string) {
    return this.split(search).join(replacement)
  },
)

export {}
