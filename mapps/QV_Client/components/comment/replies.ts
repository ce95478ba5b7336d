import { findRow } from 'kit/api/findRow'
import { getFirstCommentList, type CommentItem } from '#api/user'
import { router } from '#router'
import { useUserStore } from '#stores/user'

type Named = Pick<CommentItem, 'id' | 'contentId'>

/**
 * Comments whose replies were opened from a list in this window. The keys start with the user's id, because the
 * comments say whether the user likes them.
 */
const opened = new Map<string, CommentItem>()
const keyOf = ({ id, contentId }: Named) => `${useUserStore().signedUserId}/${contentId}/${id}`

/** Opens all replies to a comment. `isComment` is 1 when readers may reply. */
export function openReplies(comment: CommentItem, isComment: number) {
  opened.set(keyOf(comment), comment)
  router.push('/pages/comment/comment-reply', {
    query: { obj: encodeURIComponent(JSON.stringify(comment)), isComment },
  })
}

/**
 * The comment that a page's address names; null when there is none. Anybody could have written what
 * else the address says of it, so the server is asked, unless a list has just shown the comment.
 */
export async function findComment(named: Named) {
  const { id, contentId } = named
  const shown = opened.get(keyOf(named))
  if (shown) return shown
  const found = await findRow(getFirstCommentList, { id: contentId }, (row) => row.id === id)
  return found && { ...found, contentId }
}
