import { computed, reactive } from 'vue'
import { emit } from 'kit/events'
import type { ResultPair } from 'kit/http'
import { requireUser, user } from 'kit/user'
import type { Answer } from '#api/answer'
import { exitPlate, joinPlate } from '#api/circles'
import { addPraiseComment, delPraiseComment, type CommentType } from '#api/comments'
import { attentionUser, cancelAttentionUser } from '#api/people'
import { addPraise, delPraise } from '#api/posts'
import { attentionTopic, cancelAttentionTopic } from '#api/topics'
import { circleStore, completeMarks, loadMarks, setMark, type Marks } from '#circleStore'
import { tellFailure } from 'kit/failures'
import { addClientIntegral, reportEvent } from '#phone'

interface Kind {
  list: keyof Marks
  add: (id: string, type: CommentType) => Promise<ResultPair<Answer>>
  remove: (id: string, type: CommentType) => Promise<ResultPair<Answer>>
  /** Asked before it is taken back. */
  question?: string
  changed?: (does: boolean) => void
}

const KINDS = {
  circle: {
    list: 'myJoinCircleList',
    add: joinPlate,
    remove: exitPlate,
    question: '请确认是否退出兴趣圈？',
    changed: () => emit('updateMyCircle'),
  },
  person: {
    list: 'userFollowUserList',
    add: attentionUser,
    remove: cancelAttentionUser,
    question: '请确认是否取消关注该用户？',
    changed: (does) => does && reportEvent('follow_user'),
  },
  topic: { list: 'userFollowTopicList', add: attentionTopic, remove: cancelAttentionTopic },
  post: {
    list: 'userPraiseContentList',
    add: addPraise,
    remove: delPraise,
    changed: (does) => does && addClientIntegral('citypraise'),
  },
  comment: {
    list: 'userPraiseCommentList',
    add: (commentId, type) => addPraiseComment({ commentId, type }),
    remove: (commentId, type) => delPraiseComment({ commentId, type }),
  },
} satisfies Record<string, Kind>

export type MarkKind = keyof typeof KINDS

export const isMarked = (kind: MarkKind, id: string) => circleStore[KINDS[kind].list].includes(id)

/** Asks before something is taken back. First screens don't need the code for it. */
async function isSure(question?: string) {
  if (!question) return true
  const dialogs = await import('kit/confirm').catch(() => undefined)
  if (!dialogs) tellFailure({})
  return dialogs?.confirm(question)
}

/** What is on its way to the server, as kind and id. */
const sending = reactive(new Set<string>())

interface Options<Told> {
  /** Runs when the server has done it, with what it tells. */
  changed?: (does: boolean, told?: Told) => void
  /** Of a comment: what it stands below. */
  type?: CommentType
}

/** One thing that the reader joins, follows or praises with a tap, and leaves with another. */
export function useMark<Told = unknown>(
  kind: MarkKind,
  id: () => string,
  { changed, type = 1 }: Options<Told> = {},
) {
  completeMarks()
  const { list, add, remove, ...rules }: Kind = KINDS[kind]
  const marked = computed(() => isMarked(kind, id()))
  const busy = computed(() => sending.has(`${kind} ${id()}`))

  /** Does what the button said, also when the reader had to log in first and had done it before. */
  async function toggle() {
    const thing = id()
    const key = `${kind} ${thing}`
    const does = !marked.value
    if (sending.has(key)) return
    const reader = await requireUser()
    if (!reader || sending.has(key)) return
    if (!does && !(await isSure(rules.question))) return

    sending.add(key)
    const [answer, error] = await (does ? add : remove)(thing, type)
    sending.delete(key)
    if (reader.id !== user.value.id) return
    if (error) {
      tellFailure(error)
      return error.status === undefined && loadMarks() // it may have been done all the same
    }
    setMark(list, thing, does)
    rules.changed?.(does)
    changed?.(does, answer.obj as Told)
  }

  return { marked, busy, toggle }
}
