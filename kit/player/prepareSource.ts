import type Hls from 'hls.js'

const isHlsUrl = (url: string) => /\.m3u8\b/i.test(url)

interface Source {
  url: string
  isLive: boolean
  /**
   * Maximum number of retries, one second apart, before `onError` is called. By default `LIVE_RETRIES` for
   * live streams that hls.js plays, and 0 for everything else.
   */
  maxRetries?: number
  /** Called when playback can't start or continue, even after the retries. */
  onError: () => void
}

/** Maximum number of retries for a live stream, before and after it has started to play. */
const LIVE_RETRIES = { beforeStart: 5, afterStart: 30 }
const RETRY_DELAY = 1000

/**
 * Distance in seconds. If playback fails again this close to the position of the last error, the recovery
 * hasn't helped.
 */
const SAME_POSITION_TOLERANCE = 1

/**
 * Prepares a source for playback; for streams, this loads hls.js. Returns a function that attaches the source
 * to a media element, and that itself returns a function to detach the source.
 *
 * Streams (.m3u8) are played with hls.js, as many web views claim to support them but don't. Only iPhones,
 * which have no `MediaSource`, play streams without hls.js.
 */
export async function prepareSource(source: Source) {
  if (!isHlsUrl(source.url) || !('MediaSource' in window)) return playFile(source)
  const { default: HlsPlayer } = await import('hls.js/light')
  return playStream(source, HlsPlayer)
}

const playFile =
  ({ url, maxRetries = 0, onError }: Source) =>
  (media: HTMLMediaElement) => {
    let retryTimer: number | undefined
    let retriesLeft = maxRetries

    function handleError() {
      if (retriesLeft <= 0) {
        onError()
        return
      }
      retriesLeft--
      const position = media.currentTime
      retryTimer = window.setTimeout(() => {
        media.src = url
        if (position) media.currentTime = position
      }, RETRY_DELAY)
    }
    function resetRetries() {
      retriesLeft = maxRetries
    }

    media.addEventListener('error', handleError)
    media.addEventListener('canplay', resetRetries)
    media.src = url
    return () => {
      clearTimeout(retryTimer)
      media.removeEventListener('error', handleError)
      media.removeEventListener('canplay', resetRetries)
      media.removeAttribute('src')
      media.load()
    }
  }

const playStream = (source: Source, HlsPlayer: typeof Hls) => (media: HTMLMediaElement) => {
  const hls = new HlsPlayer({
    liveSyncDurationCount: 2,
    liveMaxLatencyDurationCount: 8, // after a longer pause, a live stream continues at the live edge
    backBufferLength: 30,
    ...(source.maxRetries && { manifestLoadingMaxRetry: 0 }), // hls.js would add its own retries
  })
  const recoverFromMediaError = handleErrors(hls, HlsPlayer, source)
  media.addEventListener('error', recoverFromMediaError)
  hls.loadSource(source.url)
  hls.attachMedia(media)
  return () => {
    media.removeEventListener('error', recoverFromMediaError)
    hls.destroy()
  }
}

/**
 * Retries after network errors and recovers from media errors.
 *
 * @returns handler for the `error` event of the media element
 */
function handleErrors(
  hls: Hls,
  { Events, ErrorTypes }: typeof Hls,
  { url, isLive, maxRetries, onError }: Source,
) {
  let retryCount = 0
  let hasPlayed = false
  let retryTimer: number | undefined
  let lastRecoveryPosition = NaN

  function getRetryLimit() {
    if (maxRetries !== undefined) return maxRetries
    if (!isLive) return 0
    return hasPlayed ? LIVE_RETRIES.afterStart : LIVE_RETRIES.beforeStart
  }

  function retryLater(load: () => void) {
    if (retryTimer) return // one problem often causes several errors
    if (retryCount >= getRetryLimit()) {
      onError()
      return
    }
    retryCount++
    retryTimer = window.setTimeout(() => {
      retryTimer = undefined
      load()
    }, RETRY_DELAY)
  }

  function recoverFromMediaError() {
    const position = hls.media?.currentTime ?? 0
    const hasFailedAgain = Math.abs(position - lastRecoveryPosition) < SAME_POSITION_TOLERANCE
    lastRecoveryPosition = position
    // If the last recovery didn't help, load the source again: by then, a live stream has new data.
    if (hasFailedAgain) retryLater(() => hls.loadSource(url))
    else hls.recoverMediaError()
  }

  hls.on(Events.DESTROYING, () => clearTimeout(retryTimer))
  hls.on(Events.FRAG_CHANGED, () => {
    hasPlayed = true
    retryCount = 0
  })
  hls.on(Events.ERROR, (_event, { fatal, type }) => {
    if (!fatal) return
    if (type === ErrorTypes.MEDIA_ERROR && hasPlayed) recoverFromMediaError()
    else retryLater(() => (hasPlayed ? hls.startLoad() : hls.loadSource(url)))
  })
  return recoverFromMediaError
}
