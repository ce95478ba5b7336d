/*
 * Checks that a 0 for liveState or type is left out of the query, while onlineState and the page
 * are passed on.
 */
import { expect, test } from 'vitest'
import { queryOf } from './filter'

const page = { pageNum: 1, pageSize: 10 }

test('what may be anything is not asked for', () => {
  const open = queryOf({ onlineState: 1, liveState: 0, type: 0 }, page)
  expect(open).toEqual({ ...page, orderType: 2, onlineState: 1 })
  const narrow = queryOf({ onlineState: 2, liveState: 3, type: 1 }, page)
  expect(narrow).toEqual({ ...page, orderType: 2, onlineState: 2, liveState: 3, type: 1 })
})
