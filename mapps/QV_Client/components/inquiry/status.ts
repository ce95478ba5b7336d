import type { InquiryQuestion } from '#api/inquiry'

type Progress = Pick<
  InquiryQuestion,
  'reviewStatus' | 'acceptStatus' | 'replyStatus' | 'evaluateStatus'
>

/**
 * Whether the editors have let a question pass. Lists of everybody have no others: only who asked may
 * read those.
 */
export const isPublic = ({ reviewStatus }: Pick<Progress, 'reviewStatus'>) =>
  ![0, 2].includes(reviewStatus)

/** How far a question to the authorities has come. */
export function inquiryStatusText(question: Progress): string {
  const { reviewStatus, acceptStatus, replyStatus, evaluateStatus } = question
  if (reviewStatus === 0) return '审核中'
  if (reviewStatus === 2) return '已驳回'
  if (reviewStatus !== 1) return ''
  if ([0, 2, 4].includes(acceptStatus)) return '未受理'
  if (![1, 3].includes(acceptStatus)) return ''
  if (![1, 3].includes(replyStatus)) return '已受理'
  return evaluateStatus === 1 ? '已评价' : '已回复'
}

const STEPS: Record<number, string> = {
  [-1]: '未受理',
  0: '审核中',
  2: '已驳回',
  3: '移交',
  4: '未受理',
  5: '超时未受理',
  6: '已受理',
  7: '超时已受理',
  8: '未受理',
  9: '未回复',
  10: '超时未回复',
  11: '已回复',
  12: '超时回复',
  13: '未评价',
  14: '已评价',
}

/** Names a step in the history of a question. */
export const inquiryStatusTextByCode = (code: number) => STEPS[code] ?? ''
