import { asked, needs } from '../asked.ts'
import { Refusal, type Family, type Handler } from '../centre.ts'
import { editionOf, editions, type Edition } from '../editions.ts'
import type { Fields } from '../fields.ts'
import { settings } from '../settings.ts'
import { signed } from '../signature.ts'
import { webPage } from '../webPage.ts'
import { pageOf } from './records/common.ts'
import { columns, livesOf, ON_AIR, UPCOMING } from './records/lives.ts'

type Live = ReturnType<typeof livesOf>[number]

/** Answers with the lives that a call asks for by its fields. */
const list =
  (isAsked: (live: Live, fields: Fields) => boolean): Handler =>
  (call) => {
    const fields = asked(call)
    const rows = livesOf(call.site!).filter((live) => isAsked(live, fields))
    return { status: 200, msg: 'success', ...pageOf(rows, fields) }
  }

const ofState = list((live, { liveState }) => !live.isSlow && live.liveState === Number(liveState))

const isInColumn = (live: Live, { columnId, columnCode }: Fields) =>
  columns.some(
    ({ id, code }) => id === live.columnId && (id === Number(columnId) || code === columnCode),
  )
const inColumn = list(isInColumn)
const onAirInColumn = list((live, fields) => live.liveState === ON_AIR && isInColumn(live, fields))

/** What somebody wants to be reminded of: some that are to come, or some that have begun. */
const booked = list(({ id, liveState }, asked) => {
  const isAhead = liveState === UPCOMING
  return id % 3 === 0 && isAhead === (Number(asked.liveState) === UPCOMING)
})

const calls: Record<string, Handler> = {
  'GET getLiveList': needs('pageNum pageSize liveState', ofState),
  'GET getSlowLiveList': needs(
    'pageNum pageSize',
    list(({ isSlow }) => isSlow),
  ),
  'GET getRecommendLiveList': list(({ id, isSlow }) => !isSlow && id % 8 === 1),
  'GET getColumnLiveList': needs('pageNum pageSize columnId', inColumn),
  'GET getColumnLiveWithStream': needs('pageNum pageSize columnId columnCode', onAirInColumn),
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

  'GET media/live/:id.html'({ params, query }) {
    const site = editionOf(query.siteId) ?? editions[0]!
    const live = livesOf(site).find(({ id }) => String(id) === params.id)
    return live && webPage(live.title, `${live.userName}　${live.startTime}`, live.coverImg)
  },
} satisfies Family
