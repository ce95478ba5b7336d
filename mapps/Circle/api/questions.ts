import type { Answer, ListAnswer, PageQuery } from '#api/answer'
import { circleHttp } from '#http'

/** A question with two answers, of which everybody may choose one. */
export interface QuestionAndAnswer extends VoteResult {
  id: string
  title: string
  content?: string
  optionsOne: string
  optionsTwo: string
  /** Whether the reader has voted, and the words of what was chosen. */
  voteFlag?: boolean
  choose?: string
}

export interface VoteResult {
  /** Shares such as "40%". */
  theProportionOne?: string
  theProportionTwo?: string
  voteCount?: number
}

type Named = { cityQuestionAndAnswerId: string }

const post = <Thing>(name: string, query: object) =>
  circleHttp.post<Answer<Thing>>(`/cityapi/cityQuestionAndAnswerApi/${name}`, query)

export const getQuestionAndAnswer = (page: PageQuery) =>
  circleHttp.post<ListAnswer<QuestionAndAnswer>>(
    '/cityapi/cityQuestionAndAnswerApi/queryPage',
    page,
  )

/** How many questions are discussed, and by how many people. */
export const getHotAndDiscuss = () =>
  post<{ hotCount: number; discussCount: number }>('queryHotAndDiscuss', {})

/** Somebody who isn't logged in needs a name of their own. */
export const getQuestionAndAnswerDetail = (query: Named & { userId?: string }) =>
  post<QuestionAndAnswer>('detail', query)

/** 1 stands for the chosen option, an empty text for the other. */
export const saveQuestionAndAnswer = (vote: Named & { optionsOne: 1 | ''; optionsTwo: 1 | '' }) =>
  post<VoteResult>('save', vote)

/** Gives 1 when the reader praised the question. */
export const yesOrNoQuestionPraise = (query: Named) => post<number>('isPraise', query)

export const addQuestionPraise = (query: Named) => post('addPraise', query)

export const delQuestionPraise = (query: Named) => post('delPraise', query)
