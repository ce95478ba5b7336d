import { listOf } from 'kit/api/responses'
import { getAdminCommentList, initTopList } from '#api/moderator'
import type { ChatEntry } from '#components/chat/entries'
import { globalData } from '#globalData'

/** Reads all comments, the newest first, those among them that viewers don't see. */
export function readAllComments() {
  /** The oldest one that the server gave: the next page ends before it. */
  let commentId = ''
  return async (page: number, pageSize: number) => {
    const { liveId } = globalData
    const query = { liveId, commentId: page === 1 ? '' : commentId, pageSize }
    const found: ChatEntry[] | undefined = await listOf(getAdminCommentList(query))
    if (found?.length) commentId = found[0]!.id
    return found?.reverse()
  }
}

export const readPins = (): Promise<ChatEntry[] | undefined> =>
  listOf(initTopList(globalData.liveId))
