import { nextTick, onMounted, onScopeDispose, ref, type Ref } from 'vue'

/** Milliseconds: before a line that is too long moves, that each rests, and that one fades. */
const START = 1000
const REST = 3000
const FADE = 300
/** Pixels that it moves in a second. */
const SPEED = 30

/**
 * Shows lines one after the other in a place for one. A longer one first runs to its end; a single one
 * stays there.
 */
export function useTicking(
  { line, place }: Record<'line' | 'place', Ref<HTMLElement | null>>,
  count: () => number,
) {
  const current = ref(0)
  const isFading = ref(false)
  /** Pixels that the line stands too far left, and the seconds in which it gets there. */
  const run = ref({ way: 0, seconds: 0 })

  let timer: number | undefined
  const pause = (time: number) =>
    new Promise((go) => {
      timer = window.setTimeout(go, time)
    })
  onScopeDispose(() => clearTimeout(timer))

  onMounted(async () => {
    while (count()) {
      await nextTick()
      const way = line.value!.offsetWidth - place.value!.offsetWidth
      if (way > 0) {
        await pause(START)
        run.value = { way, seconds: way / SPEED }
        await pause(run.value.seconds * 1000)
      }
      if (count() < 2) return
      await pause(REST)
      isFading.value = true
      await pause(FADE)
      current.value = (current.value + 1) % count()
      run.value = { way: 0, seconds: 0 }
      isFading.value = false
    }
  })

  return { current, isFading, run }
}
