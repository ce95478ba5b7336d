/*
 * Serves the love alliance requests from shared arrays of members, offers and comments, which the
 * handlers change in place. A user applies for membership first; only an approved member can post
 * an offer. New offers, comments and applications start as PENDING. The public offer list and the
 * comment lists return approved records only, while a member's own list returns offers in any
 * state. Every stored like is a user id in a record's `likerIds` set, from which responses derive
 * a count and a flag for the current user.
 */
import { hashId, matchesKeywords, minutesAgo } from '../../data/common.ts'
import { APPROVED, PENDING } from '../../data/practice/activities.ts'
import {
  allianceMembers,
  loveComments,
  loveOffers,
  updateIdentity,
  type AllianceMember,
  type LoveComment,
  type LoveOffer,
} from '../../data/practice/alliance.ts'
import { isInArea, publicPageUrl } from '../../data/practice/areas.ts'
import { setLiked } from '../../data/practice/contents.ts'
import {
  failure,
  handleList,
  pickTexts,
  requirePracticeFields,
  success,
  withSuccess,
} from '../../data/practice/responses.ts'
import { findImages } from '../../data/practice/uploads.ts'
import { userIdOf } from '../../requestFields.ts'
import { Rejection, type MockRequest, type Routes } from '../../server.ts'

/**
 * Filters anew on each call, because comments are added while the server runs. Counts and lists
 * both start here, so a pending comment is neither shown nor counted.
 */
const getApprovedComments = () => loveComments.filter(({ state }) => state === APPROVED)

/**
 * Takes `likerIds` out of the offer, since a Set would become an empty object in JSON. Clients get
 * the number of likes and their own flag instead.
 */
function toOfferResponse(request: MockRequest, { likerIds, ...offer }: LoveOffer) {
  // Replies saved by `addComment` have a `loveId` as well, so they count too: two approved
  // comments with three approved replies give 5.
  const commentNum = getApprovedComments().filter(({ loveId }) => loveId === offer.id).length
  const isPraise = likerIds.has(userIdOf(request)) ? 1 : 0
  return { ...offer, commentNum, praiseNum: likerIds.size, isPraise }
}

/**
 * Converts a comment or reply for a response. The field with the number of likes is called `praiseCount` in
 * comments, but `praiseNum` in replies.
 */
const toCommentResponse = (request: MockRequest, { likerIds, ...comment }: LoveComment) => ({
  ...comment,
  isPraise: likerIds.has(userIdOf(request)) ? 1 : 0,
  [comment.firstCommentId ? 'praiseNum' : 'praiseCount']: likerIds.size,
})

/**
 * Compares with the id of the top comment of a thread, also for replies to other replies. Callers
 * need a real id, because undefined would match comments that have no `firstCommentId`.
 */
const repliesTo = (commentId: unknown) =>
  getApprovedComments().filter(({ firstCommentId }) => firstCommentId === commentId)

/** Lists the comments on an offer, each with its first `childSize` replies. */
const listComments = handleList('loveId childSize userId', (request) =>
  getApprovedComments()
    .filter(({ loveId, firstCommentId }) => loveId === request.query.loveId && !firstCommentId)
    .map((comment) => {
      // Converts all replies before the list is cut, since `childNum` is the full number. With
      // five replies and a `childSize` of 2, `childNum` is 5 and `list` has two entries. A
      // `childSize` that isn't a number gives an empty list.
      const replies = repliesTo(comment.id).map((reply) => toCommentResponse(request, reply))
      return {
        ...toCommentResponse(request, comment),
        childNum: replies.length,
        list: replies.slice(0, Number(request.query.childSize)),
      }
    }),
)

/**
 * Creates a handler that adds or removes the user's like for an offer or a comment. The response contains the
 * new number of likes, but only for offers.
 */
const changeLike = (idField: 'loveId' | 'commentId', isLiked: boolean) =>
  requirePracticeFields(`loveId ${idField} lesseeId userId`, (request) => {
    const isOffer = idField === 'loveId'
    // The shared type names just the two properties that both kinds of records have, so the code
    // below works for either array.
    const records: { id: string; likerIds: Set<string> }[] = isOffer ? loveOffers : loveComments
    const record = records.find(({ id }) => id === request.form[idField])
    if (!record) return new Rejection('内容不存在')
    if (!userIdOf(request)) return new Rejection('请先登录')
    // Runs after both checks, so a request for an unknown record or without a user changes
    // nothing.
    const praiseCount = setLiked(record, userIdOf(request), isLiked)
    return isOffer ? { ...success, praiseCount } : success
  })

