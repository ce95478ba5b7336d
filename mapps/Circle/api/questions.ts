import type { ApiResponse, ListResponse, PageQuery } from 'kit/api/responses'
import type { Question, VoteShares } from 'kit/community/types'
import type { QuestionVote } from 'kit/community/useQuestionVotes'
import { circleHttp } from '#http'

export interface QuestionAndAnswer extends Question {
  title: string
  content?: string
}

type Named = { cityQuestionAndAnswerId: string }

const post = <Thing>(name: string, query: object) =>
  circleHttp.post<ApiResponse<Thing>>(`/cityapi/cityQuestionAndAnswerApi/${name}`, query)

export const getQuestionAndAnswer = (page: PageQuery) =>
  circleHttp.post<ListResponse<QuestionAndAnswer>>(
    '/cityapi/cityQuestionAndAnswerApi/queryPage',
    page,
  )

/** How many questions are discussed, and by how many people. */
export const getHotAndDiscuss = () =>
  post<{ hotCount: number; discussCount: number }>('queryHotAndDiscuss', {})

/** Somebody who isn't logged in needs a name of their own. */
export const getQuestionAndAnswerDetail = (query: Named & { userId?: string }) =>
  post<QuestionAndAnswer>('detail', query)

export const saveQuestionAndAnswer = (vote: QuestionVote) => post<VoteShares>('save', vote)

/** Gives 1 when the reader praised the question. */
export const yesOrNoQuestionPraise = (query: Named) => post<number>('isPraise', query)

export const addQuestionPraise = (query: Named) => post('addPraise', query)

export const delQuestionPraise = (query: Named) => post('delPraise', query)
