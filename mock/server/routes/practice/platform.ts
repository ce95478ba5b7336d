/*
 * Answers the requests that the practice pages share: the host app's public fields, a user's
 * identity, messages, image uploads, and fixed JSON and web pages. Most handlers are built with
 * `requirePracticeFields` or `handleList`, which take the names of the request fields. Messages
 * are stored without final link targets; `listMessages` works these out from `msgCode` for each
 * response. A saved phone number and the read marks are written into the shared data objects, so
 * later requests see them.
 */
import { accounts } from '../../../accounts.ts'
import { listItemsOf } from '../../data/channelLists.ts'
import { hashId } from '../../data/common.ts'
import { ACCOUNT_ARTICLE } from '../../data/contentTypes.ts'
import { mediaContentsOf } from '../../data/mediaContents.ts'
import { getApprovedActivities } from '../../data/practice/activities.ts'
import { areas, dictionaryGroups, practiceEdition, regionTree } from '../../data/practice/areas.ts'
import { shows } from '../../data/practice/contents.ts'
import { identities, messages, organisation } from '../../data/practice/people.ts'
import {
  failure,
  handleList,
  requirePracticeFields,
  success,
} from '../../data/practice/responses.ts'
import { services } from '../../data/practice/services.ts'
import { tasks } from '../../data/practice/tasks.ts'
import { saveImage } from '../../data/practice/uploads.ts'
import { wishes } from '../../data/practice/wishes.ts'
import { findUser } from '../../data/users.ts'
import { createWebPage } from '../../html.ts'
import { fieldsOf, userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'
import { signatureOf } from '../../signature.ts'

/**
 * Adds the host app's public fields and a signature to the fields in `data`. The mock host sends this
 * request.
 */
function signFields({ edition, json }: MockRequest) {
  // Takes `data` out of the body so that its members become top-level fields, which are signed
  // like the others.
  const { data, ...phoneFields } = json
  // Later spreads win: a `versionName` in the body replaces '5.2.0', and one in `data` replaces
  // both. The signature is calculated after this merge, so it covers the values that are returned.
  const fields = {
    currentTimeMillis: Date.now(),
    siteId: edition!.siteId,
    versionName: '5.2.0',
    platform: 'android',
    ...phoneFields,
    ...(data as object),
  }
  return { ...fields, signature: signatureOf(fields, edition!.clientSign) }
}

/** Saves the phone number that a user entered in the mock host. */
function bindPhoneNumber({ edition, json }: MockRequest) {
  const user = findUser(edition!, json.id)
  if (!user) return failure('请先登录')
  user.phone = String(json.phone)
  return success
}

function showIdentity({ query }: MockRequest) {
  const account = accounts.find(({ id }) => id === query.userId)
  if (account && account.phone !== query.phone) return failure('手机号与用户不符')
  // A user without an entry in `identities` gets the plain success response, because spreading
  // undefined adds nothing.
  return { ...success, ...identities[String(query.userId)] }
}

/**
 * Returns the id of a record to which a message links. The kind of record, such as an activity or a wish,
 * depends on `msgCode`.
 */
function findMessageTarget(msgCode: string) {
  if (msgCode.startsWith('active')) return getApprovedActivities()[0]!.id
  if (msgCode.startsWith('show')) return shows[0]!.id
  // 'commit_practical_task' leads to the first task that `organisation` created itself, any other
  // code with this ending to the first task of another organisation. The data must contain both
  // kinds, or `.id` throws.
  if (msgCode.endsWith('practical_task')) {
    const isOwnTask = msgCode === 'commit_practical_task'
    return tasks.find(({ orgId }) => (orgId === organisation.id) === isOwnTask)!.id
  }
  // Matches anywhere in the code, so it must follow the prefix checks: 'active_order' would
  // already have returned an activity.
  if (/order|arrange/.test(msgCode)) return services[1]!.id
  return msgCode.startsWith('wish') ? wishes[0]!.id : hashId(msgCode)
}

/** Returns the title, type and id of the news to which a message links, if it links to any. */
function findMessageNews(msgCode: string) {
  // The first two items of the list serve as the latest and the commented news. Both must exist,
  // because their `data` is read below for every message, whatever its code.
  const [latestNews, commentedNews] = listItemsOf(practiceEdition, 'wm_yaowen')!
  const mediaArticle = mediaContentsOf(practiceEdition).find(
    ({ contentType, title }) => contentType === ACCOUNT_ARTICLE && !/[<&]/.test(title),
  )
  // Works as a lookup table: a code other than these three gives undefined, and the caller then
  // spreads nothing into the message.
  const content = {
    news: latestNews!.data,
    news_comment_replay: commentedNews!.data,
    media_comment_replay: mediaArticle!,
  }[msgCode]
  if (!content) return
  const { id, title, contentType } = content
  return { contentId: id, title, contentType }
}

/**
 * The news fields are spread last so that they replace the stored title and the `contentId` set
 * above them. For the code 'news', `contentId` is the id of the latest news, while `bizId` stays
 * `hashId('news')`.
 */
const listMessages = handleList('userId', (request) =>
  (messages[userIdOf(request)] ?? []).map((message) => ({
    ...message,
    contentId: message.contentId && findMessageTarget(message.msgCode),
    bizId: message.msgCode.startsWith('love') ? '' : findMessageTarget(message.msgCode),
    ...findMessageNews(message.msgCode),
  })),
)

function markMessagesAsRead(request: MockRequest) {
  // Changes the stored messages themselves, which `listMessages` copies on the next request.
  for (const message of messages[userIdOf(request)] ?? []) message.isRead = 1
  return success
}

/** Saves uploaded images: a single one in the field `file`, or any number in `files`. */
const upload = requirePracticeFields('userId', (request) => {
  const { files, file } = request.form
  // Turns one value or an array into a flat list and drops whatever isn't a file. With neither
  // field, `[undefined]` becomes an empty list, which the next check rejects.
  const images = [files ?? file].flat().filter((value) => value instanceof Blob)
  if (!images.length) return new Rejection('没有文件')
  if (!fieldsOf(request).lesseeId) return failure('缺少所属地区')
  // The field name decides the shape of the response, not the number of images: one image in
  // `files` still gives a `list`.
  return file
    ? { ...success, path: saveImage(file).path }
    : { ...success, list: images.map(saveImage) }
})

/** Routes that all pages of the civilisation practice need: areas, options, roles, messages and uploads. */
export default {
  'POST /native/publicParams': signFields,
  'POST /native/phone': bindPhoneNumber,

  'GET practice/cpcdr/json/arealist.json': () => ({ areas }),
  'GET practice/cpcdr/json/areajson.json': () => ({ areas: regionTree }),
  'GET practice/cpcapi/common/getDicProperties': requirePracticeFields('type', () => ({
    ...success,
    list: dictionaryGroups,
  })),
  'GET practice/cpcapi/user/getCpcUserInfo': requirePracticeFields('phone userId', showIdentity),

  'POST practice/memberapi/api/msg/getUserMsgList': listMessages,
  'POST practice/memberapi/api/msg/readMsg': requirePracticeFields('', markMessagesAsRead),

  'POST practice/cpcapi/file/uploadFile': upload,
  'POST practice/cpcapi/activity/uploadActivityCover': upload,
  'POST practice/cpcapi/order/uploadServiceCover': upload,
  'POST practice/cpcapi/order/uploadSummaryAttach': upload,

  'GET practice/html/Volunteers.html': () =>
    createWebPage(
      '申请志愿者服务协议',
      '志愿服务出于自愿，不计报酬。请如实填写信息，按时到岗，注意安全。',
    ),
  'GET www/practice/index.html': () =>
    createWebPage('新时代文明实践', '身边的活动、阵地和志愿者，都在这里。'),
  'GET www/practice/guide.html': () =>
    createWebPage('农耕文化馆游玩攻略', '插秧请穿旧鞋，周末上午人少。'),
  'GET www/practice/rules.html': () =>
    createWebPage('山货集市公约', '明码标价，不缺斤少两，收摊带走垃圾。'),
  'GET www/practice/tour.html': () => createWebPage('滨江非遗工坊全景', '站在工坊中间，四处看看。'),
} satisfies Routes
