import { computed, onMounted, onUnmounted, ref, type Ref } from 'vue'
import { closeOnBack } from './pageHooks'

/** Older web views know the same under other names. Tells whether the owner can do it at all. */
function call(owner: unknown, ...names: string[]) {
  const methods = owner as Record<string, (() => unknown) | undefined> | null
  const name = names.find((one) => methods?.[one])
  // Who isn't let stays where they are.
  if (name) new Promise((done) => done(methods![name]!())).catch(() => {})
  return !!name
}

/** What takes the whole screen. */
export const fullElement = () =>
  document.fullscreenElement ??
  (document as { webkitFullscreenElement?: Element }).webkitFullscreenElement

/** Lets a box, or where that can't be the film in it, take the whole screen. */
export function useFullScreen(
  box: Readonly<Ref<HTMLElement | null>>,
  film: Readonly<Ref<HTMLMediaElement | null>>,
) {
  const isFullScreen = ref(false)
  const read = () => {
    const element = fullElement()
    isFullScreen.value = !!element && (element === box.value || element === film.value)
  }
  function begin() {
    isFullScreen.value = true
  }
  const leave = () =>
    fullElement()
      ? call(document, 'exitFullscreen', 'webkitExitFullscreen')
      : call(film.value, 'webkitExitFullscreen')
  closeOnBack(computed({ get: () => isFullScreen.value, set: leave }), true)

  onMounted(() => {
    const element = film.value
    for (const name of ['fullscreenchange', 'webkitfullscreenchange']) {
      document.addEventListener(name, read)
    }
    element?.addEventListener('webkitbeginfullscreen', begin)
    element?.addEventListener('webkitendfullscreen', read)
    onUnmounted(() => {
      for (const name of ['fullscreenchange', 'webkitfullscreenchange']) {
        document.removeEventListener(name, read)
      }
    })
  })

  return {
    isFullScreen,
    toggleFullScreen() {
      if (isFullScreen.value) leave()
      else if (!call(box.value, 'requestFullscreen', 'webkitRequestFullscreen')) {
        call(film.value, 'webkitEnterFullscreen') // iPhones show only the film itself
      }
    },
  }
}
