/*
 * Gathers everything in an edition that still needs a moderator's decision into one list, where
 * each entry carries a `decide` callback bound to its record. The filters run when the list is
 * built, and `decide` changes the record itself, so entries already handed out don't update and a
 * new call is needed to see the effect. An approved question without a reply then returns in the
 * second group of questions.
 */
import type { Edition } from '../../../editions.ts'
import type { Review } from '../reviews.ts'
import { adviceOf } from './advice.ts'
import { APPROVED, commentsOf, PENDING, REJECTED } from './comments.ts'
import * as posts from './posts.ts'
import * as questions from './questions.ts'
import * as vandemir from './vandemir.ts'

/**
 * Serves advice and comments only. Posts number their states differently: pending is 1 there, but
 * 0 for questions.
 */
const reviewStatusOf = (isApproved: boolean) => (isApproved ? APPROVED : REJECTED)

interface ReviewableQuestion {
  id: string
  title: string
  content: string
  reviewStatus: number
  /**
   * Only 0 counts as waiting for a reply: a sample question with `replyStatus` 3 is left out, one
   * with 0 is listed.
   */
  replyStatus: number
}

/** Returns the questions that wait for a review, then the approved ones that wait for a reply. */
const questionReviews = <Question extends ReviewableQuestion>(
  allQuestions: Question[],
  setReviewResult: (question: Question, isApproved: boolean) => void,
  addReply: (question: Question, text?: string) => void,
): Review[] => [
  ...allQuestions
    .filter(({ reviewStatus }) => reviewStatus === PENDING)
    .map((question) => ({
      id: question.id,
      kind: '问题',
      title: question.title,
      content: question.content,
      decide: (isApproved: boolean) => setReviewResult(question, isApproved),
    })),
  ...allQuestions
    .filter(({ reviewStatus, replyStatus }) => reviewStatus === APPROVED && !replyStatus)
    .map((question) => ({
      id: question.id,
      kind: '等待答复',
      title: question.title,
      content: question.content,
      needsAnswer: true as const,
      // The decision is ignored, so each call adds a reply. With missing or empty text, `addReply`
      // falls back to the standard reply.
      decide: (_: boolean, text?: string) => addReply(question, text),
    })),
]

/**
 * Returns the questions, advice, posts and comments that wait for a review, and the questions that wait for a
 * reply. The edition `vandemir` has a separate API for questions.
 */
export const inquiryReviews = (edition: Edition): Review[] => [
  ...(edition.subdomain === 'vandemir'
    ? questionReviews(vandemir.questionsOf(edition), vandemir.setReviewResult, vandemir.addReply)
    : questionReviews(
        questions.questionsOf(edition),
        questions.setReviewResult,
        questions.addReply,
      )),
  ...adviceOf(edition)
    .filter(({ reviewStatus }) => reviewStatus === PENDING)
    .map((advice) => ({
      id: advice.id,
      kind: '建言',
      title: advice.title,
      content: advice.content,
      decide(isApproved: boolean, reason = '') {
        advice.reviewStatus = reviewStatusOf(isApproved)
        // Approval clears the reason, so none remains beside an approved status.
        advice.rejectReason = isApproved ? '' : reason
      },
    })),
  ...posts
    .postsOf(edition)
    .filter(({ state }) => state === posts.PENDING)
    .map((post) => ({
      id: post.id,
      kind: '问政帖子',
      title: post.title,
      content: post.content,
      decide(isApproved: boolean, reason = '') {
        post.state = isApproved ? posts.APPROVED : posts.REJECTED
        post.reason = isApproved ? '' : reason
      },
    })),
  ...commentsOf(edition)
    .filter(({ status }) => status === PENDING)
    .map((comment) => ({
      id: comment.id,
      kind: '问政评论',
      title: comment.content,
      decide(isApproved: boolean) {
        comment.status = reviewStatusOf(isApproved)
      },
    })),
]
