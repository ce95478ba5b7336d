import { reactive, watch } from 'vue'
import type { HttpFailure, ResultPair } from '../../http'
import { requireUser, user } from '../../user'
import type { Question, Shares } from './records'

/** The chosen answer is 1, the other one empty. */
export interface QuestionVote {
  cityQuestionAndAnswerId: string
  optionsOne: 1 | ''
  optionsTwo: 1 | ''
}

interface Server {
  find: (query: { cityQuestionAndAnswerId: string }) => Promise<ResultPair<{ obj?: Question }>>
  save: (vote: QuestionVote) => Promise<ResultPair<{ obj?: Shares }>>
  /** Tells the reader why a vote failed. */
  tellFailure?: (failure: HttpFailure) => void
}

/** Votes on questions with two answers, one for each reader. */
export function useQuestionVotes({ find, save, tellFailure }: Server) {
  /** What the reader's votes changed, by question: lists and other pages hold records from before. */
  const votes = reactive(new Map<string, Partial<Question>>())
  watch(
    () => user.value.id,
    () => votes.clear(),
    { flush: 'sync' },
  )
  const sending = new Set<string>()

  /** A question as it stands since the reader's vote. */
  const withVote = <Asked extends Question>(question: Asked): Asked => ({
    ...question,
    ...votes.get(question.id),
  })

  /** Asks the server whether the reader has voted. */
  async function findVote(id: string) {
    const reader = user.value.id
    const [answer] = await find({ cityQuestionAndAnswerId: id })
    if (answer?.obj?.voteFlag && reader === user.value.id) votes.set(id, answer.obj)
  }

  async function send({ id, optionsOne, optionsTwo }: Question, option: 1 | 2) {
    const reader = user.value.id
    const [answer, error] = await save({
      cityQuestionAndAnswerId: id,
      optionsOne: option === 1 ? 1 : '',
      optionsTwo: option === 2 ? 1 : '',
    })
    if (reader !== user.value.id) return
    if (error) tellFailure?.(error)
    if (!answer?.obj) return findVote(id) // it may count all the same, or an earlier one does
    votes.set(id, { ...answer.obj, voteFlag: true, choose: option === 1 ? optionsOne : optionsTwo })
  }

  /** Votes for the first or second answer to a question. */
  async function vote(question: Question, option: 1 | 2) {
    const { id } = question
    const hasVoted = () => withVote(question).voteFlag
    if (!id || hasVoted() || sending.has(id)) return
    sending.add(id)
    const wasGuest = !user.value.id
    const reader = await requireUser()
    // What a guest was shown knows of no earlier vote.
    if (reader && wasGuest) await findVote(id)
    if (reader && !hasVoted()) await send(question, option)
    sending.delete(id)
  }

  return { vote, withVote }
}
