/*
 * Checks how scripts are loaded, when the debug console opens and which styles the font functions
 * write. Script elements are caught before they reach the document, so a test decides itself
 * whether a load succeeds or fails. `boot` remembers loaded scripts and the opened console across
 * calls, so the order of calls within a test matters.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { applyFont, applyFontData, loadScript, openConsoleOnFlag } from './boot'

const consoles = vi.hoisted(() => vi.fn())
vi.mock('vconsole', () => ({ default: consoles }))

const lastStyle = () => document.head.lastElementChild?.textContent ?? ''

let inserted: HTMLScriptElement[]

beforeEach(() => {
  inserted = []
  // Nothing is fetched, and `document.scripts` doesn't list these elements, so only the map in
  // `boot` can join calls for the same address.
  vi.spyOn(document.body, 'append').mockImplementation((script) => {
    inserted.push(script as HTMLScriptElement)
  })
})

test('callers share one script element; a failed load is tried again', async () => {
  const src = 'https://static.velmor.example/kit.js'
  const first = loadScript(src)
  const second = loadScript(src)
  await Promise.resolve()
  expect(inserted).toHaveLength(1)
  inserted[0]!.dispatchEvent(new Event('error'))
  await expect(first).rejects.toThrow()
  await expect(second).rejects.toThrow()

  // The failed load left the map before `first` and `second` rejected, so this call inserts a new
  // element. It does so before its first wait, which is why `inserted[1]` exists on the next line.
  const third = loadScript(src)
  inserted[1]!.dispatchEvent(new Event('load'))
  await third
  await loadScript(src)
  expect(inserted).toHaveLength(2)
})

// The first three aren't secure: `localhost` has to end the host name, not begin it. The last two
// use HTTPS, but the whole origin is compared, so a matching beginning isn't enough.
test.each([
  ['http://static.velmor.example/kit.js', undefined],
  ['http://localhost.evil.example/kit.js', undefined],
  ['data:text/javascript,run()', undefined],
  ['https://evil.example/kit.js', ['https://static.velmor.example']],
  ['https://static.velmor.example.evil.example/kit.js', ['https://static.velmor.example']],
])('refuses %s', async (src, allowed) => {
  await expect(loadScript(src, allowed)).rejects.toThrow('refused')
  expect(inserted).toHaveLength(0)
})

test('the console opens once, on its flag, and a missing one holds nothing up', async () => {
  for (const query of ['', '?vc=12', '?vc=', '?vc=0', '?debug=1']) {
    location.hash = `#/${query}`
    await openConsoleOnFlag('vc')
  }
  expect(consoles).not.toHaveBeenCalled()

  // `parseFloat` reads "01" as 1, whereas "12" above stays 12 and an empty value gives NaN.
  location.hash = '#/?a=b&vc=01'
  consoles.mockImplementationOnce(function () {
    throw new Error('not loaded')
  })
  await openConsoleOnFlag('vc')
  await openConsoleOnFlag('vc')
  await openConsoleOnFlag('vc')
  // The first call fails and is swallowed, the second creates the console, and the third reuses
  // it.
  expect(consoles).toHaveBeenCalledTimes(2)
})

test('a font goes to the page, or to its single elements too', () => {
  applyFont('client_font/custom.TTF')
  expect(lastStyle()).toContain('src: url("client_font/custom.TTF");')
  expect(lastStyle()).toMatch(/html,body \{.*MyFont.*!important/)
  applyFont('client_font/custom.TTF', { everywhere: true })
  expect(lastStyle()).toMatch(/html,body,a,.*,view \{/)
})

// "eot" has no entry among the format hints and falls back to "truetype", while the media type
// keeps the given extension.
test.each([
  ['WOFF2', 'font/woff2', 'woff2'],
  ['otf', 'font/otf', 'opentype'],
  ['eot', 'font/eot', 'truetype'],
])('installs a %s file given as text', async (type, media, hint) => {
  const address = vi.spyOn(URL, 'createObjectURL')
  expect(applyFontData('AP+A', type)).toBe(true)
  const file = address.mock.calls[0]![0] as Blob
  expect(file.type).toBe(media)
  expect([...new Uint8Array(await file.arrayBuffer())]).toEqual([0x00, 0xff, 0x80])
  expect(lastStyle()).toContain(`format("${hint}")`)
})

// In turn: no character at all, a line break, three padding signs where two are the limit, and
// `_`, which only the URL variant of Base64 uses.
test.each(['', 'AP+\nA', 'AP===', 'AP_A'])('takes no font from %j', (data) => {
  expect(applyFontData(data, 'ttf')).toBe(false)
})
