import { commentsOn } from '../../data/community/comments.ts'
import { findQuestion, questionsOf, type Question } from '../../data/community/questions.ts'
import { createListResponse, failure, success } from '../../data/community/responses.ts'
import { countLikes, likedIds, setLiked } from '../../data/reactions.ts'
import { requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type Handler, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

/** Returns the number of votes on a question, and the share of each option as a text such as `40%`. */
function toVoteResult({ voteCounts: [firstCount, secondCount] }: Question) {
  const voteCount = firstCount + secondCount
  const firstShare = voteCount && Math.round((firstCount / voteCount) * 100)
  return {
    theProportionOne: `${firstShare}%`,
    theProportionTwo: `${voteCount && 100 - firstShare}%`,
    voteCount,
  }
}

/** Converts a question for a response to a user. `choose` is the option for which this user has voted. */
function toQuestionRecord(question: Question, userId: string) {
  const { id, title, content, options, createtime } = question
  const chosenOption = question.chosenOptions.get(userId)
  return {
    id,
    title,
    content,
    createtime,
    optionsOne: options[0],
    optionsTwo: options[1],
    ...toVoteResult(question),
    voteFlag: chosenOption !== undefined,
    ...(chosenOption !== undefined && { choose: options[chosenOption] }),
    praiseCount: countLikes(id),
  }
}

/**
 * Creates the handler of a request about one question.
 *
 * @param fieldNames names of further required fields, separated by spaces
 */
const withQuestion = (
  fieldNames: string,
  handler: (request: MockRequest, question: Question) => unknown,
): Handler =>
  requireSignedFields(`cityQuestionAndAnswerId ${fieldNames}`.trim(), (request) => {
    const question = findQuestion(request.edition!, request.form.cityQuestionAndAnswerId)
    return question ? handler(request, question) : new Rejection('问题不存在')
  })

/**
 * Saves the user's vote. The form contains the value 1 for the chosen option, either in `optionsOne` or in
 * `optionsTwo`.
 */
function saveVote(request: MockRequest, question: Question) {
  const { optionsOne, optionsTwo } = request.form
  const chosenOption = [optionsOne, optionsTwo].indexOf('1')
  const userId = userIdOf(request)
  if (!userId) return new Rejection('请先登录')
  if (chosenOption < 0 || optionsOne === optionsTwo) return new Rejection('请选择一个选项')
  if (question.chosenOptions.has(userId)) return failure('您已经投过票了')
  question.chosenOptions.set(userId, chosenOption)
  question.voteCounts[chosenOption]!++
  return { ...success, obj: toVoteResult(question) }
}

/** Creates a handler that adds or removes the user's like for a question. */
const setQuestionLiked = (isLiked: boolean) =>
  withQuestion('', (request, { id }) =>
    requireLogin(() => {
      setLiked(request.edition!, userIdOf(request), id, isLiked)
      return { ...success, obj: { praiseCount: countLikes(id) } }
    })(request),
  )

/** Questions with two options, on which users vote. */
export default {
  'POST /cityapi/cityQuestionAndAnswerApi/queryPage': requireSignedFields(
    'pageNum pageSize',
    (request) =>
      createListResponse(questionsOf(request.edition!), request.form, (question) =>
        toQuestionRecord(question, userIdOf(request)),
      ),
  ),
  'POST /cityapi/cityQuestionAndAnswerApi/queryHotAndDiscuss': requireSignature(({ edition }) => {
    const questions = questionsOf(edition!)
    const hotCount = questions.filter(({ id }) => commentsOn(edition!, id).length).length
    const discussCount = questions.reduce(
      (sum, { voteCounts }) => sum + voteCounts[0] + voteCounts[1],
      0,
    )
    return { ...success, obj: { hotCount, discussCount } }
  }),
  'POST /cityapi/cityQuestionAndAnswerApi/detail': withQuestion('userId', (request, question) => ({
    ...success,
    obj: toQuestionRecord(question, userIdOf(request)),
  })),
  'POST /cityapi/cityQuestionAndAnswerApi/save': withQuestion('optionsOne optionsTwo', saveVote),
  'POST /cityapi/cityQuestionAndAnswerApi/isPraise': withQuestion('', (request, { id }) => ({
    ...success,
    obj: likedIds(request.edition!, userIdOf(request)).has(id) ? 1 : 0,
  })),
  'POST /cityapi/cityQuestionAndAnswerApi/addPraise': setQuestionLiked(true),
  'POST /cityapi/cityQuestionAndAnswerApi/delPraise': setQuestionLiked(false),
  'POST /cityapi/cityQuestionAndAnswerApi/praise': withQuestion('', () => success),
} satisfies Routes
