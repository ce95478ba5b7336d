/** How the handling of a question stands, by the codes that questions and advice share. */
export interface Handling {
  /** 0 waits for review, 1 is approved, 2 rejected. */
  reviewStatus?: number
  acceptStatus?: number
  replyStatus?: number
}

/** Whether a code is among those. */
const isOneOf = (codes: number[], code?: number) => codes.includes(code ?? -1)

const WAITING = [0, 2, 4]
const ACCEPTED = [1, 3]
const REPLIED = [1, 3]

export const isReplied = ({ replyStatus }: Handling) => isOneOf(REPLIED, replyStatus)

/** How far a question has come. */
export function getStatusTxt(question: Handling) {
  const { reviewStatus, acceptStatus } = question
  if (reviewStatus === 0) return '审核中'
  if (reviewStatus === 2) return '已驳回'
  if (reviewStatus !== 1) return ''
  if (isOneOf(WAITING, acceptStatus)) return '待受理'
  if (!isOneOf(ACCEPTED, acceptStatus)) return ''
  return isReplied(question) ? '已回复' : '已跟进'
}

interface AdviceHandling extends Handling {
  adoptStatus?: number
}

/** How far an advice has come; the type gives its look. Acceptance counts before adoption. */
export function getAdviceStatus(advice: AdviceHandling) {
  const { reviewStatus, acceptStatus, adoptStatus } = advice
  if (reviewStatus === 0) return { type: 1, text: '审核中' }
  if (reviewStatus === 2) return { type: 2, text: '审核驳回' }
  if (isOneOf(WAITING, acceptStatus)) return { type: 3, text: '待受理' }
  if (adoptStatus === 1) return { type: 6, text: '已采纳' }
  if (isReplied(advice)) return { type: 5, text: '已反馈' }
  return { type: 4, text: '受理中' }
}
