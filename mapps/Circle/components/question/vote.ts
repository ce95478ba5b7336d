import { recordOf } from 'kit/answer'
import { toastError } from 'kit/failures'
import { user } from 'kit/user'
import { useQuestionVotes } from 'kit/widgets/community/questionVotes'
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
  find: getQuestionAndAnswerDetail,
  save: saveQuestionAndAnswer,
  tellFailure: toastError,
})
