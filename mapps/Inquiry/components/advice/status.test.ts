/*
 * Checks that the earliest matching rule in getAdviceStatus wins: codes stand as review, accept,
 * adopt, reply, and a rejected review outweighs an adoption.
 */
import { expect, test } from 'vitest'
import { getAdviceStatus } from './status'

test.each([
  [[0, 1, 1, 1], '审核中'],
  [[2, 1, 1, 1], '审核驳回'],
  [[1, 2, 1, 1], '待受理'],
  [[1, 1, 1, 1], '已采纳'],
  [[1, 1, 0, 3], '已反馈'],
  [[1, 1, 0, 0], '受理中'],
])(
  'an advice with the codes %j is "%s"',
  ([reviewStatus, acceptStatus, adoptStatus, replyStatus], text) => {
    expect(getAdviceStatus({ reviewStatus, acceptStatus, adoptStatus, replyStatus }).text).toBe(
      text,
    )
  },
)
