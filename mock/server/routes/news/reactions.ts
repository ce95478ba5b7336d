import type { Edition } from '../../../editions.ts'
import {
  chooseComments,
  findComment,
  firstCommentsOn,
  publishComments,
  repliesUnder,
  write,
  type Comment,
} from '../../data/comments.ts'
import { minutesAgo, pageOf } from '../../data/common.ts'
import { findContent, recentArticles, recentMediaContents } from '../../data/contents.ts'
import { findMediaContent, toRecord } from '../../data/mediaContents.ts'
import { findPerson } from '../../data/people.ts'
import { collectedBy, countPraises, praise, praisedBy, readBefore } from '../../data/reactions.ts'
import { createDice } from '../../images/pen.ts'
import { personal, praiserOf, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family, type Handler } from '../../server.ts'

const done = { status: '200', msg: 'success' }

/** A comment as whoever calls sees it, under the name that its author has by now. */
const seenBy = (call: Call) => (comment: Comment) => {
  const author = findPerson(call.site!, comment.userId)
  return {
    ...comment,
    ...(author && { username: author.name, headimg: author.portrait }),
    waits: undefined,
    praiseCount: countPraises(comment.id, 60),
    isPraise: praisedBy(call.site!, praiserOf(call)).has(comment.id) ? 1 : 0,
  }
}

function listFirst(call: Call) {
  const { id, childSize, ...page } = call.form
  const { list, ...counts } = pageOf(firstCommentsOn(call.site!, String(id)), page)
  return {
    ...done,
    ...counts,
    list: list.map((comment) => {
      const replies = repliesUnder(comment)
      return {
        ...seenBy(call)(comment),
        replyCount: replies.length,
        list: replies.slice(0, Number(childSize)).map(seenBy(call)),
      }
    }),
  }
}

function listReplies(call: Call) {
  const comment = findComment(call.form.replyId)
  if (!comment) return new Refusal('评论不存在')
  const { list, ...counts } = pageOf(repliesUnder(comment), call.form)
  return { ...done, ...counts, list: list.map(seenBy(call)) }
}

/** An address or a number to call: an editor has a look first. */
const isSuspicious = (text: string) => /https?:|www\.|\d{7}/i.test(text)

function addComment(call: Call) {
  const { contentId, txt, replyId } = call.form as Record<string, string>
  const author = findPerson(call.site!, readerOf(call))
  if (!author) return new Refusal('用户不存在')
  if (!txt!.trim()) return { status: '500', msg: '请输入评论内容' }
  const answered = replyId ? findComment(replyId) : undefined
  if (replyId && answered?.contentId !== contentId) return new Refusal('评论不存在')
  const waits = isSuspicious(txt!)
  const comment = write(call.site!, author, { contentId: contentId!, txt: txt!, answered, waits })
  return waits ? done : { ...done, obj: seenBy(call)(comment) }
}

/** What readers write in the host app itself, which signs nothing here: all of it is reviewed. */
function addNative(call: Call) {
  const { userId, contentId, txt, replyId } = call.json as Record<string, string>
  const author = findPerson(call.site!, userId)
  if (!author || !contentId || !txt) return new Refusal('评论不完整')
  const answered = findComment(replyId)
  return seenBy(call)(write(call.site!, author, { contentId, txt, answered, waits: true }))
}

function publish({ site }: Call) {
  publishComments(site!)
  return done
}

const DAY = 24 * 60

/** With what it is about. Comments of earlier days have other names for the text and the title. */
function toPersonal(site: Edition, { txt, ...comment }: Comment) {
  const { contentType, title } = findContent(site, comment.contentId) ?? {}
  return comment.createTime < minutesAgo(DAY)
    ? { ...comment, contentType, txt: '', content: txt, originalTitle: '', contentTitle: title }
    : { ...comment, contentType, txt, originalTitle: title }
}

/** Comments of somebody's, or to them. */
const listPersonal =
  (isMedia: boolean, choose: (comment: Comment, userId: string) => boolean): Handler =>
  (call) => {
    const site = call.site!
    const userId = readerOf(call)
    const known = isMedia ? recentMediaContents(site) : recentArticles(site)
    const ids = known.map(({ id }) => id)
    const rows = chooseComments(site, ids, (comment) => {
      return choose(comment, userId) && !!findMediaContent(site, comment.contentId) === isMedia
    })
    const { list, ...counts } = pageOf(rows, call.form)
    return { ...done, ...counts, list: list.map((comment) => toPersonal(site, comment)) }
  }

