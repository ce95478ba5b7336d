import { onBeforeUnmount, watch, type Ref } from 'vue'
import { useInSight } from './inSight'

/** Milliseconds of a frame on most screens. */
const FRAME = 1000 / 60

interface Drift {
  wanted: () => boolean
  /** Pixels in a sixtieth of a second. */
  speed: () => number
  /** Milliseconds before it begins. */
  delay: () => number
  /** Has it begin anew when it changes. */
  restart: () => unknown
}

/** Moves what scrolls sideways to its end and back, as long as it is seen. */
export function useDrift(strip: Ref<HTMLElement | null>, { wanted, speed, delay, restart }: Drift) {
  const seen = useInSight(strip)
  let timer: number | undefined
  let frame = 0
  let direction = 1
  let held = false

  function rest() {
    clearTimeout(timer)
    cancelAnimationFrame(frame)
  }

  function begin(after: number) {
    rest()
    if (wanted() && seen.value && !held) timer = window.setTimeout(drift, after)
  }

  function drift() {
    const box = strip.value!
    let left = box.scrollLeft
    let last = performance.now()

    function move(now: number) {
      const end = box.scrollWidth - box.clientWidth
      // The browser rounds what it is told; more than that was somebody else.
      if (Math.abs(box.scrollLeft - left) > 1) left = box.scrollLeft
      if (left >= end) direction = -1
      else if (left <= 0) direction = 1
      const frames = Math.min(Math.max(now - last, 0) / FRAME, 6)
      left = Math.min(Math.max(left + direction * speed() * frames, 0), Math.max(end, 0))
      last = now
      box.scrollLeft = left
      frame = requestAnimationFrame(move)
    }
    frame = requestAnimationFrame(move)
  }

  watch([wanted, seen, restart], () => begin(delay()), { immediate: true })
  onBeforeUnmount(rest)

  return {
    /** A finger lies on it. */
    hold() {
      held = true
      rest()
    },
    letGo(after: number) {
      held = false
      begin(after)
    },
  }
}
