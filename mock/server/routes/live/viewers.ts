import { createHash } from 'node:crypto'
import { editions } from '../../../editions.ts'
import { hashId, matchesKeywords, paginate, imageUrl } from '../../data/common.ts'
import { createWebPage } from '../../html.ts'
import { getDesk, type ProducerDesk } from '../../live/producer/desk.ts'
import { cashOutPrize, openRedPacket, prizesOf } from '../../live/redPackets.ts'
import type { Room, RoomUser } from '../../live/room.ts'
import { findRoom, getSampleRooms } from '../../live/rooms.ts'
import type { Fields } from '../../requestBody.ts'
import { fieldsOf, requireFields, requireSignedFields } from '../../requestFields.ts'
import {
  RawResponse,
  Rejection,
  type Handler,
  type MockRequest,
  type Routes,
} from '../../server.ts'
import { requireSignature } from '../../signature.ts'
import { remindersOf } from './liveStreamLists.ts'

const success = (obj?: unknown) => ({ status: 200, msg: 'success', obj })
const successList = (list: unknown[]) => ({
  status: 200,
  msg: 'success',
  list,
  total: list.length,
})
const failure = (msg: string) => ({ status: 500, msg })

type RoomHandler = (desk: ProducerDesk, fields: Fields, request: MockRequest) => unknown

/** Handles a request about the room with the id `liveId`. */
const withRoom =
  (handler: RoomHandler): Handler =>
  (request) => {
    const fields = fieldsOf(request)
    return findRoom(fields.liveId)
      ? handler(getDesk(String(fields.liveId)), fields, request)
      : failure('直播不存在')
  }

/** Like `withRoom`, but the request must be signed and have the fields `fieldNames`, separated by spaces. */
const withSignedRoom = (fieldNames: string, handler: RoomHandler) =>
  requireSignedFields(`liveId ${fieldNames}`.trim(), withRoom(handler))

/** Viewers who have logged in with WeChat, by their token. */
const weChatUsers = new Map<string, RoomUser>()

/** Handles a signed request of a viewer who has logged in with WeChat. */
const withWeChatUser = (createHandler: (user: RoomUser) => Handler) =>
  requireSignature((request) => {
    const user = weChatUsers.get(String(request.headers.wxtoken))
    return user ? createHandler(user)(request) : { status: 406, msg: '微信登录已过期' }
  })

const toPlainText = (html: string) => html.replace(/<[^>]*>/g, '').trim()

/** Adds the author of a comment to all open lotteries that ask for exactly this text. */
function enterLotteries({ room }: ProducerDesk, { userId, userName }: RoomUser, content: string) {
  for (const lottery of room.lotteries) {
    if (lottery.status === 2 || lottery.endTime < Date.now()) continue
    if (toPlainText(content) !== lottery.content) continue
    const entries = room.lotteryEntries.get(lottery.activityId) ?? new Map()
    entries.set(userId, { userName, winStatus: 0 })
    room.lotteryEntries.set(lottery.activityId, entries)
  }
}

/** Accepts a comment. It is added to the chat a moment after the response. */
function sendComment(desk: ProducerDesk, fields: Fields, user: RoomUser) {
  const { config, mutedUsers, comments } = desk.room
  const content = String(fields.content ?? '')
  if (!config.permitComment) return failure('直播间已关闭评论')
  if (config.mutedState || mutedUsers.has(user.userId)) return failure('您已被禁言')
  if (!toPlainText(content) && !fields.resourceUrl) return failure('消息不能为空')
  const citedComment = comments.find(({ msgId }) => msgId === fields.citeMsgId)
  enterLotteries(desk, user, content)
  const comment = desk.prepareComment({
    ...user,
    content,
    status: config.examineType === 2 ? 2 : 1,
    resourceType: Number(fields.resourceType),
    resourceUrl: String(fields.resourceUrl ?? ''),
    resourceLength: Number(fields.resourceLength),
    resourceHeight: Number(fields.resourceHeight),
    resourceWidth: Number(fields.resourceWidth),
    ...(citedComment && {
      citeMsgId: citedComment.msgId,
      citeMsgContent: citedComment.content,
    }),
  })
  setTimeout(() => desk.addComment(comment), 100)
  const { msgId, userId, userName, userHeadImg, createTime } = comment
  return success({
    examineType: config.examineType,
    msgId,
    userId,
    userName,
    userHeadImg,
    createTime,
  })
}

