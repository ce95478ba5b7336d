/*
 * Walks down a small tree of three levels by names, as a reader would, and checks what readWay and
 * isLowest make of the way. A second test goes from a code back to the way.
 */
import { expect, test } from 'vitest'
import type { RegionTreeNode } from '#api/areas'
import { isLowest, readWay, regionsBelow, wayTo } from './regions'

const place = { code: '111', name: '桥头村' }
const street = { code: '11', name: '枫树镇', childrens: [place] }
const district = { code: '1', name: '南梧区', childrens: [street] }
const tree: RegionTreeNode[] = [{ code: '2', name: '新区', childrens: [] }, district]

/** Goes down by the names of what is offered. */
function choose(...names: string[]) {
  const way: RegionTreeNode[] = []
  for (const name of names) {
    // The offer depends on the way so far, so each name has to stand directly below the one before
    // it.
    way.push(regionsBelow(tree, way, true).find((region) => region.name === name)!)
  }
  const { code, text, level, region } = readWay(way, '溯川市')
  const codes = [region.regionFirstCode, region.regionSecondCode, region.regionThirdCode]
  return [code, text, level, codes.join(), isLowest(way)]
}

test.each([
  [['不限'], ['', '溯川市', 0, ',,', true]],
  [['新区'], ['2', '新区', 1, '2,,', true]],
  [['南梧区'], ['1', '南梧区', 1, '1,,', false]],
  [
    ['南梧区', '不限'],
    ['1', '南梧区', 1, '1,,', true],
  ],
  [
    ['南梧区', '枫树镇', '不限'],
    ['11', '南梧区枫树镇', 2, '1,11,', true],
  ],
  [
    ['南梧区', '枫树镇', '桥头村'],
    ['111', '南梧区枫树镇桥头村', 3, '1,11,111', true],
  ],
])('%s', (names, chosen) => expect(choose(...names)).toEqual(chosen))

// The "不限" below 枫树镇 carries the code 11 as well, but regionsBelow makes it up for the offer and
// it is not in the tree.
test('a stored code leads back to its region, not to a "不限" below it', () => {
  expect(wayTo('11', tree)).toEqual([district, street])
  expect(wayTo('3', tree)).toEqual([])
})