function addComment(request: MockRequest) {
  const { form } = request
  // Only the text '2' marks a reply. Any other level is treated as a comment on the offer itself.
  const isReply = form.level === '2'
  const offer = loveOffers.find(({ id }) => id === form.loveId)
  const firstComment = loveComments.find(({ id }) => id === form.firstCommentId)
  if (!userIdOf(request)) return new Rejection('请先登录')
  // The level must agree with the comment found: level '2' without an existing first comment
  // fails, and so does level '1' with one. The last condition refuses a first comment that is
  // itself a reply, which keeps threads two levels deep.
  if (!offer || isReply !== !!firstComment || firstComment?.firstCommentId) {
    return new Rejection('评论对象不存在')
  }
  // `replyId` may be the first comment or another reply. It is checked but not stored; the saved
  // reply keeps `firstCommentId` and `replyUserName`.
  if (isReply && !loveComments.some(({ id }) => id === form.replyId)) {
    return new Rejection('缺少回复对象')
  }
  // Adds the comment at the front, so lists show it before older ones once it is approved. The
  // array's length is part of the hashed text and grows with each addition, so successive comments
  // on an offer hash different texts.
  loveComments.unshift({
    ...pickTexts(
      request,
      'loveId',
      'lesseeId',
      'content',
      'userName',
      'userPortrait',
      'firstCommentId',
      'replyUserName',
    ),
    id: hashId(`${offer.id}/${loveComments.length}/new`),
    userId: userIdOf(request),
    createTime: minutesAgo(0),
    state: PENDING,
    likerIds: new Set<string>(),
  })
  return success
}

/**
 * A user has at most one membership created here, because `applyForMembership` refuses a second
 * one. Finding the first match is therefore enough.
 */
const findOwnMembership = (request: MockRequest) =>
  allianceMembers.find(({ userId }) => userId === userIdOf(request))

function addOffer(request: MockRequest) {
  const member = findOwnMembership(request)
  const fileList = findImages(request.form.pics)
  // Without a membership the left side is undefined, which differs from any submitted id. Such
  // users are turned away here, before their state matters.
  if (member?.id !== request.form.memberId) return new Rejection('成员与当前用户不符')
  if (!fileList) return new Rejection('图片不存在')
  // Also tells TypeScript that `member` exists, which `member.type` below relies on.
  if (member?.state !== APPROVED) return failure('暂无发布权限')
  // Computed before the insertion because both the offer and its public URL contain it.
  const id = hashId(`practice/love/${loveOffers.length}/new`)
  // Copies the newest offer to fill fields that the form doesn't supply, so the array must not be
  // empty. Everything specific to the new offer has to come after the copy. Without its own
  // `likerIds`, for example, the new offer would share a Set with the old one, and a like for
  // either would count for both.
  loveOffers.unshift({
    ...loveOffers[0]!,
    ...pickTexts(
      request,
      'title',
      'content',
      'contacts',
      'contactNumber',
      'region',
      'address',
      'lesseeId',
      'memberId',
    ),
    id,
    subjectName: String(request.form.memberName),
    memberType: member.type,
    state: PENDING,
    auditOpinion: '',
    createTime: minutesAgo(0),
    url: publicPageUrl('alliance-detail', `id=${id}`),
    fileList,
    likerIds: new Set<string>(),
  })
  return { ...success, msg: '发布成功，请等待审核' }
}

/**
 * Names of the fields that applying and modifying have in common. `objName` isn't among them
 * because only type 1 needs it, which `applyForMembership` checks itself.
 */
const FORM_FIELDS =
  'contacts contactNumber type introduce userName lesseeId region address regionFirst regionFirstCode userId'

/** Converts the application form to the fields of a member. `objName` is empty for a person. */
const readForm = (request: MockRequest) => ({
  ...pickTexts(request, 'contacts', 'contactNumber', 'objName', 'introduce', 'region', 'address'),
  type: Number(request.form.type),
  state: PENDING,
  auditOpinion: '',
})

