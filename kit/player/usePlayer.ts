import { computed, onBeforeUnmount, onScopeDispose, ref, watch, type Ref } from 'vue'
import { retryTogether } from '../loading/retryTogether'
import type { LoadStatus } from '../loading/useLoad'
import { onPageHide, onPageShow, useIsTabSelected, usePage } from '../pages/pageHooks'
import { pauseForOtherWindows, registerPlayer } from './exclusivePlayback'
import { prepareSource } from './prepareSource'

export type PlayerStatus =
  /** Nothing is open. */
  | 'empty'
  /** A source is open and waits for the user to start playback. */
  | 'ready'
  /** Loading; nothing was seen or heard yet. */
  | 'starting'
  | 'playing'
  /** Playback has started, but has to wait for more data. */
  | 'stalled'
  /** Paused by the user, the phone, the page or another player. */
  | 'paused'
  | 'ended'
  | 'failed'

export interface Playable {
  /** URL of a stream or file. */
  source: string
  /** Whether the source is a live stream. Its duration is always 0, and users can't seek. */
  isLive?: boolean
  /** Treats the source as sound, even if it also contains a video. */
  isAudio?: boolean
  /** Starts without a tap, unless the browser refuses. `true` by default. */
  autoplay?: boolean
  /** Start position in seconds, limited to one second before the end. */
  startAt?: number
  /** Duration of a recording in seconds, if it is known before the recording has loaded. */
  duration?: number
  /**
   * Maximum number of retries after an error, one second apart. By default, only live streams are retried,
   * except on iPhones.
   */
  maxRetries?: number
}

export interface PlayerOptions {
  /**
   * Keeps playing sound while the page is covered, another app is open or the phone is locked. Videos are
   * paused nevertheless.
   */
  playInBackground?: boolean
  /**
   * Loads the source again after an error when the phone is online, or when another part of the page has loaded
   * after an error. Playback continues if the error has interrupted it.
   */
  retryWhenOnline?: boolean
}

/** Playback counts as started when the position has moved by at least this many seconds. */
const MIN_PROGRESS = 0.05

/** `readyState` of a media element that has enough data to continue: `HTMLMediaElement.HAVE_FUTURE_DATA`. */
const HAVE_FUTURE_DATA = 3

/**
 * Plays videos, live streams and sound in a media element. It pauses while its page is covered, and only one
 * player has sound at a time. It also pauses and resumes when the phone does so, e.g. because of a headset
 * button, the lock screen's controls or a phone call.
 *
 * @example
 * const video = useTemplateRef('video')
 * const { status, listeners, open, toggle } = usePlayer(video)
 * onMounted(() => open({ source: 'https://example.com/1.m3u8', isLive: true }))
 * // <video ref="video" v-on="listeners" />
 */
