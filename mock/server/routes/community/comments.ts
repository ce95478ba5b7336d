import type { Edition } from '../../../editions.ts'
import { minutesAgo } from '../../data/common.ts'
import { authorOf, done, listOf, sorry, wholeList } from '../../data/community/answers.ts'
import {
  addresseeOf,
  commentsBelow,
  commentsOf,
  findComment,
  findSubject,
  isApproved,
  receivedBy,
  type Comment,
} from '../../data/community/comments.ts'
import { APPROVED, findPost } from '../../data/community/posts.ts'
import { profileOf } from '../../data/community/profiles.ts'
import { countPraises, newId, praise } from '../../data/reactions.ts'
import { personal, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'
import { signed } from '../../signature.ts'

const missing = new Refusal('评论不存在')

/** What is commented on, as calls name it. */
const TYPES = { post: 1, question: 2 }

const kindOf = (site: Edition, { contentId }: Comment) =>
  findPost(site, contentId) ? TYPES.post : TYPES.question

const nameOf = (site: Edition, userId: string) => profileOf(site, userId).userName

/** A comment as it stands below a post or a question. */
const shown = (site: Edition) => (comment: Comment) => {
  const { id, contentId, pid, firstId, userId, content, createtime, state, reason } = comment
  const answers = commentsBelow(site, contentId).filter((other) => other.firstId === id)
  const answered = pid === firstId ? undefined : findComment(site, pid)
  return {
    id,
    contentId,
    pid,
    content,
    createtime,
    state,
    reason,
    ...authorOf(site, userId),
    replyUserName: answered && nameOf(site, answered.userId),
    praiseCount: countPraises(id, 60),
    commentCount: answers.filter(isApproved).length,
    allCommentCount: answers.length,
  }
}

/** Who looks through their own comments also sees those that weren't approved. */
const listFirst = (isReview: boolean) => (call: Call) => {
  const { contentId } = call.form
  if (!findSubject(call.site!, contentId)) return new Refusal('内容不存在')
  const rows = commentsBelow(call.site!, String(contentId)).filter(
    (comment) => !comment.firstId && (isReview || isApproved(comment)),
  )
  return listOf(rows, call.form, shown(call.site!))
}

const listAnswers =
  (isReview: boolean) =>
  ({ site, form }: Call) => {
    const first = findComment(site!, form.id)
    if (!first) return missing
    const answers = commentsBelow(site!, first.contentId).filter(
      (comment) => comment.firstId === first.id && (isReview || isApproved(comment)),
    )
    return wholeList(answers.reverse().map(shown(site!)))
  }

const add = personal((call) => {
  const { contentId, pid, type } = call.form
  const content = String(call.form.content).trim()
  const post = findPost(call.site!, contentId)
  const answered = pid ? findComment(call.site!, pid) : undefined
  if (!findSubject(call.site!, contentId)) return new Refusal('内容不存在')
  if (Number(type) !== (post ? TYPES.post : TYPES.question)) return new Refusal('评论类型错误')
  if (pid && answered?.contentId !== contentId) return missing
  if (post && (post.state !== APPROVED || !post.isOpenComment)) return sorry('评论已关闭')
  if (!content) return sorry('请输入评论内容')

  const all = commentsOf(call.site!)
  all.unshift({
    id: newId(`${call.site!.siteId}/comment`),
    contentId: String(contentId),
    pid: String(pid),
    content,
    userId: readerOf(call),
    firstId: answered ? answered.firstId || answered.id : '',
    createtime: minutesAgo(0),
    state: APPROVED,
    reason: '',
    isNew: true,
  })
  return done
})

/** Takes a comment of the reader's own back, with all that answers it. */
const remove = personal((call) => {
  const comment = findComment(call.site!, call.form.id)
  if (comment?.userId !== readerOf(call)) return missing
  const all = commentsOf(call.site!)
  const gone = new Set([comment.id])
  for (const { id, pid } of [...all].reverse()) if (gone.has(pid)) gone.add(id)
  all.splice(0, all.length, ...all.filter(({ id }) => !gone.has(id)))
  return done
})

const like = (does: boolean) =>
  personal((call) => {
    const comment = findComment(call.site!, call.form.commentId)
    if (!comment) return missing
    praise(call.site!, readerOf(call), comment.id, does)
    return { ...done, obj: { praiseCount: countPraises(comment.id, 60) } }
  })

/** A comment in the lists of somebody's own, with what it is about. */
const told = (site: Edition) => (comment: Comment) => {
  const { id, contentId, pid, userId, content, createtime, state, reason, isNew } = comment
  const beUserId = addresseeOf(site, comment)
  return {
    id,
    contentId,
    pid,
    content,
    createtime,
    state,
    reason,
    beUserId,
    ...authorOf(site, userId),
    // Here this tells comments from answers; what they stand below has a name of its own.
    type: pid ? 2 : 1,
    commentsType: kindOf(site, comment),
    title: findSubject(site, contentId)?.title ?? '',
    superContent: findComment(site, pid)?.content ?? '',
    replyUserName: beUserId && nameOf(site, beUserId),
    redType: isNew ? 1 : 0,
  }
}

const open = personal((call) => {
  const comment = findComment(call.site!, call.form.id)
  if (comment?.userId !== call.form.commentsUserId) return missing
  comment!.isNew = false
  return done
})

const PAGE = 'pageNum pageSize'

/** What people say to each other below posts and questions. */
export default {
  'POST /cityapi/comment/getFirstContentCommentList': signedWith(
    `${PAGE} contentId`,
    listFirst(false),
  ),
  'POST /cityapi/personal/getFirstCommentList': signedWith(`${PAGE} contentId`, listFirst(true)),
  'POST /cityapi/comment/getChildrenComment': signedWith('id', listAnswers(false)),
  'POST /cityapi/personal/getChildrenCommentList': signedWith('id', listAnswers(true)),

  'POST /cityapi/comment/addContentComment': signedWith('contentId content pid type', add),
  'POST /cityapi/comment/deleteContentComment': signedWith('id', remove),
  'POST /cityapi/comment/addPraise': signedWith('commentId type', like(true)),
  'POST /cityapi/comment/delPraise': signedWith('commentId type', like(false)),

  'POST /cityapi/comment/getMyCommentList': signedWith(
    PAGE,
    personal((call) => {
      const own = commentsOf(call.site!).filter(({ userId }) => userId === readerOf(call))
      return listOf(own, call.form, told(call.site!))
    }),
  ),
  'POST /cityapi/comment/getReplyCommentList': signedWith(
    PAGE,
    personal((call) => listOf(receivedBy(call.site!, readerOf(call)), call.form, told(call.site!))),
  ),
  'POST /cityapi/personal/commentsCount': signed(
    personal((call) => ({
      ...done,
      obj: receivedBy(call.site!, readerOf(call)).filter(({ isNew }) => isNew).length,
    })),
  ),
  'POST /cityapi/personal/clickOn': signedWith('id commentsUserId', open),
} satisfies Family
