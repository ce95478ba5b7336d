// What the phone uses and the oldest web views lack, in which its pages are tried, too.

/** Adds a function where there is none. */
function add(owner: object, name: string, value: unknown) {
  if (!(name in owner)) Object.defineProperty(owner, name, { value, writable: true })
}

add(window, 'AbortSignal', { timeout() {} }) // requests wait as long as they have to
add(crypto, 'randomUUID', () =>
  Array.from(crypto.getRandomValues(new Uint8Array(16)), (byte) =>
    byte.toString(16).padStart(2, '0'),
  ).join(''),
)
add(Element.prototype, 'replaceChildren', function (this: Element, ...nodes: Node[]) {
  this.textContent = ''
  this.append(...nodes)
})
add(Object, 'fromEntries', (entries: [string, unknown][]) =>
  Object.assign({}, ...entries.map(([name, value]) => ({ [name]: value }))),
)
add(Object, 'hasOwn', (owner: object, name: string) =>
  Object.prototype.hasOwnProperty.call(owner, name),
)
add(Array.prototype, 'flat', function (this: unknown[]) {
  return [].concat(...(this as []))
})
add(Array.prototype, 'flatMap', function (this: unknown[], change: () => unknown) {
  return this.map(change).flat()
})
add(String.prototype, 'replaceAll', function (this: string, found: string, by: string) {
  return this.split(found).join(by)
})

export {}
