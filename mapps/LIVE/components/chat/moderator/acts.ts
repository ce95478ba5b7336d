import { confirm } from 'kit/confirm'
import {
  acceptComment,
  cancelTop,
  deleteComment,
  estoppelUser,
  rejectComment,
  toTopComment,
} from '#api/moderator'
import type { ChatEntry } from '../entries'
import { act } from './act'

// What moderators do with a comment. Each settles when everybody sees it, or when it failed.

type Act = (item: ChatEntry) => Promise<unknown>

export const accept: Act = ({ msgId }) => act(acceptComment, { msgId }, ['comment', 0, 1])
export const reject: Act = ({ msgId }) => act(rejectComment, { msgId }, ['comment', 0, 1])
export const pin: Act = ({ msgId }) => act(toTopComment, { msgId }, ['comment', 2])

export const mute: Act = ({ userId, userName, userPhone, userHeadImg }) =>
  act(estoppelUser, { userId, userName, userPhone, userHeadImg }, ['estoppel', 0])

export const unpin: Act = ({ msgId }) =>
  confirm('是否取消置顶', { work: () => act(cancelTop, { msgId }, ['comment', 3]) })

export const remove: Act = ({ msgId }) =>
  confirm('是否删除评论', { work: () => act(deleteComment, { msgId }, ['comment', 4]) })
