import { user } from 'kit/user'
import { useQuestionVotes } from 'kit/widgets/community/questionVotes'
import { objectOf } from '#api/answer'
import { getQuestionAndAnswerDetail, saveQuestionAndAnswer } from '#api/questions'
import { tellFailure } from 'kit/failures'

/** Somebody who isn't logged in needs a name of their own. */
export const findQuestion = (id: string) =>
  objectOf(
    getQuestionAndAnswerDetail({
      cityQuestionAndAnswerId: id,
      ...(!user.value.id && { userId: `${Date.now()}` }),
    }),
  )

export const { vote, withVote } = useQuestionVotes({
  find: getQuestionAndAnswerDetail,
  save: saveQuestionAndAnswer,
  tellFailure,
})
