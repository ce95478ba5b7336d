/*
 * Checks where `restOf` puts a button, first without docking and then with it.
 */
import { expect, test } from 'vitest'
import { restOf } from './dragging'

const size = { width: 76, height: 112 }
const phone = { width: 375, height: 812 }
const free = { xEdge: 12, yEdge: 24, autoDocking: false }

// The furthest spot is 375 - 76 - 12 = 287 across and 812 - 112 - 24 = 676 down; 19 lies below the
// limit of 20, 21 doesn't.
test.each([
  { title: 'stays where it was let go', at: [150, 400], rest: [150, 400] },
  { title: 'comes back from beyond the ends', at: [340, 790], rest: [287, 676] },
  { title: 'goes to the edges that it is near', at: [19, 19], rest: [12, 24] },
  { title: 'may lie a little nearer than its edge', at: [21, 22], rest: [21, 22] },
])('a button $title', ({ at: [left, top], rest }) => {
  const found = restOf({ left: left!, top: top! }, size, phone, free)
  expect([found.left, found.top]).toEqual(rest)
})

// The middle is (375 - 76) / 2 = 149.5, which no longer counts as left.
test('one that docks goes to the nearer side, from the middle to the right', () => {
  const sideOf = (left: number) =>
    restOf({ left, top: 400 }, size, phone, { ...free, autoDocking: true }).left
  expect([sideOf(148), sideOf(149.5)]).toEqual([12, 287])
})
