import { onScopeDispose, ref } from 'vue'

/**
 * Shows something for a while, such as the buttons over a video.
 *
 * @param delay milliseconds until it is hidden
 * @param shouldStay keeps it visible as long as this returns `true`; checked after each `delay`
 */
export function useAutoHide(delay: number, shouldStay = () => false) {
  const isShown = ref(false)
  let timer: number | undefined
  onScopeDispose(() => clearTimeout(timer))

  function hideLater() {
    clearTimeout(timer)
    timer = window.setTimeout(() => {
      if (shouldStay()) hideLater()
      else isShown.value = false
    }, delay)
  }

  return {
    /** Whether the element is visible. Set it to `false` to hide the element at once. */
    isShown,
    /** Starts the delay again without showing anything. */
    hideLater,
    show() {
      isShown.value = true
      hideLater()
    },
  }
}
