import type Hls from 'hls.js'

const isStream = (address: string) => /\.m3u8\b/i.test(address)

interface Source {
  address: string
  isLive: boolean
  /** So often it is asked for again, a second apart, before it counts as failed. */
  tries?: number
  /** Runs when it can't be played, or no longer. */
  onFail: () => void
}

/** The usual tries of a live stream; a recording has none. */
const TRIES = { unseen: 5, brokenOff: 30 }
const PAUSE = 1000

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
  ({ address, tries = 0, onFail }: Source) =>
  (media: HTMLMediaElement) => {
    let again: number | undefined
    let left = tries
    function askAgain() {
      if (!left--) return onFail()
      const place = media.currentTime
      again = window.setTimeout(() => {
        media.src = address
        if (place) media.currentTime = place
      }, PAUSE)
    }
    function begin() {
      left = tries
    }

    media.addEventListener('error', askAgain)
    media.addEventListener('canplay', begin)
    media.src = address
    return () => {
      clearTimeout(again)
      media.removeEventListener('error', askAgain)
      media.removeEventListener('canplay', begin)
      media.removeAttribute('src')
      media.load()
    }
  }

const playStream = (source: Source, Library: typeof Hls) => (media: HTMLMediaElement) => {
  const hls = new Library({
    liveSyncDurationCount: 2,
    liveMaxLatencyDurationCount: 8, // who paused goes on with what is on air
    backBufferLength: 30,
    ...(source.tries && { manifestLoadingMaxRetry: 0 }), // its own tries would come on top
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
function follow(
  hls: Hls,
  { Events, ErrorTypes }: typeof Hls,
  { address, isLive, tries, onFail }: Source,
) {
  let asked = 0
  let hasPlayed = false
  let again: number | undefined
  let mendedAt = NaN

  function mayAsk() {
    const usual = hasPlayed ? TRIES.brokenOff : TRIES.unseen
    return asked++ < (tries ?? (isLive ? usual : 0))
  }

  /** One trouble is often told several times. */
  function askAgain(ask: () => void) {
    if (again) return
    if (!mayAsk()) return onFail()
    again = window.setTimeout(() => {
      again = undefined
      ask()
    }, PAUSE)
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
    asked = 0
  })
  hls.on(Events.ERROR, (_event, { fatal, type }) => {
    if (!fatal) return
    if (type === ErrorTypes.MEDIA_ERROR && hasPlayed) mend()
    else askAgain(() => (hasPlayed ? hls.startLoad() : hls.loadSource(address)))
  })
  return mend
}
