import { createHash } from 'node:crypto'
import { editions } from '../../../editions.ts'
import type { Fields } from '../../../fields.ts'
import { idOf, isFound, pageOf, picture } from '../../data/common.ts'
import { webPage } from '../../html.ts'
import { deskOf, type Desk } from '../../live/producer.ts'
import { cashOut, prizesOf, receive } from '../../live/purses.ts'
import type { Person, Room } from '../../live/room.ts'
import { findRoom, showcase } from '../../live/rooms.ts'
import { asked, needs, signedWith } from '../../requestFields.ts'
import { Refusal, Reply, type Call, type Family, type Handler } from '../../server.ts'
import { signed } from '../../signature.ts'
import { bookedBy } from './lists.ts'

const done = (obj?: unknown) => ({ status: 200, msg: 'success', obj })
const listed = (list: unknown[]) => ({ status: 200, msg: 'success', list, total: list.length })
const failed = (msg: string) => ({ status: 500, msg })

type Act = (desk: Desk, fields: Fields, call: Call) => unknown

/** Does something in the room that a call names. */
const inRoom =
  (act: Act): Handler =>
  (call) => {
    const fields = asked(call)
    return findRoom(fields.liveId)
      ? act(deskOf(String(fields.liveId)), fields, call)
      : failed('直播不存在')
  }

/** A signed call about a room. */
const about = (names: string, act: Act) => signedWith(`liveId ${names}`.trim(), inRoom(act))

/** Viewers whom WeChat has named, by their tokens. */
const weChatUsers = new Map<string, Person>()

/** A call of somebody who came with WeChat. */
const fromWeChat = (handler: (who: Person) => Handler) =>
  signed((call) => {
    const who = weChatUsers.get(String(call.headers.wxtoken))
    return who ? handler(who)(call) : { status: 406, msg: '微信登录已过期' }
  })

const textOf = (markup: string) => markup.replace(/<[^>]*>/g, '').trim()

/** Who posts the phrase of a comment lottery takes part in it. */
function join({ room }: Desk, { userId, userName }: Person, content: string) {
  for (const { activityId, content: phrase, status, endTime } of room.lotteries) {
    if (status === 2 || endTime < Date.now() || textOf(content) !== phrase) continue
    const joined = room.joined.get(activityId) ?? new Map()
    room.joined.set(activityId, joined.set(userId, { userName, winStatus: 0 }))
  }
}

/** Takes a comment. Everybody hears of it a moment later, its author included. */
function comment(desk: Desk, fields: Fields, who: Person) {
  const { config, muted, comments } = desk.room
  const content = String(fields.content ?? '')
  if (!config.permitComment) return failed('直播间已关闭评论')
  if (config.mutedState || muted.has(who.userId)) return failed('您已被禁言')
  if (!textOf(content) && !fields.resourceUrl) return failed('消息不能为空')
  const cited = comments.find(({ msgId }) => msgId === fields.citeMsgId)
  join(desk, who, content)
  const said = desk.prepare({
    ...who,
    content,
    status: config.examineType === 2 ? 2 : 1,
    resourceType: Number(fields.resourceType),
    resourceUrl: String(fields.resourceUrl ?? ''),
    resourceLength: Number(fields.resourceLength),

    resourceHeight: Number(fields.resourceHeight),
    resourceWidth: Number(fields.resourceWidth),
    ...(cited && { citeMsgId: cited.msgId, citeMsgContent: cited.content }),
  })
  setTimeout(() => desk.comment(said), 100)
  const { msgId, userId, userName, userHeadImg, createTime } = said
  return done({ examineType: config.examineType, msgId, userId, userName, userHeadImg, createTime })
}

function removeOwn(desk: Desk, { msgId, userId }: Fields) {
  const own = desk.room.comments.find((one) => one.msgId === msgId && one.userId === userId)
  if (!own) return failed('只能删除自己的评论')
  desk.remove(own.msgId)
  return done()
}

function like({ room }: Desk, { reportId, operateType, userId, deviceId }: Fields) {
  const likes = room.likes.get(Number(reportId)) ?? new Set()
  const who = String(userId || deviceId)
  if (Number(operateType) === 1) likes.add(who)
  else likes.delete(who)
  room.likes.set(Number(reportId), likes)
  return done(countLikes(room.likes, Number(reportId)))
}

