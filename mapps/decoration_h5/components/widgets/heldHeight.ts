import { onScopeDispose, ref, type Ref } from 'vue'

/** Milliseconds that new content has to draw itself. */
const SETTLING = 1000

/** Keeps an element's height while other content comes, so that what follows it stays where it is. */
export function useHeldHeight(element: Ref<HTMLElement | null>) {
  const minHeight = ref<string>()
  let timer: number | undefined
  onScopeDispose(() => clearTimeout(timer))

  function hold() {
    clearTimeout(timer)
    minHeight.value = `${element.value!.offsetHeight}px`
  }

  /** The new content is here. */
  function release() {
    clearTimeout(timer)
    timer = window.setTimeout(() => {
      minHeight.value = undefined
    }, SETTLING)
  }

  return { minHeight, hold, release }
}
