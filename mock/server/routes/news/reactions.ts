import type { Edition } from '../../../editions.ts'
import {
  addComment,
  approveAllComments,
  filterComments,
  findComment,
  repliesTo,
  topLevelCommentsOn,
  type Comment,
} from '../../data/comments.ts'
import { minutesAgo, paginate } from '../../data/common.ts'
import { commentedArticles, commentedMediaContents, findContent } from '../../data/contents.ts'
import { findMediaContent, toListItem } from '../../data/mediaContents.ts'
import { findPerson } from '../../data/people.ts'
import {
  collectedIds,
  countLikes,
  earlierHistoryOf,
  likedIds,
  setLiked,
} from '../../data/reactions.ts'
import { createRandom } from '../../random.ts'
import { likerIdOf, requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { Rejection, type Handler, type MockRequest, type Routes } from '../../server.ts'

const success = { status: '200', msg: 'success' }

/** Returns a comment with its likes, and with the current name and portrait of its author. */
function toCommentResponse(request: MockRequest, comment: Comment) {
  const author = findPerson(request.edition!, comment.userId)
  return {
    ...comment,
    ...(author && { username: author.name, headimg: author.portrait }),
    isHidden: undefined,
    praiseCount: countLikes(comment.id, 60),
    isPraise: likedIds(request.edition!, likerIdOf(request)).has(comment.id) ? 1 : 0,
  }
}

/** Lists the comments on a content, each with its latest `childSize` replies. */
function listComments(request: MockRequest) {
  const { id, childSize, ...pageFields } = request.form
  const comments = topLevelCommentsOn(request.edition!, String(id))
  const { list, ...counts } = paginate(comments, pageFields)
  return {
    ...success,
    ...counts,
    list: list.map((comment) => {
      const replies = repliesTo(comment)
      return {
        ...toCommentResponse(request, comment),
        replyCount: replies.length,
        list: replies.slice(0, Number(childSize)).map((reply) => toCommentResponse(request, reply)),
      }
    }),
  }
}

function listReplies(request: MockRequest) {
  const comment = findComment(request.form.replyId)
  if (!comment) return new Rejection('评论不存在')
  const { list, ...counts } = paginate(repliesTo(comment), request.form)
  return { ...success, ...counts, list: list.map((reply) => toCommentResponse(request, reply)) }
}

/** Returns whether a comment has to be reviewed, because it contains a URL or a phone number. */
const needsReview = (text: string) => /https?:|www\.|\d{7}/i.test(text)

/** Adds a comment, and returns it unless it is under review. */
function postComment(request: MockRequest) {
  const { contentId, txt, replyId } = request.form as Record<string, string>
  const author = findPerson(request.edition!, userIdOf(request))
  if (!author) return new Rejection('用户不存在')
  if (!txt!.trim()) return { status: '500', msg: '请输入评论内容' }
  const recipient = replyId ? findComment(replyId) : undefined
  if (replyId && recipient?.contentId !== contentId) return new Rejection('评论不存在')
  const isUnderReview = needsReview(txt!)
  const comment = addComment(request.edition!, author, {
    contentId: contentId!,
    txt: txt!,
    recipient,
    isHidden: isUnderReview,
  })
  return isUnderReview ? success : { ...success, obj: toCommentResponse(request, comment) }
}

/** Adds a comment from the mock host's own article page. Such comments always wait for a review. */
function postCommentInHost(request: MockRequest) {
  const { userId, contentId, txt, replyId } = request.json as Record<string, string>
  const author = findPerson(request.edition!, userId)
  if (!author || !contentId || !txt) return new Rejection('评论不完整')
  const recipient = findComment(replyId)
  const comment = addComment(request.edition!, author, {
    contentId,
    txt,
    recipient,
    isHidden: true,
  })
  return toCommentResponse(request, comment)
}

/** A day in minutes. */
const DAY = 24 * 60

/**
 * Returns a comment with the type and title of its content. If the comment is older than a day, text and
 * title are in `content` and `contentTitle` instead of `txt` and `originalTitle`.
 */
function toOwnComment(edition: Edition, { txt, ...comment }: Comment) {
  const { contentType, title } = findContent(edition, comment.contentId) ?? {}
  return comment.createTime < minutesAgo(DAY)
    ? { ...comment, contentType, txt: '', content: txt, originalTitle: '', contentTitle: title }
    : { ...comment, contentType, txt, originalTitle: title }
}

/**
 * Creates a handler that lists comments of the user, or replies to the user.
 *
 * @param isMedia `true` for comments on contents of media accounts, `false` for those on other contents
 * @param isIncluded returns whether a comment belongs in the list
 */
const handleOwnComments =
  (isMedia: boolean, isIncluded: (comment: Comment, userId: string) => boolean): Handler =>
  (request) => {
    const edition = request.edition!
    const userId = userIdOf(request)
    const contents = isMedia ? commentedMediaContents(edition) : commentedArticles(edition)
    const contentIds = contents.map(({ id }) => id)
    const comments = filterComments(edition, contentIds, (comment) => {
      const isOnMediaContent = !!findMediaContent(edition, comment.contentId)
      return isIncluded(comment, userId) && isOnMediaContent === isMedia
    })
    const { list, ...counts } = paginate(comments, request.form)
    return { ...success, ...counts, list: list.map((comment) => toOwnComment(edition, comment)) }
  }

const isByUser = (comment: Comment, userId: string) => comment.userId === userId
const isReplyToUser = (comment: Comment, userId: string) =>
  comment.replyUserId === userId && comment.userId !== userId

const addToCollection = requireLogin((request) => {
  const userCollectedIds = collectedIds(request.edition!, userIdOf(request))
  const id = String(request.form.contentId)
  if (!userCollectedIds.includes(id)) userCollectedIds.unshift(id)
  return { ...success, msg: '收藏成功' }
})

/**
 * Creates a handler that removes contents from the user's collection.
 *
 * @param fieldName name of the field with the contents' ids, separated by commas
 */
const removeFromCollection = (fieldName: string) =>
  requireLogin((request) => {
    const userCollectedIds = collectedIds(request.edition!, userIdOf(request))
    for (const id of String(request.form[fieldName]).split(',')) {
      if (userCollectedIds.includes(id)) userCollectedIds.splice(userCollectedIds.indexOf(id), 1)
    }
    return { ...success, msg: '已取消收藏' }
  })

/**
 * Converts a content to an item of the collection. As on the real server, quotation marks in titles are HTML
 * entities, and some items have their fields in `data`.
 */
function toCollectionItem({
  id,
  contentType,
  ...fields
}: NonNullable<ReturnType<typeof findContent>>) {
  const title = fields.title.replaceAll('“', '&ldquo;').replaceAll('”', '&rdquo;')
  const item = { id, contentType, ...fields, title }
  return createRandom(id).chance(0.2) ? { id, contentType, data: item } : item
}

/** Lists the contents in the user's collection, except those of media accounts. */
const listCollection = (request: MockRequest) => {
  const ids = collectedIds(request.edition!, userIdOf(request))
  const items = ids.flatMap((id) => {
    if (findMediaContent(request.edition!, id)) return []
    const content = findContent(request.edition!, id)
    return content ? toCollectionItem(content) : []
  })
  return { ...success, ...paginate(items, request.form) }
}

/** Lists the contents in the user's collection that are from media accounts. */
const listMediaCollection = (request: MockRequest) => {
  const ids = collectedIds(request.edition!, userIdOf(request))
  const contents = ids.flatMap((id) => findMediaContent(request.edition!, id) ?? [])
  const { list, ...counts } = paginate(contents, request.form)
  return { ...success, ...counts, list: list.map((content) => toListItem(content)) }
}

/**
 * Creates a handler that adds or removes a like.
 *
 * @param fieldName name of the field with the id of the content or comment
 */
const changeLike =
  (fieldName: string, isLiked: boolean): Handler =>
  (request) => {
    setLiked(request.edition!, likerIdOf(request), String(request.form[fieldName]), isLiked)
    return success
  }

const CONTENT_API = '/contentapi/api/content'
const MEDIA_API = '/mpapi/api/mp'
const PAGE_FIELDS = 'pageNum pageSize'

/** Comments on contents, likes and collections. */
export default {
  [`POST ${CONTENT_API}/getFirstCommentList`]: requireSignedFields(
    `id childSize ${PAGE_FIELDS}`,
    listComments,
  ),
  [`POST ${CONTENT_API}/getChildCommentList`]: requireSignedFields(
    `replyId ${PAGE_FIELDS}`,
    listReplies,
  ),
  [`POST ${CONTENT_API}/addComment`]: requireSignedFields('contentId txt', postComment),
  'POST /native/comment': postCommentInHost,
  'POST /native/publish'({ edition }) {
    approveAllComments(edition!)
    return success
  },
  'GET /native/read/:user': ({ edition, params }) => earlierHistoryOf(edition!, params.user!),
  [`POST ${CONTENT_API}/addCommentPraise`]: requireSignedFields(
    'commentId',
    changeLike('commentId', true),
  ),
  [`POST ${CONTENT_API}/delCommentPraise`]: requireSignedFields(
    'commentId',
    changeLike('commentId', false),
  ),
  [`POST ${CONTENT_API}/getMyCommentList`]: requireSignedFields(
    PAGE_FIELDS,
    handleOwnComments(false, isByUser),
  ),
  [`POST ${CONTENT_API}/getAtMeCommentList`]: requireSignedFields(
    PAGE_FIELDS,
    handleOwnComments(false, isReplyToUser),
  ),
  [`POST ${MEDIA_API}/comment/getMyComment`]: requireSignedFields(
    PAGE_FIELDS,
    handleOwnComments(true, isByUser),
  ),

  [`POST ${CONTENT_API}/collect`]: requireSignedFields('contentId contentType', addToCollection),
  [`POST ${CONTENT_API}/deleteCollect`]: requireSignedFields(
    'contentIds contentType',
    removeFromCollection('contentIds'),
  ),
  [`POST ${CONTENT_API}/getCollectList`]: requireSignedFields(PAGE_FIELDS, listCollection),
  [`POST ${MEDIA_API}/content/delCollect`]: requireSignedFields(
    'contentId mediaId',
    removeFromCollection('contentId'),
  ),
  [`POST ${MEDIA_API}/content/getMyCollectContentList`]: requireSignedFields(
    PAGE_FIELDS,
    listMediaCollection,
  ),

  [`POST ${CONTENT_API}/addPraise`]: requireSignedFields('id type', changeLike('id', true)),
  [`POST ${CONTENT_API}/delPraise`]: requireSignedFields('id type', changeLike('id', false)),
} satisfies Routes
