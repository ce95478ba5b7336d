/*
 * Checks which height a block passes on and how the operator's numeric choice becomes a fetching
 * strategy. The same number can mean different things in a row and in a long list, so both
 * functions are tried on one record.
 */
import { expect, test } from 'vitest'
import { heightOf, listSource, rowSource } from './sources'

test.each([
  [120.7, { height: 120 }],
  [0, {}],
  [-5, {}],
  [undefined, {}],
])('a block whose height is %j', (height, props) => expect(heightOf({ height })).toEqual(props))

test('operators choose entries one by one, by groups, from a file, or not at all', () => {
  const record = { groupInfo: { id: 'g1' }, jsonUrl: '/a.json' }
  const ways = (kind: 'dianshang' | 'merchant') =>
    [1, 2, 3, 4, 5].map((contentExtractType) => {
      const [{ groupList }, strategy] = listSource({ ...record, contentExtractType }, kind)
      expect(groupList).toEqual([{ key: 'g1' }])
      return strategy
    })
  expect(ways('dianshang')).toEqual(['choose', 'custom', 'choose', 'json', 'all'])
  // Merchants differ only at 3, which lists all of them; 5 is in no table and falls back to all
  // for both kinds.
  expect(ways('merchant')).toEqual(['choose', 'custom', 'all', 'json', 'all'])
  expect(rowSource({ ...record, contentExtractType: 3 })).toEqual([
    { groupList: [{ key: 'g1' }], jsonUrl: '/a.json', dataList: undefined },
    'choose',
  ])
  expect(rowSource(record)).toEqual([{}, 'given'])
})
