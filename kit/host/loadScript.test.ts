/*
 * Tests the sharing, retrying and refusing of script loads without a network, since script
 * elements are caught before they enter the page and their events are fired by hand.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { loadScript } from './loadScript'

let inserted: HTMLScriptElement[]

beforeEach(() => {
  inserted = []
  vi.spyOn(document.body, 'append').mockImplementation((script) => {
    inserted.push(script as HTMLScriptElement)
  })
})

test('callers share one script element; a script that failed is loaded again', async () => {
  const src = 'https://static.velmor.example/kit.js'
  const first = loadScript(src)
  const second = loadScript(src)
  await Promise.resolve()
  expect(inserted).toHaveLength(1)
  inserted[0]!.dispatchEvent(new Event('error'))
  await expect(first).rejects.toThrow()
  await expect(second).rejects.toThrow()

  // The failure removed the URL from the stored loads, so this call inserts a second element. The
  // call after it reuses the finished load and needs no event.
  const third = loadScript(src)
  inserted[1]!.dispatchEvent(new Event('load'))
  await third
  await loadScript(src)
  expect(inserted).toHaveLength(2)
})

// The second host merely starts with `localhost` and the last one with an allowed host name, so
// matching a prefix isn't enough.
test.each([
  ['http://static.velmor.example/kit.js', undefined],
  ['http://localhost.evil.example/kit.js', undefined],
  ['data:text/javascript,run()', undefined],
  ['https://evil.example/kit.js', ['https://static.velmor.example']],
  ['https://static.velmor.example.evil.example/kit.js', ['https://static.velmor.example']],
])('rejects %s if the allowed origins are %s', async (src, allowedOrigins) => {
  await expect(loadScript(src, allowedOrigins)).rejects.toThrow('refused')
  expect(inserted).toHaveLength(0)
})
