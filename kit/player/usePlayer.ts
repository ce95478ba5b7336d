import { computed, onBeforeUnmount, ref, watch, type Ref } from 'vue'
import { onPageHide, onPageShow, usePage } from '../pages/pageHooks'
import { hearWindows, silencedBy } from './exclusivePlayback'
import { prepare } from './source'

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
  /** By the viewer or the phone, or because another player was started. */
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
  /** So often it is asked for again, a second apart, before it counts as failed. */
  tries?: number
}

export interface PlayerOptions {
  /** What has no picture plays on while its page is covered, another app open or the phone locked. */
  background?: boolean
  /** While it is in sight, it goes on by itself after a pause that neither viewer nor page asked it for. */
  insists?: boolean
}

/** Seconds by which the time moves on when something is really played. */
const MOVED = 0.05

/** The first state of an element in which it has something to go on with: `HAVE_FUTURE_DATA`. */
const SUPPLIED = 3

/** Attempts to go on by itself, in so many milliseconds, and those between two of them. */
const ATTEMPTS = 5
const WINDOW = 60_000
const PAUSE = 1200
const DELAY = 250

/**
 * Plays films, live streams and sound in an element, which takes `events`. Pauses of the phone's own, by a
 * headset, a call or the lock screen, count as the viewer's; stalls don't. It stops when its page is left
 * and waits while the page is covered. One player is heard at a time.
 */
