import { findRow } from 'kit/api/findRow'
import { createPageLoader, type ApiResponse, type ListEndpoint } from 'kit/api/responses'
import type { ResultPair } from 'kit/http'
import type { PageLoader } from 'kit/lists/usePaging'
import {
  addTopicComment,
  adviceComment,
  comment,
  doAdviceLike,
  doLike,
  getAdviceComments,
  getComments,
  getMyAdviceComment,
  getTopicCommentList,
  type InquiryComment,
  type InteractComment,
} from '#api/comments'

type Comments = ListEndpoint<InquiryComment, object>

interface Kind {
  /** The comments that stand at once below a question, an advice or a post. */
  list: (id: string) => Comments
  /** The answers to a comment, where there are any. */
  replies?: (commentId: string) => Comments
  send: (id: string, content: string, commentId?: string) => Promise<ResultPair<ApiResponse>>
  /** The reader's own comments, where the service lists them. */
  listOwn?: ListEndpoint<InteractComment, object>
  /** Likes a comment, or takes that back. */
  like?: (commentId: string) => Promise<ResultPair<ApiResponse<number>>>
}

const serviceOf = (
  call: typeof getComments,
  send: typeof comment,
  like: typeof doLike,
): Kind & Required<Pick<Kind, 'replies'>> => ({
  list: (id) => (page) => call({ ...page, id, findRoot: true }),
  replies: (id) => (page) => call({ ...page, id, findRoot: false }),
  send: (linkId, content, commentId) => send({ linkId, content, ...(commentId && { commentId }) }),
  like: (commentId) => like(2, commentId),
})

/** What is commented on, by the numbers that the comment pages are opened with. */
export const KINDS = {
  /** A question. */
  0: serviceOf(getComments, comment, doLike),
  /** An advice. */
  1: {
    ...serviceOf(getAdviceComments, adviceComment, doAdviceLike),
    listOwn: getMyAdviceComment,
  },
  /** A post, whose service knows neither answers nor likes. */
  2: {
    list: (contentId) => (page) => getTopicCommentList({ ...page, contentId }),
    send: (contentId, content) => addTopicComment({ contentId, content }),
  } as Kind,
} satisfies Record<number, Kind>

export type CommentKind = keyof typeof KINDS

/** The kind that a query names; without one it is a question. */
export const kindOf = (type?: string): CommentKind => (type === '1' ? 1 : type === '2' ? 2 : 0)

export const kindAt = (kind: CommentKind): Kind => KINDS[kind]

export const commentPages = (kind: CommentKind, id: string): PageLoader<InquiryComment> =>
  createPageLoader(kindAt(kind).list(id))

/** Whether the reader likes a comment on something, which only the list of all tells. */
export async function isLiked(kind: CommentKind, id: string, commentId: string) {
  const comment = await findRow(kindAt(kind).list(id), {}, (row) => row.id === commentId)
  return comment ? !!comment.isLiked : undefined
}
