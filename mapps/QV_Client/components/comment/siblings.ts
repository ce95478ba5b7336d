import type { PageQuery } from 'kit/api/responses'
import { getChildCommentList, getFirstCommentList, type CommentItem } from '#api/user'

type Place = Pick<CommentItem, 'contentId' | 'firstCommentId'>

/** The comments among which one stands, the newest first: those on a content, or the replies to another. */
export const getSiblings = ({ contentId, firstCommentId, ...page }: Place & PageQuery) =>
  firstCommentId
    ? getChildCommentList({ replyId: firstCommentId, ...page })
    : getFirstCommentList({ id: contentId, ...page })
