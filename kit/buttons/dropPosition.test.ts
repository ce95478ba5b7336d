/*
 * Checks `getDropPosition` on one page size, first without docking, then with it.
 */
import { expect, test } from 'vitest'
import { getDropPosition } from './dropPosition'

const size = { width: 76, height: 112 }
const phone = { width: 375, height: 812 }
const options = { xEdge: 12, yEdge: 24, autoDocking: false }

// `left` and `top` are limited separately: 340 exceeds 375 - 76 - 12 = 287, and 790 exceeds 812 -
// 112 - 24 = 676. Snapping needs less than 20, so 22 stays although `yEdge` is 24.
test.each([
  { title: 'stays where it is released', released: [150, 400], expected: [150, 400] },
  { title: 'moves back into the page', released: [340, 790], expected: [287, 676] },
  { title: 'snaps to the edges that it is close to', released: [19, 19], expected: [12, 24] },
  { title: 'may stay a little closer than `yEdge`', released: [21, 22], expected: [21, 22] },
])('a dragged button $title', ({ released: [left, top], expected }) => {
  const position = getDropPosition({ left: left!, top: top! }, size, phone, options)
  expect([position.left, position.top]).toEqual(expected)
})

// 149.5 is exactly (375 - 76) / 2, and the comparison is strict, so it docks right at 287.
test('with docking, a dragged button moves to the nearer side, and from the middle to the right', () => {
  const dockedLeft = (left: number) =>
    getDropPosition({ left, top: 400 }, size, phone, { ...options, autoDocking: true }).left
  expect([dockedLeft(148), dockedLeft(149.5)]).toEqual([12, 287])
})