function applyForMembership(request: MockRequest) {
  if (!userIdOf(request)) return new Rejection('请先登录')
  if (request.form.type === '1' && !request.form.objName) return new Rejection('缺少主体名称')
  // Applies to a membership in any state, including a rejected one. Changes after the first
  // application go through `updateMember`.
  if (findOwnMembership(request)) return failure('您已提交过申请，请勿重复提交')
  const userId = userIdOf(request)
  // The id depends only on the user id, so it is the same for a user each time it is computed.
  const member: AllianceMember = {
    ...readForm(request),
    id: hashId(`practice/member/${userId}`),
    userId,
  }
  allianceMembers.push(member)
  updateIdentity(member)
  return { ...success, msg: '提交成功，请等待审核' }
}

/** Changes the data of a member. An approved member stays approved, a rejected one is reviewed again. */
function updateMember(request: MockRequest) {
  const member = findOwnMembership(request)
  // The member is found by the current user and then compared with the submitted id, so users can
  // change only their own data.
  if (!member || member.id !== request.form.id) return new Rejection('成员与当前用户不符')
  if (member.state === PENDING) return failure('申请审核中，暂不能修改')
  // Must be read before the assignment below, because `readForm` contains PENDING and would
  // overwrite the old state.
  const newState = member.state === APPROVED ? APPROVED : PENDING
  // The last argument wins over the PENDING from `readForm`, so an approved member ends up
  // APPROVED. The old `auditOpinion` is cleared in either case. Changing the object in place keeps
  // its id, its user and its position in the array.
  Object.assign(member, readForm(request), { state: newState })
  updateIdentity(member)
  return { ...success, msg: '提交成功' }
}

/** The love alliance: its members, their offers of help, and comments on these offers. */
export default {
  'GET practice/cpcapi/love/getLoveList': handleList('cLesseeId userId', (request) =>
    loveOffers
      .filter(({ state, lesseeId }) => {
        return state === APPROVED && isInArea(request.query.cLesseeId, lesseeId)
      })
      .filter(({ title }) => matchesKeywords(title, request.query.keyword))
      .map((offer) => toOfferResponse(request, offer)),
  ),
  'GET practice/cpcapi/love/getMyLoveList': handleList('lesseeId memberId userId', (request) =>
    loveOffers
      .filter(({ memberId }) => memberId === request.query.memberId)
      .map((offer) => toOfferResponse(request, offer)),
  ),
  'GET practice/cpcapi/love/getLoveInfo': requirePracticeFields('loveId userId', (request) => {
    const offer = loveOffers.find(({ id }) => id === request.query.loveId)
    // An unknown id isn't an error here: the response is a success without data.
    return offer ? withSuccess(toOfferResponse(request, offer)) : success
  }),
  'POST practice/cpcapi/love/addLove': requirePracticeFields(
    'title content contacts contactNumber region address regionFirst regionFirstCode lesseeId memberId memberName userId',
    addOffer,
  ),
  'GET practice/cpcapi/statistics/addVisitCount': requirePracticeFields(
    'id type userId',
    () => success,
  ),

  'GET practice/cpcapi/love/member/getInfo': requirePracticeFields('memberId userId', (request) => {
    const member = findOwnMembership(request)
    if (!member || member.id !== request.query.memberId) return new Rejection('成员不存在')
    return withSuccess(member)
  }),
  'POST practice/cpcapi/love/member/apply': requirePracticeFields(FORM_FIELDS, applyForMembership),
  'POST practice/cpcapi/love/member/modify': requirePracticeFields(
    `id ${FORM_FIELDS}`,
    updateMember,
  ),

  'POST practice/cpcapi/statistics/love/addPraise': changeLike('loveId', true),
  'POST practice/cpcapi/statistics/love/delPraise': changeLike('loveId', false),
  'POST practice/cpcapi/statistics/love/comment/addPraise': changeLike('commentId', true),
  'POST practice/cpcapi/statistics/love/comment/delPraise': changeLike('commentId', false),

  'GET practice/cpcapi/love/comment/getCommentList': listComments,
  'GET practice/cpcapi/love/comment/getChildCommentList': handleList(
    'commentId userId',
    (request) =>
      repliesTo(request.query.commentId).map((reply) => toCommentResponse(request, reply)),
  ),
  'POST practice/cpcapi/love/comment/addComment': requirePracticeFields(
    'loveId content lesseeId userName level userId',
    addComment,
  ),
} satisfies Routes
