import { counter, type Counter } from '../../counterPage.ts'
import { idOf, minutesAgo, pageOf } from '../../data/common.ts'
import { knownArticles } from '../../data/contents.ts'
import { feedbackOf } from '../../data/feedback.ts'
import { beginningOf } from '../../data/members.ts'
import { perReader } from '../../data/memory.ts'
import { keepFile } from '../../data/uploads.ts'
import { personal, readerOf, signedWith } from '../../requestFields.ts'
import { Refusal, type Call, type Family } from '../../server.ts'

const done = { status: '200', msg: 'success' }

const addFeedback = personal((call) => {
  const { content, type, files = [] } = call.form
  const list = feedbackOf(call.site!, readerOf(call))
  list.unshift({
    id: idOf(`${call.site!.siteId}/${readerOf(call)}/feedback/${list.length}`),
    content: String(content),
    type: Number(type),
    replyStatus: 0,
    createtime: minutesAgo(0),
    attachList: [files].flat().map((file) => ({ path: keepFile(file) })),
    replyContent: '',
  })
  return { ...done, msg: '提交成功' }
})

/**
 * Messages go to every phone, whether or not somebody is logged in there; one that is new has had few or
 * none. Some went out at a time that was set before; some have no title.
 */
const pushedTo = perReader((site, userId) =>
  knownArticles(site)
    .slice(0, userId ? beginningOf(userId, [47, 5, 0]) : 12)
    .map(({ id, contentType, data: { title, createtime, publishTime } }, at) => ({
      contentId: id,
      contentType,
      content: title,
      title: at % 4 === 3 ? '' : title,
      createtime,
      isTiming: at % 5 === 2 ? 1 : 0,
      timing: at % 5 === 2 ? publishTime : '',
    })),
)

/** Android and iPhones get their messages by ways of their own. */
const listPushed = (call: Call) =>
  ['1', '2'].includes(String(call.form.flatType))
    ? { ...done, ...pageOf(pushedTo(call.site!, readerOf(call)), call.form) }
    : new Refusal('flatType 不是 1 或 2')

/** Messages that somebody hasn't read. */
const unread = perReader((_, userId) => ({ count: beginningOf(userId, [128, 7, 0]) }))

/** Whoever opens the page has read them all. */
function readMessages({ site }: Call, userId: string): Counter {
  const messages = unread(site!, userId)
  const said = messages.count ? `已读 ${messages.count} 条消息` : '没有新消息'
  messages.count = 0
  return { said }
}

/** What the editors send to phones, and what people write to them. */
export default {
  'POST /operationapi/api/memberMsg/unreadCount': signedWith('userId', (call) => ({
    ...done,
    unreadCount: unread(call.site!, readerOf(call)).count,
  })),
  ...counter('www/h5/messagecenter/index.html', '消息中心', readMessages),

  'POST /operationapi/api/operation/push/pushContentList': signedWith(
    'pageNum pageSize flatType',
    listPushed,
  ),
  'POST /operationapi/api/operation/feedback/list': signedWith('pageNum pageSize', (call) => ({
    ...done,
    ...pageOf(feedbackOf(call.site!, readerOf(call)), call.json),
  })),
  'POST /operationapi/api/operation/feedback/doFeedback': signedWith('content type', addFeedback),
} satisfies Family
