import { sendEvent } from '../pages'
import { getEdition, saveItem, state } from '../state'
import type { HostMethods } from './index'

interface Comment {
  id: string
  contentId: string
}

const STORAGE_KEY = 'comments'
const getPendingComments = () => (state.storage[STORAGE_KEY] as Comment[]) ?? []

const postToServer = (path: string, fields = {}) =>
  fetch(`${getEdition().serverUrl}/native/${path}`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(fields),
  })

/**
 * Posts a comment, as users do on the host app's own page for an article. Informs the open pages with an
 * event. Other users don't see the comment until it is approved. Throws for guests.
 */
export async function postComment(contentId: string, txt: string, replyId?: string) {
  if (!state.userId) throw new Error('请先登录')
  const response = await postToServer('comment', { userId: state.userId, contentId, txt, replyId })
  const comment: Comment = await response.json()
  saveItem(STORAGE_KEY, [comment, ...getPendingComments()])
  sendEvent('newsCommentPostSuccess', { comment })
  return comment
}

/**
 * Approves all comments on the server. The host app still lists them as pending until a page removes them
 * with `removePendingComment`.
 */
export async function publishComments() {
  await postToServer('publish')
}

/** Methods for the comments that users wrote in the host app and that are still under review. */
export default {
  getPendingReviewComments: ({ contentID }: { contentID: string }) =>
    getPendingComments().filter(({ contentId }) => contentId === contentID),
  removePendingComment({ contentID, commentIDs }: { contentID: string; commentIDs: string }) {
    const publishedIds = commentIDs.split(',')
    const pendingComments = getPendingComments().filter(({ contentId }) => contentId === contentID)
    const unknownId = publishedIds.find(
      (id) => !pendingComments.some((comment) => comment.id === id),
    )
    if (unknownId !== undefined) throw new Error(`没有待审核的评论 ${unknownId}`)
    saveItem(
      STORAGE_KEY,
      getPendingComments().filter(({ id }) => !publishedIds.includes(id)),
    )
  },
} satisfies HostMethods
