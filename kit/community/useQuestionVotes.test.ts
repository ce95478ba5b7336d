import { beforeEach, expect, test, vi } from 'vitest'
import type { QuestionVote } from './useQuestionVotes'

/** Who logs in when asked. */
const login = vi.hoisted(() => ({ id: '' }))
vi.mock('../user', async () => {
  const user = (await import('vue')).shallowRef<{ id?: string }>({})
  const requireUser = async () => {
    if (!user.value.id && login.id) user.value = { ...login }
    return user.value.id ? user.value : undefined
  }
  return { user, requireUser }
})
const { useQuestionVotes } = await import('./useQuestionVotes')
const { user } = await import('../user')

const question = { id: '7', optionsOne: '会', optionsTwo: '不会', voteCount: 1 }
let sent: QuestionVote[]
/** How the server has the question, and what it says to a vote. */
let server: { voteFlag?: boolean; choose?: string }
let answer: { obj?: object }

const { vote, withVote } = useQuestionVotes({
  find: async () => [{ obj: { ...question, ...server } }, undefined],
  save: async (given) => {
    sent.push(given)
    return [answer, undefined]
  },
})

vi.useFakeTimers({ toFake: ['performance'] })
/** Long enough for a tap of its own. */
const later = () => vi.advanceTimersByTime(1000)

beforeEach(() => {
  later()
  user.value = {}
  user.value = { id: 'reader' }
  sent = []
  server = {}
  answer = { obj: { theProportionOne: '50%', theProportionTwo: '50%', voteCount: 2 } }
  login.id = ''
})

test('a reader votes once, and somebody else again', async () => {
  await Promise.all([vote(question, 2), vote(question, 1)])
  later()
  await vote(question, 1)
  expect(sent).toEqual([{ cityQuestionAndAnswerId: '7', optionsOne: '', optionsTwo: 1 }])
  expect(withVote(question)).toMatchObject({ voteFlag: true, choose: '不会', voteCount: 2 })
  user.value = { id: 'other' }
  expect(withVote(question)).toEqual(question)
})

test('guests and refused votes leave a question as it was', async () => {
  answer = {}
  await vote(question, 1)
  later()
  user.value = {}
  await vote(question, 1)
  expect(sent).toHaveLength(1)
  expect(withVote(question)).toEqual(question)
})

test('who logs in to vote and had voted before sees that', async () => {
  user.value = {}
  server = { voteFlag: true, choose: '会' }
  login.id = 'reader'
  await vote(question, 2)
  expect(sent).toEqual([])
  expect(withVote(question)).toMatchObject(server)
})
