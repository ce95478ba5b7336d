import { ref, watch } from 'vue'
import { usePage } from 'kit/pages'

/** The time in milliseconds, second by second while the page is shown, and at once when it is again. */
export function useClock() {
  const { isVisible } = usePage()
  const now = ref(Date.now())
  function tick() {
    now.value = Date.now()
  }

  const run = (isShown: boolean, _before: unknown, onCleanup: (stop: () => void) => void) => {
    if (!isShown) return
    tick()
    const timer = setInterval(tick, 1000)
    onCleanup(() => clearInterval(timer))
  }
  watch(isVisible, run, { immediate: true })
  return now
}
