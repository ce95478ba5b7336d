import { useQuestionVotes } from 'kit/widgets/community/questionVotes'
import { getQuestionAndAnswerDetail, saveQuestionAndAnswer } from '#api/community'

export const { vote, withVote } = useQuestionVotes({
  find: getQuestionAndAnswerDetail,
  save: saveQuestionAndAnswer,
})
