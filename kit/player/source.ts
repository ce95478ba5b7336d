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

/**
 * Has an element play an address. What comes in pieces is put together by a library: many web views
 * that claim to play such streams don't. Only where there are no media sources, as on iPhones, the
 * element does it itself. Gives what lets go of the address.
 */
export async function playFrom(media: HTMLMediaElement, { address, isLive, onFail }: Source) {
  if (!isStream(address) || !('MediaSource' in window)) {
    media.src = address
    return () => {
      media.removeAttribute('src')
      media.load()
    }
  }
  const { default: Library } = await import('hls.js/light')
  const hls = new Library({
    liveSyncDurationCount: 2,
    liveMaxLatencyDurationCount: 8, // who paused goes on with what is on air
    backBufferLength: 30,
  })
  follow(hls, Library, { address, isLive, onFail })
  hls.loadSource(address)
  hls.attachMedia(media)
  return () => hls.destroy()
}

/** Gets over what can be got over. */
function follow(hls: Hls, { Events, ErrorTypes }: typeof Hls, { address, isLive, onFail }: Source) {
  let tries = 0
  let hasPlayed = false
  let again: number | undefined
  hls.on(Events.DESTROYING, () => clearTimeout(again))
  hls.on(Events.FRAG_BUFFERED, () => {
    hasPlayed = true
    tries = 0
  })
  hls.on(Events.ERROR, (_event, { fatal, type }) => {
    if (!fatal) return
    if (type === ErrorTypes.MEDIA_ERROR && tries++ < 3) return hls.recoverMediaError()
    const mayReturn = type === ErrorTypes.NETWORK_ERROR && isLive
    if (!mayReturn || tries++ === (hasPlayed ? TRIES.brokenOff : TRIES.unseen)) return onFail()
    again = window.setTimeout(() => (hasPlayed ? hls.startLoad() : hls.loadSource(address)), 1000)
  })
}
