import { watch } from 'vue'
import { isAppVisible } from 'kit/pages'

/** Runs whenever people come to the room or back to it, and every so many milliseconds while they look. */
export function repeat(run: () => void, period: number) {
  watch(
    isAppVisible,
    (shown, _before, onCleanup) => {
      if (!shown) return
      run()
      const timer = setInterval(run, period)
      onCleanup(() => clearInterval(timer))
    },
    { immediate: true },
  )
}
