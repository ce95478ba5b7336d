import { times } from '../images/pen.ts'

/** Each stream repeats a film in three pieces of four seconds. */
const PIECES = 3
const SECONDS = 4

/** How many pieces a live playlist names: enough to start well behind the newest. */
const WINDOW = 6

/** What a stream carries: `sound`, or a film by its name. */
type Track = 'sound' | (string & {})

/** The pieces from `first` to before `end`, counted from when the stream began. */
function listPieces(track: Track, first: number, end: number) {
  const pieces = times(end - first, (at) => {
    const piece = (first + at) % PIECES
    // The clock within the film starts anew with each showing.
    const mark = piece ? '' : '#EXT-X-DISCONTINUITY\n'
    return `${mark}#EXTINF:${SECONDS},\n${track}/${piece}.mp4\n`
  })
  return `#EXTM3U
#EXT-X-VERSION:7
#EXT-X-TARGETDURATION:${SECONDS}
#EXT-X-MEDIA-SEQUENCE:${first}
#EXT-X-DISCONTINUITY-SEQUENCE:${Math.ceil(first / PIECES)}
#EXT-X-MAP:URI="${track}/head.mp4"
${pieces.join('')}`
}

/** What a stream shows that began so many milliseconds ago; nothing before its first piece is whole. */
export function livePlaylist(track: Track, age: number) {
  const end = Math.floor(age / 1000 / SECONDS)
  return end > 0 ? listPieces(track, Math.max(0, end - WINDOW), end) : undefined
}

/** A minute that has been recorded. */
export const recordedPlaylist = (track: Track) =>
  `${listPieces(track, 0, 60 / SECONDS)}#EXT-X-ENDLIST\n`
