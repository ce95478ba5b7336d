import type { HttpError } from 'kit/http'
import { unknownOutcomeMessage } from 'kit/http/errorMessages'
import { checkList, deliver } from 'kit/submission/deliver'
import { user } from 'kit/user'
import type { InteractComment } from '#api/comments'
import { kindAt, type CommentKind } from './kinds'

/**
 * Sends a comment, or a reply to the comment `commentId`. Returns the error if that fails. Only the API for
 * advice lists the user's comments, so only there the app can find out whether a comment without a response has
 * arrived.
 */
export async function sendComment(
  kind: CommentKind,
  id: string,
  content: string,
  commentId?: string,
): Promise<HttpError | undefined> {
  const { send, listOwn } = kindAt(kind)
  const isSame = (comment: InteractComment) =>
    String(comment.linkId) === id && // some servers send ids as numbers
    comment.content?.trim() === content.trim()

  const [, error] = (await deliver([user.value.id, kind, id, commentId, content].join(' '), {
    send: () => send(id, content, commentId),
    listCheck: listOwn && checkList(() => listOwn({ pageNum: 1, pageSize: 10 }), isSame),
  }))!
  return error && !listOwn ? { msg: error.msg || unknownOutcomeMessage(error) } : error
}
