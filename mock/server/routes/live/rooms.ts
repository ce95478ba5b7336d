import { filmIn } from '../../data/recordings.ts'
import { webPage } from '../../html.ts'
import { times } from '../../images/pen.ts'
import { cached, fileOf } from '../../live/files.ts'
import { viewer } from '../../live/room.ts'
import { findRoom } from '../../live/rooms.ts'
import { Reply, type Call, type Family } from '../../server.ts'
import { livePlaylist } from '../../streams/playlist.ts'

/** What holds for every live of the platform. */
const RULES = { permitComment: 1, permitSupport: 1, showSupportNum: 1 }

/** Viewers that a room makes up to look busier. */
const VIRTUAL = 40

function showFile({ path, query, params: { live, file } }: Call) {
  const room = findRoom(live)
  const address = path + JSON.stringify(query)
  return room && cached(address, () => fileOf(room, file!) || undefined)
}

/** A venue's stream: it runs while its live does. */
function showStream({ params: { scene }, query }: Call) {
  const room = findRoom(Math.floor(parseInt(scene!) / 10))
  if (!room || room.detail.liveState !== 2) return
  const age = Date.now() - room.streamsFrom - Number(query.delay ?? 0) * 1000
  const text = livePlaylist(filmIn(scene!), age)
  return text && new Reply(text, 'application/vnd.apple.mpegurl')
}

/** What live rooms publish: the record in `data`, without a status. */
export default {
  'GET */json/live/globalConfig.json': () => ({ data: RULES }),
  'GET */json/live/virtualUser.json': () => ({ data: times(VIRTUAL, (at) => viewer(at * 3)) }),
  'GET */json/live/:live/:file.json': showFile,
  'GET stream/live/room-:scene.m3u8': showStream,
  'GET static/special/tickets.html': () =>
    webPage('春运抢票', '增开列车的车票每天八点、十四点放出。'),
  'GET static/special/bookings.html': () => webPage('我的预约', '你还没有预约进站接送。'),
  'GET static/special/lost.html': () =>
    webPage('失物招领', '今天捡到一把蓝色雨伞，请到二号服务台领取。'),
} satisfies Family
