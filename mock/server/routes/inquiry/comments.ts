import type { Edition } from '../../../editions.ts'
import { minutesAgo } from '../../data/common.ts'
import { findAdvice } from '../../data/inquiry/advice.ts'
import { done, listOf, resultsOf, sorry } from '../../data/inquiry/answers.ts'
import {
  APPROVED,
  commentsOf,
  findComment,
  seenBy,
  type Comment,
  type Subject,
} from '../../data/inquiry/comments.ts'
import { APPROVED as OPEN, findPost } from '../../data/inquiry/posts.ts'
import { findQuestion } from '../../data/inquiry/questions.ts'
import { findPerson } from '../../data/people.ts'
import { countPraises, newId, praise, praisedBy } from '../../data/reactions.ts'
import { personal, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

const FIND = { question: findQuestion, advice: findAdvice, post: findPost }

const missing = new Refusal('内容不存在')
const isShown = ({ status }: Comment) => status === APPROVED

/** Comments of the first level below something, or the answers to one of them. */
const list = (subject: Subject) => (call: Call) => {
  const { site, query } = call
  const isFirst = query.findRoot === 'true'
  const found = isFirst ? FIND[subject](site!, query.id) : findComment(site!, query.id)
  if (!found) return missing
  const rows = commentsOf(site!).filter((comment) =>
    isFirst
      ? comment.subject === subject && comment.linkId === query.id && !comment.firstId
      : comment.firstId === query.id,
  )
  return resultsOf(rows.filter(isShown), query, seenBy(site!, readerOf(call)))
}

function add(call: Call, subject: Subject, linkId: unknown, targetId?: unknown) {
  const { site } = call
  const content = String(call.form.content)
  const target = targetId ? findComment(site!, targetId) : undefined
  if (!FIND[subject](site!, linkId)) return missing
  if (targetId && target?.linkId !== linkId) return new Refusal('评论不存在')
  if (!content.trim() || content.length > 200) return sorry('评论内容不符合要求')
  const all = commentsOf(site!)
  all.unshift({
    id: newId(`${site!.siteId}/inquiryComment`),
    subject,
    linkId: String(linkId),
    content,
    userId: readerOf(call),
    targetId: target?.id ?? '',
    firstId: target ? target.firstId || target.id : '',
    createTime: minutesAgo(0),
    status: APPROVED,
  })
  return done
}

const write = (subject: Subject, type: string) =>
  signedWith(
    'linkId content type',
    personal((call) =>
      call.form.type === type
        ? add(call, subject, call.form.linkId, call.form.commentId)
        : new Refusal('评论类型错误'),
    ),
  )

/** One call likes something, or a comment on it, and takes that back. */
const like = (subject: Subject) =>
  signedWith(
    'type likeType linkId',
    personal((call) => {
      const { type, linkId } = call.form
      const find = type === '2' ? findComment : FIND[subject]
      const found = ['1', '2'].includes(String(type)) && find(call.site!, linkId)
      if (!found) return missing
      const reader = readerOf(call)
      praise(call.site!, reader, found.id, !praisedBy(call.site!, reader).has(found.id))
      return { ...done, data: countPraises(found.id, type === '2' ? 60 : 1500) }
    }),
  )

/** A comment in the lists of somebody's own, with the advice that it is about. */
const told = (site: Edition) => (comment: Comment) => {
  const { id, userId, content, createTime, status, linkId } = comment
  const author = findPerson(site, userId)
  return {
    id,
    content,
    createTime,
    status,
    linkId,
    userNickname: author?.name ?? '热心市民',
    userAvatar: author?.portrait ?? '',
    linkTitle: findAdvice(site, linkId)!.title,
  }
}

const listOwn = (isOwn: (call: Call, comment: Comment) => boolean) =>
  signedWith(
    'pageNum pageSize linkType',
    personal((call) => {
      const rows = commentsOf(call.site!).filter(
        (comment) => comment.subject === 'advice' && isOwn(call, comment),
      )
      return resultsOf(rows, call.query, told(call.site!))
    }),
  )

const isSent = (call: Call, { userId }: Comment) => userId === readerOf(call)
const isReceived = (call: Call, comment: Comment) =>
  isShown(comment) &&
  !isSent(call, comment) &&
  findAdvice(call.site!, comment.linkId)!.userId === readerOf(call)

const LIST = 'id pageNum pageSize findRoot'

/** What people say about questions, advice and posts: each service keeps its own. */
export default {
  'GET /commonapi/comment/getComments': signedWith(LIST, list('question')),
  'POST /commonapi/comment/comment': write('question', '1'),
  'POST /commonapi/like/doLike': like('question'),

  'GET /voxapi/comment/getComments': signedWith(LIST, list('advice')),
  'POST /voxapi/comment/comment': write('advice', '3'),
  'POST /voxapi/like/doLike': like('advice'),
  'GET /voxapi/comment/getMyReceiveComments': listOwn(isReceived),
  'GET /voxapi/comment/getMyComment': listOwn(isSent),

  'POST /bbsapi/api/contentComment/getFirstContentCommentList': signedWith(
    'contentId pageNum pageSize',
    (call) => {
      const { contentId } = call.form
      if (!findPost(call.site!, contentId)) return missing
      const rows = commentsOf(call.site!).filter(({ linkId }) => linkId === contentId)
      return listOf(rows.filter(isShown), call.form, seenBy(call.site!, readerOf(call)))
    },
  ),
  'POST /bbsapi/api/contentComment/addContentComment': signedWith(
    'contentId content',
    personal((call) => {
      const post = findPost(call.site!, call.form.contentId)
      const isOpen = post?.state === OPEN && post.isOpenComment
      return isOpen ? add(call, 'post', post.id) : sorry('评论已关闭')
    }),
  ),
} satisfies Family
