import { reactive, watch } from 'vue'
import { requireUser, user } from 'kit/user'
import { objectOf } from '#api/answer'
import {
  getQuestionAndAnswerDetail,
  saveQuestionAndAnswer,
  type QuestionAndAnswer,
} from '#api/questions'
import { tellFailure } from '#http'

/** Somebody who isn't logged in needs a name of their own. */
export const findQuestion = (id: string) =>
  objectOf(
    getQuestionAndAnswerDetail({
      cityQuestionAndAnswerId: id,
      ...(!user.value.id && { userId: `${Date.now()}` }),
    }),
  )

/** What the reader's votes changed, by question: other pages hold records from before. */
const votes = reactive(new Map<string, Partial<QuestionAndAnswer>>())
watch(
  () => user.value.id,
  () => votes.clear(),
  { flush: 'sync' },
)

/** A question as it stands since the reader's vote. */
export const withVote = (question: QuestionAndAnswer): QuestionAndAnswer => ({
  ...question,
  ...votes.get(question.id),
})

/** Asks the server whether the reader has voted. */
async function findVote(id: string) {
  const question = await findQuestion(id)
  if (question?.voteFlag) votes.set(id, question)
}

const sending = new Set<string>()

/** Votes for the first or second option of a question, once for each reader. */
export async function vote(question: QuestionAndAnswer, option: 1 | 2) {
  const { id } = question
  const hasVoted = () => withVote(question).voteFlag
  if (hasVoted() || sending.has(id)) return
  sending.add(id)
  const wasGuest = !user.value.id
  const reader = await requireUser()
  // What a guest was shown knows of no earlier vote.
  if (reader && wasGuest) await findVote(id)
  if (reader && !hasVoted()) await send(question, option)
  sending.delete(id)
}

async function send({ id, optionsOne, optionsTwo }: QuestionAndAnswer, option: 1 | 2) {
  const reader = user.value.id
  const [answer, error] = await saveQuestionAndAnswer({
    cityQuestionAndAnswerId: id,
    optionsOne: option === 1 ? 1 : '',
    optionsTwo: option === 2 ? 1 : '',
  })
  if (reader !== user.value.id) return
  if (error) {
    tellFailure(error)
    return findVote(id) // it may count all the same, or an earlier one does
  }
  const choose = option === 1 ? optionsOne : optionsTwo
  votes.set(id, { ...answer.obj, voteFlag: true, choose })
}
