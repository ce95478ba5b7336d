/*
 * Serves the messages pushed to phones and the feedback that readers send in. Pushed messages are
 * worked out from recent articles at every call. Feedback comes from a list per reader and site,
 * which listing and adding both reach through the same lookup.
 */
import { personal, readerOf, signedWith } from '../asked.ts'
import type { Call, Family } from '../centre.ts'
import { idOf, minutesAgo, pageOf, picture } from './records/common.ts'
import { recentArticles } from './records/contents.ts'
import { perReader } from './records/memory.ts'
import { keepFile } from './records/uploads.ts'

const done = { status: '200', msg: 'success' }
const DAY = 24 * 60

interface Feedback {
  id: string
  content: string
  /** 1 is an opinion, 2 a complaint about personal information. */
  type: number
  replyStatus: 0 | 1
  createtime: string
  attachList: { path: string }[]
  replyContent: string
}

/**
 * Starts a reader with an answered opinion and an unanswered complaint, nine and twenty days old,
 * so newest first. Without a user id the list starts empty.
 */
const feedbackOf = perReader((site, userId): Feedback[] =>
  userId
    ? [
        {
          id: idOf(`${site.siteId}/${userId}/feedback`),
          content:
            '希望文章页的字号能记住，每次打开都要重新调大，爸妈用着不方便。另外夜间看的时候背景有点刺眼。',
          type: 1,
          replyStatus: 1,
          createtime: minutesAgo(9 * DAY),
          attachList: [1, 2].map((at) => ({ path: picture('city', `feedback${at}`, 600, 800) })),
          replyContent:
            '您好，字号设置将在下个版本记住您的选择，深色模式也在开发中。感谢您的建议！',
        },
        {
          id: idOf(`${site.siteId}/${userId}/complaint`),
          content: '注销账号的入口在哪里？',
          type: 2,
          replyStatus: 0,
          createtime: minutesAgo(20 * DAY),
          attachList: [],
          replyContent: '',
        },
      ]
    : [],
)

const addFeedback = personal((call) => {
  // A form without files gives no attachments; one file or several are both flattened into an
  // array below.
  const { content, type, files = [] } = call.form
  const list = feedbackOf(call.site!, readerOf(call))
  // Goes to the front to keep the newest first. The id uses the length before the insertion, 2 on
  // top of the two samples, then 3, so ids differ as the list grows.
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

/** Some messages went out at a time that was set before; some have no title. */
function listPushed({ site, form }: Call) {
  // Index 2 and every fifth after it is timed, index 3 and every fourth after it has no title; at
  // 7 both hold. Index 2 was created 2980 minutes ago and timed for 2940, forty minutes later.
  const rows = recentArticles(site!).map(({ id, contentType, title }, at) => ({
    ...{ contentId: id, contentType, content: title, title: at % 4 === 3 ? '' : title },
    isTiming: at % 5 === 2 ? 1 : 0,
    timing: at % 5 === 2 ? minutesAgo(at * DAY + 60) : '',
    createtime: minutesAgo(at * DAY + 100),
  }))
  return { ...done, ...pageOf(rows, form) }
}

/** What the editors send to phones, and what people write to them. */
export default {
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