export function usePlayer(
  media: Readonly<Ref<HTMLMediaElement | null>>,
  { background = false, insists = false }: PlayerOptions = {},
) {
  const status = ref<PlayerStatus>('empty')
  /** In seconds. */
  const elapsed = ref(0)
  const total = ref(0)
  const isMuted = ref(false)
  const speed = ref(1)
  const current = ref<Playable>()
  const hasPicture = ref(false)
  /** The picture is higher than wide. */
  const isTall = ref(false)

  /** Whether it should play, whatever the element does. */
  let isWanted = false
  /** Whether it should as soon as its page is found again. */
  let isHeldBack = false
  let hasStarted = false
  let startedFrom = 0
  let resumeAt = 0
  let turn = 0
  let letGo = () => {}

  const { isVisible } = usePage()
  const isSound = () => current.value?.isAudio || (hasStarted && !hasPicture.value)

  function show(now: PlayerStatus) {
    status.value = now
  }
  const expect = () => show(hasStarted ? 'stalled' : 'starting')

  /** Puts another address in place. Of several calls the last one wins. */
  async function open(playable: Playable) {
    close()
    const mine = turn
    if (!media.value) return
    const { source, isLive = false, autoplay = true, startAt = 0, length = 0, tries } = playable
    current.value = playable
    total.value = isLive ? 0 : length
    resumeAt = isLive ? 0 : startAt
    show('ready')
    if (autoplay) expectPlay()
    const onFail = () => mine === turn && fail()
    const attach = await prepare({ address: source, isLive, tries, onFail }).catch(onFail)
    if (!attach || mine !== turn || !media.value) return
    letGo = attach(media.value)
    start()
  }

  /** Ends playing and forgets the address. */
  function close() {
    turn++
    isWanted = isHeldBack = hasStarted = hasPicture.value = false
    clearTimeout(attempt)
    letGo()
    letGo = () => {}
    current.value = undefined
    elapsed.value = total.value = startedFrom = 0
    show('empty')
  }

  /** What plays on unseen doesn't begin there: its page may have been left before it was ready. */
  function expectPlay() {
    if (!isVisible.value) {
      isHeldBack = true
      return
    }
    isWanted = true
    expect()
  }

  /** A browser that refuses to play by itself tells nobody but the caller. */
  function start() {
    if (!isWanted) return
    const mine = turn
    media.value?.play().catch(({ name }: Error) => {
      if (mine !== turn || name !== 'NotAllowedError') return
      isWanted = false
      show(hasStarted ? 'paused' : 'ready')
    })
  }

  function play() {
    if (!current.value) return
    const { isLive, startAt } = current.value
    if (status.value === 'failed' || (status.value === 'ended' && isLive)) {
      return open({ ...current.value, autoplay: true, startAt: elapsed.value || startAt })
    }
    if (status.value === 'ended') seek(0)
    expectPlay()
    start()
  }

  /** As the viewer does it: nothing goes on by itself afterwards. */
  function pause() {
    isHeldBack = false
    stop()
  }

  function stop() {
    if (!isWanted) return
    isWanted = false
    clearTimeout(attempt)
    media.value?.pause()
    show(hasStarted ? 'paused' : 'ready')
  }

  /** Who can't see that it stops for something else finds it as it was. */
  function wait() {
    isHeldBack ||= isWanted && !isVisible.value
    stop()
  }

  function seek(seconds: number) {
    if (!media.value || current.value?.isLive) return
    media.value.currentTime = startedFrom = elapsed.value = seconds
    if (status.value === 'ended') show('paused')
  }

  function fail() {
    stop() // what is here already would play on
    show('failed')
  }

  let attempt: number | undefined
  let windowStart = -Infinity
  let attempts = 0
  let lastAttempt = -Infinity
  /** Doesn't insist for ever. */
  function goOn() {
    const now = performance.now()
    if (now - windowStart > WINDOW) {
      windowStart = now
      attempts = 0
    }
    if (attempts === ATTEMPTS || now - lastAttempt < PAUSE) return
    attempts++
    lastAttempt = now
    clearTimeout(attempt)
    attempt = window.setTimeout(start, DELAY)
  }

  const events = {
    play() {
      startedFrom = media.value?.currentTime ?? 0
      if (isWanted || media.value?.paused) return
      isWanted = true // the phone's own controls can start it, too
      expect()
    },
    playing: () => isWanted && hasStarted && show('playing'),
    waiting() {
      if (isWanted && !media.value?.ended) expect()
    },
    pause() {
      // At the end browsers say so before they tell that it has ended.
      if (!isWanted || !media.value?.paused || media.value.ended) return
      if (!insists || !isVisible.value) return pause()
      expect()
      goOn()
    },
    ended() {
      isWanted = false
      elapsed.value = total.value
      show('ended')
    },
    loadedmetadata() {
      if (!media.value) return
      media.value.playbackRate = speed.value
      const last = media.value.duration - 1
      if (resumeAt > 0) seek(last > 0 ? Math.min(resumeAt, last) : resumeAt)
      resumeAt = 0
      if (media.value.paused) start() // a stream that was mended begins anew
    },
    /** What broke off is asked for again. */
    emptied: () => isWanted && expect(),
    /** Nothing was played on the way to where it begins. */
    seeking: () => {
      startedFrom = media.value?.currentTime ?? 0
    },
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
      const { videoWidth = 0, videoHeight = 0 } = element as HTMLVideoElement
      hasPicture.value = !!videoWidth
      isTall.value = videoHeight > videoWidth
      if (isWanted && element.readyState >= SUPPLIED) show('playing')
    },
  }

  watch([isMuted, speed], () => {
    if (!media.value) return
    media.value.muted = isMuted.value
    media.value.playbackRate = speed.value
  })

  watch(media, (element, _former, onCleanup) => element && onCleanup(silencedBy(element, wait)), {
    flush: 'post',
    immediate: true,
  })
  if (background) hearWindows()
  onBeforeUnmount(close)

  onPageHide(() => {
    if (!background || !isSound()) wait()
  })
  onPageShow(() => {
    if (isHeldBack) play()
    isHeldBack = false
  })

  return {
    status,
    elapsed,
    total,
    isMuted,
    speed,
    current,
    hasPicture,
    isTall,
    events,
    open,
    close,
    play,
    pause,
    seek,
    /** Whether the buttons offer a pause. */
    isOn: computed(() => ['starting', 'playing', 'stalled'].includes(status.value)),
    toggle: () => (isWanted ? pause() : play()),
  }
}

export type Player = ReturnType<typeof usePlayer>
