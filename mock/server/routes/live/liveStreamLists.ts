import { editions, findEdition, type Edition } from '../../../editions.ts'
import { settings } from '../../../settings.ts'
import { paginate } from '../../data/common.ts'
import {
  columns,
  COMMUNITY_COLUMN,
  communityLiveStreams,
  EXTERNAL,
  findLiveStream,
  ON_AIR,
  publishedLiveStreams,
  toViewerRecord,
  UPCOMING,
  type LiveStream,
} from '../../data/liveStreams.ts'
import { pickByAccount } from '../../data/users.ts'
import { oncePerUser } from '../../data/oncePerEdition.ts'
import { platformTokens } from '../../data/tokens.ts'
import { createWebPage } from '../../html.ts'
import type { Fields } from '../../requestBody.ts'
import { fieldsOf, requireFields } from '../../requestFields.ts'
import { Rejection, type Handler, type MockRequest, type Routes } from '../../server.ts'
import { requireSignature } from '../../signature.ts'

/** Responds with the requested page of a list of live streams. */
function toListResponse(request: MockRequest, liveStreams: LiveStream[]) {
  const { list, ...counts } = paginate(liveStreams, fieldsOf(request))
  return {
    status: 200,
    msg: 'success',
    ...counts,
    list: list.map((liveStream) => toViewerRecord(request.edition!, liveStream)),
  }
}

/** Creates a handler that lists the published live streams which match the request's fields. */
const createListHandler =
  (isMatch: (liveStream: LiveStream, fields: Fields, edition: Edition) => boolean): Handler =>
  (request) => {
    const edition = request.edition!
    const fields = fieldsOf(request)
    const matches = publishedLiveStreams(edition).filter((liveStream) =>
      isMatch(liveStream, fields, edition),
    )
    return toListResponse(request, matches)
  }

const listByState = createListHandler(
  (liveStream, { liveState }) => !liveStream.isSlow && liveStream.liveState === Number(liveState),
)

const isInColumn = (liveStream: LiveStream, { columnId, columnCode }: Fields) =>
  columns.some(
    ({ id, code }) =>
      id === liveStream.columnId && (id === Number(columnId) || code === columnCode),
  )

const listByColumn = createListHandler(isInColumn)

const listOnAirByColumn = createListHandler(
  (liveStream, fields) =>
    liveStream.liveState === ON_AIR &&
    liveStream.type !== EXTERNAL &&
    isInColumn(liveStream, fields),
)

/**
 * Lists the live streams of a column that are on air. The column for the community also contains upcoming
 * ones.
 */
const listWithStream: Handler = (request) =>
  fieldsOf(request).columnCode === COMMUNITY_COLUMN
    ? toListResponse(request, communityLiveStreams(request.edition!))
    : listOnAirByColumn(request)

/** Ids of the live streams for which a user has set a reminder. Some accounts start with a few. */
export const remindersOf = oncePerUser((edition, userId) => {
  const interval = pickByAccount(userId, [2, 12, 0])
  const ids = publishedLiveStreams(edition).map(({ id }) => id)
  return new Set(ids.filter((_, index) => interval && index % interval === 1))
})

/**
 * Lists the live streams for which the user has set a reminder. If the request has the `liveState`
 * `UPCOMING`, lists the upcoming ones, otherwise all others.
 */
const listReminders = createListHandler(({ id, liveState }, fields, edition) => {
  const isUpcoming = liveState === UPCOMING
  return (
    remindersOf(edition, String(fields.userId)).has(id) &&
    isUpcoming === (Number(fields.liveState) === UPCOMING)
  )
})

const listRoutes: Record<string, Handler> = {
  'GET getLiveList': requireFields('pageNum pageSize liveState', listByState),
  'GET getSlowLiveList': requireFields(
    'pageNum pageSize',
    createListHandler(({ isSlow }) => isSlow),
  ),
  'GET getRecommendLiveList': createListHandler(({ isRecommended }) => isRecommended),
  'GET getColumnLiveList': requireFields('pageNum pageSize columnId', listByColumn),
  'GET getColumnLiveWithStream': requireFields('pageNum pageSize columnCode', listWithStream),
  'GET getColumnLiveWithInfoList': requireFields(
    'pageNum pageSize columnId columnCode',
    listByColumn,
  ),
  'POST getUserBookingLive': requireFields('pageNum pageSize liveState userId', listReminders),
}

/** Returns the site id that an edition has on the media platform. It differs from `edition.siteId`. */
const mediaSiteIdOf = ({ subdomain }: Edition) =>
  settings[`VITE_MEDIA_ID_${subdomain.toUpperCase().replace('-', '_')}`]

/**
 * Handles an unsigned request to the media platform. The edition is the one with the requested `siteId`, or
 * the first edition if the request has no `siteId`.
 */
const withMediaSite =
  (handler: Handler): Handler =>
  (request) => {
    const { siteId } = request.query
    const edition = siteId
      ? editions.find((candidate) => mediaSiteIdOf(candidate) === siteId)
      : editions[0]
    return edition ? handler({ ...request, edition }) : new Rejection('站点不存在')
  }

/** Names of the states of a live stream, by `liveState`. */
const STATE_NAMES = ['', '预告', '直播中', '回放', '已中断']

/**
 * Returns a simple page for a live room. A valid `mbktToken` of a streamer opens the page for managing the
 * room.
 */
function showRoom({ params, query: { mbktToken } }: MockRequest) {
  const edition = findEdition(params.siteId)
  const liveStream = edition && findLiveStream(edition, params.id)
  if (!liveStream) return
  const isManaged = mbktToken !== undefined
  if (isManaged && platformTokens.findOwner(mbktToken)?.edition !== edition) {
    return createWebPage('无法进入直播管理', '管理凭证无效或已过期，请回到直播管控重新打开。')
  }
  const { title, liveState, userName, startTime } = liveStream
  const { coverImg } = toViewerRecord(edition, liveStream)
  const texts = [STATE_NAMES[liveState], userName, startTime, isManaged && '管理模式']
  return createWebPage(title, texts.filter(Boolean).join('　'), coverImg)
}

/** Lists of live streams, on the editions' own servers and on the media platform. */
export default {
  ...Object.fromEntries(
    Object.entries(listRoutes).flatMap(([route, handler]) => {
      const [method, action] = route.split(' ')
      const path = `/liveapi/live/${action}`
      return [
        [`${method} ${path}`, requireSignature(handler)],
        [`${method} media${path}`, withMediaSite(handler)],
      ]
    }),
  ),

  'GET media/live/:siteId/:id.html': showRoom,
} satisfies Routes