/** Some were there before. */
const countLikes = (likes: Map<number, Set<string>>, id: number) =>
  ((id * 7) % 40) + (likes.get(id)?.size ?? 0)

/** Reports say in their ids of which live they are. */
const roomOfReport = (reportId: unknown) => String(Math.floor(Number(reportId) / 100))

function tellLikes({ query, form, json }: Call) {
  const { reportIds, userId, deviceId } = { ...query, ...form, ...json }
  const ids = String(reportIds).split(',').filter(Boolean).map(Number)
  const likes = findRoom(roomOfReport(ids[0]))?.likes ?? new Map()
  const who = String(userId || deviceId)
  const entries = ids.map((id) => [
    id,
    { likeStatus: likes.get(id)?.has(who) ?? false, likeCount: countLikes(likes, id) },
  ])
  return done(Object.fromEntries(entries))
}

const claims = new Map<string, Set<string>>()

function claimCoupon({ room }: Desk, { couponId, userId }: Fields) {
  const claimed = claims.get(String(userId)) ?? new Set()
  if (!room.coupons.some(({ id }) => id === couponId)) return failed('优惠券已下线')
  if (claimed.has(String(couponId))) return failed('您已经领过这张优惠券了')
  claims.set(String(userId), claimed.add(String(couponId)))
  return done()
}

const tellClaims: Act = (_, { couponIds, userId }) => {
  const claimed = claims.get(String(userId))
  const entries = String(couponIds)
    .split(',')
    .map((id) => [id, claimed?.has(id) ?? false])
  return done(Object.fromEntries(entries))
}

function book({ room }: Desk, { type, userId }: Fields, { site }: Call) {
  if (!userId) return new Refusal('请先登录')
  const booked = bookedBy(site ?? editions[0]!, String(userId))
  if (Number(type) === 1) booked.add(room.id)
  else booked.delete(room.id)
  return done()
}

/** Rows without what only the centre needs to know of them. */
const toRecords = (userId: unknown) =>
  prizesOf(String(userId)).map(({ userId: _, batchNo: __, ...record }) => record)

/** WeChat asks the viewer, who comes back with two cookies. */
function askWeChat({ query: { back } }: Call) {
  const token = idOf(`wx/${weChatUsers.size}`)
  weChatUsers.set(token, {
    userId: idOf(token),
    userName: `微信网友${weChatUsers.size + 1}`,
    userPhone: '',
    userHeadImg: picture('portrait/man', token.slice(0, 6), 120, 120),
  })
  const expires = Date.now() + 12 * 3_600_000
  const address = JSON.stringify(String(back)).replaceAll('<', '\\u003c')
  const script = `document.cookie = 'wxToken=${token}; path=/'
document.cookie = 'expireDate=${expires}; path=/'
location.replace(${address})`
  return new Reply(`<!doctype html><title>微信登录</title><script>${script}</script>`, 'text/html')
}

const visitor = (fields: Fields): Person => ({
  userId: String(fields.userId ?? ''),
  userName: String(fields.username ?? ''),
  userHeadImg: String(fields.headImg ?? ''),
  userPhone: String(fields.phone ?? ''),
})

/** The web page of something that a room offers. `namesIn` gives the names of all such things there, by id. */
const offered =
  (namesIn: (room: Room) => [id: string, name: string][], text: string): Handler =>
  ({ query }) => {
    const name = new Map(showcase().flatMap(namesIn)).get(String(query.id))
    return name ? webPage(name, text) : undefined
  }

