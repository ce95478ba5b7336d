/*
 * Turns a question's codes into one status text: review decides first, then acceptance, then
 * reply.
 */
import type { Handling } from '#api/questions'

/** Whether a code is among those. */
const isOneOf = (codes: number[], code?: number) => codes.includes(code ?? -1)

/**
 * A missing code becomes -1, which is in none of these lists, so it counts neither as waiting nor
 * as accepted.
 */
export const isWaiting = ({ acceptStatus }: Handling) => isOneOf([0, 2, 4], acceptStatus)
const isAccepted = ({ acceptStatus }: Handling) => isOneOf([1, 3], acceptStatus)
export const isReplied = ({ replyStatus }: Handling) => isOneOf([1, 3], replyStatus)

/** How far a question has come. */
export function getStatusTxt(question: Handling) {
  const { reviewStatus } = question
  if (reviewStatus === 0) return '审核中'
  if (reviewStatus === 2) return '已驳回'
  if (reviewStatus !== 1) return ''
  if (isWaiting(question)) return '待受理'
  if (!isAccepted(question)) return ''
  return isReplied(question) ? '已回复' : '已跟进'
}
