import type { InquiryAdvice } from '#api/advice'

/** The official reply, plain text with line breaks. */
export const replyTextOf = ({ replyList, replyMessage = '' }: InquiryAdvice) =>
  replyList?.[0]?.replyContent ?? replyMessage
