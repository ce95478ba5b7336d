/*
 * Binds the shared voting logic to the community's requests for reading a question and saving an
 * answer.
 */
import { useQuestionVotes } from 'kit/community/useQuestionVotes'
import { getQuestionAndAnswerDetail, saveQuestionAndAnswer } from '#api/community'

export const { vote, withVote } = useQuestionVotes({
  fetchQuestion: getQuestionAndAnswerDetail,
  saveVote: saveQuestionAndAnswer,
})
