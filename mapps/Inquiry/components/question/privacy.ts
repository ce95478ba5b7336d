import { user } from 'kit/user'
import type { InquiryQuestion } from '#api/questions'

/** Whether everybody may read it. Servers also say "no" by a number, or by a text. */
export const isPublic = ({ isPublic: said }: InquiryQuestion) =>
  !!said && !['false', '0'].includes(String(said))

/** Without a host nobody can tell who reads. */
export const isAsker = ({ userId }: InquiryQuestion) => !!userId && String(userId) === user.value.id

/** Whether whoever reads must not be told what it asks. Records that don't say hide nothing. */
export const isHushed = (question: InquiryQuestion) =>
  question.isPublic !== undefined && !isPublic(question) && !isAsker(question)
