/*
 * Checks the status text for sample triples of review, acceptance and reply codes, given in that
 * order.
 */
import { expect, test } from 'vitest'
import { getStatusTxt } from './status'

test.each([
  [[0, 1, 1], '审核中'],
  [[2, 1, 1], '已驳回'],
  [[1, 4, 1], '待受理'],
  [[1, 3, 3], '已回复'],
  [[1, 3, 0], '已跟进'],
  [[1, 5, 1], ''],
])('a question with the codes %j is "%s"', ([reviewStatus, acceptStatus, replyStatus], text) => {
  expect(getStatusTxt({ reviewStatus, acceptStatus, replyStatus })).toBe(text)
})
