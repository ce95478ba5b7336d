import { onScopeDispose, ref } from 'vue'

/** What lies over a film for a while: `patience` milliseconds, and on as long as it is held. */
export function useFading(patience: number, isHeld = () => false) {
  const isShown = ref(false)
  let timer: number | undefined
  onScopeDispose(() => clearTimeout(timer))

  function fadeSoon() {
    clearTimeout(timer)
    timer = window.setTimeout(() => {
      if (isHeld()) fadeSoon()
      else isShown.value = false
    }, patience)
  }

  return {
    isShown,
    fadeSoon,
    show() {
      isShown.value = true
      fadeSoon()
    },
  }
}
