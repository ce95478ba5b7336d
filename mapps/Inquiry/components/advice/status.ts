import type { InquiryAdvice } from '#api/advice'
import { isReplied, isWaiting } from '#components/question/status'

type Handling = Pick<InquiryAdvice, 'reviewStatus' | 'acceptStatus' | 'adoptStatus' | 'replyStatus'>

/** How far an advice has come; the type gives its look. Acceptance counts before adoption. */
export function getAdviceStatus(advice: Handling) {
  if (advice.reviewStatus === 0) return { type: 1, text: '审核中' }
  if (advice.reviewStatus === 2) return { type: 2, text: '审核驳回' }
  if (isWaiting(advice)) return { type: 3, text: '待受理' }
  if (advice.adoptStatus === 1) return { type: 6, text: '已采纳' }
  if (isReplied(advice)) return { type: 5, text: '已反馈' }
  return { type: 4, text: '受理中' }
}
