/*
 * Gathers pending posts, followed by pending comments, into one review list. Each entry's `decide`
 * closes over the post or comment from which it was made and writes the result into that same
 * object, so it no longer passes `isPending`.
 */
import type { Edition } from '../../../editions.ts'
import { minutesAgo } from '../common.ts'
import type { Review } from '../reviews.ts'
import { commentsOf } from './comments.ts'
import { APPROVED, PENDING, postsOf, REJECTED } from './posts.ts'

interface Reviewable {
  state: number
  reason: string
}

const isPending = ({ state }: Reviewable) => state === PENDING

function setReviewResult(item: Reviewable, isApproved: boolean, reason = '') {
  item.state = isApproved ? APPROVED : REJECTED
  // An approval drops any reason passed with it, and a rejection without one stores an empty
  // string.
  item.reason = isApproved ? '' : reason
}

/** Returns the posts and comments of the community that wait for a review. */
export const communityReviews = (edition: Edition): Review[] => [
  ...postsOf(edition)
    .filter(isPending)
    .map((post) => ({
      id: post.id,
      kind: '帖子',
      title: post.title,
      content: post.content,
      decide(isApproved: boolean, reason?: string) {
        setReviewResult(post, isApproved, reason)
        // Set at the moment of the decision; a rejected post keeps its publish time.
        if (isApproved) post.publishTime = minutesAgo(0)
      },
    })),
  ...commentsOf(edition)
    .filter(isPending)
    .map((comment) => ({
      id: comment.id,
      kind: '社区评论',
      title: comment.content,
      decide: (isApproved: boolean, reason?: string) =>
        setReviewResult(comment, isApproved, reason),
    })),
]
