import { user } from 'kit/user'
import type { InquiryQuestion } from '#api/questions'

/** Whether whoever reads has asked it. Without a host nobody can tell. */
export const isAsker = ({ userId }: InquiryQuestion) => !!userId && userId === user.value.id

/** Whether a list must not tell what it asks. Records that don't say are public. */
export const isHushed = (question: InquiryQuestion) =>
  question.isPublic === false && !isAsker(question)