function deleteOwnComment(desk: ProducerDesk, { msgId, userId }: Fields) {
  const ownComment = desk.room.comments.find(
    (comment) => comment.msgId === msgId && comment.userId === userId,
  )
  if (!ownComment) return failure('只能删除自己的评论')
  desk.deleteComment(ownComment.msgId)
  return success()
}

/** Likes a report, or removes the like. Guests are identified by their device. */
function setReportLike({ room }: ProducerDesk, fields: Fields) {
  const reportId = Number(fields.reportId)
  const likerIds = room.reportLikes.get(reportId) ?? new Set()
  const likerId = String(fields.userId || fields.deviceId)
  if (Number(fields.operateType) === 1) likerIds.add(likerId)
  else likerIds.delete(likerId)
  room.reportLikes.set(reportId, likerIds)
  return success(countLikes(room.reportLikes, reportId))
}

/** Returns the number of a report's likes: some invented ones, and those of users and guests. */
const countLikes = (reportLikes: Map<number, Set<string>>, reportId: number) =>
  ((reportId * 7) % 40) + (reportLikes.get(reportId)?.size ?? 0)

/** Returns the id of the room to which a report belongs. A report's id starts with the id of its room. */
const roomIdOfReport = (reportId: unknown) => String(Math.floor(Number(reportId) / 100))

/** Returns for each report id how many likes the report has, and whether the user likes it. */
function getReportLikes(request: MockRequest) {
  const { reportIds, userId, deviceId } = fieldsOf(request)
  const ids = String(reportIds).split(',').filter(Boolean).map(Number)
  const reportLikes = findRoom(roomIdOfReport(ids[0]))?.reportLikes ?? new Map()
  const likerId = String(userId || deviceId)
  const entries = ids.map((id) => [
    id,
    {
      likeStatus: reportLikes.get(id)?.has(likerId) ?? false,
      likeCount: countLikes(reportLikes, id),
    },
  ])
  return success(Object.fromEntries(entries))
}

/** Ids of the coupons that users have claimed, by user id. */
const claimedCoupons = new Map<string, Set<string>>()

function claimCoupon({ room }: ProducerDesk, fields: Fields) {
  const [userId, couponId] = [String(fields.userId), String(fields.couponId)]
  const couponIds = claimedCoupons.get(userId) ?? new Set()
  if (!room.coupons.some(({ id }) => id === fields.couponId)) return failure('优惠券已下线')
  if (couponIds.has(couponId)) return failure('您已经领过这张优惠券了')
  claimedCoupons.set(userId, couponIds.add(couponId))
  return success()
}

/** Returns for each coupon id whether the user has claimed the coupon. */
const getCouponClaims: RoomHandler = (_, { couponIds, userId }) => {
  const claimedIds = claimedCoupons.get(String(userId))
  const entries = String(couponIds)
    .split(',')
    .map((id) => [id, claimedIds?.has(id) ?? false])
  return success(Object.fromEntries(entries))
}

/** Sets or removes the reminder for a live stream. */
function setReminder({ room }: ProducerDesk, { type, userId }: Fields, { edition }: MockRequest) {
  if (!userId) return new Rejection('请先登录')
  const reminders = remindersOf(edition ?? editions[0]!, String(userId))
  if (Number(type) === 1) reminders.add(room.id)
  else reminders.delete(room.id)
  return success()
}

