/*
 * Checks the order of the groups, the order within them and which departments are left out.
 */
import { expect, test } from 'vitest'
import { groupsOf } from './groups'

test('departments stand in their group by weight, then in their order', () => {
  const weights = { a: 1, b: 3, c: 1, d: 3, e: 2 }
  const offices = Object.entries(weights).map(([id, sort]) => ({ id, name: id, type: 1, sort }))
  const others = [
    { id: 'own', name: '', type: 2, sort: 9 },
    { id: 'none', name: '', sort: 9 },
    { id: 'county', name: '', type: 0, sort: 1 },
  ]
  const ids = groupsOf([...others, ...offices]).map(({ departments }) =>
    departments.map(({ id }) => id).join(''),
  )
  // Weight 3 gives b and d, 2 gives e, 1 gives a and c; types without a group drop out.
  expect(ids).toEqual(['county', 'bdeac'])
})
