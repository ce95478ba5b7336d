import type { CommentItem } from '#api/user'

const timeOf = ({ createTime }: CommentItem) =>
  new Date(String(createTime).replace(/-/g, '/')).getTime()

const newestFirst = (comments: CommentItem[]) => comments.sort((a, b) => timeOf(b) - timeOf(a))

/** Whether a comment stands among others or the replies to them. */
const holds = (comments: CommentItem[], id: string): boolean =>
  comments.some((comment) => comment.id === id || holds(comment.list ?? [], id))

interface Merge {
  /** A page of comments as the server gave it. */
  page: CommentItem[]
  /** The comments before this page. */
  shown: CommentItem[]
  isLast: boolean
  /** The reader's comments that the host keeps until they are published. */
  pending?: CommentItem[]
  /** The comment whose replies are listed; none when the comments themselves are. */
  parentId?: string
}

/**
 * Puts the reader's comments that await review where they will stand among the published ones. Also
 * tells which of them the page shows to be published.
 */
export function mergePendingComments({ page, shown, isLast, pending, parentId = '' }: Merge) {
  const own = (pending ?? []).map((comment) => ({ ...comment, local: true }))
  const published = own.filter(({ id }) => holds(page, id)).map(({ id }) => id)
  const waiting = own.filter(({ id }) => !published.includes(id))

  const last = page[page.length - 1]
  const before = shown.length ? timeOf(shown[shown.length - 1]!) : Date.now()
  const after = last && !isLast ? timeOf(last) : 0
  const between = waiting.filter((comment) => {
    const time = timeOf(comment)
    return (comment.firstCommentId || '') === parentId && time > after && time < before
  })
  const rows = page.map((comment) => {
    const replies = waiting.filter(({ firstCommentId }) => firstCommentId === comment.id)
    if (!replies.length) return comment
    return { ...comment, list: newestFirst([...(comment.list ?? []), ...replies]) }
  })
  return { rows: between.length ? newestFirst([...rows, ...between]) : rows, published }
}

/** Shows a comment that was just posted: first among the others, or among the replies to one of them. */
export function insertPostedComment(
  comments: CommentItem[],
  comment: CommentItem,
  parentId = '',
): void {
  if (holds(comments, comment.id)) return
  if ((comment.firstCommentId || '') === parentId) {
    comments.unshift(comment)
    return
  }
  const parent = comments.find(({ id }) => id === comment.firstCommentId)
  if (parent) parent.list = newestFirst([...(parent.list ?? []), comment])
}
