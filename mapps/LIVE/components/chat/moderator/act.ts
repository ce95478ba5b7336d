import { effectScope } from 'vue'
import { inTime } from 'kit/host'
import type { ResultPair } from 'kit/http'
import { isAccepted } from '#components/reports/submit'
import { globalData } from '#globalData'
import { onChatMessage } from '#messages'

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
  const scope = effectScope(true)
  const isTold = new Promise<void>((told) =>
    scope.run(() =>
      onChatMessage(({ msgType, operate, data }) => {
        const { msgId, receiveUserId: userId } = data as { msgId?: string; receiveUserId?: string }
        const isSame = 'msgId' in query ? msgId === query.msgId : userId === query.userId
        if (msgType === kind && operates.includes(operate) && isSame) told()
      }),
    ),
  )
  const isDone = await isAccepted(ask({ ...query, liveId: globalData.liveId }))
  if (isDone) await inTime(isTold)
  scope.stop()
  return isDone
}
