import { effectScope, reactive, watch } from 'vue'
import type { HttpError, ResultPair } from '../http'
import { useOptimisticToggle, type ToggleOptions } from '../submission/useOptimisticToggle'
import { user } from '../user'
import type { Question, VoteShares } from './types'

/** A vote as the server expects it: the selected option is 1, the other one ''. */
export interface QuestionVote {
  cityQuestionAndAnswerId: string
  optionsOne: 1 | ''
  optionsTwo: 1 | ''
}

interface QuestionVotesOptions {
  fetchQuestion: (query: {
    cityQuestionAndAnswerId: string
  }) => Promise<ResultPair<{ obj?: Question }>>
  saveVote: (vote: QuestionVote) => Promise<ResultPair<{ obj?: VoteShares }>>
  /** Runs if a vote could not be saved. */
  onError?: (error: HttpError) => void
}

/** Lets each user vote once on questions with two options. */
export function useQuestionVotes({ fetchQuestion, saveVote, onError }: QuestionVotesOptions) {
  /**
   * Questions on which the user has voted, by id, with the shares after the vote. `withVote` adds these
   * values to the older records that lists and pages have loaded.
   */
  const votes = reactive(new Map<string, Partial<Question>>())
  watch(
    () => user.value.id,
    () => votes.clear(),
    { flush: 'sync' },
  )

  const withVote = <SomeQuestion extends Question>(question: SomeQuestion): SomeQuestion => ({
    ...question,
    ...votes.get(question.id),
  })

  /** Loads the user's vote. Returns whether they have voted; `undefined` if the request failed. */
  async function fetchVote(id: string) {
    const userId = user.value.id
    const [response] = await fetchQuestion({ cityQuestionAndAnswerId: id })
    if (!response?.obj || userId !== user.value.id) return
    const { voteFlag } = response.obj
    if (voteFlag) votes.set(id, response.obj)
    return !!voteFlag
  }

  const toggleOptionsFor = (
    question: Question,
    option: 1 | 2,
  ): ToggleOptions<{ obj?: VoteShares }> => ({
    key: () => `vote on question ${question.id}`,
    isOn: () => !!withVote(question).voteFlag,
    fetchState: () => fetchVote(question.id),
    async save() {
      const [response, error] = await saveVote({
        cityQuestionAndAnswerId: question.id,
        optionsOne: option === 1 ? 1 : '',
        optionsTwo: option === 2 ? 1 : '',
      })
      if (error) onError?.(error)
      // If the server doesn't confirm the vote, load the stored one: the server may have saved it
      // nevertheless, or the user had voted before.
      if (!response?.obj) await fetchVote(question.id)
      return [response ?? {}, undefined] // `onError` has handled the error already
    },
    updateRecord(_hasVoted, _count, response) {
      const choose = option === 1 ? question.optionsOne : question.optionsTwo
      if (response?.obj) votes.set(question.id, { ...response.obj, voteFlag: true, choose })
    },
  })

  async function vote(question: Question, option: 1 | 2) {
    if (!question.id) return
    const scope = effectScope(true)
    const { isOn, toggle } = scope.run(() =>
      useOptimisticToggle(toggleOptionsFor(question, option)),
    )!
    if (!isOn.value) await toggle()
    scope.stop()
  }

  return {
    /** Votes for the first or second option. Does nothing if the user has voted on this question before. */
    vote,
    /** Returns a question, updated with the user's vote and the shares after it, if the user has voted. */
    withVote,
  }
}
