import { minutesAgo } from '../../data/common.ts'
import { MINUTE, toComment, viewer, type Comment, type Person, type Room } from '../room.ts'
import { host, nextLine } from '../talk.ts'
import { on, type Control } from './control.ts'

const talks = new Map<Room, NodeJS.Timeout>()

/** What is said beside the picture. */
export function runChat({ room, send, next, nextId }: Control) {
  const { detail, config } = room
  const find = (msgId: string) => room.comments.find((comment) => comment.msgId === msgId)

  /** A comment that nobody has heard yet. */
  const prepare = (given: Partial<Comment>) =>
    toComment({ msgId: nextId(), ...viewer(next() * 5), ...given })

  function comment(given: string | Partial<Comment> = nextLine(next())) {
    const added = prepare(typeof given === 'string' ? { content: given } : given)
    room.comments.push(added)
    send('comment', 0, added, added.status === 2 ? undefined : 'managers')
    return added
  }

  /** Changes what moderators think of a comment: viewers see it come or go. */
  function judge(msgId: string, status: Comment['status']) {
    const judged = find(msgId)
    if (!judged) return
    judged.status = status
    judged.examineTime = minutesAgo(0)
    send('comment', status === 2 ? 0 : 1, judged)
    if (status !== 2) room.pinned = room.pinned.filter((one) => one !== judged)
  }

  return {
    /** Somebody says something: markup, or any fields of a comment. Gives it back. */
    comment,
    prepare,
    /** The editors say something. */
    answer: (content: string) => comment({ content, type: 2, ...host(room) }),
    approve: (msgId: string) => judge(msgId, 2),
    reject: (msgId: string) => judge(msgId, 3),
    remove(msgId: string) {
      const removed = find(msgId)
      if (removed) removed.delFlag = 0
      room.pinned = room.pinned.filter((one) => one.msgId !== msgId)
      send('comment', 4, removed ?? { msgId })
    },
    pin(msgId = room.comments.at(-1)!.msgId) {
      const pinned = find(msgId)
      if (!pinned) return
      room.pinned = [pinned, ...room.pinned.filter((one) => one !== pinned)]
      send('comment', 2, pinned)
    },
    unpin(msgId = room.pinned[0]?.msgId) {
      room.pinned = room.pinned.filter((one) => one.msgId !== msgId)
      send('comment', 3, { msgId })
    },
    mute(who: Person) {
      room.muted.set(who.userId, who)
      send('estoppel', 0, { receiveUserId: who.userId, receiveUserName: who.userName })
    },
    unmute(userId: string) {
      room.muted.delete(userId)
      send('estoppel', 1, { receiveUserId: userId })
    },
    muteAll(isMuted = true) {
      config.mutedState = on(isMuted)
      const content = isMuted ? '主播开启了全员禁言' : '主播关闭了全员禁言'
      send('estoppel', isMuted ? 2 : 3, { content, createTime: minutesAgo(0) })
    },
    /** The notice above the chat; without a text it goes. */
    announce(bulletin = '') {
      const showBulletin = on(bulletin !== '')
      Object.assign(detail, { bulletin, showBulletin })
      config.showBulletin = showBulletin
      const createTime = minutesAgo(0)
      send('announcement', 0, { showBulletin, bulletin, createTime, content: bulletin })
    },
    /** People go on talking, so many times a minute; 0 ends it. */
    talk(perMinute = 20) {
      clearInterval(talks.get(room))
      if (perMinute) talks.set(room, setInterval(comment, MINUTE / perMinute).unref())
    },
  }
}
