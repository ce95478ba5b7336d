import { formatTime } from 'kit/format'
import type { HttpFailure } from 'kit/http'
import { listOf } from '#api/answer'
import { kindAt, type CommentKind } from './kinds'

const HOUR = 60 * 60_000

/** Comments that may have arrived: the answer was lost. */
const uncertain = new Set<string>()

/** Looks among the reader's own of late; nothing when those can't be had. */
async function isSaved(kind: CommentKind, id: string, content: string) {
  const { listOwn } = kindAt(kind)
  const own = listOwn && (await listOf(listOwn({ pageNum: 1, pageSize: 10 })))
  const since = formatTime(Date.now() - HOUR, 'YYYY-MM-DD HH:mm:ss')
  return own?.some(
    (comment) =>
      comment.linkId === id &&
      comment.content.trim() === content.trim() &&
      comment.createTime! >= since,
  )
}

/**
 * Sends a comment; gives why that failed. One whose answer was lost isn't sent again where the service
 * tells that it has it; elsewhere the reader learns that it may be there.
 */
export async function sendComment(
  kind: CommentKind,
  id: string,
  content: string,
  commentId?: string,
): Promise<HttpFailure | undefined> {
  const key = [kind, id, commentId, content].join(' ')
  const wasSaved = uncertain.has(key) && (await isSaved(kind, id, content))
  const [, error] = wasSaved ? [] : await kindAt(kind).send(id, content, commentId)
  uncertain.delete(key)
  if (!error || error.status !== undefined) return error

  const hasArrived = await isSaved(kind, id, content)
  if (hasArrived) return
  uncertain.add(key)
  return hasArrived === undefined ? { msg: '没有收到回应，评论可能已经发出' } : error
}
