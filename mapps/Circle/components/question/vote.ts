/*
 * Fetches a question for a reader and ties the shared voting logic to the requests for questions.
 * Voting gets the plain request, so findQuestion's time-based user id isn't added there.
 */
import { recordOf } from 'kit/api/responses'
import { useQuestionVotes } from 'kit/community/useQuestionVotes'
import { toastError } from 'kit/http/errorMessages'
import { user } from 'kit/user'
import { getQuestionAndAnswerDetail, saveQuestionAndAnswer } from '#api/questions'

/** Somebody who isn't logged in needs a name of their own. */
export const findQuestion = (id: string) =>
  recordOf(
    getQuestionAndAnswerDetail({
      cityQuestionAndAnswerId: id,
      ...(!user.value.id && { userId: `${Date.now()}` }),
    }),
  )

export const { vote, withVote } = useQuestionVotes({
  fetchQuestion: getQuestionAndAnswerDetail,
  saveVote: saveQuestionAndAnswer,
  onError: toastError,
})
