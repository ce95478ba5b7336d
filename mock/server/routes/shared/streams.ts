import { join } from 'node:path'
import { editions } from '../../../editions.ts'
import { findFile } from '../../../files.ts'
import { liveChannelsOf, TV } from '../../data/radio.ts'
import { findVideoName, VIDEO_NAMES, DEFAULT_VIDEO } from '../../data/sampleMedia.ts'
import { RawResponse, type Routes } from '../../server.ts'
import { createLivePlaylist, createRecordingPlaylist } from '../../streams/playlist.ts'
import { readSegment } from '../../streams/mp4.ts'

const MINUTE = 60_000

/** Start times of the streams that begin a minute after the first request, by name. */
const startTimes = new Map<string, number>()

function timeSinceStart(name: string) {
  if (!startTimes.has(name)) startTimes.set(name, Date.now() + MINUTE)
  return Date.now() - startTimes.get(name)!
}

const toPlaylistResponse = (playlist?: string) =>
  playlist && new RawResponse(playlist, 'application/vnd.apple.mpegurl')

/** HLS streams of live channels and recordings. They show the sample videos; radio channels have only sound. */
export default {
  /** A stream that begins a minute after the first request for its name. */
  'GET stream/live/soon-:name.m3u8': ({ params }) =>
    toPlaylistResponse(createLivePlaylist(DEFAULT_VIDEO, timeSinceStart(params.name!))),

  'GET stream/live/:channel.m3u8'({ params }) {
    const channel = liveChannelsOf(editions[0]!).find(({ id }) => String(id) === params.channel)
    if (!channel) return
    return toPlaylistResponse(
      createLivePlaylist(channel.type === TV ? DEFAULT_VIDEO : 'sound', Date.now()),
    )
  },

  'GET stream/vod/:name.m3u8': ({ params }) =>
    toPlaylistResponse(createRecordingPlaylist(findVideoName(params.name!))),

  'GET stream/:kind/:track/:segment.mp4'({ params: { track, segment } }) {
    const body = VIDEO_NAMES.includes(track!)
      ? readSegment(track!, segment!)
      : findFile(join(import.meta.dirname, '../../streams'), `${track}/${segment}.mp4`)?.body
    return body && new RawResponse(body, 'video/mp4')
  },
} satisfies Routes
