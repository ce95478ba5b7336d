import type { HttpError } from 'kit/http'
import { unknownOutcomeMessage } from 'kit/http/errorMessages'
import { deliver, hasRecentRow } from 'kit/submission/deliver'
import { user } from 'kit/user'
import type { InteractComment } from '#api/comments'
import { kindAt, type CommentKind } from './kinds'

/** Sends a comment; gives why that failed. Only one service can tell whether it has a comment already. */
export async function sendComment(
  kind: CommentKind,
  id: string,
  content: string,
  commentId?: string,
): Promise<HttpError | undefined> {
  const { send, listOwn } = kindAt(kind)
  const isIt = (own: InteractComment) => own.linkId === id && own.content.trim() === content.trim()

  const [, error] = (await deliver([user.value.id, kind, id, commentId, content].join(' '), {
    send: () => send(id, content, commentId),
    wasReceived:
      listOwn && ((since) => hasRecentRow(listOwn({ pageNum: 1, pageSize: 10 }), isIt, since)),
  }))!
  return error && !listOwn ? { msg: error.msg || unknownOutcomeMessage(error) } : error
}