export function usePlayer(
  media: Readonly<Ref<HTMLMediaElement | null>>,
  { playInBackground = false, retryWhenOnline = false }: PlayerOptions = {},
) {
  const status = ref<PlayerStatus>('empty')
  const currentTime = ref(0)
  const duration = ref(0)
  const isMuted = ref(false)
  const speed = ref(1)
  const currentMedia = ref<Playable>()
  const hasVideo = ref(false)
  const isPortrait = ref(false)

  /** Whether the source is supposed to play, even if it is still loading. */
  let shouldPlay = false
  /** Whether playback waits until the hidden page is shown again. */
  let shouldPlayOnShow = false
  /** Whether an error has interrupted playback, and neither the user nor another player has stopped it since. */
  let wasInterrupted = false
  /** Whether anything was seen or heard since `open`. */
  let hasStarted = false
  /** Position from which the progress of playback is measured, in seconds. */
  let progressStart = 0
  /** Position to jump to as soon as the duration is known. */
  let pendingStartTime = 0
  /** Changes with each `open` and `close`, so that results of earlier calls can be ignored. */
  let generation = 0
  let detachSource = () => {}

  const { isVisible } = usePage()
  const isSoundOnly = () => currentMedia.value?.isAudio || (hasStarted && !hasVideo.value)

  function setStatus(newStatus: PlayerStatus) {
    status.value = newStatus
  }
  const showBuffering = () => setStatus(hasStarted ? 'stalled' : 'starting')
  const showPaused = () => setStatus(hasStarted ? 'paused' : 'ready')

  async function open(playable: Playable) {
    close()
    const ownGeneration = generation
    if (!media.value) return
    const { source, isLive = false, autoplay = true, startAt = 0, maxRetries } = playable
    currentMedia.value = playable
    duration.value = isLive ? 0 : (playable.duration ?? 0)
    pendingStartTime = isLive ? 0 : startAt
    setStatus('ready')
    if (autoplay) requestPlay()
    const onError = () => {
      if (ownGeneration === generation) fail()
    }
    const attachSource = await prepareSource({ url: source, isLive, maxRetries, onError }).catch(
      onError,
    )
    if (!attachSource || ownGeneration !== generation || !media.value) return
    detachSource = attachSource(media.value)
    playMedia()
  }

  function close() {
    generation++
    shouldPlay = false
    shouldPlayOnShow = false
    wasInterrupted = false
    hasStarted = false
    hasVideo.value = false
    detachSource()
    detachSource = () => {}
    currentMedia.value = undefined
    currentTime.value = 0
    duration.value = 0
    progressStart = 0
    setStatus('empty')
  }

  /**
   * Makes the source play as soon as it can. On a hidden page, playback waits until the page is shown, even
   * for sound: the user may have left before the source was ready.
   */
  function requestPlay() {
    if (!isVisible.value) {
      shouldPlayOnShow = true
      return
    }
    shouldPlay = true
    showBuffering()
  }

  function playMedia() {
    if (!shouldPlay) return
    const ownGeneration = generation
    media.value?.play().catch(({ name }: Error) => {
      // The browser allows playback only after a tap. It sends no event for this error.
      if (ownGeneration !== generation || name !== 'NotAllowedError') return
      shouldPlay = false
      showPaused()
    })
  }

  function play() {
    if (!currentMedia.value) return
    const { isLive } = currentMedia.value
    if (status.value === 'failed' || (status.value === 'ended' && isLive)) return reopen(true)
    if (status.value === 'ended') seek(0)
    requestPlay()
    playMedia()
  }

  /** Loads the source again and goes to the position where it stopped. */
  function reopen(autoplay: boolean) {
    const startAt = currentTime.value || currentMedia.value?.startAt
    return open({ ...currentMedia.value!, autoplay, startAt })
  }

  function pause() {
    shouldPlayOnShow = false
    wasInterrupted = false
    pauseMedia()
  }

  function pauseMedia() {
    if (!shouldPlay) return
    shouldPlay = false
    media.value?.pause()
    showPaused()
  }

  /** Pauses without a request by the user. If the page is hidden, playback resumes when the page is shown. */
  function suspend() {
    shouldPlayOnShow ||= shouldPlay && !isVisible.value
    if (isVisible.value) wasInterrupted = false
    pauseMedia()
  }

  function seek(seconds: number) {
    if (!media.value || currentMedia.value?.isLive) return
    currentTime.value = seconds
    progressStart = seconds
    media.value.currentTime = seconds
    if (status.value === 'ended') setStatus('paused')
  }

  function fail() {
    wasInterrupted = shouldPlay || shouldPlayOnShow
    pauseMedia() // otherwise, the part that has loaded would continue to play
    setStatus('failed')
  }

  function retryAfterError() {
    if (status.value === 'failed') reopen(wasInterrupted)
  }
  if (retryWhenOnline) {
    const toLoadStatus = (): LoadStatus => {
      if (status.value === 'failed') return 'failed'
      return status.value === 'starting' ? 'loading' : 'ready'
    }
    retryTogether(toLoadStatus, retryAfterError)
    window.addEventListener('online', retryAfterError)
    onScopeDispose(() => window.removeEventListener('online', retryAfterError))
  }

  const listeners = {
    play() {
      progressStart = media.value?.currentTime ?? 0
      if (shouldPlay || media.value?.paused) return
      // Playback was started with the phone's own controls.
      shouldPlay = true
      showBuffering()
    },
    playing() {
      if (shouldPlay && hasStarted) setStatus('playing')
    },
    waiting() {
      if (shouldPlay && !media.value?.ended) showBuffering()
    },
    pause() {
      // At the end, browsers send `pause` before `ended`.
      if (shouldPlay && media.value?.paused && !media.value.ended) pause()
    },
    ended() {
      shouldPlay = false
      currentTime.value = duration.value
      setStatus('ended')
    },
    loadedmetadata() {
      if (!media.value) return
      media.value.playbackRate = speed.value
      const latestStart = media.value.duration - 1
      if (pendingStartTime > 0) {
        seek(latestStart > 0 ? Math.min(pendingStartTime, latestStart) : pendingStartTime)
      }
      pendingStartTime = 0
      if (media.value.paused) playMedia() // the element was reset to recover from an error
    },
    emptied() {
      // This event is sent when the source is loaded again after an error.
      if (shouldPlay) showBuffering()
    },
    seeking() {
      progressStart = media.value?.currentTime ?? 0
    },
    durationchange() {
      const mediaDuration = media.value?.duration ?? NaN
      if (isFinite(mediaDuration) && !currentMedia.value?.isLive) duration.value = mediaDuration
    },
    timeupdate() {
      const element = media.value
      if (!element || !currentMedia.value) return // the last events arrive after `close`
      currentTime.value = element.currentTime
      if (element.paused || Math.abs(element.currentTime - progressStart) < MIN_PROGRESS) return
      hasStarted = true
      const { videoWidth = 0, videoHeight = 0 } = element as HTMLVideoElement
      hasVideo.value = !!videoWidth
      isPortrait.value = videoHeight > videoWidth
      if (shouldPlay && element.readyState >= HAVE_FUTURE_DATA) setStatus('playing')
    },
  }

  watch([isMuted, speed], () => {
    if (!media.value) return
    media.value.muted = isMuted.value
    media.value.playbackRate = speed.value
  })

  watch(
    media,
    (element, _previous, onCleanup) => {
      if (element) onCleanup(registerPlayer(element, suspend))
    },
    { flush: 'post', immediate: true },
  )
  if (playInBackground) pauseForOtherWindows()
  onBeforeUnmount(close)

  const isHeardWhenHidden = () => playInBackground && isSoundOnly()
  onPageHide(() => {
    if (!isHeardWhenHidden()) suspend()
  })
  onPageShow(() => {
    if (shouldPlayOnShow) play()
    shouldPlayOnShow = false
  })
  // Users who select a tab again may want to read, so its video doesn't resume by itself.
  watch(useIsTabSelected(), (isSelected) => {
    if (!isSelected && !isHeardWhenHidden()) pause()
  })

  return {
    status,
    /** Position in seconds. */
    currentTime,
    /** Duration in seconds; 0 for live streams and while it is unknown. */
    duration,
    /** Whether the sound is off. Writable. */
    isMuted,
    /** Playback rate, 1 by default. Writable. */
    speed,
    /** The options of the last `open`; `undefined` after `close`. */
    currentMedia,
    /** Whether the source contains a video, not only sound. `false` until playback has started. */
    hasVideo,
    /** Whether the video is higher than it is wide. */
    isPortrait,
    /** Event listeners that the media element needs: `v-on="listeners"`. */
    listeners,
    /**
     * Opens a source and closes the current one. If several calls overlap, only the last one has an effect.
     */
    open,
    /** Stops playback and releases the source. */
    close,
    /**
     * Starts or resumes playback. After an error it loads the source again and continues where it
     * stopped.
     */
    play,
    pause,
    /** Jumps to a position in seconds. Does nothing for live streams. */
    seek,
    /** Whether a button should show "pause" instead of "play": the source plays or is loading. */
    canPause: computed(() => ['starting', 'playing', 'stalled'].includes(status.value)),
    /** Plays or pauses. */
    toggle: () => (shouldPlay ? pause() : play()),
  }
}

export type Player = ReturnType<typeof usePlayer>
