import { computed, onBeforeUnmount, ref, watch, type Ref } from 'vue'
import { onPageHide, onPageShow } from '../pages/hooks'
import { silencedBy } from './oneHeard'
import { playFrom } from './source'

export type PlayerStatus =
  /** Nothing to play. */
  | 'empty'
  /** Waits for a tap. */
  | 'ready'
  /** Play has begun, but nothing was seen or heard yet. */
  | 'starting'
  | 'playing'
  /** It plays on as soon as it can. */
  | 'stalled'
  /** By the viewer, or because another player was started. */
  | 'paused'
  | 'ended'
  | 'failed'

export interface Playable {
  source: string
  /** Live streams have no length, whatever the browser says. */
  isLive?: boolean
  /** To be heard: its picture, if it has one, isn't shown. */
  isAudio?: boolean
  /** Starts by itself, unless the browser refuses. */
  autoplay?: boolean
  /** Seconds at which it goes on; at most one before the end. */
  startAt?: number
  /** In seconds, where it is known before the recording is here. */
  length?: number
}

interface PlayerOptions {
  /** Plays on while its page is covered. */
  background?: boolean
}

/** Seconds by which the time moves on when something is really played. */
const MOVED = 0.05

/** Attempts to go on after a stall, in so many milliseconds, and those between two of them. */
const ATTEMPTS = 5
const WINDOW = 60_000
const PAUSE = 1200
const DELAY = 250

/**
 * Plays films, live streams and sound in an element, which takes `events`. It tells the viewer's own
 * pauses from stalls, which it gets over by itself. It stops when its page is left and waits while
 * the page is covered. One player is heard at a time.
 */
export function usePlayer(
  media: Readonly<Ref<HTMLMediaElement | null>>,
  { background = false }: PlayerOptions = {},
) {
  const status = ref<PlayerStatus>('empty')
  /** In seconds. */
  const elapsed = ref(0)
  const total = ref(0)
  const isMuted = ref(false)
  const speed = ref(1)
  const current = ref<Playable>()
  const hasPicture = ref(false)

  /** Whether it should play, whatever the element does. */
  let isWanted = false
  let hasStarted = false
  let startedFrom = 0
  let turn = 0
  let letGo = () => {}

  function show(now: PlayerStatus) {
    status.value = now
  }
  const expect = () => show(hasStarted ? 'stalled' : 'starting')

  /** Puts another address in place. Of several calls the last one wins. */
  async function open(playable: Playable) {
    const mine = ++turn
    close()
    if (!media.value) return
    const { source, isLive = false, autoplay = true, length = 0 } = playable
    current.value = playable
    total.value = isLive ? 0 : length
    show('ready')
    if (autoplay) expectPlay()
    const onFail = () => mine === turn && fail()
    const release = await playFrom(media.value, { address: source, isLive, onFail }).catch(onFail)
    if (!release) return
    if (mine !== turn || !media.value) return release()
    letGo = release
    media.value.playbackRate = speed.value
    if (isWanted) start()
  }

  /** Ends playing and forgets the address. */
  function close() {
    isWanted = hasStarted = hasPicture.value = false
    clearTimeout(attempt)
    letGo()
    letGo = () => {}
    current.value = undefined
    elapsed.value = total.value = 0
    show('empty')
  }

  function expectPlay() {
    isWanted = true
    expect()
  }

  /** A browser that refuses to play by itself tells nobody but the caller. */
  function start() {
    const mine = turn
    media.value?.play().catch(({ name }: Error) => {
      if (mine !== turn || name !== 'NotAllowedError') return
      isWanted = false
      show(hasStarted ? 'paused' : 'ready')
    })
  }

  function play() {
    if (!current.value) return
    if (status.value === 'failed') return open({ ...current.value, autoplay: true })
    if (status.value === 'ended') seek(0)
    expectPlay()
    start()
  }

  /** As the viewer does it: nothing goes on by itself afterwards. */
  function pause() {
    if (!isWanted) return
    isWanted = false
    clearTimeout(attempt)
    media.value?.pause()
    show(hasStarted ? 'paused' : 'ready')
  }

  function seek(seconds: number) {
    if (!media.value || current.value?.isLive) return
    media.value.currentTime = startedFrom = elapsed.value = seconds
    if (status.value === 'ended') show('paused')
  }

  function fail() {
    isWanted = false
    show('failed')
  }

  let attempt: number | undefined
  let windowStart = -Infinity
  let attempts = 0
  let lastAttempt = -Infinity
  /** Goes on after a stall, but doesn't insist for ever. */
  function goOn() {
    if (current.value?.isLive && document.hidden) return
    const now = performance.now()
    if (now - windowStart > WINDOW) {
      windowStart = now
      attempts = 0
    }
    if (attempts === ATTEMPTS || now - lastAttempt < PAUSE) return
    attempts++
    lastAttempt = now
    clearTimeout(attempt)
    attempt = window.setTimeout(() => isWanted && start(), DELAY)
  }

  const events = {
    play() {
      startedFrom = media.value?.currentTime ?? 0
      if (!isWanted) expectPlay() // the phone's own controls can start it, too
    },
    playing: () => hasStarted && show('playing'),
    waiting() {
      if (!isWanted || media.value?.ended) return
      expect()
      if (media.value?.paused) goOn()
    },
    pause() {
      // At the end browsers say so before they tell that it has ended.
      if (!isWanted || !media.value || media.value.ended) return
      if (media.value.controls) return pause() // the browser's own buttons tell us nothing else
      expect()
      goOn()
    },
    ended() {
      isWanted = false
      elapsed.value = total.value
      show('ended')
    },
    error: fail,
    loadedmetadata() {
      const { startAt = 0, isLive } = current.value ?? {}
      const last = (media.value?.duration ?? 0) - 1
      if (startAt > 0 && !isLive) seek(last > 0 ? Math.min(startAt, last) : startAt)
    },
    /** Nothing was played on the way to where it begins. */
    seeking: () => (startedFrom = media.value?.currentTime ?? 0),
    durationchange() {
      const { duration = NaN } = media.value ?? {}
      if (isFinite(duration) && !current.value?.isLive) total.value = duration
    },
    timeupdate() {
      const element = media.value
      if (!element || !current.value) return // the last ones come when the page has been left
      elapsed.value = element.currentTime
      if (element.paused || Math.abs(element.currentTime - startedFrom) < MOVED) return
      hasStarted = true
      hasPicture.value = !!(element as HTMLVideoElement).videoWidth
      if (isWanted) show('playing')
    },
  }

  watch([isMuted, speed], () => {
    if (!media.value) return
    media.value.muted = isMuted.value
    media.value.playbackRate = speed.value
  })

  watch(media, (element, _former, onCleanup) => element && onCleanup(silencedBy(element, pause)), {
    flush: 'post',
    immediate: true,
  })
  onBeforeUnmount(() => {
    turn++
    close()
  })

  /** Only what a covered page held back goes on when it is found again. */
  let isHeldBack = false
  if (!background) {
    onPageHide(() => {
      isHeldBack ||= isWanted
      pause()
    })
    onPageShow(() => {
      if (isHeldBack) play()
      isHeldBack = false
    })
  }

  return {
    ...{ status, elapsed, total, isMuted, speed, current, hasPicture, events },
    ...{ open, close, play, pause, seek },
    /** Whether the buttons offer a pause. */
    isOn: computed(() => ['starting', 'playing', 'stalled'].includes(status.value)),
    toggle: () => (isWanted ? pause() : play()),
  }
}

export type Player = ReturnType<typeof usePlayer>
