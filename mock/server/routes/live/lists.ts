import { editionOf, editions, type Edition } from '../../../editions.ts'
import type { Fields } from '../../../fields.ts'
import { settings } from '../../../settings.ts'
import { pageOf } from '../../data/common.ts'
import {
  columns,
  COMMUNITY_COLUMN,
  communityLivesOf,
  findLive,
  LINK,
  ON_AIR,
  publishedLives,
  toViewed,
  UPCOMING,
  type Live,
} from '../../data/lives.ts'
import { beginningOf } from '../../data/members.ts'
import { perReader } from '../../data/memory.ts'
import { platformTokens } from '../../data/tokens.ts'
import { webPage } from '../../html.ts'
import { asked, needs } from '../../requestFields.ts'
import { Refusal, type Call, type Family, type Handler } from '../../server.ts'
import { signed } from '../../signature.ts'

/** Answers with the page of these lives that a call asks for. */
function showPage(call: Call, rows: Live[]) {
  const { list, ...counts } = pageOf(rows, asked(call))
  return {
    status: 200,
    msg: 'success',
    ...counts,
    list: list.map((live) => toViewed(call.site!, live)),
  }
}

/** Answers with the lives that a call asks for by its fields. */
const list =
  (isAsked: (live: Live, fields: Fields, site: Edition) => boolean): Handler =>
  (call) => {
    const [site, fields] = [call.site!, asked(call)]
    return showPage(
      call,
      publishedLives(site).filter((live) => isAsked(live, fields, site)),
    )
  }

const ofState = list((live, { liveState }) => !live.isSlow && live.liveState === Number(liveState))

const isInColumn = (live: Live, { columnId, columnCode }: Fields) =>
  columns.some(
    ({ id, code }) => id === live.columnId && (id === Number(columnId) || code === columnCode),
  )
const inColumn = list(isInColumn)
const onAirInColumn = list(
  (live, fields) => live.liveState === ON_AIR && live.type !== LINK && isInColumn(live, fields),
)

const withStream: Handler = (call) =>
  asked(call).columnCode === COMMUNITY_COLUMN
    ? showPage(call, communityLivesOf(call.site!))
    : onAirInColumn(call)

/** Ids of the lives that a reader wants to be reminded of: one in so many, whatever their state. */
export const bookedBy = perReader((site, userId) => {
  const step = beginningOf(userId, [2, 12, 0])
  return new Set(publishedLives(site).flatMap(({ id }, at) => (step && at % step === 1 ? id : [])))
})

/** Those of them that are to come, or those that have begun. */
const booked = list(({ id, liveState }, asked, site) => {
  const isAhead = liveState === UPCOMING
  return (
    bookedBy(site, String(asked.userId)).has(id) &&
    isAhead === (Number(asked.liveState) === UPCOMING)
  )
})

const calls: Record<string, Handler> = {
  'GET getLiveList': needs('pageNum pageSize liveState', ofState),
  'GET getSlowLiveList': needs(
    'pageNum pageSize',
    list(({ isSlow }) => isSlow),
  ),
  'GET getRecommendLiveList': list(({ isRecommended }) => isRecommended),
  'GET getColumnLiveList': needs('pageNum pageSize columnId', inColumn),
  'GET getColumnLiveWithStream': needs('pageNum pageSize columnCode', withStream),
  'GET getColumnLiveWithInfoList': needs('pageNum pageSize columnId columnCode', inColumn),
  'POST getUserBookingLive': needs('pageNum pageSize liveState userId', booked),
}

const mediaIdOf = ({ host }: Edition) =>
  settings[`VITE_MEDIA_ID_${host.toUpperCase().replace('-', '_')}`]

/** Lives of an edition that leaves them to the media platform, where nobody signs. */
const onPlatform =
  (handler: Handler): Handler =>
  (call) => {
    const { siteId } = call.query
    // Who names no site sees what the platform itself shows.
    const site = siteId ? editions.find((one) => mediaIdOf(one) === siteId) : editions[0]
    return site ? handler({ ...call, site }) : new Refusal('站点不存在')
  }

const STATES = ['', '预告', '直播中', '回放', '已中断']

/** The room of a live. A token opens it to those who run the live. */
function showRoom({ params, query: { mbktToken } }: Call) {
  const site = editionOf(params.site)
  const live = site && findLive(site, params.id)
  if (!live) return
  const isManaged = mbktToken !== undefined
  if (isManaged && platformTokens.ownerOf(mbktToken)?.site !== site) {
    return webPage('无法进入直播管理', '管理凭证无效或已过期，请回到直播管控重新打开。')
  }
  const { coverImg } = toViewed(site, live)
  const text = [STATES[live.liveState], live.userName, live.startTime, isManaged && '管理模式']
  return webPage(live.title, text.filter(Boolean).join('　'), coverImg)
}

/** Lives: most editions have them on their own servers, some on the media platform. */
export default {
  ...Object.fromEntries(
    Object.entries(calls).flatMap(([name, handler]) => {
      const [method, action] = name.split(' ')
      const path = `/liveapi/live/${action}`
      return [
        [`${method} ${path}`, signed(handler)],
        [`${method} media${path}`, onPlatform(handler)],
      ]
    }),
  ),

  'GET media/live/:site/:id.html': showRoom,
} satisfies Family
