import type Hls from 'hls.js'

const isStream = (address: string) => /\.m3u8\b/i.test(address)

interface Source {
  address: string
  isLive: boolean
  /** Runs when it can't be played, or no longer. */
  onFail: () => void
}

/** So often a live stream is asked for again, a second apart, before it counts as failed. */
const TRIES = { unseen: 5, brokenOff: 30 }

/** Seconds within which a piece that can't be shown is the same one as before. */
const SAME = 1

/**
 * Loads what an address needs and gives what has an element play it, which in turn gives what lets go
 * of it. What comes in pieces is put together by a library: many web views that claim to play such
 * streams don't. Only where there are no media sources, as on iPhones, the element does it itself.
 */
export async function prepare(source: Source) {
  if (!isStream(source.address) || !('MediaSource' in window)) return playFile(source)
  const { default: Library } = await import('hls.js/light')
  return playStream(source, Library)
}

const playFile =
  ({ address, onFail }: Source) =>
  (media: HTMLMediaElement) => {
    media.addEventListener('error', onFail)
    media.src = address
    return () => {
      media.removeEventListener('error', onFail)
      media.removeAttribute('src')
      media.load()
    }
  }

const playStream = (source: Source, Library: typeof Hls) => (media: HTMLMediaElement) => {
  const hls = new Library({
    liveSyncDurationCount: 2,
    liveMaxLatencyDurationCount: 8, // who paused goes on with what is on air
    backBufferLength: 30,
  })
  const mend = follow(hls, Library, source)
  media.addEventListener('error', mend)
  hls.loadSource(source.address)
  hls.attachMedia(media)
  return () => {
    media.removeEventListener('error', mend)
    hls.destroy()
  }
}

/** Gets over what can be got over. Gives what to do about a piece that the element can't show. */
function follow(hls: Hls, { Events, ErrorTypes }: typeof Hls, { address, isLive, onFail }: Source) {
  let tries = 0
  let hasPlayed = false
  let again: number | undefined
  let mendedAt = NaN

  /** One trouble is often told several times. */
  function askAgain(ask: () => void) {
    if (again) return
    if (!isLive || tries++ === (hasPlayed ? TRIES.brokenOff : TRIES.unseen)) return onFail()
    again = window.setTimeout(() => {
      again = undefined
      ask()
    }, 1000)
  }

  /** What doesn't help once never will, but a live stream soon has other pieces. */
  function mend() {
    const place = hls.media?.currentTime ?? 0
    const isSame = Math.abs(place - mendedAt) < SAME
    mendedAt = place
    if (isSame) askAgain(() => hls.loadSource(address))
    else hls.recoverMediaError()
  }

  hls.on(Events.DESTROYING, () => clearTimeout(again))
  hls.on(Events.FRAG_CHANGED, () => {
    hasPlayed = true
    tries = 0
  })
  hls.on(Events.ERROR, (_event, { fatal, type }) => {
    if (!fatal) return
    if (type === ErrorTypes.MEDIA_ERROR && hasPlayed) mend()
    else askAgain(() => (hasPlayed ? hls.startLoad() : hls.loadSource(address)))
  })
  return mend
}
