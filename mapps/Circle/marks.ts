/*
 * Lets the reader join, follow or praise something and take that back. `useMarkOn` picks the
 * requests of a kind from `KINDS` and hands `useOptimisticToggle` callbacks that read the mark
 * from `circleStore`, send the request and write the mark back through `keep`. `usePraise` builds
 * on it for records that carry their own count. The lists in `circleStore` are shared, so buttons
 * for the same id read the same mark.
 */
import { watch } from 'vue'
import { recordOf, type ApiResponse } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import { useOptimisticToggle, type ToggleOptions } from 'kit/submission/useOptimisticToggle'
import { emitAppEvent } from 'kit/utils/appEvents'
import { exitPlate, joinPlate } from '#api/circles'
import { addPraiseComment, delPraiseComment, type CommentType } from '#api/comments'
import { attentionUser, cancelAttentionUser } from '#api/people'
import { addPraise, delPraise, getContentDetail, type Praise } from '#api/posts'
import { attentionTopic, cancelAttentionTopic } from '#api/topics'
import {
  circleStore,
  completeMarks,
  findMark,
  praisedElsewhere,
  setMark,
  type Marks,
} from '#circleStore'
import { addClientIntegral, reportEvent } from '#phone'

interface Kind {
  list: keyof Marks
  add: (id: string, type: CommentType) => Promise<ResultPair<ApiResponse>>
  remove: (id: string, type: CommentType) => Promise<ResultPair<ApiResponse>>
  /** Asked before it is taken back. */
  question?: string
  /** Runs when the server has added one. */
  added?: () => void
}

/**
 * `satisfies` checks each entry against `Kind` but keeps the literal keys, from which `MarkKind`
 * gets its names.
 */
const KINDS = {
  circle: {
    list: 'myJoinCircleList',
    add: joinPlate,
    remove: exitPlate,
    question: '请确认是否退出兴趣圈？',
  },
  person: {
    list: 'userFollowUserList',
    add: attentionUser,
    remove: cancelAttentionUser,
    question: '请确认是否取消关注该用户？',
    added: () => reportEvent('follow_user'),
  },
  topic: { list: 'userFollowTopicList', add: attentionTopic, remove: cancelAttentionTopic },
  post: {
    list: 'userPraiseContentList',
    add: addPraise,
    remove: delPraise,
    added: () => addClientIntegral('citypraise'),
  },
  comment: {
    list: 'userPraiseCommentList',
    add: (commentId, type) => addPraiseComment({ commentId, type }),
    remove: (commentId, type) => delPraiseComment({ commentId, type }),
  },
} satisfies Record<string, Kind>

type MarkKind = keyof typeof KINDS

/** What buttons say before and after. */
export const WORDS = {
  circle: { off: '加入', on: '已加入' },
  person: { off: '关注', on: '已关注' },
  topic: { off: '关注', on: '已关注' },
}

/** Keeps what the server has done. */
function keep(kind: MarkKind, id: string, does: boolean) {
  const { list } = KINDS[kind]
  // When the list already agrees nothing is written, so `updateMyCircle` goes out only for a real
  // change.
  if (circleStore[list].includes(id) === does) return
  setMark(list, id, does)
  if (kind === 'circle') emitAppEvent('updateMyCircle')
}

interface Options extends Pick<ToggleOptions<ApiResponse>, 'count' | 'updateRecord'> {
  /** Of a comment: what it stands below. */
  type?: CommentType
}

/** What the reader joins, follows or praises with one tap and leaves with another. */
export function useMarkOn(
  kind: MarkKind,
  id: () => string,
  { type = 1, count, updateRecord }: Options = {},
) {
  completeMarks()
  // Typed as the wide `Kind` because some entries have no `question` or `added`, which couldn't be
  // destructured from the narrow union.
  const { list, add, remove, added, question }: Kind = KINDS[kind]
  return useOptimisticToggle<ApiResponse>({
    count,
    confirmOffMessage: question,
    // The kind is part of the key, so a post and a comment with the same id stay apart.
    key: () => `${kind} ${id()}`,
    isOn: () => circleStore[list].includes(id()),
    async save(does) {
      const result = await (does ? add : remove)(id(), type)
      // The first of the pair is missing after a failure, so points and statistics count only what
      // the server took.
      if (does && result[0]) added?.()
      return result
    },
    fetchState: () => findMark(list, id()),
    updateRecord(does, ...told) {
      updateRecord?.(does, ...told)
      keep(kind, id(), does)
    },
  })
}

/** The same for praise of a post or a comment, whose record keeps the count. */
export function usePraise(
  kind: 'post' | 'comment',
  record: () => { id: string; praiseCount?: number },
  type?: CommentType,
) {
  if (kind === 'post') {
    watch(praisedElsewhere, async (posts) => {
      // Held before the request: the count then lands on this post even if `record()` returns
      // another one by the time the answer is there.
      const post = record()
      if (!posts.includes(post.id)) return
      const found = await recordOf(getContentDetail(post.id))
      if (found) post.praiseCount = found.praiseCount
    })
  }
  return useMarkOn(kind, () => record().id, {
    type,
    count: () => record().praiseCount,
    updateRecord(_does, count, told) {
      // A count from the server wins, even 0, because `??` skips only null and undefined; without
      // one the toggle's own `count` is kept.
      record().praiseCount = (told as Partial<Praise> | undefined)?.obj?.praiseCount ?? count
    },
  })
}
