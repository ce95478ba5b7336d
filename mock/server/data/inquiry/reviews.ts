import type { Edition } from '../../../editions.ts'
import type { Review } from '../reviews.ts'
import { adviceOf } from './advice.ts'
import { APPROVED, commentsOf, PENDING, REJECTED } from './comments.ts'
import * as posts from './posts.ts'
import * as questions from './questions.ts'
import * as vandemir from './vandemir.ts'

const codeOf = (passes: boolean) => (passes ? APPROVED : REJECTED)

interface Asked {
  id: string
  title: string
  content: string
  reviewStatus: number
  replyStatus: number
}

/** Whoever has asked a department waits first for the review, then for the answer. */
const questionReviews = <Question extends Asked>(
  asked: Question[],
  judge: (question: Question, passes: boolean) => void,
  answer: (question: Question, words?: string) => void,
): Review[] => [
  ...asked
    .filter(({ reviewStatus }) => reviewStatus === PENDING)
    .map((question) => ({
      id: question.id,
      kind: '问题',
      title: question.title,
      content: question.content,
      decide: (passes: boolean) => judge(question, passes),
    })),
  ...asked
    .filter(({ reviewStatus, replyStatus }) => reviewStatus === APPROVED && !replyStatus)
    .map((question) => ({
      id: question.id,
      kind: '等待答复',
      title: question.title,
      content: question.content,
      isAnswered: true as const,
      decide: (_: boolean, words?: string) => answer(question, words),
    })),
]

/** What waits in the inquiry. One edition has a service of its own for the questions. */
export const inquiryReviews = (site: Edition): Review[] => [
  ...(site.host === 'vandemir'
    ? questionReviews(vandemir.questionsOf(site), vandemir.judge, vandemir.answer)
    : questionReviews(questions.questionsOf(site), questions.judge, questions.answer)),
  ...adviceOf(site)
    .filter(({ reviewStatus }) => reviewStatus === PENDING)
    .map((advice) => ({
      id: advice.id,
      kind: '建言',
      title: advice.title,
      content: advice.content,
      decide(passes: boolean, reason = '') {
        advice.reviewStatus = codeOf(passes)
        advice.rejectReason = passes ? '' : reason
      },
    })),
  ...posts
    .postsOf(site)
    .filter(({ state }) => state === posts.PENDING)
    .map((post) => ({
      id: post.id,
      kind: '问政帖子',
      title: post.title,
      content: post.content,
      decide(passes: boolean, reason = '') {
        post.state = passes ? posts.APPROVED : posts.REJECTED
        post.reason = passes ? '' : reason
      },
    })),
  ...commentsOf(site)
    .filter(({ status }) => status === PENDING)
    .map((comment) => ({
      id: comment.id,
      kind: '问政评论',
      title: comment.content,
      decide(passes: boolean) {
        comment.status = codeOf(passes)
      },
    })),
]
