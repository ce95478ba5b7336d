/*
 * Goes through inquiryStatusText in its order: review first, then acceptance, reply and
 * evaluation. A rejected question stays 已驳回 whatever the later codes say, and unknown review or
 * acceptance codes give an empty text.
 */
import { expect, test } from 'vitest'
import { inquiryStatusText } from './status'

test.each([
  [0, 1, 1, 1, '审核中'],
  [2, 1, 1, 1, '已驳回'],
  [1, 2, 1, 1, '未受理'],
  [1, 3, 0, 1, '已受理'],
  [1, 1, 3, 0, '已回复'],
  [1, 1, 3, 1, '已评价'],
  [1, 9, 1, 1, ''],
  [3, 1, 1, 1, ''],
])(
  'reviewed %i, accepted %i, replied %i, evaluated %i: %s',
  (reviewStatus, acceptStatus, replyStatus, evaluateStatus, text) => {
    const question = { reviewStatus, acceptStatus, replyStatus, evaluateStatus }
    expect(inquiryStatusText(question)).toBe(text)
  },
)
