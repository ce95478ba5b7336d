/*
 * Answers requests for push messages, the number of unread ones and a user's feedback. The count
 * route and the message page share the object from `unreadMessagesOf`: opening the page sets its
 * count to 0, and the next count request reports that. In the same way, new feedback is put into
 * the very list that the feedback route pages through.
 */
import { createActionPage, type ActionPageState } from '../../actionPage.ts'
import { hashId, minutesAgo, paginate } from '../../data/common.ts'
import { recentContents } from '../../data/contents.ts'
import { feedbackOf } from '../../data/feedback.ts'
import { pickByAccount } from '../../data/users.ts'
import { oncePerUser } from '../../data/oncePerEdition.ts'
import { saveUpload } from '../../data/uploads.ts'
import { requireLogin, userIdOf, requireSignedFields } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

/**
 * Spread into the replies before their own fields, so that a later `msg` replaces this one. The
 * status is a string, unlike the numbers in `dailyCheckIn.ts`.
 */
const success = { status: '200', msg: 'success' }

/**
 * Runs inside two wrappers: the route first requires the signed fields `content` and `type`, then
 * `requireLogin` decides whether this function is called.
 */
const addFeedback = requireLogin((request) => {
  // `files` is optional. The default and the `flat()` below let no file, a single file and a list
  // of files take the same path: `f` becomes `[f]`, and `[f, g]` stays as it is.
  const { content, type, files = [] } = request.form
  const feedback = feedbackOf(request.edition!, userIdOf(request))
  // Puts the newest entry first. The ID is hashed from the length before the insertion: with 3
  // entries in the list, the text ends with `/feedback/3`, and the next one gets `/feedback/4`.
  // Removing entries would make these numbers repeat.
  feedback.unshift({
    id: hashId(`${request.edition!.siteId}/${userIdOf(request)}/feedback/${feedback.length}`),
    content: String(content),
    type: Number(type),
    replyStatus: 0,
    createtime: minutesAgo(0),
    attachList: [files].flat().map((file) => ({ path: saveUpload(file) })),
    replyContent: '',
  })
  return { ...success, msg: '提交成功' }
})

/** Push messages that a user or a guest has received. Some were scheduled, some have no title. */
const pushMessagesOf = oncePerUser((edition, userId) =>
  recentContents(edition)
    .slice(0, userId ? pickByAccount(userId, [47, 5, 0]) : 12)
    .map(({ id, contentType, data: { title, createtime, publishTime } }, index) => ({
      contentId: id,
      contentType,
      content: title,
      title: index % 4 === 3 ? '' : title,
      createtime,
      isTiming: index % 5 === 2 ? 1 : 0,
      timing: index % 5 === 2 ? publishTime : '',
    })),
)

/** Lists push messages. The field `flatType` must be 1 (Android) or 2 (other systems). */
const listPushMessages = (request: MockRequest) =>
  ['1', '2'].includes(String(request.form.flatType))
    ? { ...success, ...paginate(pushMessagesOf(request.edition!, userIdOf(request)), request.form) }
    : new Rejection('flatType 不是 1 或 2')

/** Number of messages that a user hasn't read. */
const unreadMessagesOf = oncePerUser((_, userId) => ({ count: pickByAccount(userId, [128, 7, 0]) }))

/** Marks all messages as read when the user opens the page. */
function readMessages({ edition }: MockRequest, userId: string): ActionPageState {
  // This must be the stored object and not a copy, because the reset below has to reach the count
  // route.
  const unreadMessages = unreadMessagesOf(edition!, userId)
  // Built before the reset, as it needs the old number: a user with 7 unread messages is told
  // about 7, and after a reload that there are no new ones.
  const message = unreadMessages.count ? `已读 ${unreadMessages.count} 条消息` : '没有新消息'
  unreadMessages.count = 0
  return { message }
}

/** Push messages to users, and the feedback that users send to the editors. */
export default {
  'POST /operationapi/api/memberMsg/unreadCount': requireSignedFields('userId', (request) => ({
    ...success,
    unreadCount: unreadMessagesOf(request.edition!, userIdOf(request)).count,
  })),
  ...createActionPage('www/h5/messagecenter/index.html', '消息中心', readMessages),

  'POST /operationapi/api/operation/push/pushContentList': requireSignedFields(
    'pageNum pageSize flatType',
    listPushMessages,
  ),
  'POST /operationapi/api/operation/feedback/list': requireSignedFields(
    'pageNum pageSize',
    (request) => ({
      ...success,
      ...paginate(feedbackOf(request.edition!, userIdOf(request)), request.json),
    }),
  ),
  'POST /operationapi/api/operation/feedback/doFeedback': requireSignedFields(
    'content type',
    addFeedback,
  ),
} satisfies Routes