/** Returns a user's prizes without `userId` and `batchNo`, which the API doesn't return. */
const listPrizes = (userId: unknown) =>
  prizesOf(String(userId)).map(({ userId: _, batchNo: __, ...prize }) => prize)

/** Simulates WeChat's login page: logs in as a new user, sets the cookies and goes back to the room. */
function logInWithWeChat({ query: { back } }: MockRequest) {
  const token = hashId(`wx/${weChatUsers.size}`)
  weChatUsers.set(token, {
    userId: hashId(token),
    userName: `微信网友${weChatUsers.size + 1}`,
    userPhone: '',
    userHeadImg: imageUrl('portrait/man', token.slice(0, 6), 120, 120),
  })
  const expires = Date.now() + 12 * 3_600_000
  const url = JSON.stringify(String(back)).replaceAll('<', '\\u003c')
  const script = `document.cookie = 'wxToken=${token}; path=/'
document.cookie = 'expireDate=${expires}; path=/'
location.replace(${url})`
  return new RawResponse(
    `<!doctype html><title>微信登录</title><script>${script}</script>`,
    'text/html',
  )
}

const toRoomUser = (fields: Fields): RoomUser => ({
  userId: String(fields.userId ?? ''),
  userName: String(fields.username ?? ''),
  userHeadImg: String(fields.headImg ?? ''),
  userPhone: String(fields.phone ?? ''),
})

/**
 * Creates a handler that shows a web page for an activity, coupon, product or job.
 *
 * @param listNames returns the ids and names of the items in a room that have such a page
 */
const handleOfferPage =
  (listNames: (room: Room) => [id: string, name: string][], text: string): Handler =>
  ({ query }) => {
    const names = new Map(getSampleRooms().flatMap(listNames))
    const name = names.get(String(query.id))
    return name ? createWebPage(name, text) : undefined
  }

