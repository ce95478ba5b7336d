import type { Edition } from '../../editions.ts'
import { judge, waitingComments } from './comments.ts'
import { communityReviews } from './community/reviews.ts'
import { inquiryReviews } from './inquiry/reviews.ts'
import { practiceReviews } from './practice/reviews.ts'

/** Something that people wrote and that somebody of the media centre decides on. */
export interface Review {
  id: string
  /** In the words of the desk. */
  kind: string
  title: string
  content?: string
  /** Set where people wait for an answer: then the words of the decision are that answer. */
  isAnswered?: true
  /** @param words why not, where the app shows that */
  decide(passes: boolean, words?: string): void
}

/** All that waits in an edition, the latest first within each kind. The practice belongs to all. */
export const reviewsOf = (site: Edition): Review[] => [
  ...communityReviews(site),
  ...inquiryReviews(site),
  ...waitingComments(site).map((comment) => ({
    id: comment.id,
    kind: '新闻评论',
    title: comment.txt,
    decide: (passes: boolean) => judge(comment, passes),
  })),
  ...practiceReviews(),
]
