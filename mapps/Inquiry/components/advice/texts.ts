import { formatTime } from 'kit/format'
import type { InquiryAdvice } from '#api/advice'

/** The day of a time; the year stands with it unless it is this one. */
export function dateOf(time: string) {
  const isThisYear = formatTime(time, 'YYYY') === String(new Date().getFullYear())
  return formatTime(time, isThisYear ? 'MM-DD' : 'YYYY-MM-DD')
}

/** The official reply, plain text with line breaks. */
export const replyTextOf = ({ replyList, replyMessage = '' }: InquiryAdvice) =>
  replyList?.[0]?.replyContent ?? replyMessage
