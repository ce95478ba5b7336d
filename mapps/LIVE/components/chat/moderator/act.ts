import { inTime } from 'kit/host'
import type { ResultPair } from 'kit/http'
import { isAccepted } from '#components/reports/submit'
import { globalData } from '#globalData'
import { listenFor } from '#messages'

/** A message of the room's channel that tells what became of a comment, or of its writer. */
type Sign = [msgType: string, ...operates: number[]]

/**
 * Has the server do something, and waits until the room's channel tells of it, which is when everybody
 * sees it. Tells whether the server did it.
 */
export async function act<Query extends { msgId: string } | { userId?: string }>(
  ask: (query: Query & { liveId: string }) => Promise<ResultPair<unknown>>,
  query: Query,
  [kind, ...operates]: Sign,
) {
  const { isTold, stop } = listenFor(({ msgType, operate, data }) => {
    const { msgId, receiveUserId: userId } = Object(data)
    const isSame = 'msgId' in query ? msgId === query.msgId : userId === query.userId
    return msgType === kind && operates.includes(operate) && isSame
  })
  const isDone = await isAccepted(ask({ ...query, liveId: globalData.liveId }), isTold)
  if (isDone) await inTime(isTold)
  stop()
  return isDone
}
