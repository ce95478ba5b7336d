import { times } from '../times.ts'

/** Each stream repeats a recording, which consists of three segments of four seconds. */
const SEGMENT_COUNT = 3
const SEGMENT_SECONDS = 4

/**
 * Number of segments in a live playlist. Players start a few segments before the newest one, so the playlist
 * also needs older ones.
 */
const LIVE_SEGMENT_COUNT = 6

/**
 * The recording that a stream repeats: `sound` for radio channels, otherwise the name of a sample video, such
 * as `river`.
 */
type Track = 'sound' | (string & {})

/** Creates a playlist with the segments of a stream from number `first` up to, not including, `end`. */
function createPlaylist(track: Track, first: number, end: number) {
  const segments = times(end - first, (index) => {
    const segment = (first + index) % SEGMENT_COUNT
    // Each repetition of the recording starts with a discontinuity, because its timestamps begin at 0 again.
    const discontinuity = segment ? '' : '#EXT-X-DISCONTINUITY\n'
    return `${discontinuity}#EXTINF:${SEGMENT_SECONDS},\n${track}/${segment}.mp4\n`
  })
  return `#EXTM3U
#EXT-X-VERSION:7
#EXT-X-TARGETDURATION:${SEGMENT_SECONDS}
#EXT-X-MEDIA-SEQUENCE:${first}
#EXT-X-DISCONTINUITY-SEQUENCE:${Math.ceil(first / SEGMENT_COUNT)}
#EXT-X-MAP:URI="${track}/head.mp4"
${segments.join('')}`
}

/**
 * Returns the playlist of a live stream, or `undefined` until its first segment is complete.
 *
 * @param age time since the stream began, in ms. Negative if it hasn't begun yet
 */
export function createLivePlaylist(track: Track, age: number) {
  const end = Math.floor(age / 1000 / SEGMENT_SECONDS)
  return end > 0 ? createPlaylist(track, Math.max(0, end - LIVE_SEGMENT_COUNT), end) : undefined
}

/** Returns the playlist of a recording of one minute. */
export const createRecordingPlaylist = (track: Track) =>
  `${createPlaylist(track, 0, 60 / SEGMENT_SECONDS)}#EXT-X-ENDLIST\n`
