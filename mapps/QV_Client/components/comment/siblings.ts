import { getChildCommentList, getFirstCommentList, type CommentItem } from '#api/user'

const NEWEST = { pageNum: 1, pageSize: 50 }

/** The newest comments among which one stands: those on a content, or the replies to another. */
export const getSiblings = ({
  contentId,
  firstCommentId,
}: Pick<CommentItem, 'contentId' | 'firstCommentId'>) =>
  firstCommentId
    ? getChildCommentList({ replyId: firstCommentId, ...NEWEST })
    : getFirstCommentList({ id: contentId, ...NEWEST })
