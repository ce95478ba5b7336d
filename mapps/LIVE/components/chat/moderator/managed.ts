import { listOf } from 'kit/api/responses'
import { toPage } from 'kit/lists/usePaging'
import { getAdminCommentList, initTopList } from '#api/moderator'
import { toEntry, type ChatEntry } from '#components/chat/entries'
import { globalData } from '#globalData'

/** Reads all comments, the newest first, those among them that viewers don't see. */
export function readAllComments() {
  /** The oldest one that the server gave: the next page ends before it. */
  let commentId = ''
  return async (page: number, pageSize: number) => {
    const { liveId } = globalData
    const query = { liveId, commentId: page === 1 ? '' : commentId, pageSize }
    const found: ChatEntry[] | undefined = await listOf(getAdminCommentList(query))
    if (!found) return
    const { rows, hasMore } = toPage(found, pageSize)
    const nextCommentId = found[0]?.id
    // With the same start, the server would return the same comments again and again.
    const isNewCursor = !!nextCommentId && nextCommentId !== query.commentId
    commentId = nextCommentId ?? commentId
    return { rows: rows.map(toEntry).reverse(), hasMore: hasMore && isNewCursor }
  }
}

export const readPins = (): Promise<ChatEntry[] | undefined> =>
  listOf(initTopList(globalData.liveId))
