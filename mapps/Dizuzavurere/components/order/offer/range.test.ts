/*
 * Checks that ticked regions shrink to the fewest entries that say the same, read through their
 * text and level.
 */
import { expect, test } from 'vitest'
import { formatRegionText } from '#components/order/orders'
import { regionsOf } from './range'

const tree = {
  code: 'f',
  name: 'F',
  childrens: [
    { code: 'a', name: 'A' },
    {
      code: 'b',
      name: 'B',
      childrens: [
        { code: 'x', name: 'X' },
        { code: 'y', name: 'Y' },
      ],
    },
    { code: 'c', name: 'C' },
  ],
}

// Ticking both 'x' and 'y' covers all of B, so one level 2 entry replaces two of level 3.
test.each([
  [['a', 'b'], [], 'F（A、B）', 2],
  [['a', 'b', 'c'], [], 'F', 1],
  [['b'], ['x'], 'FBX', 3],
  [['b'], ['x', 'y'], 'FB', 2],
  [['a'], [], 'FA', 2],
])('%j with %j is %s', (seconds, thirds, text, level) => {
  const regions = regionsOf(tree, seconds, thirds)
  expect(formatRegionText(regions)).toBe(text)
  expect(regions[0]!.regionLevel).toBe(level)
})

// A third-level tick counts only below a ticked second-level region.
test('nothing ticked is no region', () => expect(regionsOf(tree, [], ['x'])).toEqual([]))
