import { ref, type Ref } from 'vue'
import { toast } from './toast'

/** One player at a time: stops all others of this window. */
export function silenceOthers({ target }: Event) {
  for (const player of document.querySelectorAll<HTMLMediaElement>('video, audio')) {
    if (player !== target) player.pause()
  }
}

/**
 * What a player does, for controls of our own. `events` are for its element, which `play` starts: a
 * refused `autoplay` could still come true under the very tap that is to start it.
 */
export function usePlayback(player: Ref<HTMLMediaElement | null>) {
  const isPlaying = ref(false)
  /** It should play, but has to wait for the server. */
  const isWaiting = ref(false)
  /** In whole seconds. */
  const elapsed = ref(0)
  const total = ref(0)

  function stop() {
    isPlaying.value = false
    isWaiting.value = false
  }

  const events = {
    play(event: Event) {
      isPlaying.value = true
      silenceOthers(event)
    },
    waiting: () => (isWaiting.value = true),
    playing: () => (isWaiting.value = false),
    pause: stop,
    ended() {
      stop()
      elapsed.value = total.value
    },
    error() {
      stop()
      toast('播放失败，请稍后重试')
    },
    // The last ones come when the page has been left.
    timeupdate: () => (elapsed.value = Math.floor(player.value?.currentTime ?? 0)),
    durationchange() {
      const duration = player.value?.duration ?? NaN
      if (!total.value && isFinite(duration)) total.value = Math.floor(duration)
    },
  }

  function play() {
    if (player.value?.error) player.value.load()
    player.value?.play().catch(() => {})
  }

  return {
    ...{ isPlaying, isWaiting, elapsed, total, events, play },

    toggle() {
      if (isPlaying.value) player.value?.pause()
      else play()
    },

    seek(seconds: number) {
      player.value!.currentTime = seconds
      elapsed.value = seconds
      if (!isPlaying.value) play()
    },

    /** Goes over to another recording. `seconds` are its length, where that is known. */
    open(address: string, seconds: number) {
      if (!player.value) return // the page has been left
      elapsed.value = 0
      total.value = seconds
      player.value.src = address
      play()
    },
  }
}
