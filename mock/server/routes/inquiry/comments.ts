import type { Edition } from '../../../editions.ts'
import { minutesAgo } from '../../data/common.ts'
import { findAdvice } from '../../data/inquiry/advice.ts'
import {
  APPROVED,
  commentsOf,
  findComment,
  toCommentRecord,
  type Comment,
  type ContentType,
} from '../../data/inquiry/comments.ts'
import { APPROVED as APPROVED_POST, findPost } from '../../data/inquiry/posts.ts'
import { findQuestion } from '../../data/inquiry/questions.ts'
import {
  createListResponse,
  createResultsResponse,
  failure,
  success,
} from '../../data/inquiry/responses.ts'
import { findPerson } from '../../data/people.ts'
import { countLikes, createNewId, likedIds, setLiked } from '../../data/reactions.ts'
import { requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

/** Functions that find a commented question, piece of advice or post by its id. */
const findContent = { question: findQuestion, advice: findAdvice, post: findPost }

const contentNotFound = new Rejection('内容不存在')
const isApproved = ({ status }: Comment) => status === APPROVED

/**
 * Creates the handler that lists comments. If `findRoot` is `true`, lists the top-level comments on the
 * question or piece of advice `id`. Otherwise lists the replies to the comment `id`.
 */
const listComments = (contentType: ContentType) => (request: MockRequest) => {
  const { edition, query } = request
  const isTopLevel = query.findRoot === 'true'
  const parent = isTopLevel
    ? findContent[contentType](edition!, query.id)
    : findComment(edition!, query.id)
  if (!parent) return contentNotFound
  const comments = commentsOf(edition!)
    .filter((comment) =>
      isTopLevel
        ? comment.contentType === contentType && comment.linkId === query.id && !comment.firstId
        : comment.firstId === query.id,
    )
    .filter(isApproved)
  return createResultsResponse(comments, query, (comment) =>
    toCommentRecord(edition!, comment, userIdOf(request)),
  )
}

/**
 * Adds the comment from the form to the question, piece of advice or post `linkId`. If there is a `targetId`,
 * the comment is a reply to the comment with that id.
 */
function addComment(
  request: MockRequest,
  contentType: ContentType,
  linkId: unknown,
  targetId?: unknown,
) {
  const { edition } = request
  const content = String(request.form.content)
  const target = targetId ? findComment(edition!, targetId) : undefined
  if (!findContent[contentType](edition!, linkId)) return contentNotFound
  if (targetId && target?.linkId !== linkId) return new Rejection('评论不存在')
  if (!content.trim() || content.length > 200) return failure('评论内容不符合要求')
  commentsOf(edition!).unshift({
    id: createNewId(`${edition!.siteId}/inquiryComment`),
    contentType,
    linkId: String(linkId),
    content,
    userId: userIdOf(request),
    targetId: target?.id ?? '',
    firstId: target ? target.firstId || target.id : '',
    createTime: minutesAgo(0),
    status: APPROVED,
  })
  return success
}

/** @param typeCode value of the field `type` that requests for this type of content must have */
const createComment = (contentType: ContentType, typeCode: string) =>
  requireSignedFields(
    'linkId content type',
    requireLogin((request) =>
      request.form.type === typeCode
        ? addComment(request, contentType, request.form.linkId, request.form.commentId)
        : new Rejection('评论类型错误'),
    ),
  )

/**
 * Creates the handler that adds the user's like, or removes it if there is one already. `type` is 1 for a
 * question or a piece of advice, and 2 for a comment. Returns the new number of likes.
 */
const toggleLike = (contentType: ContentType) =>
  requireSignedFields(
    'type likeType linkId',
    requireLogin((request) => {
      const { edition } = request
      const { type, linkId } = request.form
      const isComment = type === '2'
      const find = isComment ? findComment : findContent[contentType]
      const item = ['1', '2'].includes(String(type)) && find(edition!, linkId)
      if (!item) return contentNotFound
      const userId = userIdOf(request)
      setLiked(edition!, userId, item.id, !likedIds(edition!, userId).has(item.id))
      return { ...success, data: countLikes(item.id, isComment ? 60 : 1500) }
    }),
  )

/** Converts a comment on a piece of advice for the user's lists of sent and received comments. */
function toPersonalRecord(edition: Edition, comment: Comment) {
  const { id, userId, content, createTime, status, linkId } = comment
  const author = findPerson(edition, userId)
  return {
    id,
    content,
    createTime,
    status,
    linkId,
    userNickname: author?.name ?? '热心市民',
    userAvatar: author?.portrait ?? '',
    linkTitle: findAdvice(edition, linkId)!.title,
  }
}

/** Creates the handler that lists those comments on advice for which `isIncluded` returns `true`. */
const listAdviceComments = (isIncluded: (request: MockRequest, comment: Comment) => boolean) =>
  requireSignedFields(
    'pageNum pageSize linkType',
    requireLogin((request) => {
      const comments = commentsOf(request.edition!).filter(
        (comment) => comment.contentType === 'advice' && isIncluded(request, comment),
      )
      return createResultsResponse(comments, request.query, (comment) =>
        toPersonalRecord(request.edition!, comment),
      )
    }),
  )

const isSent = (request: MockRequest, { userId }: Comment) => userId === userIdOf(request)

/** Whether a comment is approved, and another user wrote it on the current user's advice. */
const isReceived = (request: MockRequest, comment: Comment) =>
  isApproved(comment) &&
  !isSent(request, comment) &&
  findAdvice(request.edition!, comment.linkId)!.userId === userIdOf(request)

function listPostComments(request: MockRequest) {
  const { edition, form } = request
  if (!findPost(edition!, form.contentId)) return contentNotFound
  const comments = commentsOf(edition!)
    .filter(({ linkId }) => linkId === form.contentId)
    .filter(isApproved)
  return createListResponse(comments, form, (comment) =>
    toCommentRecord(edition!, comment, userIdOf(request)),
  )
}

const addPostComment = requireLogin((request) => {
  const post = findPost(request.edition!, request.form.contentId)
  const canComment = post?.state === APPROVED_POST && post.isOpenComment
  return canComment ? addComment(request, 'post', post.id) : failure('评论已关闭')
})

const LIST_FIELDS = 'id pageNum pageSize findRoot'

/**
 * Comments on questions, advice and posts of the inquiry app. There is a separate API for each of the three.
 */
export default {
  'GET /commonapi/comment/getComments': requireSignedFields(LIST_FIELDS, listComments('question')),
  'POST /commonapi/comment/comment': createComment('question', '1'),
  'POST /commonapi/like/doLike': toggleLike('question'),

  'GET /voxapi/comment/getComments': requireSignedFields(LIST_FIELDS, listComments('advice')),
  'POST /voxapi/comment/comment': createComment('advice', '3'),
  'POST /voxapi/like/doLike': toggleLike('advice'),
  'GET /voxapi/comment/getMyReceiveComments': listAdviceComments(isReceived),
  'GET /voxapi/comment/getMyComment': listAdviceComments(isSent),

  'POST /bbsapi/api/contentComment/getFirstContentCommentList': requireSignedFields(
    'contentId pageNum pageSize',
    listPostComments,
  ),
  'POST /bbsapi/api/contentComment/addContentComment': requireSignedFields(
    'contentId content',
    addPostComment,
  ),
} satisfies Routes
