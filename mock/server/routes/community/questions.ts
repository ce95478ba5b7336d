import { done, listOf, sorry } from '../../data/community/answers.ts'
import { commentsBelow } from '../../data/community/comments.ts'
import { findQuestion, questionsOf, type Question } from '../../data/community/questions.ts'
import { countPraises, praise, praisedBy } from '../../data/reactions.ts'
import { personal, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family, type Handler } from '../../server.ts'
import { signed } from '../../signature.ts'

/** How the votes stand, with shares as texts. */
function resultOf({ votes: [one, two] }: Question) {
  const voteCount = one + two
  const share = voteCount && Math.round((one / voteCount) * 100)
  return {
    theProportionOne: `${share}%`,
    theProportionTwo: `${voteCount && 100 - share}%`,
    voteCount,
  }
}

const seenBy = (reader: string) => (question: Question) => {
  const { id, title, content, options, createtime } = question
  const chosen = question.voters.get(reader)
  return {
    id,
    title,
    content,
    createtime,
    optionsOne: options[0],
    optionsTwo: options[1],
    ...resultOf(question),
    voteFlag: chosen !== undefined,
    ...(chosen !== undefined && { choose: options[chosen] }),
    praiseCount: countPraises(id),
  }
}

/** Answers about the question that a call names. */
const about = (names: string, handler: (call: Call, question: Question) => unknown): Handler =>
  signedWith(`cityQuestionAndAnswerId ${names}`.trim(), (call) => {
    const question = findQuestion(call.site!, call.form.cityQuestionAndAnswerId)
    return question ? handler(call, question) : new Refusal('问题不存在')
  })

function vote(call: Call, question: Question) {
  const { optionsOne, optionsTwo } = call.form
  const chosen = [optionsOne, optionsTwo].indexOf('1')
  if (!readerOf(call)) return new Refusal('请先登录')
  if (chosen < 0 || optionsOne === optionsTwo) return new Refusal('请选择一个选项')
  if (question.voters.has(readerOf(call))) return sorry('您已经投过票了')
  question.voters.set(readerOf(call), chosen)
  question.votes[chosen]!++
  return { ...done, obj: resultOf(question) }
}

const like = (does: boolean) =>
  about('', (call, { id }) =>
    personal(() => {
      praise(call.site!, readerOf(call), id, does)
      return { ...done, obj: { praiseCount: countPraises(id) } }
    })(call),
  )

/** Questions with two answers, of which everybody may choose one. */
export default {
  'POST /cityapi/cityQuestionAndAnswerApi/queryPage': signedWith('pageNum pageSize', (call) =>
    listOf(questionsOf(call.site!), call.form, seenBy(readerOf(call))),
  ),
  'POST /cityapi/cityQuestionAndAnswerApi/queryHotAndDiscuss': signed(({ site }) => {
    const questions = questionsOf(site!)
    const discussed = questions.filter(({ id }) => commentsBelow(site!, id).length)
    const discussCount = questions.reduce((sum, { votes }) => sum + votes[0] + votes[1], 0)
    return { ...done, obj: { hotCount: discussed.length, discussCount } }
  }),
  'POST /cityapi/cityQuestionAndAnswerApi/detail': about('userId', (call, question) => ({
    ...done,
    obj: seenBy(readerOf(call))(question),
  })),
  'POST /cityapi/cityQuestionAndAnswerApi/save': about('optionsOne optionsTwo', vote),
  'POST /cityapi/cityQuestionAndAnswerApi/isPraise': about('', (call, { id }) => ({
    ...done,
    obj: praisedBy(call.site!, readerOf(call)).has(id) ? 1 : 0,
  })),
  'POST /cityapi/cityQuestionAndAnswerApi/addPraise': like(true),
  'POST /cityapi/cityQuestionAndAnswerApi/delPraise': like(false),
  'POST /cityapi/cityQuestionAndAnswerApi/praise': about('', () => done),
} satisfies Family
