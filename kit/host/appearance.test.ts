/*
 * Checks the style elements that `applyFont` and `applyBase64Font` append to the head. Each call
 * adds another one, so the last child of the head belongs to the latest call.
 */
import { expect, test, vi } from 'vitest'
import { applyBase64Font, applyFont } from './appearance'

const lastStyle = () => document.head.lastElementChild?.textContent ?? ''

test('sets the font of the page, or of all its elements', () => {
  applyFont('client_font/custom.TTF')
  expect(lastStyle()).toContain('src: url("client_font/custom.TTF");')
  expect(lastStyle()).toMatch(/html,body \{.*MyFont.*!important/)
  applyFont('client_font/custom.TTF', { allElements: true })
  expect(lastStyle()).toMatch(/html,body,a,.*,view \{/)
})

test.each([
  ['WOFF2', 'font/woff2', 'woff2'],
  ['otf', 'font/otf', 'opentype'],
  ['eot', 'font/eot', 'truetype'],
])('applies a %s file from Base64', async (type, mediaType, format) => {
  const createObjectURL = vi.spyOn(URL, 'createObjectURL')
  expect(applyBase64Font('AP+A', type)).toBe(true)
  const file = createObjectURL.mock.calls[0]![0] as Blob
  expect(file.type).toBe(mediaType)
  // The four characters stand for 0, 15, 62 and 0, six bits each: 000000 001111 111110 000000.
  // Regrouped into eights, they are 00, ff and 80.
  expect([...new Uint8Array(await file.arrayBuffer())]).toEqual([0x00, 0xff, 0x80])
  expect(lastStyle()).toContain(`format("${format}")`)
})

test.each(['', 'AP+\nA', 'AP===', 'AP_A'])('rejects %j, which is not Base64', (data) => {
  expect(applyBase64Font(data, 'ttf')).toBe(false)
})
