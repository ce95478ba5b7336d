import { join } from 'node:path'
import { editions } from '../../../editions.ts'
import { findFile } from '../../../files.ts'
import { channelsOf, TV } from '../../data/radio.ts'
import { filmIn, FILMS, USUAL } from '../../data/recordings.ts'
import { Reply, type Family } from '../../server.ts'
import { livePlaylist, recordedPlaylist } from '../../streams/playlist.ts'
import { pieceOf } from '../../streams/repack.ts'

const MINUTE = 60_000

/** When the streams begin that wait for their first viewer, by name. */
const beginnings = new Map<string, number>()

function ageOf(name: string) {
  if (!beginnings.has(name)) beginnings.set(name, Date.now() + MINUTE)
  return Date.now() - beginnings.get(name)!
}

const asPlaylist = (text?: string) => text && new Reply(text, 'application/vnd.apple.mpegurl')

/** Live channels and recordings as streams: the films, repacked piece by piece. */
export default {
  /** Begins a minute after it is first asked for; each name is a stream of its own. */
  'GET stream/live/soon-:name.m3u8': ({ params }) =>
    asPlaylist(livePlaylist(USUAL, ageOf(params.name!))),

  'GET stream/live/:channel.m3u8'({ params }) {
    const channel = channelsOf(editions[0]!).find(({ id }) => String(id) === params.channel)
    if (!channel) return
    return asPlaylist(livePlaylist(channel.type === TV ? USUAL : 'sound', Date.now()))
  },

  'GET stream/vod/:name.m3u8': ({ params }) => asPlaylist(recordedPlaylist(filmIn(params.name!))),

  'GET stream/:kind/:track/:piece.mp4'({ params: { track, piece } }) {
    const body = FILMS.includes(track!)
      ? pieceOf(track!, piece!)
      : findFile(join(import.meta.dirname, '../../streams'), `${track}/${piece}.mp4`)?.body
    return body && new Reply(body, 'video/mp4')
  },
} satisfies Family
