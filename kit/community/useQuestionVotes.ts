import { effectScope, reactive, watch } from 'vue'
import type { HttpError, ResultPair } from '../http'
import { useOptimisticToggle, type ToggleOptions } from '../submission/useOptimisticToggle'
import { user } from '../user'
import type { Question, Shares } from './types'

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
  tellFailure?: (failure: HttpError) => void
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

  /** A question as it stands since the reader's vote. */
  const withVote = <Asked extends Question>(question: Asked): Asked => ({
    ...question,
    ...votes.get(question.id),
  })

  /** Asks the server whether the reader has voted, and takes in how. */
  async function findVote(id: string) {
    const reader = user.value.id
    const [answer] = await find({ cityQuestionAndAnswerId: id })
    if (!answer?.obj || reader !== user.value.id) return
    if (answer.obj.voteFlag) votes.set(id, answer.obj)
    return !!answer.obj.voteFlag
  }

  const markOf = (question: Question, option: 1 | 2): ToggleOptions<{ obj?: Shares }> => ({
    key: () => `vote on question ${question.id}`,
    isOn: () => !!withVote(question).voteFlag,
    fetchState: () => findVote(question.id),
    async save() {
      const [answer, error] = await save({
        cityQuestionAndAnswerId: question.id,
        optionsOne: option === 1 ? 1 : '',
        optionsTwo: option === 2 ? 1 : '',
      })
      if (error) tellFailure?.(error)
      if (!answer?.obj) await findVote(question.id) // it may count all the same, or an earlier one does
      return [answer ?? {}, undefined]
    },
    updateRecord(_does, _count, told) {
      const choose = option === 1 ? question.optionsOne : question.optionsTwo
      if (told?.obj) votes.set(question.id, { ...told.obj, voteFlag: true, choose })
    },
  })

  /** Votes for the first or second answer to a question. Nobody takes that back. */
  async function vote(question: Question, option: 1 | 2) {
    if (!question.id) return
    const tap = effectScope(true)
    const { isOn, toggle } = tap.run(() => useOptimisticToggle(markOf(question, option)))!
    if (!isOn.value) await toggle()
    tap.stop()
  }

  return { vote, withVote }
}
