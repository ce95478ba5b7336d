/*
 * Checks what a station's page derives from its record: cover pictures, picture count, sections
 * with content, and the tabs of a list.
 */
import { expect, test } from 'vitest'
import { countOf, hasSection, picturesOf, tabsOf } from './stations'

/**
 * The second cover has no path and drops out; the third has two, of which `path` wins. The layout
 * holds markup with nothing but a space, which counts as saying nothing.
 */
const station = {
  id: 's',
  coverList: [{ picPath: 'a' }, {}, { path: 'b', picPath: 'c' }],
  groupPicList: [{ classiftCount: 7, picList: [{ path: 'd' }] }, { classiftCount: 5 }],
  frameworkJson: { text: '<p><img src="https://a.example/chart.png"></p>' },
  layoutJson: { text: '<p>&nbsp;</p>' },
}

test('a station shows its own pictures and counts those of its groups', () => {
  expect(picturesOf(station)).toEqual(['a', 'b'])
  expect(picturesOf({ id: 's', coverImg: 'x' })).toEqual(['x'])
  // 7 + 5: the second group counts although it lists no pictures.
  expect(countOf(station)).toBe(12)
})

test.each([
  ['organization', true],
  ['layout', false],
  ['function', true],
  ['brand', false],
])('whether it has %s: %s', (key, has) => expect(hasSection(station, key)).toBe(has))

test('a county has three kinds, the city four, and stars are five', () => {
  expect(tabsOf(false, false).map(({ level }) => level)).toEqual([2, 3, 4])
  expect(tabsOf(false, true)[0]!.key).toBe('center')
  expect(tabsOf(true, false).map(({ level }) => level)).toEqual([5, 4, 3, 2, 1])
})
