/*
 * Ties each thing a moderator can do to a server request and to the channel message that answers
 * it. The exported functions go through `judge`, which gives `act` the request and a test for that
 * message. `unpin` and `remove` hand the same call to `confirm` as `onConfirm`, while the others
 * start at once.
 */
import type { ResultPair } from 'kit/http'
import { confirm } from 'kit/overlays/confirm'
import {
  acceptComment,
  cancelEstoppelUser,
  cancelTop,
  deleteComment,
  estoppelUser,
  rejectComment,
  toTopComment,
} from '#api/moderator'
import { DELETED, HIDDEN, PINNED, UNPINNED } from '#channel/messages'
import { act } from '#channel/tellRoom'
import type { ChatEntry } from '#components/chat/entries'
import { globalData } from '#globalData'

// What moderators do with a comment, or with its writer. Where its button stays, it settles only when
// everybody sees it, or when it failed.

/** A message of the room's channel that tells what became of either. */
type Sign = [msgType: string, ...operates: number[]]

const judge = <Query extends { msgId: string } | { userId?: string }>(
  ask: (query: Query & { liveId: string }) => Promise<ResultPair<unknown>>,
  query: Query,
  [kind, ...operates]: Sign,
  awaitsWord = true,
) =>
  act({
    send: () => ask({ ...query, liveId: globalData.liveId }),
    isIt({ msgType, operate, data }) {
      // `Object(data)` keeps the destructuring from throwing when a message carries no data.
      // Messages call the person `receiveUserId`, queries call them `userId`.
      const { msgId, receiveUserId: userId } = Object(data)
      const isSame = 'msgId' in query ? msgId === query.msgId : userId === query.userId
      return msgType === kind && operates.includes(operate) && isSame
    },
    awaitsWord,
  })

type Act = (item: ChatEntry) => Promise<unknown>

/**
 * Either operate, 0 or HIDDEN, is a match as long as the msgId agrees, here and in `reject`.
 */
export const accept: Act = ({ msgId }) => judge(acceptComment, { msgId }, ['comment', 0, HIDDEN])
export const reject: Act = ({ msgId }) => judge(rejectComment, { msgId }, ['comment', 0, HIDDEN])
export const pin: Act = ({ msgId }) => judge(toTopComment, { msgId }, ['comment', PINNED])

export const unpin: Act = ({ msgId }) =>
  confirm('是否取消置顶', { onConfirm: () => judge(cancelTop, { msgId }, ['comment', UNPINNED]) })

export const remove: Act = ({ msgId }) =>
  confirm('是否删除评论', {
    onConfirm: () => judge(deleteComment, { msgId }, ['comment', DELETED]),
  })

type Writer = Pick<ChatEntry, 'userId' | 'userName' | 'userPhone' | 'userHeadImg'>

/**
 * A whole ChatEntry fits `Writer`, so the four fields are picked out to keep its other ones from
 * the request.
 */
export const mute = ({ userId, userName, userPhone, userHeadImg }: Writer) =>
  judge(estoppelUser, { userId, userName, userPhone, userHeadImg }, ['estoppel', 0])

export const unmute = (writer: Writer) => judge(cancelEstoppelUser, writer, ['estoppel', 1], false)
