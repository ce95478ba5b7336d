import { onScopeDispose, watch, type Ref } from 'vue'
import './keyboardWatcher'

/** Milliseconds in which a tap that closes the keyboard still finds its button. */
const TAP = 120

/** Follows whether the viewer writes in a field: the phone's keyboard is up for it, if there is one. */
export function useWriting(field: Readonly<Ref<HTMLElement | null>>, isWriting: Ref<boolean>) {
  let timer: number | undefined

  function begin() {
    if (!field.value || document.activeElement !== field.value) return
    clearTimeout(timer)
    isWriting.value = true
  }
  function end() {
    clearTimeout(timer)
    timer = window.setTimeout(() => {
      isWriting.value = false
    }, TAP)
  }
  watch(field, (is) => is || end()) // whoever is muted loses it without a word

  document.addEventListener('KeyboardUp', begin)
  document.addEventListener('KeyboardDown', end)
  onScopeDispose(() => {
    document.removeEventListener('KeyboardUp', begin)
    document.removeEventListener('KeyboardDown', end)
  })
  return { begin, end }
}
