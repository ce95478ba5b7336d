import { editions } from '../../editions.ts'
import { findLiveStream, toViewerRecord } from '../data/liveStreams.ts'
import { ENDED, EXTERNAL, PUBLISHED, UNPUBLISHED, type Room } from './room.ts'
import { createRoom, DEFAULT_LIVE_ID, roomPlans } from './sampleRooms.ts'

const rooms = new Map<number, Room>()

/**
 * Creates the room for a live stream of any edition. Returns `undefined` if no edition has a live stream with
 * this id.
 */
function createListedRoom(id: number) {
  const edition = editions.find((candidate) => findLiveStream(candidate, id))
  if (!edition) return
  const liveStream = toViewerRecord(edition, findLiveStream(edition, id)!)
  const { title, type, liveState, startTime, onlineState, isSlow, linkUrl, liveCoverImg } =
    liveStream
  const startsInMinutes = (Date.parse(startTime.replace(' ', 'T')) - Date.now()) / 60_000
  const [, cover = 'city/river'] = /pictures\/(\w+\/\w+)-/.exec(liveCoverImg) ?? []
  const room = createRoom(id, {
    summary: edition.name,
    title,
    cover,
    type,
    liveState,
    startsInMinutes,
    detail: {
      linkUrl,
      isContinuous: isSlow ? 1 : 0,
      coverImg: liveCoverImg,
      // “Published” is 1 in the lists of live streams, but 2 in the rooms.
      state: onlineState === 1 ? PUBLISHED : UNPUBLISHED,
      preResourceType: liveStream.preResourceType ?? 1,
      preCoverImg: liveStream.preCoverImg ?? '',
      preCoverVideo: liveStream.preCoverVideo ?? '',
      preCoverVideoImg: liveStream.preCoverVideoImg ?? '',
    },
  })
  if (type !== EXTERNAL && liveState === ENDED) {
    const url = `https://stream.velmor.example/vod/${id}.m3u8`
    room.replays = [{ id: id * 10 + 1, title, url, coverImg: liveCoverImg, roomId: id }]
  }
  return room
}

/**
 * Returns the room of a live stream, or `undefined` if there is no such live stream. A room is created when
 * it is first needed, and then keeps its state.
 */
export function findRoom(liveId: unknown) {
  const id = Number(liveId)
  const existingRoom = rooms.get(id)
  if (existingRoom) return existingRoom
  const plan = roomPlans[id]
  const room = plan ? createRoom(id, plan) : createListedRoom(id)
  if (room) rooms.set(room.id, room)
  return room
}

/**
 * Returns the sample rooms, in which developers can try things out. The first one is the default room, which
 * has most features.
 */
export const getSampleRooms = () =>
  [...new Set([`${DEFAULT_LIVE_ID}`, ...Object.keys(roomPlans)])].map((id) => findRoom(id)!)
