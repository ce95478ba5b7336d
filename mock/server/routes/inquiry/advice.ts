import type { Edition } from '../../../editions.ts'
import { matchesKeywords, minutesAgo } from '../../data/common.ts'
import {
  adviceOf,
  approvedAdviceOf,
  countAdvice,
  findAdvice,
  toAdviceRecord,
  type Advice,
} from '../../data/inquiry/advice.ts'
import { countComments } from '../../data/inquiry/comments.ts'
import {
  consultationsOf,
  findConsultation,
  isOpen,
  OFFLINE,
  type Consultation,
} from '../../data/inquiry/consultations.ts'
import { findDictionaryEntry } from '../../data/inquiry/dictionary.ts'
import { cluesOf, experts } from '../../data/inquiry/experts.ts'
import { createResultsResponse, failure, success } from '../../data/inquiry/responses.ts'
import { findPerson } from '../../data/people.ts'
import { countLikes, createNewId, likedIds } from '../../data/reactions.ts'
import { requireLogin, requireSignedFields, userIdOf } from '../../requestFields.ts'
import { RawResponse, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

/**
 * Converts a piece of advice for a response to a user: adds its author and the numbers of its likes and
 * comments. As on the real server, a few records have the author's portrait in `headImag` instead of
 * `userHeadImg`.
 */
function toUserRecord(edition: Edition, advice: Advice, currentUserId: string) {
  const author = findPerson(edition, advice.userId)
  const index = adviceOf(edition).indexOf(advice)
  return {
    ...toAdviceRecord(edition, advice),
    userNickname: author?.name ?? '热心市民',
    [index % 10 === 3 ? 'headImag' : 'userHeadImg']: author?.portrait ?? '',
    likeQuantity: countLikes(advice.id, 1500),
    isLiked: likedIds(edition, currentUserId).has(advice.id),
    commentTotal: countComments(edition, advice.id),
  }
}

/** Like `toUserRecord`, but for lists, in which a few records have `contentId` instead of `id`. */
function toListRecord(edition: Edition, advice: Advice, currentUserId: string) {
  const { id, ...record } = toUserRecord(edition, advice, currentUserId)
  return adviceOf(edition).indexOf(advice) % 10 === 7
    ? { ...record, contentId: id }
    : { ...record, id }
}

function searchAdvice(request: MockRequest) {
  const { keywords, activityId } = request.form
  const matchingAdvice = approvedAdviceOf(request.edition!)
    .filter((advice) => !activityId || advice.activityId === activityId)
    .filter(({ title, content }) => matchesKeywords(title + content, keywords))
  return createResultsResponse(matchingAdvice, request.form, (advice) =>
    toListRecord(request.edition!, advice, userIdOf(request)),
  )
}

const listOwnAdvice = requireLogin((request) => {
  const currentUserId = userIdOf(request)
  const ownAdvice = adviceOf(request.edition!).filter(({ userId }) => userId === currentUserId)
  return createResultsResponse(ownAdvice, request.form, (advice) =>
    toListRecord(request.edition!, advice, currentUserId),
  )
})

/** Returns a piece of advice. Only its author can see it before it is approved. */
function getAdvice(request: MockRequest) {
  const advice = findAdvice(request.edition!, request.query.contentId)
  const currentUserId = userIdOf(request)
  if (!advice || (advice.reviewStatus !== 1 && advice.userId !== currentUserId)) {
    return failure('建言不存在')
  }
  const { rejectReason, ...record } = toUserRecord(request.edition!, advice, currentUserId)
  const [reply] = record.replyList ?? []
  return {
    ...success,
    data: {
      ...record,
      // The text is HTML in this response, but plain text in lists.
      content: record.content.replace(/\n/g, '<br>'),
      events: rejectReason ? [{ describe: rejectReason }] : [],
      ...(reply && { reply: { userNickName: reply.userNickName, createTime: reply.createTime } }),
    },
  }
}

const FORM_FIELDS =
  'title content longitude latitude locationAddress involveFields activityId regionalClassify businessType'

/** Adds a piece of advice, which then waits for a review. */
const createAdvice = requireLogin((request) => {
  const { form, edition } = request
  const [title, content] = [String(form.title), String(form.content)]
  const consultation = findConsultation(edition!, form.activityId)
  if (!title.trim() || title.length > 25) return failure('标题不符合要求')
  if (!content.trim() || content.length > 2000) return failure('内容不符合要求')
  if (!findDictionaryEntry('involveFields', form.involveFields)) return failure('领域不存在')
  if (!findDictionaryEntry('regionalClassify', form.regionalClassify)) return failure('县市不存在')
  if (!consultation || !isOpen(consultation)) return failure('议题不在征集期内')
  adviceOf(edition!).unshift({
    id: createNewId(`${edition!.siteId}/advice`),
    userId: userIdOf(request),
    title,
    content,
    submitTime: minutesAgo(0),
    involveFields: String(form.involveFields),
    regionalClassify: String(form.regionalClassify),
    activityId: consultation.id,
    reviewStatus: 0,
    acceptStatus: 0,
    adoptStatus: 0,
    replyStatus: 0,
    rejectReason: '',
  })
  return success
})

/** Adds to a consultation how many pieces of advice it has received, and from how many authors. */
function withAdviceCount(edition: Edition, consultation: Consultation) {
  const advice = approvedAdviceOf(edition).filter(
    ({ activityId }) => activityId === consultation.id,
  )
  const userQty = new Set(advice.map(({ userId }) => userId)).size
  return { ...consultation, contentQty: advice.length, userQty }
}

/** Value of `queryType` that sorts consultations by the amount of advice instead of the start time. */
const MOST_ADVICE_FIRST = 2

function searchConsultations({ edition, json }: MockRequest) {
  const { location = '', keywords, queryType } = json
  const matchingConsultations = consultationsOf(edition!)
    .filter(({ status, topic }) => status !== OFFLINE && matchesKeywords(topic, keywords))
    .filter((consultation) => !location || consultation.location === location)
    .map((consultation) => withAdviceCount(edition!, consultation))
  if (Number(queryType) === MOST_ADVICE_FIRST) {
    matchingConsultations.sort((a, b) => b.contentQty - a.contentQty)
  } else {
    matchingConsultations.sort((a, b) => (a.startTime < b.startTime ? 1 : -1))
  }
  return createResultsResponse(matchingConsultations, json)
}

function getConsultation({ edition, json }: MockRequest) {
  const consultation = findConsultation(edition!, json.id)
  return consultation
    ? { ...success, data: withAdviceCount(edition!, consultation) }
    : failure('议题不存在')
}

function searchExperts({ json }: MockRequest) {
  const matchingExperts = experts
    .filter(({ status }) => !json.status || status === json.status)
    .filter(({ teamType }) => !json.teamType || teamType === Number(json.teamType))
    .filter(({ userName, career }) => matchesKeywords(userName + career, json.keyword))
  return createResultsResponse(matchingExperts, json)
}

const PAGE_FIELDS = 'pageNum pageSize'

/**
 * Page of another web app to which the mini-app links. Displays the name of the expert whose id is in the
 * URL.
 */
const EXPERT_PAGE = `<!doctype html>
<html lang="zh-CN">
  <meta charset="utf-8">
  <meta name="viewport" content="width=device-width">
  <title>观察团</title>
  <body style="margin: 16px; font: 15px/1.6 sans-serif">
    <h1 style="font-size: 18px">我的咨询</h1>
    <p>这里是观察团的页面。</p>
    <script>
      const names = ${JSON.stringify(Object.fromEntries(experts.map(({ id, userName }) => [id, userName])))}
      const [, id] = /[?&]id=([^&]*)/.exec(location.hash) || []
      if (names[id]) document.querySelector('h1').textContent = names[id]
    </script>
  </body>
</html>
`

/** Advice by citizens, the consultations that ask for it, and the experts of the think tank. */
export default {
  'POST /voxapi/custom/getContentList': requireSignedFields(
    `${PAGE_FIELDS} businessType`,
    searchAdvice,
  ),
  'POST /voxapi/content/getMyContent': requireSignedFields(
    `${PAGE_FIELDS} businessType`,
    listOwnAdvice,
  ),
  'GET /voxapi/content/questionDetails': requireSignedFields('contentId', getAdvice),
  'POST /voxapi/content/contentPost': requireSignedFields(FORM_FIELDS, createAdvice),
  'POST /voxapi/custom/statByField': requireSignature(({ edition }) => ({
    ...success,
    data: countAdvice(edition!, 'involveFields'),
  })),
  'POST /voxapi/custom/statByAccepter': requireSignature(({ edition }) => ({
    ...success,
    data: countAdvice(edition!, 'regionalClassify'),
  })),

  'POST /voxapi/custom/getActivityHotList': requireSignedFields(
    `${PAGE_FIELDS} queryType scopeType`,
    searchConsultations,
  ),
  'POST /voxapi/custom/getActivityDetail': requireSignedFields('id', getConsultation),

  'POST /voxapi/api/obsServerTeam/list': requireSignedFields(PAGE_FIELDS, searchExperts),
  'POST /voxapi/api/obsServerTeam/getClueList': requireSignature(
    requireLogin((request) => ({ ...success, data: cluesOf(userIdOf(request)) })),
  ),
  'GET /h5/smgct/index.html': () => new RawResponse(EXPERT_PAGE, 'text/html'),
} satisfies Routes
