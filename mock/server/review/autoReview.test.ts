// @vitest-environment node
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { editions } from '../../editions.ts'
import { PENDING, postsOf } from '../data/community/posts.ts'
import { questionsOf } from '../data/inquiry/questions.ts'
import { startAutoReview } from './autoReview.ts'

beforeEach(() => {
  // Also replaces `Date.now()`, which the review compares with its delay. Must run before
  // `startAutoReview` sets its interval.
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
})

test('posts are approved after a minute and questions answered after another; initial ones stay pending', () => {
  const edition = editions[0]!
  const [posts, questions] = [postsOf(edition), questionsOf(edition)]
  const initialPosts = posts.filter(({ state }) => state === PENDING)
  expect(initialPosts).not.toEqual([])
  startAutoReview(() => [edition, undefined])
  // Lets the first check run, which marks the existing reviews as initial. Records added before it
  // would stay pending too.
  vi.advanceTimersByTime(2000)

  const post = { ...posts[0]!, id: 'post', state: PENDING }
  const question = { ...questions.find(({ reply }) => !reply)!, id: 'question', reviewStatus: 0 }
  posts.unshift(post)
  questions.unshift(question)
  // The new records are first seen at 3 s and due at 63 s. The clock now shows 60 s, and 65 s
  // after the next step.
  vi.advanceTimersByTime(58_000)
  expect(post.state).toBe(PENDING)
  vi.advanceTimersByTime(5000)
  expect(post.state).not.toBe(PENDING)
  expect(question).toMatchObject({ reviewStatus: 1, replyStatus: 0 })

  // Starts a new delay: seen again at 66 s, the post is due at 126 s, between the checks at 115 s
  // and 130 s.
  post.state = PENDING // the author has edited it
  vi.advanceTimersByTime(50_000)
  expect(post.state).toBe(PENDING)
  vi.advanceTimersByTime(15_000)
  expect(post.state).not.toBe(PENDING)
  expect(question.reply).toBeTruthy()
  expect(posts.filter(({ state }) => state === PENDING)).toEqual(initialPosts)
})
