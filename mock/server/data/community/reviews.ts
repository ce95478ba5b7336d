import type { Edition } from '../../../editions.ts'
import { minutesAgo } from '../common.ts'
import type { Review } from '../reviews.ts'
import { commentsOf } from './comments.ts'
import { APPROVED, PENDING, postsOf, REJECTED } from './posts.ts'

interface Reviewed {
  state: number
  reason: string
}

const isWaiting = ({ state }: Reviewed) => state === PENDING

function judge(thing: Reviewed, passes: boolean, reason = '') {
  thing.state = passes ? APPROVED : REJECTED
  thing.reason = passes ? '' : reason
}

/** What waits in the community. */
export const communityReviews = (site: Edition): Review[] => [
  ...postsOf(site)
    .filter(isWaiting)
    .map((post) => ({
      id: post.id,
      kind: '帖子',
      title: post.title,
      content: post.content,
      decide(passes: boolean, reason?: string) {
        judge(post, passes, reason)
        if (passes) post.publishTime = minutesAgo(0)
      },
    })),
  ...commentsOf(site)
    .filter(isWaiting)
    .map((comment) => ({
      id: comment.id,
      kind: '社区评论',
      title: comment.content,
      decide: (passes: boolean, reason?: string) => judge(comment, passes, reason),
    })),
]
