import { onScopeDispose, reactive } from 'vue'
import { usePage } from 'kit/pages'

const isTyping = () => !!document.activeElement?.matches('input, textarea')

/** What the phone's keyboard does to the window while somebody types, in pixels. */
export function useKeyboard() {
  const keyboard = reactive({
    /** So much it hides of what stood there before. */
    height: 0,
    /** So much lower it makes the window: nothing on iOS, where it lies over it. */
    taken: 0,
  })
  const { isVisible } = usePage()
  const view = window.visualViewport
  let before = { width: 0, height: 0, seen: 0 }

  function measure() {
    const { innerWidth: width, innerHeight: height } = window
    const seen = view?.height ?? height
    if (!isTyping() || width !== before.width) before = { width, height, seen }
    keyboard.height = Math.max(0, before.seen - seen)
    keyboard.taken = Math.max(0, before.height - height)
    // iOS pushes up the page, too, although the text field has moved already.
    if (isVisible.value && keyboard.height > keyboard.taken) window.scrollTo(0, 0)
  }
  measure()

  window.addEventListener('resize', measure)
  view?.addEventListener('resize', measure)
  onScopeDispose(() => {
    window.removeEventListener('resize', measure)
    view?.removeEventListener('resize', measure)
  })
  return keyboard
}
