/*
 * Lists, adds, deletes, likes and marks comments on posts and questions. Comments of an edition
 * sit in one array, newest first, and handlers both read and change it. Threads have two levels
 * for display: `firstId` names the top-level comment and is empty on that comment itself, while
 * `pid` names the comment that is answered directly. `toCommentRecord` shapes comments for the
 * lists below a post or question, `toPersonalRecord` for the user's own lists.
 */
import type { Edition } from '../../../editions.ts'
import { minutesAgo } from '../../data/common.ts'
import {
  commentsOf,
  commentsOn,
  commentsReceivedBy,
  findComment,
  findCommentedItem,
  isApproved,
  recipientIdOf,
  type Comment,
} from '../../data/community/comments.ts'
import { APPROVED, findPost } from '../../data/community/posts.ts'
import { profileOf } from '../../data/community/profiles.ts'
import {
  authorOf,
  createFullListResponse,
  createListResponse,
  failure,
  success,
} from '../../data/community/responses.ts'
import { countLikes, createNewId, setLiked } from '../../data/reactions.ts'
import { requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

const commentNotFound = new Rejection('评论不存在')

/** What a new comment is about: values of `type` in the request that adds it. */
const TYPES = { post: 1, question: 2 }

/**
 * Whatever isn't found among the posts counts as a question, so an id that belongs to neither
 * gives `TYPES.question` as well.
 */
const typeOf = (edition: Edition, { contentId }: Comment) =>
  findPost(edition, contentId) ? TYPES.post : TYPES.question

const userNameOf = (edition: Edition, userId: string) => profileOf(edition, userId).userName

/** Converts a comment or reply for the lists below a post or question. */
function toCommentRecord(edition: Edition, comment: Comment) {
  const { id, contentId, pid, firstId, userId, content, createtime, state, reason } = comment
  // Replies at any depth carry the top-level comment's id in `firstId`, so this finds the whole
  // thread. For a reply it finds nothing, and both counts are 0.
  const replies = commentsOn(edition, contentId).filter((other) => other.firstId === id)
  // An answer to the top-level comment needs no name, since it stands right below it. Only an
  // answer to another reply gets `replyUserName`: if C answers B in the thread of A, `pid` is B
  // and `firstId` is A, and B's author is named.
  const parent = pid === firstId ? undefined : findComment(edition, pid)
  return {
    id,
    contentId,
    pid,
    content,
    createtime,
    state,
    reason,
    ...authorOf(edition, userId),
    replyUserName: parent && userNameOf(edition, parent.userId),
    praiseCount: countLikes(id, 60),
    commentCount: replies.filter(isApproved).length,
    allCommentCount: replies.length,
  }
}

/** Creates the handler that lists the top-level comments on a post or question, newest first. */
const listTopLevelComments =
  (includesUnapproved: boolean) =>
  ({ edition, form }: MockRequest) => {
    // Tells content that doesn't exist, which is rejected, from content without comments, which
    // gives an empty list.
    if (!findCommentedItem(edition!, form.contentId)) return new Rejection('内容不存在')
    const comments = commentsOn(edition!, String(form.contentId)).filter(
      (comment) => !comment.firstId && (includesUnapproved || isApproved(comment)),
    )
    return createListResponse(comments, form, (comment) => toCommentRecord(edition!, comment))
  }

/** Creates the handler that lists the replies to a top-level comment, oldest first. */
const listReplies =
  (includesUnapproved: boolean) =>
  ({ edition, form }: MockRequest) => {
    const comment = findComment(edition!, form.id)
    if (!comment) return commentNotFound
    // `filter` creates a new array, so the `reverse` below doesn't disturb the newest-first order
    // of the stored comments.
    const replies = commentsOn(edition!, comment.contentId).filter(
      (reply) => reply.firstId === comment.id && (includesUnapproved || isApproved(reply)),
    )
    return createFullListResponse(
      replies.reverse().map((reply) => toCommentRecord(edition!, reply)),
    )
  }

const addComment = requireLogin((request) => {
  const { contentId, pid, type } = request.form
  const content = String(request.form.content).trim()
  const post = findPost(request.edition!, contentId)
  const parent = pid ? findComment(request.edition!, pid) : undefined
  if (!findCommentedItem(request.edition!, contentId)) return new Rejection('内容不存在')
  // The type is compared as a number because form values arrive as text. It must agree with what
  // `contentId` really is: 1 for a post, 2 for a question.
  if (Number(type) !== (post ? TYPES.post : TYPES.question)) return new Rejection('评论类型错误')
  // Covers two cases at once: a `pid` that isn't found, and one that belongs to a comment on other
  // content.
  if (pid && parent?.contentId !== contentId) return commentNotFound
  // Review state and `isOpenComment` matter for posts only; questions skip this check.
  if (post && (post.state !== APPROVED || !post.isOpenComment)) return failure('评论已关闭')
  if (!content) return failure('请输入评论内容')

  // New comments go to the front, which keeps the array newest first. `listReplies` and
  // `deleteComment` rely on that order. `firstId` is inherited: an answer to the top-level comment
  // A gets A, and an answer to that answer gets A again, not its direct parent.
  commentsOf(request.edition!).unshift({
    id: createNewId(`${request.edition!.siteId}/comment`),
    contentId: String(contentId),
    pid: String(pid),
    content,
    userId: userIdOf(request),
    firstId: parent ? parent.firstId || parent.id : '',
    createtime: minutesAgo(0),
    state: APPROVED,
    reason: '',
    isUnread: true,
  })
  return success
})

/** Deletes a comment of the user with all replies to it. */
const deleteComment = requireLogin((request) => {
  const comment = findComment(request.edition!, request.form.id)
  // A comment that doesn't exist and one by somebody else get the same answer, because the author
  // is undefined in the first case and so differs from the user.
  if (comment?.userId !== userIdOf(request)) return commentNotFound
  const comments = commentsOf(request.edition!)
  const deletedIds = new Set([comment.id])
  // Copies before reversing, since `reverse` works in place and would turn the stored order
  // around.
  const oldestFirst = [...comments].reverse()
  // A reply is younger than the comment it answers, so one pass from old to new is enough. If B
  // answers A and C answers B, deleting A adds B and then C. From new to old, C would be tested
  // before B is in the set, and would stay.
  for (const { id, pid } of oldestFirst) {
    if (deletedIds.has(pid)) deletedIds.add(id)
  }
  const remainingComments = comments.filter(({ id }) => !deletedIds.has(id))
  // Replaces the contents but keeps the array, because other handlers get the same one from
  // `commentsOf`. Assigning a new array to the variable would delete nothing.
  comments.splice(0, comments.length, ...remainingComments)
  return success
})

/** Creates a handler that adds or removes the user's like for a comment. */
const setCommentLiked = (isLiked: boolean) =>
  requireLogin((request) => {
    const comment = findComment(request.edition!, request.form.commentId)
    if (!comment) return commentNotFound
    // The like is stored before the answer counts, so `praiseCount` already includes the change.
    // The count takes the same second argument as in `toCommentRecord`, so that both show the same
    // number.
    setLiked(request.edition!, userIdOf(request), comment.id, isLiked)
    return { ...success, obj: { praiseCount: countLikes(comment.id, 60) } }
  })

/**
 * Converts a comment for the user's lists of sent and received comments. Includes the title of the post or
 * question and, for a reply, the text of the comment that it answers.
 */
function toPersonalRecord(edition: Edition, comment: Comment) {
  const { id, contentId, pid, userId, content, createtime, state, reason, isUnread } = comment
  // May be empty, in which case `replyUserName` below takes over that empty value instead of
  // looking up a profile.
  const beUserId = recipientIdOf(edition, comment)
  return {
    id,
    contentId,
    pid,
    content,
    createtime,
    state,
    reason,
    beUserId,
    ...authorOf(edition, userId),
    // Here `type` is 1 for a comment and 2 for a reply. `commentsType` is one of `TYPES`.
    type: pid ? 2 : 1,
    commentsType: typeOf(edition, comment),
    title: findCommentedItem(edition, contentId)?.title ?? '',
    superContent: findComment(edition, pid)?.content ?? '',
    replyUserName: beUserId && userNameOf(edition, beUserId),
    redType: isUnread ? 1 : 0,
  }
}

const listSentComments = requireLogin((request) => {
  // All review states are included, so users also see their own comments that aren't approved,
  // with `state` and `reason`.
  const comments = commentsOf(request.edition!).filter(({ userId }) => userId === userIdOf(request))
  return createListResponse(comments, request.form, (comment) =>
    toPersonalRecord(request.edition!, comment),
  )
})

const listReceivedComments = requireLogin((request) =>
  createListResponse(
    commentsReceivedBy(request.edition!, userIdOf(request)),
    request.form,
    (comment) => toPersonalRecord(request.edition!, comment),
  ),
)

const countUnreadComments = requireLogin((request) => {
  // Uses the same selection as `listReceivedComments`, so the number fits the entries there whose
  // `redType` is 1.
  const receivedComments = commentsReceivedBy(request.edition!, userIdOf(request))
  return { ...success, obj: receivedComments.filter(({ isUnread }) => isUnread).length }
})

/**
 * Clears the flag that `countUnreadComments` counts and that `toPersonalRecord` reports as
 * `redType`.
 */
const markAsRead = requireLogin((request) => {
  const comment = findComment(request.edition!, request.form.id)
  if (comment?.userId !== request.form.commentsUserId) return commentNotFound
  comment!.isUnread = false
  return success
})

const PAGE_FIELDS = 'pageNum pageSize'

/** Comments on posts and questions of the community. */
export default {
  'POST /cityapi/comment/getFirstContentCommentList': requireSignedFields(
    `${PAGE_FIELDS} contentId`,
    listTopLevelComments(false),
  ),
  'POST /cityapi/personal/getFirstCommentList': requireSignedFields(
    `${PAGE_FIELDS} contentId`,
    listTopLevelComments(true),
  ),
  'POST /cityapi/comment/getChildrenComment': requireSignedFields('id', listReplies(false)),
  'POST /cityapi/personal/getChildrenCommentList': requireSignedFields('id', listReplies(true)),

  'POST /cityapi/comment/addContentComment': requireSignedFields(
    'contentId content pid type',
    addComment,
  ),
  'POST /cityapi/comment/deleteContentComment': requireSignedFields('id', deleteComment),
  'POST /cityapi/comment/addPraise': requireSignedFields('commentId type', setCommentLiked(true)),
  'POST /cityapi/comment/delPraise': requireSignedFields('commentId type', setCommentLiked(false)),

  'POST /cityapi/comment/getMyCommentList': requireSignedFields(PAGE_FIELDS, listSentComments),
  'POST /cityapi/comment/getReplyCommentList': requireSignedFields(
    PAGE_FIELDS,
    listReceivedComments,
  ),
  'POST /cityapi/personal/commentsCount': requireSignature(countUnreadComments),
  'POST /cityapi/personal/clickOn': requireSignedFields('id commentsUserId', markAsRead),
} satisfies Routes
