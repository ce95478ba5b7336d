import { beforeEach, expect, test, vi } from 'vitest'
import type { QuestionVote } from './useQuestionVotes'

/** The user who logs in when a guest is asked to. If `id` is empty, the guest doesn't log in. */
const nextUser = vi.hoisted(() => ({ id: '' }))
vi.mock('../user', async () => {
  const user = (await import('vue')).shallowRef<{ id?: string }>({})
  const requireUser = async () => {
    if (!user.value.id && nextUser.id) user.value = { ...nextUser }
    return user.value.id ? user.value : undefined
  }
  return { user, requireUser }
})
const { useQuestionVotes } = await import('./useQuestionVotes')
const { user } = await import('../user')

const question = { id: '7', optionsOne: '会', optionsTwo: '不会', voteCount: 1 }
let savedVotes: QuestionVote[]
/** The user's vote on the question, according to the server. */
let storedVote: { voteFlag?: boolean; choose?: string }
/** The server's response to a vote. */
let response: { obj?: object }

const { vote, withVote } = useQuestionVotes({
  fetchQuestion: async () => [{ obj: { ...question, ...storedVote } }, undefined],
  saveVote: async (savedVote) => {
    savedVotes.push(savedVote)
    return [response, undefined]
  },
})

vi.useFakeTimers({ toFake: ['performance'] })
/** Waits until the next tap no longer counts as the second half of a double tap. */
const waitForNextTap = () => vi.advanceTimersByTime(1000)

beforeEach(() => {
  waitForNextTap()
  user.value = {}
  user.value = { id: 'a' }
  savedVotes = []
  storedVote = {}
  response = { obj: { theProportionOne: '50%', theProportionTwo: '50%', voteCount: 2 } }
  nextUser.id = ''
})

test('each user can vote once', async () => {
  await Promise.all([vote(question, 2), vote(question, 1)])
  waitForNextTap()
  await vote(question, 1)
  expect(savedVotes).toEqual([{ cityQuestionAndAnswerId: '7', optionsOne: '', optionsTwo: 1 }])
  expect(withVote(question)).toMatchObject({ voteFlag: true, choose: '不会', voteCount: 2 })
  user.value = { id: 'b' }
  expect(withVote(question)).toEqual(question)
})

test('the question stays unchanged if the server rejects the vote, or if a guest does not log in', async () => {
  response = {}
  await vote(question, 1)
  waitForNextTap()
  user.value = {}
  await vote(question, 1)
  expect(savedVotes).toHaveLength(1)
  expect(withVote(question)).toEqual(question)
})

test('guests who log in to vote see the vote that they had cast before', async () => {
  user.value = {}
  storedVote = { voteFlag: true, choose: '会' }
  nextUser.id = 'a'
  await vote(question, 2)
  expect(savedVotes).toEqual([])
  expect(withVote(question)).toMatchObject(storedVote)
})
