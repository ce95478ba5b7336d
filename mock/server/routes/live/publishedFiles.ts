import { findVideoName } from '../../data/sampleMedia.ts'
import { createWebPage } from '../../html.ts'
import { ON_AIR, viewerAt } from '../../live/room.ts'
import { getRoomFile, readCached } from '../../live/roomFiles.ts'
import { findRoom } from '../../live/rooms.ts'
import { RawResponse, type MockRequest, type Routes } from '../../server.ts'
import { createLivePlaylist } from '../../streams/playlist.ts'
import { times } from '../../times.ts'

/** Settings for all live rooms. */
const GLOBAL_CONFIG = { permitComment: 1, permitSupport: 1, showSupportNum: 1 }

/** Number of invented viewers. Pages announce them as visitors, so that a room seems busier. */
const VIRTUAL_USER_COUNT = 40

function respondWithRoomFile({ path, query, params: { liveId, fileName } }: MockRequest) {
  const room = findRoom(liveId)
  const url = path + JSON.stringify(query)
  return room && readCached(url, () => getRoomFile(room, fileName!) || undefined)
}

/**
 * Returns the playlist of a scene's stream. `stream` starts with the scene's id and contains the name of
 * the video. There is no playlist unless the room is on air.
 */
function respondWithPlaylist({ params: { stream }, query }: MockRequest) {
  const sceneId = parseInt(stream!)
  const room = findRoom(Math.floor(sceneId / 10))
  if (!room || room.detail.liveState !== ON_AIR) return
  const age = Date.now() - room.streamStartTime - Number(query.delay ?? 0) * 1000
  const playlist = createLivePlaylist(findVideoName(stream!), age)
  return playlist && new RawResponse(playlist, 'application/vnd.apple.mpegurl')
}

/** Files and streams of the live rooms, and web pages to which a sample room links. */
export default {
  'GET */json/live/globalConfig.json': () => ({ data: GLOBAL_CONFIG }),
  'GET */json/live/virtualUser.json': () => ({
    data: times(VIRTUAL_USER_COUNT, (index) => viewerAt(index * 3)),
  }),
  'GET */json/live/:liveId/:fileName.json': respondWithRoomFile,
  'GET stream/live/room-:stream.m3u8': respondWithPlaylist,
  'GET static/special/tickets.html': () =>
    createWebPage('春运抢票', '增开列车的车票每天八点、十四点放出。'),
  'GET static/special/bookings.html': () => createWebPage('我的预约', '你还没有预约进站接送。'),
  'GET static/special/lost.html': () =>
    createWebPage('失物招领', '今天捡到一把蓝色雨伞，请到二号服务台领取。'),
} satisfies Routes
