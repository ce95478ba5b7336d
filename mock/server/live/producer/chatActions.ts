import { minutesAgo } from '../../data/common.ts'
import { createComment, MINUTE, viewerAt, type Comment, type Room, type RoomUser } from '../room.ts'
import { assistantOf, commentTextAt } from '../sampleContent.ts'
import { toFlag, type RoomControl } from './roomControl.ts'

/** Timers that add sample comments to the rooms, see `setCommentRate`. */
const commentTimers = new Map<Room, NodeJS.Timeout>()

/** Actions for the chat. */
export function createChatActions({ room, send, nextNumber, nextId }: RoomControl) {
  const { detail, config } = room
  const findComment = (msgId: string) => room.comments.find((comment) => comment.msgId === msgId)

  function removeFromPinned(msgId?: string) {
    room.pinnedComments = room.pinnedComments.filter((comment) => comment.msgId !== msgId)
  }

  /** Creates a comment without adding it to the chat. By default, its author is a sample viewer. */
  const prepareComment = (fields: Partial<Comment>) =>
    createComment({ msgId: nextId(), ...viewerAt(nextNumber() * 5), ...fields })

  function addComment(comment: string | Partial<Comment> = commentTextAt(nextNumber())) {
    const newComment = prepareComment(typeof comment === 'string' ? { content: comment } : comment)
    room.comments.push(newComment)
    send('comment', 0, newComment, newComment.status === 2 ? undefined : 'moderators')
    return newComment
  }

  /** Publishes or hides a comment after its review. */
  function reviewComment(msgId: string, status: Comment['status']) {
    const comment = findComment(msgId)
    if (!comment) return
    comment.status = status
    comment.examineTime = minutesAgo(0)
    send('comment', status === 2 ? 0 : 1, comment)
    if (status !== 2) removeFromPinned(msgId)
  }

  return {
    /**
     * Adds a comment to the chat and returns it. Pass HTML or any fields of the comment. By default, a
     * sample viewer writes a sample text. Only moderators receive a comment that waits for review.
     */
    addComment,
    prepareComment,
    /** Adds a comment by the editors. */
    addAssistantComment: (content: string) =>
      addComment({ content, type: 2, ...assistantOf(room) }),
    approveComment: (msgId: string) => reviewComment(msgId, 2),
    rejectComment: (msgId: string) => reviewComment(msgId, 3),
    deleteComment(msgId: string) {
      const comment = findComment(msgId)
      if (comment) comment.delFlag = 0
      removeFromPinned(msgId)
      send('comment', 4, comment ?? { msgId })
    },
    /** Pins a comment, by default the newest one. */
    pinComment(msgId = room.comments.at(-1)!.msgId) {
      const comment = findComment(msgId)
      if (!comment) return
      removeFromPinned(msgId)
      room.pinnedComments = [comment, ...room.pinnedComments]
      send('comment', 2, comment)
    },
    /** Unpins a comment, by default the one that was pinned last. */
    unpinComment(msgId = room.pinnedComments[0]?.msgId) {
      removeFromPinned(msgId)
      send('comment', 3, { msgId })
    },
    muteUser(user: RoomUser) {
      room.mutedUsers.set(user.userId, user)
      send('estoppel', 0, { receiveUserId: user.userId, receiveUserName: user.userName })
    },
    unmuteUser(userId: string) {
      room.mutedUsers.delete(userId)
      send('estoppel', 1, { receiveUserId: userId })
    },
    setAllMuted(isMuted = true) {
      config.mutedState = toFlag(isMuted)
      const content = isMuted ? '主播开启了全员禁言' : '主播关闭了全员禁言'
      send('estoppel', isMuted ? 2 : 3, { content, createTime: minutesAgo(0) })
    },
    /** Sets the notice above the chat. An empty text hides the notice. */
    setBulletin(bulletin = '') {
      const showBulletin = toFlag(bulletin !== '')
      Object.assign(detail, { bulletin, showBulletin })
      config.showBulletin = showBulletin
      const createTime = minutesAgo(0)
      send('announcement', 0, { showBulletin, bulletin, createTime, content: bulletin })
    },
    /** Starts adding sample comments automatically. A rate of 0 stops this. */
    setCommentRate(commentsPerMinute = 20) {
      clearInterval(commentTimers.get(room))
      if (!commentsPerMinute) return
      commentTimers.set(room, setInterval(addComment, MINUTE / commentsPerMinute).unref())
    },
  }
}
