import { editions } from '../../editions.ts'
import { findLive, toViewed } from '../data/lives.ts'
import { ENDED, LINK, PUBLISHED, UNPUBLISHED, type Room } from './room.ts'
import { build, FIRST, plans } from './schedule.ts'

const rooms = new Map<number, Room>()

/** The room of a live that stands in the lists of an edition. */
function buildListed(id: number) {
  const site = editions.find((edition) => findLive(edition, id))
  if (!site) return
  const live = toViewed(site, findLive(site, id)!)
  const { title, type, liveState, startTime, onlineState, isSlow, linkUrl } = live
  const starts = (Date.parse(startTime.replace(' ', 'T')) - Date.now()) / 60_000
  const [, cover = 'city/river'] = /pictures\/(\w+\/\w+)-/.exec(live.liveCoverImg) ?? []
  const room = build(id, {
    about: site.name,
    title,
    cover,
    type,
    liveState,
    starts,
    detail: {
      linkUrl,
      isContinuous: isSlow ? 1 : 0,
      coverImg: live.liveCoverImg,
      state: onlineState === 1 ? PUBLISHED : UNPUBLISHED,
      preResourceType: live.preResourceType ?? 1,
      preCoverImg: live.preCoverImg ?? '',
      preCoverVideo: live.preCoverVideo ?? '',
      preCoverVideoImg: live.preCoverVideoImg ?? '',
    },
  })
  if (type !== LINK && liveState === ENDED) {
    const url = `https://stream.velmor.example/vod/${id}.m3u8`
    room.replays = [{ id: id * 10 + 1, title, url, coverImg: live.liveCoverImg, roomId: id }]
  }
  return room
}

/** The room of a live, with all that has happened in it since somebody first asked for it. */
export function findRoom(id: unknown) {
  const known = rooms.get(Number(id))
  if (known) return known
  const plan = plans[Number(id)]
  const room = plan ? build(Number(id), plan) : buildListed(Number(id))
  if (room) rooms.set(room.id, room)
  return room
}

/** The rooms that are there to be tried; the one with everything comes first. */
export const showcase = () =>
  [...new Set([`${FIRST}`, ...Object.keys(plans)])].map((id) => findRoom(id)!)