/** What viewers of a live room ask and do. */
export default {
  'POST /liveapi/liveCommon/send': about('userId username content', (desk, fields) =>
    fields.userId ? comment(desk, fields, visitor(fields)) : new Refusal('请先登录'),
  ),
  'POST /liveapi/liveCommon/deleteMyComment': about('userId msgId', removeOwn),
  'POST /liveapi/wx/liveCommon/send': fromWeChat((who) =>
    needs(
      'liveId content',
      inRoom((desk, fields) => comment(desk, fields, who)),
    ),
  ),
  'POST /liveapi/wx/live/saveAudienceCount': fromWeChat(() => inRoom(() => done())),
  'POST /liveapi/wx/getTemporaryRecording': fromWeChat(() =>
    needs('mediaId', ({ json, form }) => {
      const name = idOf(String(json.mediaId ?? form.mediaId))
      return done({ url: `https://stream.velmor.example/vod/${name}.mp3` })
    }),
  ),

  'POST /liveapi/live/setPraise': about('num', ({ room, setPraises }, { num }) => {
    setPraises(room.praises + Number(num))
    return done(room.praises)
  }),
  'POST /liveapi/live/validToken': about('token', ({ room }, { token }) =>
    done(createHash('md5').update(room.password).digest('hex') === token),
  ),
  'POST /liveapi/live/getBookingStatus': about('userId', ({ room }, { userId }, { site }) =>
    done(bookedBy(site ?? editions[0]!, String(userId)).has(room.id)),
  ),
  'POST /liveapi/live/setBooking': about('deviceId type userId', book),
  'POST /liveapi/live/saveAudienceCount': about('userId', () => done()),
  'POST /liveapi/time/getTime': signed(() => done(Date.now())),

  'GET /liveapi/liveShop/getLiveShopList': about('keyword', ({ room }, { keyword }) =>
    listed(room.goods.filter(({ title }) => isFound(title, keyword))),
  ),
  'POST /liveapi/coupon/receiveCoupon': about('couponId userId', claimCoupon),
  'POST /liveapi/coupon/getReceiveRecord': about('couponIds userId', tellClaims),

  'POST /liveapi/liveRedpack/receive': about('userId batchNo', ({ room }, fields) =>
    fields.userId
      ? receive(room, String(fields.userId), fields.batchNo, fields.captchaId)
      : new Refusal('请先登录'),
  ),
  'POST /liveapi/liveRedpack/recentlyRcdList': signedWith('userId', (call) =>
    listed(toRecords(asked(call).userId).slice(0, 10)),
  ),
  'POST /liveapi/liveRedpack/rcdList': signedWith('pageNum pageSize userId', (call) => ({
    status: 200,
    msg: 'success',
    ...pageOf(toRecords(asked(call).userId), asked(call)),
  })),
  /** The cash-out program, told by the phone that opened it. */
  'POST /native/cashOut': ({ json }) => cashOut(json.ticket) ?? { msg: '兑换码无效或已使用' },

  'POST /liveapi/liveCommonLottery/recordList': about('userId', ({ room }, { userId }) =>
    listed(
      [...room.joined].flatMap(([activityId, joined]) => {
        const record = joined.get(String(userId))
        return record ? { activityId, winStatus: record.winStatus } : []
      }),
    ),
  ),

  'POST /liveapi/report/getLikeData': signedWith('reportIds', tellLikes),
  'POST /liveapi/report/setLike': signedWith('reportId operateType', (call) => {
    const fields = asked(call)
    const id = roomOfReport(fields.reportId)
    return findRoom(id) ? like(deskOf(id), fields) : failed('报道不存在')
  }),

  'GET /auxiliaryapi/api/read/getNewLiveVisitsCount': about('', ({ room }) => ({
    status: 200,
    showVisits: room.visits,
  })),
  'GET /contentapi/api/content/addReadCountByLog': signedWith('id type', () => done()),
  'POST /auxiliaryapi/api/wx/isWxLogin': signedWith('callbackUrl', ({ form, headers }) => ({
    status: 200,
    wxUrl: `http://${headers.host}/wxLogin?back=${encodeURIComponent(String(form.callbackUrl))}`,
  })),
  'GET /wxLogin': askWeChat,
  /** With what a page sets up WeChat's interface. */
  'GET */auxiliaryapi/api/content/wxShare/wechatParam': needs('url siteId', ({ query }) => ({
    appid: 'wx3f8a1c5e7b924d06',
    timestamp: Math.floor(Date.now() / 1000),
    nonceStr: idOf('nonce').slice(0, 16),
    signature: idOf(String(query.url)),
  })),

  'GET activity/live/activity.html': offered(
    ({ activities }) => activities.map(({ id, activityName }) => [id, activityName]),
    '在这里投票、报名或答题。',
  ),
  'GET activity/live/coupon.html': offered(
    ({ coupons }) => coupons.map(({ id, name }) => [id, name]),
    '使用优惠券：请在参加活动的门店出示此页面。',
  ),
  'GET o2o/goods.html': offered(
    ({ goods }) => goods.map(({ id, title }) => [id, title]),
    '直播间专享价，现在下单，年前送达。',
  ),
  'GET job/post.html': offered(
    ({ jobs }) => jobs.map(({ id, postName }) => [id, postName]),
    '填写简历，投递后三个工作日内答复。',
  ),
} satisfies Family
