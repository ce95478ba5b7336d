import { join } from 'node:path'
import { Reply, type Family } from '../centre.ts'
import { editions } from '../editions.ts'
import { findFile } from '../files.ts'
import { channelsOf, TV } from './records/radio.ts'
import { livePlaylist, recordedPlaylist } from './streams/playlist.ts'

const MINUTE = 60_000

/** When the streams begin that wait for their first viewer, by name. */
const beginnings = new Map<string, number>()

function ageOf(name: string) {
  if (!beginnings.has(name)) beginnings.set(name, Date.now() + MINUTE)
  return Date.now() - beginnings.get(name)!
}

const asPlaylist = (text?: string) => text && new Reply(text, 'application/vnd.apple.mpegurl')

/** Live channels and recordings as streams: `films/river.webm`, repacked piece by piece. */
export default {
  /** Begins a minute after it is first asked for; each name is a stream of its own. */
  'GET stream/live/soon-:name.m3u8': ({ params }) =>
    asPlaylist(livePlaylist('picture', ageOf(params.name!))),

  'GET stream/live/:channel.m3u8'({ params }) {
    const channel = channelsOf(editions[0]!).find(({ id }) => String(id) === params.channel)
    if (!channel) return
    return asPlaylist(livePlaylist(channel.type === TV ? 'picture' : 'sound', Date.now()))
  },

  'GET stream/vod/:name.m3u8': () => asPlaylist(recordedPlaylist('picture')),

  'GET stream/:kind/:track/:piece.mp4'({ params: { track, piece } }) {
    const found = findFile(join(import.meta.dirname, 'streams'), `${track}/${piece}.mp4`)
    return found && new Reply(found.body, found.type)
  },
} satisfies Family