const isOwn = ({ userId }: Comment, reader: string) => userId === reader
const isToReader = ({ userId, replyUserId }: Comment, reader: string) =>
  replyUserId === reader && userId !== reader

/** Keeps a content for the reader, or several no longer. */
const collect = personal((call) => {
  const kept = collectedBy(call.site!, readerOf(call))
  const id = String(call.form.contentId)
  if (!kept.includes(id)) kept.unshift(id)
  return { ...done, msg: '收藏成功' }
})

const dropCollected = (name: string) =>
  personal((call) => {
    const kept = collectedBy(call.site!, readerOf(call))
    for (const id of String(call.form[name]).split(',')) {
      if (kept.includes(id)) kept.splice(kept.indexOf(id), 1)
    }
    return { ...done, msg: '已取消收藏' }
  })

/** An article as the list of kept ones has it: quotes as entities, and of some only the inner record. */
function toCollected({ id, contentType, ...data }: NonNullable<ReturnType<typeof findContent>>) {
  const title = data.title.replaceAll('“', '&ldquo;').replaceAll('”', '&rdquo;')
  const article = { id, contentType, ...data, title }
  return createDice(id).chance(0.2) ? { id, contentType, data: article } : article
}

const listCollected = (call: Call) => {
  const ids = collectedBy(call.site!, readerOf(call))
  const rows = ids.flatMap((id) => {
    const content = findMediaContent(call.site!, id) ? undefined : findContent(call.site!, id)
    return content ? toCollected(content) : []
  })
  return { ...done, ...pageOf(rows, call.form) }
}

const listCollectedMedia = (call: Call) => {
  const ids = collectedBy(call.site!, readerOf(call))
  const rows = ids.flatMap((id) => findMediaContent(call.site!, id) ?? [])
  const { list, ...counts } = pageOf(rows, call.form)
  return { ...done, ...counts, list: list.map((content) => toRecord(content)) }
}

const praiseBy =
  (name: string, does: boolean): Handler =>
  (call) => {
    praise(call.site!, praiserOf(call), String(call.form[name]), does)
    return done
  }

const CONTENT = '/contentapi/api/content'
const PAGE = 'pageNum pageSize'

/** What readers say to articles, which of them they like and which they keep. */
export default {
  [`POST ${CONTENT}/getFirstCommentList`]: signedWith(`id childSize ${PAGE}`, listFirst),
  [`POST ${CONTENT}/getChildCommentList`]: signedWith(`replyId ${PAGE}`, listReplies),
  [`POST ${CONTENT}/addComment`]: signedWith('contentId txt', addComment),
  'POST /native/comment': addNative,
  'POST /native/publish': publish,
  /** The host app keeps what its readers open; this is what they bring along. */
  'GET /native/read/:user': ({ site, params }) => readBefore(site!, params.user!),
  [`POST ${CONTENT}/addCommentPraise`]: signedWith('commentId', praiseBy('commentId', true)),
  [`POST ${CONTENT}/delCommentPraise`]: signedWith('commentId', praiseBy('commentId', false)),
  [`POST ${CONTENT}/getMyCommentList`]: signedWith(PAGE, listPersonal(false, isOwn)),
  [`POST ${CONTENT}/getAtMeCommentList`]: signedWith(PAGE, listPersonal(false, isToReader)),
  'POST /mpapi/api/mp/comment/getMyComment': signedWith(PAGE, listPersonal(true, isOwn)),

  [`POST ${CONTENT}/collect`]: signedWith('contentId contentType', collect),
  [`POST ${CONTENT}/deleteCollect`]: signedWith(
    'contentIds contentType',
    dropCollected('contentIds'),
  ),
  [`POST ${CONTENT}/getCollectList`]: signedWith(PAGE, listCollected),
  'POST /mpapi/api/mp/content/delCollect': signedWith(
    'contentId mediaId',
    dropCollected('contentId'),
  ),
  'POST /mpapi/api/mp/content/getMyCollectContentList': signedWith(PAGE, listCollectedMedia),

  [`POST ${CONTENT}/addPraise`]: signedWith('id type', praiseBy('id', true)),
  [`POST ${CONTENT}/delPraise`]: signedWith('id type', praiseBy('id', false)),
} satisfies Family