/** The API for viewers of live rooms. */
export default {
  'POST /liveapi/liveCommon/send': withSignedRoom('userId username content', (desk, fields) =>
    fields.userId ? sendComment(desk, fields, toRoomUser(fields)) : new Rejection('请先登录'),
  ),
  'POST /liveapi/liveCommon/deleteMyComment': withSignedRoom('userId msgId', deleteOwnComment),
  'POST /liveapi/wx/liveCommon/send': withWeChatUser((user) =>
    requireFields(
      'liveId content',
      withRoom((desk, fields) => sendComment(desk, fields, user)),
    ),
  ),
  'POST /liveapi/wx/live/saveAudienceCount': withWeChatUser(() => withRoom(() => success())),
  'POST /liveapi/wx/getTemporaryRecording': withWeChatUser(() =>
    requireFields('mediaId', ({ json, form }) => {
      const name = hashId(String(json.mediaId ?? form.mediaId))
      return success({ url: `https://stream.velmor.example/vod/${name}.mp3` })
    }),
  ),

  'POST /liveapi/live/setPraise': withSignedRoom('num', ({ room, setLikeCount }, { num }) => {
    setLikeCount(room.likeCount + Number(num))
    return success(room.likeCount)
  }),
  'POST /liveapi/live/validToken': withSignedRoom('token', ({ room }, { token }) =>
    success(createHash('md5').update(room.password).digest('hex') === token),
  ),
  'POST /liveapi/live/getBookingStatus': withSignedRoom(
    'userId',
    ({ room }, { userId }, { edition }) =>
      success(remindersOf(edition ?? editions[0]!, String(userId)).has(room.id)),
  ),
  'POST /liveapi/live/setBooking': withSignedRoom('deviceId type userId', setReminder),
  'POST /liveapi/live/saveAudienceCount': withSignedRoom('userId', () => success()),
  'POST /liveapi/time/getTime': requireSignature(() => success(Date.now())),

  'GET /liveapi/liveShop/getLiveShopList': withSignedRoom('keyword', ({ room }, { keyword }) =>
    successList(room.products.filter(({ title }) => matchesKeywords(title, keyword))),
  ),
  'POST /liveapi/coupon/receiveCoupon': withSignedRoom('couponId userId', claimCoupon),
  'POST /liveapi/coupon/getReceiveRecord': withSignedRoom('couponIds userId', getCouponClaims),

  'POST /liveapi/liveRedpack/receive': withSignedRoom('userId batchNo', ({ room }, fields) =>
    fields.userId
      ? openRedPacket(room, String(fields.userId), fields.batchNo, fields.captchaId)
      : new Rejection('请先登录'),
  ),
  'POST /liveapi/liveRedpack/recentlyRcdList': requireSignedFields('userId', (request) =>
    successList(listPrizes(fieldsOf(request).userId).slice(0, 10)),
  ),
  'POST /liveapi/liveRedpack/rcdList': requireSignedFields(
    'pageNum pageSize userId',
    (request) => ({
      status: 200,
      msg: 'success',
      ...paginate(listPrizes(fieldsOf(request).userId), fieldsOf(request)),
    }),
  ),
  /** Called by the mock phone when a page opens the WeChat mini program that pays out prizes. */
  'POST /native/cashOut': ({ json }) => cashOutPrize(json.ticket) ?? { msg: '兑换码无效或已使用' },

  'POST /liveapi/liveCommonLottery/recordList': withSignedRoom('userId', ({ room }, { userId }) =>
    successList(
      [...room.lotteryEntries].flatMap(([activityId, entries]) => {
        const entry = entries.get(String(userId))
        return entry ? { activityId, winStatus: entry.winStatus } : []
      }),
    ),
  ),

  'POST /liveapi/report/getLikeData': requireSignedFields('reportIds', getReportLikes),
  'POST /liveapi/report/setLike': requireSignedFields('reportId operateType', (request) => {
    const fields = fieldsOf(request)
    const roomId = roomIdOfReport(fields.reportId)
    return findRoom(roomId) ? setReportLike(getDesk(roomId), fields) : failure('报道不存在')
  }),

  'GET /auxiliaryapi/api/read/getNewLiveVisitsCount': withSignedRoom('', ({ room }) => ({
    status: 200,
    showVisits: room.visitCount,
  })),
  'GET /contentapi/api/content/addReadCountByLog': requireSignedFields('id type', () => success()),
  'POST /auxiliaryapi/api/wx/isWxLogin': requireSignedFields(
    'callbackUrl',
    ({ form, headers }) => ({
      status: 200,
      wxUrl: `http://${headers.host}/wxLogin?back=${encodeURIComponent(String(form.callbackUrl))}`,
    }),
  ),
  'GET /wxLogin': logInWithWeChat,
  /** Configuration for WeChat's JavaScript SDK. */
  'GET */auxiliaryapi/api/content/wxShare/wechatParam': requireFields(
    'url siteId',
    ({ query }) => ({
      appid: 'wx3f8a1c5e7b924d06',
      timestamp: Math.floor(Date.now() / 1000),
      nonceStr: hashId('nonce').slice(0, 16),
      signature: hashId(String(query.url)),
    }),
  ),

  'GET activity/live/activity.html': handleOfferPage(
    ({ activities }) => activities.map(({ id, activityName }) => [id, activityName]),
    '在这里投票、报名或答题。',
  ),
  'GET activity/live/coupon.html': handleOfferPage(
    ({ coupons }) => coupons.map(({ id, name }) => [id, name]),
    '使用优惠券：请在参加活动的门店出示此页面。',
  ),
  'GET o2o/goods.html': handleOfferPage(
    ({ products }) => products.map(({ id, title }) => [id, title]),
    '直播间专享价，现在下单，年前送达。',
  ),
  'GET job/post.html': handleOfferPage(
    ({ jobs }) => jobs.map(({ id, postName }) => [id, postName]),
    '填写简历，投递后三个工作日内答复。',
  ),
} satisfies Routes
