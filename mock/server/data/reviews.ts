import type { Edition } from '../../editions.ts'
import { reviewComment, unreviewedComments } from './comments.ts'
import { communityReviews } from './community/reviews.ts'
import { inquiryReviews } from './inquiry/reviews.ts'
import { practiceReviews } from './practice/reviews.ts'

/** Something written by a user that the staff of the media centre has to approve or to answer. */
export interface Review {
  id: string
  /** Heading under which the review desk lists the item. */
  kind: string
  title: string
  content?: string
  /** Set for questions, which the staff has to answer. */
  needsAnswer?: true
  /** @param message answer to a question, or reason for a rejection, if the app shows one */
  decide(isApproved: boolean, message?: string): void
}

/**
 * Returns the posts, comments, questions and so on that the staff of an edition has to approve or answer. All
 * editions share the reviews of the practice platform.
 */
export const pendingReviews = (edition: Edition): Review[] => [
  ...communityReviews(edition),
  ...inquiryReviews(edition),
  ...unreviewedComments(edition).map((comment) => ({
    id: comment.id,
    kind: '新闻评论',
    title: comment.txt,
    decide: (isApproved: boolean) => reviewComment(comment, isApproved),
  })),
  ...practiceReviews(),
]
