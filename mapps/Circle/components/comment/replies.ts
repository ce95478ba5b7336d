import { reactive } from 'vue'
import { listOf } from 'kit/api/responses'
import { getChildrenComment, getChildrenCommentReview, type ContentComment } from '#api/comments'

/** The answers to a comment, which then knows how many there are; nothing when they can't be had. */
export async function loadReplies(comment: ContentComment, isReview = false) {
  const rows = await listOf((isReview ? getChildrenCommentReview : getChildrenComment)(comment.id))
  if (rows) comment[isReview ? 'allCommentCount' : 'commentCount'] = rows.length
  return rows && reactive(rows)
}
