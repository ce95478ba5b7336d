import { getAdminCommentList, initTopList } from '#api/moderator'
import { globalData } from '#globalData'
import type { ChatEntry } from '../entries'

/** Reads all comments, the newest first, those among them that viewers don't see. */
export function readAllComments() {
  /** The oldest one that the server gave: the next page ends before it. */
  let commentId = ''
  return async (page: number, pageSize: number) => {
    const { liveId } = globalData
    const query = { liveId, commentId: page === 1 ? '' : commentId, pageSize }
    const [answer] = await getAdminCommentList(query)
    if (!answer) return
    const rows: ChatEntry[] = [...(answer.list ?? [])].reverse()
    if (rows.length) commentId = rows[rows.length - 1]!.id
    return rows
  }
}

export async function readPins(): Promise<ChatEntry[] | undefined> {
  const [answer] = await initTopList(globalData.liveId)
  return answer?.list
}
